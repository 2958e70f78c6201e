using System.Diagnostics;
using GameFramework.Kestrav;
using LocalServer;

namespace GameTests;

/// <summary>
/// The whole game without a window: installed bundles, launcher and game logic, and if wanted a server. A test moves its clock,
/// clicks widgets by their keys and reads what the player would see. Everything it writes goes to a folder that ends with it.
/// </summary>
public sealed partial class GameDriver : IDisposable
{
    /// <summary>Real seconds in which files and the network must have answered.</summary>
    private const double Patience = 20;

    private const int FramesASecond = (int)(1 / EngineDriver.FrameTime);

    /// <summary>Real seconds that a file takes at most. A web server that never answers must not hold the game's clock for longer.</summary>
    private const double LongestWork = 5;

    private readonly bool ownsFolder;
    private readonly bool isOnline;
    private bool isHeard = true;
    private int framesSinceHeard;

    /// <param name="server">The server to play on; without one the game gets as far as the login screen.</param>
    /// <param name="change">Changes the program's settings before the start.</param>
    /// <param name="folder">Where an earlier run of the test kept its things; left out, the run begins with nothing.</param>
    /// <param name="language">The player's system language.</param>
    /// <param name="start">What the player's clock says; noon on the day of all tests when left out.</param>
    public GameDriver(
        BoundPorts? server = null, Action<ProgramSettings>? change = null, string? folder = null, string language = "en", DateTimeOffset? start = null)
    {
        RefuseAwaitedHelper();
        ownsFolder = folder is null;
        Folder = folder ?? Directory.CreateTempSubdirectory("kestrav-game-").FullName;
        // The test's own copy of the game logic, so that it can look at models and views.
        HotFixManager.LoadModule = static (_, _) => typeof(HotFixMode).Assembly;
        var settings = ProgramSettings.Load(Path.Combine(AppContext.BaseDirectory, "Kestrav.json"), []);
        settings.CloseGuide = true;
        if (server is not null)
            (settings.LoginPort, settings.HttpPort) = (server.Login, server.Http);
        change?.Invoke(settings);
        var engine = new GameEngine(new EngineClock(start: start ?? new DateTimeOffset(2030, 5, 1, 12, 0, 0, TimeSpan.Zero)), DataFolders.Below(Folder)) { SystemLanguages = [language] };
        FirstScene.Open(engine, settings);
        Hand = new EngineDriver(engine) { BeforeFrame = LetOthersKeepUp };
        isOnline = server is not null;
    }

    public string Folder { get; }

    /// <summary>Moves the clock, points and types.</summary>
    public EngineDriver Hand { get; }

    /// <summary>Runs frames until it is so. What the game waits for in real time, like files and answers, gets it.</summary>
    public void WaitUntil(Func<bool> isSo, string what)
    {
        long start = Stopwatch.GetTimestamp();
        while (!isSo())
        {
            if (Stopwatch.GetElapsedTime(start).TotalSeconds > Patience)
                throw new TimeoutException($"Waited in vain until {what}.\n{string.Join("\n", Hand.Errors)}");
            Hand.Frames();
            Thread.Sleep(1);
        }
    }

    /// <summary>Waits until a view is open and gives its object.</summary>
    public SceneObject WaitForView(string name)
    {
        SceneObject? view = null;
        WaitUntil(() => (view = FindView(name)) is not null, $"the view {name} is open");
        return view!;
    }

    /// <summary>The object of an open view or dialog, or null.</summary>
    public SceneObject? FindView(string name)
    {
        foreach (var child in Hand.Root.Children)
            if (child.ActiveSelf && child.Name.Replace("(Clone)", "", StringComparison.Ordinal) == name)
                return child;
        return null;
    }

    /// <summary>
    /// The game's clock runs faster than a real one, but not away from what the game waits for, however busy the machine is. A file is
    /// there by the next frame, and once a second time passes no faster than for the server, until it has answered.
    /// </summary>
    private void LetOthersKeepUp()
    {
        for (long start = Stopwatch.GetTimestamp(); LaterFrame.IsAwaited && Stopwatch.GetElapsedTime(start).TotalSeconds < LongestWork;)
            Thread.Sleep(1);
        if (!isOnline || HotFixMode.Network is not { IsConnected: true })
        {
            isHeard = true;
        }
        else if (!isHeard)
        {
            Thread.Sleep(TimeSpan.FromSeconds(EngineDriver.FrameTime));
        }
        else if (++framesSinceHeard >= FramesASecond)
        {
            (isHeard, framesSinceHeard) = (false, 0);
            NetworkManager.AddListener(MessageID.MSG_HEART_BEAT_ACK, Hear);
            HotFixMode.Network.Send(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
        }
    }

    static partial void RefuseAwaitedHelper();

    private void Hear(MessageRecvData answer)
    {
        isHeard = true;
        NetworkManager.RemoveListener(MessageID.MSG_HEART_BEAT_ACK, Hear);
    }

    public void Dispose()
    {
        try
        {
            Hand.Dispose();
        }
        finally
        {
            if (ownsFolder)
                Directory.Delete(Folder, recursive: true);
        }
    }
}
