/*
 * Plays a simulated player against a test server and prints how far he gets. RunAsync builds the
 * content first, then lets one server, one Player, one Diary and one temporary folder serve the
 * whole run. With --sitting there is a single long visit, which MinuteTable reports through the
 * player's SecondPassed event. Otherwise each day gets its own DayTable, which takes over the
 * diary's figures after each visit. Both ways end with the diary's closing sums, which go to the
 * log.
 */
using System.Globalization;
using ContentBuilder;
using ContentBuilder.Building;
using ContentBuilder.Tables;
using LocalServer.Player;

namespace Bench.Balance;

/// <summary>
/// Days of play in minutes: the real game against the real server, with the tables as they are at this moment. Each day prints a row,
/// so that the game's balance is measured and not guessed.
/// </summary>
internal static class BalanceBench
{
    public const string Usage = "balance [--days 10] [--lazy] [--newcomer] [--hoarder] [--sitting MINUTES] [--seed 1] [--log FILE]";

    /// <summary>
    /// Nearly 28 hours, so even the gap from the visit at 20 o'clock to the next day's at 8 stays
    /// below it.
    /// </summary>
    private const int MostSeconds = 100_000;

    public static async Task<int> RunAsync(CommandLine options)
    {
        // A result other than 0 is bound to failure and becomes the exit code, before a folder or
        // a server exists.
        if (BuildContent(options) is not 0 and var failure)
            return failure;
        SafeFile.WaitsForDisk = false;
        int days = int.Parse(options.Text("days") ?? "10", CultureInfo.InvariantCulture);
        int seed = int.Parse(options.Text("seed") ?? "1", CultureInfo.InvariantCulture);
        string folder = Directory.CreateTempSubdirectory("kestrav-balance-").FullName;
        await using var server = await TestServer.StartAsync(longestSilence: MostSeconds, luck: seed);
        using var log = options.Text("log") is { } file ? new StreamWriter(file) { AutoFlush = true } : TextWriter.Null;
        try
        {
            var habits = Habits.Choose(options);
            var diary = new Diary(log);
            var player = new Player(habits, server, diary);
            var firstDay = server.Clock.Now.Date;
            Console.WriteLine($"A {habits.Name} player: {habits.Hours.Length} visits of {habits.MinutesOfVisit} minutes a day.\n");
            if (options.Has("sitting"))
            {
                var minutes = new MinuteTable(diary);
                Console.WriteLine(MinuteTable.Head);
                player.SecondPassed += minutes.Look;
                player.Visit(folder, seed * 1000);
                minutes.Close();
                diary.Close(player.See(static role => role.Get<Wallet>()));
                return 0;
            }
            Console.WriteLine(DayTable.Head);
            for (int day = 0; day < days; day++)
            {
                var table = new DayTable(day + 1);
                foreach (var (visit, hour) in habits.Hours.Index())
                {
                    // Counted from the first day's midnight and not from the last visit, so a
                    // visit's own length never shifts the next one.
                    server.Clock.Now = new DateTimeOffset(firstDay, TimeSpan.Zero).AddDays(day).AddHours(hour);
                    diary.BeginVisit();
                    // Gives each visit a repeatable number of its own: seed 1, day index 2, visit
                    // index 1 make 1021. From day index 100 on, the numbers run into those of the
                    // next seed.
                    player.Visit(folder, (seed * 1000) + (day * 10) + visit);
                    // Must come before the next BeginVisit, which sets the diary's figures back to
                    // 0.
                    table.Add(diary);
                }
                Console.WriteLine(player.See(table.Describe));
            }
            diary.Close(player.See(static role => role.Get<Wallet>()));
            return 0;
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>What was changed since the last build counts, too.</summary>
    private static int BuildContent(CommandLine options)
    {
        string home = AppContext.BaseDirectory;
        // Builds into the program's own folder. The tables are written there only if this
        // succeeds; otherwise its result is handed on.
        int result = BuildCommand.Build(new CommandLine(["--output", Path.Combine(home, "AssetBundles"), "--settings", Path.Combine(home, "Kestrav.json"), "--short-music"]));
        return result == 0 ? TableCommands.Write(options.ContentFolder, Path.Combine(home, "Tables")) : result;
    }
}
