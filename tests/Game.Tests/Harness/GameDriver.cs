using System.Diagnostics;
using System.Runtime.CompilerServices;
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

    /// <summary>Real seconds that a file or an answer takes at most. A server that is silent must not hold the game's clock for longer.</summary>
    private static readonly TimeSpan LongestWork = TimeSpan.FromSeconds(5);

    private readonly bool ownsFolder;
    private readonly bool isOnline;

    /// <summary>The last line of which the game has heard how it stands.</summary>
    private NetworkClient? line;

    private bool isHeard = true;
    private uint sentBefore;
    private int framesSinceAsked;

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
        if (isOnline)
            ListenToServer();
    }

    public string Folder { get; }

    /// <summary>Moves the clock, points and types.</summary>
    public EngineDriver Hand { get; }

    /// <summary>False while the clock shall go on although the server is silent.</summary>
    public bool WaitsForServer { get; set; } = true;

    /// <summary>Runs frames until it is so. What the game waits for in real time, like files and answers, gets it.</summary>
    public void WaitUntil(Func<bool> isSo, string what)
    {
        long start = Stopwatch.GetTimestamp();
        while (!isSo())
        {
            if (Stopwatch.GetElapsedTime(start).TotalSeconds > Patience)
                throw new TimeoutException($"Waited in vain until {what}.\n{string.Join("\n", Hand.Errors)}");
            Hand.Frames();
            // The server is silent, or the test itself plays it.
            if (!isHeard || (!isOnline && HotFixMode.Network is { IsConnected: true }))
                Thread.Sleep(1);
        }
        // The frame may have ended between an answer and the news that belong to it.
        LetOthersKeepUp();
    }

    /// <summary>
    /// Lets the game's clock stand until it has heard all that the server says at the moment. False when they don't speak: their line
    /// is broken, or the server is silent.
    /// </summary>
    public bool HearServer()
    {
        var network = HotFixMode.Network;
        // A new line tells soon how it stands.
        HearUntil(() => Client(network) is not { IsClosed: false } client || client == line);
        if (!WaitsForServer || line?.IsConnectOK() != true)
            return false;
        // The server does nothing but answer it, after everything before.
        network.Send(MessageID.MSG_SWITCH_BACK_REQ, new Msg_SwichBackReq());
        (isHeard, sentBefore, framesSinceAsked) = (false, Sent(network), 0);
        HearUntil(() => isHeard || !line.IsConnectOK());
        return isHeard;
    }

    /// <summary>Breaks the line as a bad network does.</summary>
    public static void BreakLine() => Client(HotFixMode.Network)?.Break();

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
    /// The game's clock runs faster than a real one, but not away from what the game waits for, however busy the machine is: files and
    /// answers are there by the next frame. What the server says unasked is heard within a second.
    /// </summary>
    private void LetOthersKeepUp()
    {
        SpinWait.SpinUntil(static () => !LaterFrame.IsAwaited, LongestWork);
        if (isOnline && HotFixMode.GameModel is not null && isHeard
            && (Client(HotFixMode.Network) != line || Sent(HotFixMode.Network) != sentBefore || ++framesSinceAsked >= FramesASecond))
            HearServer();
    }

    private static void HearUntil(Func<bool> isSo) => SpinWait.SpinUntil(
        () =>
        {
            HotFixMode.Network.OnUpdate();
            return isSo();
        },
        LongestWork);

    private void ListenToServer()
    {
        NetworkManager.AddListener(MessageID.MSG_SWITCH_BACK_ACK, _ => isHeard = true);
        // A line that was mended carries nothing else before.
        NetworkManager.AddListener(MessageID.MSG_ROLE_RECONNECT_ACK, _ => isHeard = true);
        // What was asked on another line gets no answer any more.
        NetworkManager.AddListener(MessageID.MSG_NETWORK_STATUS_NTY, status => (isHeard, line) = (isHeard || status.Client != line, status.Client));
    }

    static partial void RefuseAwaitedHelper();

    /// <summary>The line that the game has or is making.</summary>
    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "client")]
    private static extern ref NetworkClient? Client(NetworkManager network);

    /// <summary>How many messages the game has sent.</summary>
    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "packetIndex")]
    private static extern ref uint Sent(NetworkManager network);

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
