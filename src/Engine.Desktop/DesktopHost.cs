using System.Diagnostics;
using System.Net.NetworkInformation;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>
/// Shows an engine in a window and lets the player at it. A machine without sound or without a usable graphics card is told of in
/// the log and plays on. The engine is the caller's: dispose it before the host, so that the game closes while its window still is.
/// </summary>
public sealed unsafe class DesktopHost : IDisposable
{
    /// <summary>How the line of the log begins that tells how long the program took to its first picture.</summary>
    internal const string FirstFrame = "First frame after ";

    private const double NanosecondsInSecond = 1e9;
    private const ulong NanosecondsInMillisecond = 1_000_000;
    private const ulong ShortestWait = NanosecondsInMillisecond / 2;
    private const ulong LongPause = 5000 * NanosecondsInMillisecond;

    /// <summary>Enough for fights and clocks to go their way while nobody looks.</summary>
    private const int UnseenFramesInSecond = 10;

    private const string SizeKey = "windowSize";

    private readonly GameEngine engine;
    private readonly GameWindow window;
    private readonly WindowInput input;
    private readonly SoundDevice? sound;
    private readonly PosixSignalRegistration[] signals;
    private readonly GCHandle self;
    private ulong lastFrame = SDL_GetTicksNS();
    private ulong lastPicture = SDL_GetTicksNS();
    private bool isInFrame;
    private bool hasShownFrame;

    /// <summary>The frame runs before its time, because the game loads and can go on.</summary>
    private bool isExtraFrame;

    public DesktopHost(GameEngine engine, WindowOptions options)
    {
        SystemMemory.Prepare();
        this.engine = engine;
        GameEngine.UnpacksBeside = true;
        SDL_SetAppMetadata(options.Title, null!, options.AppId);
        // What is being composed stands in the game's own field, not in a box of the system's.
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition");
        // Else some systems only let the task bar blink when the game is started once more.
        SDL_SetHint(SDL_HINT_FORCE_RAISEWINDOW, "1");
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new InvalidOperationException($"There is no screen to open a window on, or no libX11 to reach it: {SDL_GetError()}");
        window = new GameWindow(options, ReadSize());
        input = new WindowInput(engine, window);
        sound = options.UseSound ? SoundDevice.TryOpen(engine.Audio) : null;
        engine.SystemLanguages = ReadLanguages();
        engine.OpenLink = OpenLink;
        engine.UsesMobileData = HasOnlyMobileData;
        engine.MemoryFreed += SystemMemory.GiveBack;
        engine.MemoryFreed += window.GiveBackMemory;
        self = GCHandle.Alloc(this);
        SDL_AddEventWatch(&WatchResize, GCHandle.ToIntPtr(self));
        signals = [QuitOn(PosixSignal.SIGTERM), QuitOn(PosixSignal.SIGINT), QuitOn(PosixSignal.SIGHUP)];
    }

    /// <summary>Tells after each frame how many seconds it took, for whoever measures.</summary>
    internal event Action<double>? FrameRan;

    /// <summary>The player's languages as his system lists them.</summary>
    public static IReadOnlyList<string> SystemLanguages => ReadLanguages();

    /// <summary>Says something in a window of the system's own and waits until the player has read it. Without a screen it says nothing.</summary>
    public static void Tell(string title, string message)
    {
        if (SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_INFORMATION, title, message, null);
    }

    private int FrameRate => Math.Clamp(engine.TargetFrameRate, 1, window.IsVisible ? int.MaxValue : UnseenFramesInSecond);

    /// <summary>Brings the window to the front, because the player has started the game once more. May be called on any thread.</summary>
    public void CallUp() => engine.Scheduler.Post(
        _ =>
        {
            window.Raise();
            engine.StartAgain();
        },
        null);

    /// <summary>Runs frames at the engine's target rate until it quits.</summary>
    public void Run()
    {
        ulong due = SDL_GetTicksNS();
        while (!engine.IsQuitting)
        {
            RunFrame();
            ulong now = SDL_GetTicksNS();
            if (!isExtraFrame)
                due = Math.Max(due + (ulong)(NanosecondsInSecond / FrameRate), now);
            HandleEvents(due);
            isExtraFrame = SDL_GetTicksNS() < due - ShortestWait;
        }
        engine.Settings.SetString(SizeKey, $"{window.OwnSize.Width} {window.OwnSize.Height}");
        // Closing may still talk to a server; the player needn't watch.
        window.Hide();
    }

    public void Dispose()
    {
        foreach (var signal in signals)
            signal.Dispose();
        GameEngine.UnpacksBeside = false;
        SDL_RemoveEventWatch(&WatchResize, GCHandle.ToIntPtr(self));
        self.Free();
        sound?.Dispose();
        input.Dispose();
        window.Dispose();
        SDL_Quit();
    }

    /// <summary>Whoever ends the program from outside gets an orderly end too.</summary>
    private PosixSignalRegistration QuitOn(PosixSignal signal) => PosixSignalRegistration.Create(signal, context =>
    {
        context.Cancel = true;
        engine.Quit();
    });

    /// <summary>Some systems keep the program waiting for as long as the player drags the window's edge; the game goes on all the same.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool WatchResize(nint host, SDL_Event* happened)
    {
        var watched = (DesktopHost)GCHandle.FromIntPtr(host).Target!;
        bool isResizing = happened->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && happened->window.data1 == 1;
        if (isResizing && !watched.isInFrame)
            watched.RunFrame();
        return true;
    }

    private void RunFrame()
    {
        isInFrame = true;
        ulong now = SDL_GetTicksNS();
        engine.RunFrame((now - lastFrame) / NanosecondsInSecond);
        lastFrame = now;
        input.FollowCaret();
        if (!hasShownFrame)
            GameEngine.WaitForPictures();
        if (!isExtraFrame && IsPictureDue())
        {
            // Who comes back finds everything in its place, although its pictures were put to rest.
            GameEngine.UnpacksBeside = now - lastPicture < LongPause;
            window.Draw(engine);
            GameEngine.UnpacksBeside = true;
            lastPicture = now;
        }
        if (!hasShownFrame)
            LogStart();
        engine.EndFrame();
        isInFrame = false;
        FrameRan?.Invoke((SDL_GetTicksNS() - now) / NanosecondsInSecond);
    }

    /// <summary>
    /// The game's time goes on whatever the player looks at. Who works in another window gets every second picture, and one who can't
    /// see the game none.
    /// </summary>
    private bool IsPictureDue() =>
        !hasShownFrame || window.IsVisible && (window.HasFocus || engine.Clock.FrameCount % 2 == 0);

    private void LogStart()
    {
        hasShownFrame = true;
        Log.Info($"{FirstFrame}{(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalMilliseconds:0} ms");
    }

    /// <summary>Sleeps until the time has come, and wakes only for what the player does.</summary>
    private void HandleEvents(ulong until)
    {
        SDL_Event happened;
        while (SDL_PollEvent(&happened))
            input.Handle(happened);
        for (ulong now = SDL_GetTicksNS(); now < until && !engine.IsQuitting; now = SDL_GetTicksNS())
        {
            int left = (int)((until - now + ShortestWait) / NanosecondsInMillisecond);
            // Somebody may wait for frame after frame, which mustn't keep the processor busy.
            bool mayHurry = engine.IsLoading && now - lastFrame > 2 * NanosecondsInMillisecond;
            if (left == 0 || mayHurry && engine.Scheduler.HasWork((now - lastFrame) / NanosecondsInSecond))
                break;
            if (SDL_WaitEventTimeout(&happened, engine.IsLoading ? 1 : left))
                input.Handle(happened);
        }
    }

    /// <summary>How large the player left the window.</summary>
    private (int Width, int Height)? ReadSize() =>
        engine.Settings.GetString(SizeKey).Split(' ') is [var width, var height] && int.TryParse(width, out int w) && int.TryParse(height, out int h) && w > 0 && h > 0
            ? (w, h)
            : null;

    private static List<string> ReadLanguages()
    {
        List<string> languages = [];
        int count;
        var locales = SDL_GetPreferredLocales(&count);
        for (int i = 0; i < count; i++)
        {
            string language = Marshal.PtrToStringUTF8((nint)locales[i]->language) ?? "en";
            string? country = Marshal.PtrToStringUTF8((nint)locales[i]->country);
            languages.Add(string.IsNullOrEmpty(country) ? language : $"{language}-{country}");
        }
        if (locales is not null)
            SDL_free(locales);
        if (languages.Count == 0)
            languages.Add("en");
        return languages;
    }

    /// <summary>Only Windows tells which of its networks are a phone's.</summary>
    private static bool HasOnlyMobileData()
    {
        try
        {
            var ways = NetworkInterface.GetAllNetworkInterfaces()
                .Where(static way => way.OperationalStatus == OperationalStatus.Up && way.GetIPProperties().GatewayAddresses.Count > 0).ToArray();
            return ways.Length > 0 && Array.TrueForAll(ways, static way => way.NetworkInterfaceType is NetworkInterfaceType.Wwanpp or NetworkInterfaceType.Wwanpp2);
        }
        catch (NetworkInformationException)
        {
            return false;
        }
    }

    private static void OpenLink(string address)
    {
        bool isWeb = Uri.TryCreate(address, UriKind.Absolute, out var link) && (link.Scheme == Uri.UriSchemeHttps || link.Scheme == Uri.UriSchemeHttp);
        if (!isWeb || !SDL_OpenURL(link!.AbsoluteUri))
            Log.Warning($"The address \"{address}\" can't be opened");
    }
}
