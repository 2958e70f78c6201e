using System.Diagnostics;
using System.Globalization;
using ContentBuilder.Tables;
using LocalServer;
using LocalServer.Devils;
using LocalServer.Player;
using LocalServer.Requests;
using LocalServer.Roles;

namespace Bench;

/// <summary>
/// What the game costs whoever leaves it open all day: as players get it, it plays by itself in a window, with few and with many devils
/// on its board. It runs several times, and the median counts.
/// </summary>
internal static class PlayBench
{
    public const string Account = "bench";

    /// <summary>How lines begin that tell a window's longest frame when it opens for the first time.</summary>
    public const string Window = "window ";

    private const double LateFrame = 33;
    private const int Runs = 3;
    private const int Fighters = 6;

    /// <summary>They hold their stage without running away from it.</summary>
    private const int Stage = 45;
    private const int FightersLevel = 60;

    private static readonly int[] Crowds = [10, 200];

    /// <param name="options">how often to run, and a folder for pictures of what was measured</param>
    public static async Task<int> RunAsync(string[] options)
    {
        if (!Published.Make(withBench: true))
            return 1;
        int runs = options.Length > 0 ? int.Parse(options[0], CultureInfo.InvariantCulture) : Runs;
        var results = new Dictionary<string, List<double>[]>();
        string folder = Directory.CreateTempSubdirectory("kestrav-play-").FullName;
        try
        {
            string tables = Path.Combine(folder, "Tables");
            TableCommands.Write("content", tables);
            await using var server = await GameServer.StartAsync(new() { LoginPort = 0, GamePort = 0, HttpPort = 0, DataFolder = folder, TableFolder = tables });
            for (int crowd = 0; crowd < Crowds.Length; crowd++)
                await PrepareAsync(server, Account + crowd, Crowds[crowd]);
            for (int run = 0; run < runs * Crowds.Length; run++)
            {
                int crowd = run % Crowds.Length;
                string[] arguments =
                [
                    "play-once", Published.GameFolder, $"{server.Ports.Login}", $"{server.Ports.Http}", Account + crowd,
                    options.Length > 1 ? Path.GetFullPath($"{options[1]}/{Crowds[crowd]}.png") : "", $"{crowd == 0}",
                ];
                foreach (var (what, value) in await PlayAsync(arguments))
                    results.GetOrAdd(what, static () => [.. Crowds.Select(static _ => new List<double>())])[crowd].Add(value);
            }
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
        StartBench.Measure();
        Console.WriteLine($"{"",-52}{string.Concat(Crowds.Select(static crowd => $"{crowd,8} devils"))}");
        foreach (var (what, values) in results.Where(static result => !result.Key.StartsWith(Window, StringComparison.Ordinal)))
            Console.WriteLine($"{what,-52}{string.Concat(values.Select(static all => $"{Median(all),15:0.0}"))}");
        var windows = results.Where(static result => result.Key.StartsWith(Window, StringComparison.Ordinal))
            .Select(static result => (Name: result.Key[Window.Length..], Time: Median(result.Value[0]))).OrderByDescending(static window => window.Time).ToArray();
        var late = windows.Where(static window => window.Time > LateFrame).Select(static window => $"{window.Name} {window.Time:0}");
        Console.WriteLine($"windows whose first opening takes a frame over {LateFrame} ms: {late.Count()} of {windows.Length}\n    {string.Join(", ", late)}");
        return 0;
    }

    private static T GetOrAdd<T>(this Dictionary<string, T> all, string key, Func<T> make) =>
        all.TryGetValue(key, out var known) ? known : all[key] = make();

    private static double Median(List<double> values) => values.Count == 0 ? double.NaN : values.Order().ElementAt(values.Count / 2);

    /// <summary>Plays once in a process of its own and returns what that measured, a line each.</summary>
    private static async Task<List<(string What, double Value)>> PlayAsync(string[] arguments)
    {
        using var game = Process.Start(new ProcessStartInfo(Published.Bench, arguments) { RedirectStandardOutput = true, UseShellExecute = false })!;
        List<(string, double)> results = [];
        while (await game.StandardOutput.ReadLineAsync() is { } line)
            if (line.Split('\t') is [var what, var value])
                results.Add((what, double.Parse(value, CultureInfo.InvariantCulture)));
        await game.WaitForExitAsync();
        return results;
    }

    /// <summary>Makes a role that fights with six and has that many more on its board.</summary>
    private static async Task PrepareAsync(GameServer server, string account, int devils)
    {
        using (var registering = new TestClient(server.Ports.Login))
            registering.Ask<AccountRegAck>(MessageID.MSG_ACCOUNT_REG_REQ, new AccountRegReq { AccountName = account, Password = Account });
        ulong number;
        using (var player = ServerBench.LogIn(server.Ports, account, Account, out number))
            player.Ask<Msg_HeartBeatAck>(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
        await server.Part<Turns>().RunAsync(() =>
        {
            var role = server.Part<RoleDirectory>().Find(number)!;
            var profile = role.Get<Profile>();
            (profile.Stage, profile.BestStage, profile.Level) = (Stage, Stage, FightersLevel);
            var roster = role.Get<Roster>();
            roster.Positions.UnionWith(Enumerable.Range(1, Fighters));
            var kinds = server.Part<GameTables>().Rows<CharacterConfig>().Where(static row => row is { IsDevil: true, advance: 0 }).ToArray();
            for (int i = 0; i < Fighters + devils; i++)
            {
                var unit = roster.Add(kinds[i % kinds.Length].ID);
                (unit.goldlv, unit.pos) = (FightersLevel, i < Fighters ? i + 1 : 0);
            }
        });
    }
}
