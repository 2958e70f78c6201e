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

    /// <summary>Why the server can't run, once it has said so; to start it again wouldn't help.</summary>
    public OwnServerFault Fault { get; private set; }

    /// <summary>
    /// The running server, or null when the game plays on another one or none lies beside the program. It takes ports of its own, so
    /// that it stands in nobody's way who plays on the same machine; the settings say afterwards which.
    /// </summary>
    public static LocalServerProcess? StartFor(ProgramSettings settings, DataFolders folders)
    {
        bool isElsewhere = settings.ConnectOtherServer || settings.ConnectOuterServer || settings.InterServerIp is not ("127.0.0.1" or "localhost");
        string server = Path.Combine(AppContext.BaseDirectory, "server", "LocalServer");
        if (isElsewhere || !File.Exists(server + ".dll"))
            return null;
        // The way that this program was started finds a .NET for the server as well: its own file, or the command "dotnet".
        string host = Environment.ProcessPath ?? "dotnet";
        bool isOwnFile = Path.GetFileNameWithoutExtension(host) != "dotnet";
        var start = new ProcessStartInfo(isOwnFile ? server + Path.GetExtension(host) : host)
        {
            CreateNoWindow = true,
            // The server ends when this pipe closes, which also happens when the game is killed.
            RedirectStandardInput = true,
            RedirectStandardError = true,
            UseShellExecute = false,
        };
        if (!isOwnFile)
            start.ArgumentList.Add(server + ".dll");
        (settings.LoginPort, settings.HttpPort, int gamePort) = FindFreePorts();
        foreach (string argument in (string[])
        [
            "--ParentPipe=true", $"--GamePort={gamePort}", $"--DataFolder={Path.Combine(folders.Persistent, "Server")}",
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

    /// <summary>Three different ones, since all are held until the last is found.</summary>
    private static (int, int, int) FindFreePorts()
    {
        using TcpListener first = new(IPAddress.Loopback, 0), second = new(IPAddress.Loopback, 0), third = new(IPAddress.Loopback, 0);
        return (Hold(first), Hold(second), Hold(third));

        static int Hold(TcpListener listener)
        {
            listener.Start();
            return ((IPEndPoint)listener.LocalEndpoint).Port;
        }
    }

    private Process Launch()
    {
        var launched = Process.Start(start)!;
        launched.Exited += (_, _) => OnExited(launched);
        launched.EnableRaisingEvents = true;
        // What it says belongs where the player's helper will look.
        launched.ErrorDataReceived += static (_, line) =>
        {
            if (line.Data is { Length: > 0 } said)
                Log.Error("The local server: " + said);
        };
        launched.BeginErrorReadLine();
        return launched;
    }

    private void OnExited(Process ended)
    {
        lock (turn)
        {
            if (isEnding || ended.ExitCode == 0)
                return;
            if (Enum.IsDefined((OwnServerFault)ended.ExitCode))
            {
                Fault = (OwnServerFault)ended.ExitCode;
                return;
            }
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
