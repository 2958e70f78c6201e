/*
 * Starts the server's assembly with dotnet and learns its game port from the first line it prints.
 * A test can then end it in two ways: Kill stops it at once, while CloseInput closes its standard
 * input and HasEnded waits for it to leave by itself.
 */
using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;
using LocalServer;

namespace GameTests.Server;

/// <summary>The server as the game runs it: a process of its own that ends with its standard input.</summary>
internal sealed partial class ServerProgram : IDisposable
{
    private readonly Process process;

    private ServerProgram(Process process, int gamePort)
    {
        this.process = process;
        GamePort = gamePort;
    }

    public int GamePort { get; }

    public static async Task<ServerProgram> StartAsync(ServerSettings settings)
    {
        var start = new ProcessStartInfo("dotnet") { RedirectStandardInput = true, RedirectStandardOutput = true };
        // Only the two folders are taken from the settings. Port 0 lets the system choose, so the
        // real port is known only from the output.
        string[] arguments =
        [
            typeof(GameServer).Assembly.Location, "--LoginPort", "0", "--GamePort", "0", "--HttpPort", "0", "--ParentPipe", "true",
            "--DataFolder", settings.DataFolder, "--TableFolder", settings.TableFolder,
        ];
        foreach (string argument in arguments)
            start.ArgumentList.Add(argument);
        var process = Process.Start(start)!;
        // If the program ends without a line, the text is empty, and parsing the port throws.
        string ready = await process.StandardOutput.ReadLineAsync().WaitAsync(TimeSpan.FromSeconds(30)) ?? "";
        return new ServerProgram(process, int.Parse(GamePortIn().Match(ready).Groups[1].Value, CultureInfo.InvariantCulture));
    }

    public void Kill()
    {
        process.Kill();
        // Kill only asks for the end; waiting makes sure that the process is gone.
        process.WaitForExit();
    }

    public void CloseInput() => process.StandardInput.Close();

    public bool HasEnded(TimeSpan patience) => process.WaitForExit(patience);

    public void Dispose()
    {
        if (!process.HasExited)
            Kill();
        process.Dispose();
    }

    [GeneratedRegex(@"game (\d+)")]
    private static partial Regex GamePortIn();
}
