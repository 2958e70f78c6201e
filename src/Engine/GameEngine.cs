using SkiaSharp;

namespace Engine;

/// <summary>
/// Everything that stands in for a running engine: the scene, the clocks, the main thread's queue, pointer, tweens and sound.
/// It knows no window. A host calls <see cref="RunFrame"/> and, when it shows something, <see cref="Draw(SKCanvas, int, int)"/>, then <see cref="EndFrame"/>;
/// a test does the same with time of its own.
/// </summary>
public sealed class GameEngine : IDisposable
{
    private const double SecondsBetweenRests = 10;

    private static GameEngine? current;
    private double fixedRemainder;
    private double nextRest = SecondsBetweenRests;

    // Until it is asked to look, the drawing library uses only what every processor can do, at half the speed.
    static GameEngine() => SKGraphics.Init();

    /// <param name="clock">Measured time when left out.</param>
    /// <param name="folders">Without folders nothing is kept: settings and secrets live in memory.</param>
    public GameEngine(EngineClock? clock = null, DataFolders? folders = null)
    {
        Folders = folders ?? DataFolders.Below(Path.Combine(Path.GetTempPath(), $"engine-{Environment.ProcessId}"));
        Settings = new SettingsStore(folders is null ? null : Path.Combine(folders.Persistent, "settings.json"));
        Secrets = folders is null
            ? new ProtectedMemoryStore()
            : new ProtectedFileStore(Path.Combine(folders.Persistent, "secrets"), Path.Combine(folders.Persistent, "keys", "device.key"));
        Clock = clock ?? new EngineClock(() => DateTimeOffset.Now);
        Scheduler = new FrameScheduler(Clock);
        Scene = new Scene(this);
        Prototypes = new Scene(this);
        Bundles = new BundleStore(this);
        Web = new WebAccess();
        DrawList = new DrawList(Scene);
        Pointer = new PointerInput(this);
        Tweens = new Tweens(Clock);
        current = this;
        SynchronizationContext.SetSynchronizationContext(Scheduler);
    }

    /// <summary>The running engine. There is one at a time; a new one takes the place of the old.</summary>
    public static GameEngine Current => current ?? throw new InvalidOperationException("No engine is running");

    public Scene Scene { get; }

    /// <summary>The trees that templates are copied from: neither drawn nor ticked.</summary>
    internal Scene Prototypes { get; }

    public BundleStore Bundles { get; }

    public EngineClock Clock { get; }

    public FrameScheduler Scheduler { get; }

    public PointerInput Pointer { get; }

    public DataFolders Folders { get; }

    /// <summary>What the device keeps between runs.</summary>
    public SettingsStore Settings { get; }

    /// <summary>The player's secrets. A host with a keyring puts its own store here.</summary>
    public IProtectedStore Secrets { get; set; }

    public WebAccess Web { get; }

    /// <summary>The languages that the player's system prefers, best first, as in "zh-TW" or "en". Set by the host.</summary>
    public IReadOnlyList<string> SystemLanguages { get; set; } = ["en"];

    /// <summary>Opens an http or https address in the player's browser. Set by the host.</summary>
    public Action<string> OpenLink { get; set; } = static address => Log.Info($"No browser here for {address}");

    /// <summary>Whether downloads go over a phone network that may charge for them. Set by a host that can tell.</summary>
    public Func<bool> UsesMobileData { get; set; } = static () => false;

    public TextInput TextInput { get; } = new();

    public Tweens Tweens { get; }

    public AudioMixer Audio { get; } = new();

    /// <summary>Everything visible in the order in which it is drawn; picking walks it backwards.</summary>
    public DrawList DrawList { get; }

    /// <summary>How many pixels a unit of the screen had in the last picture.</summary>
    public float PixelScale { get; private set; } = 1;

    /// <summary>Frames a second that the host should aim for.</summary>
    public int TargetFrameRate { get; set; } = 30;

    /// <summary>Raised when the back key (Escape on a desktop) is pressed.</summary>
    public event Action? BackPressed;

    /// <summary>Raised with true when the window gets the focus and false when it loses it.</summary>
    public event Action<bool>? FocusChanged;

    /// <summary>Raised when the player has started the program again while it runs.</summary>
    public event Action? StartedAgain;

    /// <summary>
    /// While the game loads: its steps wait for a frame each, so the host runs the next one as soon as a step is ready, and draws no more
    /// often than otherwise.
    /// </summary>
    public bool IsLoading { get; set; }

    /// <summary>
    /// Whether what is large is unpacked beside the frames, and shown when it is ready. Without it every picture is whole, and comes late
    /// when it must.
    /// </summary>
    public static bool UnpacksBeside
    {
        get => PackedPicture.UnpacksBeside;
        set => PackedPicture.UnpacksBeside = value;
    }

    /// <summary>Waits for the pictures that are being unpacked. For a host's first frame, which has nothing else to show.</summary>
    public static void WaitForPictures() => PackedPicture.WaitForAll();

    /// <summary>Raised when pictures that nobody has seen for long were given back.</summary>
    public event Action? MemoryFreed;

    /// <summary>Set by <see cref="Quit"/>; the host ends its loop then.</summary>
    public bool IsQuitting { get; private set; }

    /// <summary>Runs everything of one frame up to drawing, <paramref name="elapsed"/> seconds of real time after the last.</summary>
    public void RunFrame(double elapsed)
    {
        // Whoever runs the frames is the main thread, on which everything that waits goes on.
        if (SynchronizationContext.Current != Scheduler)
            SynchronizationContext.SetSynchronizationContext(Scheduler);
        Clock.Advance(elapsed);
        Scheduler.RunFrame();
        // What was typed before a click belongs where the caret was.
        TextInput.RunFrame();
        Pointer.RunFrame();
        Scene.Ticks.Start();
        RunFixedSteps();
        Scene.Ticks.Update();
        Tweens.RunFrame();
        Scene.Ticks.LateUpdate();
        Audio.RunFrame(Clock.UnscaledDeltaTime);
    }

    /// <summary>Draws the scene into a canvas of that many pixels: the window's or a picture's.</summary>
    public void Draw(SKCanvas canvas, int pixelWidth, int pixelHeight)
    {
        PixelScale = DrawList.Fit(pixelWidth, pixelHeight).Scale;
        DrawList.Draw(canvas, pixelWidth, pixelHeight);
    }

    /// <summary>The same for a surface that keeps what stands still.</summary>
    public void Draw(IStillKeeper keeper, int pixelWidth, int pixelHeight)
    {
        PixelScale = DrawList.Fit(pixelWidth, pixelHeight).Scale;
        DrawList.Draw(keeper, pixelWidth, pixelHeight);
    }

    /// <summary>Ends the frame: what waits for its end goes on, and what was destroyed in it disappears.</summary>
    public void EndFrame()
    {
        Scheduler.RunFrameEnd();
        Scene.DestroyDoomed();
        if (Clock.RealTime < nextRest)
            return;
        nextRest = Clock.RealTime + SecondsBetweenRests;
        if (PackedPicture.RestAll())
            MemoryFreed?.Invoke();
    }

    /// <summary>Tells of the back key. It ends typing too, so that a window with a field closes at the first press.</summary>
    public void PressBack()
    {
        TextInput.Press(EditKey.Escape);
        BackPressed?.Invoke();
    }

    public void ChangeFocus(bool focused) => FocusChanged?.Invoke(focused);

    public void StartAgain() => StartedAgain?.Invoke();

    public void Quit() => IsQuitting = true;

    /// <summary>Destroys the scene, which tells every component of its end.</summary>
    public void Dispose()
    {
        Scene.DestroyAll();
        Prototypes.DestroyAll();
        Web.Dispose();
        if (current != this)
            return;
        current = null;
        if (SynchronizationContext.Current == Scheduler)
            SynchronizationContext.SetSynchronizationContext(null);
    }

    private void RunFixedSteps()
    {
        fixedRemainder += Clock.DeltaTime;
        while (fixedRemainder >= Clock.FixedDeltaTime)
        {
            fixedRemainder -= Clock.FixedDeltaTime;
            Scene.Ticks.FixedUpdate();
        }
    }
}
