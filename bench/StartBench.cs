using System.Diagnostics;
using System.Globalization;
using Engine.Desktop;

namespace Bench;

/// <summary>How long the built game takes from its start to its first picture. Build it first, in Release.</summary>
internal static class StartBench
{
    private const int Runs = 5;
    private const string Program = "src/Client/bin/Release/net10.0/Kestrav";
    private static readonly TimeSpan Longest = TimeSpan.FromSeconds(30);

    public static int Run()
    {
        if (FindProgram() is not { } program)
            return 1;
        double[] times = new double[Runs];
        for (int i = 0; i < Runs; i++)
            times[i] = Measure(program);
        Console.WriteLine($"first frame after {times.Order().ElementAt(Runs / 2):0} ms ({string.Join(", ", times.Select(static t => $"{t:0}"))})");
        return 0;
    }

    /// <summary>The built game, or null after having said that there is none.</summary>
    public static string? FindProgram()
    {
        string program = Path.GetFullPath(OperatingSystem.IsWindows() ? Program + ".exe" : Program);
        if (File.Exists(program))
            return program;
        Console.Error.WriteLine($"{program} is missing: dotnet build -c Release src/Client");
        return null;
    }

    private static double Measure(string program)
    {
        string folder = Directory.CreateTempSubdirectory("kestrav-start-").FullName;
        using var game = Process.Start(new ProcessStartInfo(program, ["--DataFolder", folder]) { UseShellExecute = false })!;
        try
        {
            var watch = Stopwatch.StartNew();
            while (watch.Elapsed < Longest && !game.HasExited)
            {
                if (FindFirstFrame(folder) is { } time)
                    return time;
                Thread.Sleep(50);
            }
            throw new InvalidOperationException("The game showed nothing");
        }
        finally
        {
            End(game);
            Directory.Delete(folder, recursive: true);
        }
    }

    private static double? FindFirstFrame(string folder)
    {
        foreach (string file in Directory.EnumerateFiles(folder, "game.log", SearchOption.AllDirectories))
        {
            using var reader = new StreamReader(new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
            while (reader.ReadLine() is { } line)
            {
                int start = line.IndexOf(DesktopHost.FirstFrame, StringComparison.Ordinal);
                if (start >= 0)
                    return double.Parse(line[(start + DesktopHost.FirstFrame.Length)..].Split(' ')[0], CultureInfo.InvariantCulture);
            }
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
        if (!game.WaitForExit(TimeSpan.FromSeconds(10)))
            game.Kill(entireProcessTree: true);
    }
}
