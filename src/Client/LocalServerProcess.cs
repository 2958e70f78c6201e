using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Engine;
using GameFramework.Kestrav;

namespace Client;

/// <summary>
/// The game's server on this machine, started when no other is set. It ends with the program, however that ends. One that crashes
/// is started again with the same ports, and the game finds it where it was.
/// </summary>
internal sealed class LocalServerProcess : IDisposable
{
    /// <summary>The server has said why it can't run; to ask again wouldn't help.</summary>
    private const int LastWord = 1;

    private static readonly TimeSpan PauseAfterCrash = TimeSpan.FromSeconds(1);

    private readonly ProcessStartInfo start;
    private readonly Lock turn = new();
    private Process process;
    private bool isEnding;

    private LocalServerProcess(ProcessStartInfo start)
    {
        this.start = start;
        process = Launch();
    }

    /// <summary>The running server, or null when the game plays on another one or none lies beside the program.</summary>
    public static LocalServerProcess? StartFor(ProgramSettings settings, DataFolders folders)
    {
        bool isElsewhere = settings.ConnectOtherServer || settings.ConnectOuterServer || settings.InterServerIp is not ("127.0.0.1" or "localhost");
        string server = Path.Combine(AppContext.BaseDirectory, "server", "LocalServer.dll");
        if (isElsewhere || !File.Exists(server))
            return null;
        var start = new ProcessStartInfo(Environment.ProcessPath is { } host && Path.GetFileNameWithoutExtension(host) == "dotnet" ? host : "dotnet")
        {
            // The server ends when this pipe closes, which also happens when the game is killed.
            RedirectStandardInput = true,
            UseShellExecute = false,
        };
        foreach (string argument in (string[])
        [
            server, "--ParentPipe=true", $"--GamePort={FindFreePort()}", $"--DataFolder={Path.Combine(folders.Persistent, "Server")}",
            $"--LoginPort={settings.LoginPort}", $"--HttpPort={settings.HttpPort}", $"--TestCommands={settings.UseGM}",
        ])
            start.ArgumentList.Add(argument);
        try
        {
            return new LocalServerProcess(start);
        }
        catch (System.ComponentModel.Win32Exception error)
        {
            Log.Error($"The local server can't be started: {error.Message}");
            return null;
        }
    }

    public void Dispose()
    {
        Process last;
        lock (turn)
        {
            isEnding = true;
            last = process;
        }
        // Outside the lock: a process that tells of its end holds one of its own, which it needs to be disposed.
        last.StandardInput.Close();
        if (!last.WaitForExit(TimeSpan.FromSeconds(5)))
            last.Kill();
        last.Dispose();
    }

    private static int FindFreePort()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }

    private Process Launch()
    {
        var launched = Process.Start(start)!;
        launched.Exited += (_, _) => OnExited(launched);
        launched.EnableRaisingEvents = true;
        return launched;
    }

    private void OnExited(Process ended)
    {
        lock (turn)
        {
            if (isEnding || ended.ExitCode is 0 or LastWord)
                return;
            Log.Warning($"The local server ended with {ended.ExitCode} and is started again");
        }
        Thread.Sleep(PauseAfterCrash);
        lock (turn)
        {
            if (isEnding)
                return;
            process.Dispose();
            process = Launch();
        }
    }
}
