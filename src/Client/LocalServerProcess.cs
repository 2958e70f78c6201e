using System.Diagnostics;
using Engine;
using GameFramework.Kestrav;

namespace Client;

/// <summary>The game's server on this machine, started when no other is set. It ends with the program, however that ends.</summary>
internal sealed class LocalServerProcess : IDisposable
{
    private readonly Process process;

    private LocalServerProcess(Process process) => this.process = process;

    /// <summary>The running server, or null when the game plays on another one or none lies beside the program.</summary>
    public static LocalServerProcess? StartFor(ProgramSettings settings, DataFolders folders)
    {
        bool isElsewhere = settings.ConnectOtherServer || settings.ConnectOuterServer || settings.InterServerIp is not ("127.0.0.1" or "localhost");
        string server = Path.Combine(AppContext.BaseDirectory, "server", "LocalServer.dll");
        if (isElsewhere || !File.Exists(server)) return null;
        var start = new ProcessStartInfo(Environment.ProcessPath is { } host && Path.GetFileNameWithoutExtension(host) == "dotnet" ? host : "dotnet")
        {
            // The server ends when this pipe closes, which also happens when the game is killed.
            RedirectStandardInput = true,
            UseShellExecute = false,
        };
        foreach (string argument in (string[])
        [
            server, "--ParentPipe=true", "--GamePort=0", $"--DataFolder={Path.Combine(folders.Persistent, "Server")}",
            $"--LoginPort={settings.LoginPort}", $"--HttpPort={settings.HttpPort}", $"--TestCommands={settings.UseGM}",
        ])
            start.ArgumentList.Add(argument);
        try
        {
            return Process.Start(start) is { } process ? new LocalServerProcess(process) : null;
        }
        catch (System.ComponentModel.Win32Exception error)
        {
            Log.Error($"The local server can't be started: {error.Message}");
            return null;
        }
    }

    public void Dispose()
    {
        process.StandardInput.Close();
        if (!process.WaitForExit(TimeSpan.FromSeconds(5))) process.Kill();
        process.Dispose();
    }
}
