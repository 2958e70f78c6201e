/*
 * Measures how fast the published game starts, by running it as a process of its own and reading
 * the log it writes. Run publishes it first; Measure expects that to be done, starts it several
 * times one after another and prints medians with the single values. Start polls the log until
 * both lines are there, then ends the game and removes its data.
 */
using System.Diagnostics;
using System.Globalization;
using Engine.Desktop;

namespace Bench;

/// <summary>How long the game, as players get it, takes from its start to its first picture and to the login screen.</summary>
internal static class StartBench
{
    private const int Runs = 5;
    private const string LoginScreen = "LoginView is open";
    /// <summary>
    /// How many characters at the start of a log line hold its date and time.
    /// </summary>
    private const int TimeLength = 23;
    private static readonly TimeSpan Longest = TimeSpan.FromSeconds(30);

    public static int Run()
    {
        if (!Published.Make(withBench: false))
            return 1;
        Measure();
        return 0;
    }

    /// <summary>Starts the published game several times and prints the medians.</summary>
    public static void Measure()
    {
        // The array is needed: both lines below read it, and a lazy query would start the game
        // anew for each.
        var times = Enumerable.Range(0, Runs).Select(static _ => Start()).ToArray();
        Tell("first picture after", times.Select(static time => time.Picture));
        Tell("login screen after", times.Select(static time => time.Login));

        static void Tell(string what, IEnumerable<double> all) =>
            Console.WriteLine($"{what,-24}{all.Order().ElementAt(Runs / 2),6:0} ms ({string.Join(", ", all.Select(static time => $"{time:0}"))})");
    }

    private static (double Picture, double Login) Start()
    {
        // An empty data folder for each start, so that no run finds what an earlier one left, nor
        // its log.
        string folder = Directory.CreateTempSubdirectory("kestrav-start-").FullName;
        using var game = Process.Start(new ProcessStartInfo(Published.Game, ["--DataFolder", folder]) { UseShellExecute = false })!;
        try
        {
            var watch = Stopwatch.StartNew();
            while (watch.Elapsed < Longest && !game.HasExited)
            {
                // Both times come from the game's own log, so the pause of 50 ms between looks
                // doesn't blur them. If the first picture is reported at 420 and the login line is
                // stamped 1.3 s later, the login screen counts as 420 + 1300 = 1720 ms.
                if (Find(folder, LoginScreen) is { } login && Find(folder, DesktopHost.FirstFrame) is { } picture)
                    return (ReadSeconds(picture), ReadSeconds(picture) + (ReadTime(login) - ReadTime(picture)).TotalMilliseconds);
                Thread.Sleep(50);
            }
            throw new InvalidOperationException("The game got nowhere");
        }
        finally
        {
            // The game must be gone before its folder is deleted, as it keeps writing there.
            End(game);
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>
    /// Takes what follows the marker directly, up to the next space, so "420 ms" gives 420. A space
    /// right after the marker would leave nothing to parse.
    /// </summary>
    private static double ReadSeconds(string line) =>
        double.Parse(line[(line.IndexOf(DesktopHost.FirstFrame, StringComparison.Ordinal) + DesktopHost.FirstFrame.Length)..].Split(' ')[0], CultureInfo.InvariantCulture);

    private static DateTime ReadTime(string line) => DateTime.Parse(line[..TimeLength], CultureInfo.InvariantCulture);

    private static string? Find(string folder, string words)
    {
        foreach (string file in Directory.EnumerateFiles(folder, "game.log", SearchOption.AllDirectories))
        {
            // Shares reading and writing, because the game still has the log open. A log that
            // doesn't exist yet just gives null, and Start looks again.
            using var reader = new StreamReader(new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
            while (reader.ReadLine() is { } line)
                if (line.Contains(words, StringComparison.Ordinal))
                    return line;
        }
        return null;
    }

    /// <summary>In order, so that the game also ends its server.</summary>
    private static void End(Process game)
    {
        if (game.HasExited)
            return;
        if (!OperatingSystem.IsWindows())
            Process.Start("kill", game.Id.ToString(CultureInfo.InvariantCulture)).WaitForExit();
        else
            game.CloseMainWindow();
        // Asked politely above, the game gets ten seconds; after that it is killed together with
        // the processes it started.
        if (!game.WaitForExit(TimeSpan.FromSeconds(10)))
            game.Kill(entireProcessTree: true);
    }
}
