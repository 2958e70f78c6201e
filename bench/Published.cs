using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Bench;

/// <summary>The game as players get it, and this program compiled in the same way: what is compiled only while it runs costs more at first.</summary>
internal static class Published
{
    private const string Folder = "bench/bin/published";

    /// <summary>Where the game lies, with all that it brings.</summary>
    public static string GameFolder => Path.GetFullPath(Path.Combine(Folder, "game"));

    public static string Game => WithEnding(Path.Combine(GameFolder, "Kestrav"));

    public static string Bench => WithEnding(Path.GetFullPath(Path.Combine(Folder, "bench", "bench")));

    /// <summary>Makes them, which takes a minute or two when something has changed.</summary>
    public static bool Make(bool withBench) =>
        Publish("src/Client", "game") && (!withBench || Publish("bench", "bench"));

    private static bool Publish(string project, string name)
    {
        Console.Error.WriteLine($"publishing {project} ..");
        string[] arguments = ["publish", project, "-r", RuntimeInformation.RuntimeIdentifier, "-o", Path.Combine(Folder, name), "-v", "q", "-nologo"];
        using var publishing = Process.Start(new ProcessStartInfo("dotnet", arguments) { UseShellExecute = false })!;
        publishing.WaitForExit();
        return publishing.ExitCode == 0;
    }

    private static string WithEnding(string program) => OperatingSystem.IsWindows() ? program + ".exe" : program;
}
