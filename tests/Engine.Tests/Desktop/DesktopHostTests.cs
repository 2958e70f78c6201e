/*
 * Drives DesktopHost from within its own loop. Run doesn't return until the game ends, so a test
 * queues its steps in a Witness beforehand, and the component takes one every fifth frame; the
 * steps push SDL events or change the window as a player would. Afterwards the test checks what
 * the Witness saw, what was logged or what was stored. Each queue must therefore end with
 * something that quits, or Run goes on forever. Counter does the same for the hidden window by
 * quitting after a fixed number of updates.
 */
using Engine.Desktop;
using SDL;

namespace EngineTests.Desktop;

/// <summary>Runs the real window on SDL's dummy screen, which has neither a graphics card nor a desktop.</summary>
public sealed unsafe class DesktopHostTests : IDisposable
{
    private readonly List<string> warnings = [];

    public DesktopHostTests()
    {
        // SDL reads this when its video part starts, so it has to be set before a host is created.
        SDL3.SDL_SetHint(SDL3.SDL_HINT_VIDEO_DRIVER, "dummy"u8);
        Log.Written += NoteWarning;
    }

    public void Dispose() => Log.Written -= NoteWarning;

    [Fact]
    public void ThePlayerReachesTheGameThroughAWindowOfAnyShape()
    {
        // The high rate only keeps the test short, since the steps are counted in frames.
        var engine = new GameEngine { TargetFrameRate = 500 };
        using var host = new DesktopHost(engine, new WindowOptions("test") { UseSound = false });
        var camera = new SceneObject("UICamera");
        camera.AddComponent<Camera>();
        camera.Transform.SizeDelta = Screen.Size;
        var button = camera.AddPanel("button", 100, 100, 100, 200).AddComponent<Witness>();
        engine.BackPressed += () => button.Seen.Add("back");

        button.Steps.Enqueue(ResizeWindow);
        // The window is now 960 by 480. A picture of 1080 by 1920 fits in at a quarter, 270 wide,
        // with 345 free on each side. So x is (505 - 345) * 4 = 640, and y, counted from below, is
        // (480 - 190) * 4 = 1160. The next click, at 5, falls into the free side and must not
        // arrive.
        button.Steps.Enqueue(() => Click(505, 190));
        button.Steps.Enqueue(() => Click(5, 190));
        button.Steps.Enqueue(PressEscape);
        button.Steps.Enqueue(() => Push(new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_QUIT }));
        host.Run();
        // Done by hand before the checks, so that the destroyed button has noted its "end" by
        // then.
        engine.Dispose();

        Assert.Equal(["click <640, 1160>", "back", "end"], button.Seen);
        Assert.Contains(warnings, line => line.StartsWith("Drawing without the graphics card", StringComparison.Ordinal));
    }

    [Fact]
    public void TheKeysBelongToAnInputMethodUntilThePlayerComesBackFromAnotherWindow()
    {
        using var engine = new GameEngine { TargetFrameRate = 500 };
        using var host = new DesktopHost(engine, new WindowOptions("test") { UseSound = false });
        var player = new SceneObject("player").AddComponent<Witness>();
        var owner = new SceneObject("field");
        new SceneObject("Text", owner).AddComponent<Text>();
        var field = owner.AddComponent<InputField>();
        engine.BackPressed += () => player.Seen.Add("back");
        player.Steps.Enqueue(field.Activate);
        // From here a text is being composed, so the Escape that follows belongs to the input
        // method and must not count as going back.
        player.Steps.Enqueue(() => Compose("ni"u8));
        player.Steps.Enqueue(PressEscape);
        player.Steps.Enqueue(() => Push(new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST }));
        // So says Windows.
        player.Steps.Enqueue(() => Compose(""u8));
        // A mark in the list: had the first Escape come through, "back" would stand before it.
        player.Steps.Enqueue(() => player.Seen.Add("returns"));
        player.Steps.Enqueue(() => Push(new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED }));
        player.Steps.Enqueue(PressEscape);
        player.Steps.Enqueue(engine.Quit);

        host.Run();

        Assert.Equal(["returns", "back"], player.Seen);
        // The composed text stays in the field, although the input method reported an empty one
        // after the focus was lost.
        Assert.Equal("ni", field.Value);
    }

    /// <summary>
    /// A size that fits is taken as it is. One that is too large shrinks in its own proportions:
    /// 60000 to 70000 is six to seven, and 768 * 6 / 7 gives 658. What can't be read gives the size
    /// of a first start.
    /// </summary>
    [Theory]
    [InlineData("600 700", 600, 700)]
    [InlineData("60000 70000", 658, 768)]
    [InlineData("-3 x", 388, 691)]
    public void TheWindowOpensAsThePlayerLeftItWithinTheScreen(string stored, int width, int height)
    {
        using var engine = new GameEngine();
        engine.Settings.SetString("windowSize", stored);
        using var host = new DesktopHost(engine, new WindowOptions("test") { UseSound = false });
        int shownWidth, shownHeight;
        using var windows = SDL3.SDL_GetWindows()!;
        SDL3.SDL_GetWindowSize(windows[0], &shownWidth, &shownHeight);
        Assert.Equal((width, height), (shownWidth, shownHeight));
    }

    /// <summary>
    /// The size of the full screen must never be stored. In the first case the window was resized
    /// before, so 960 by 480 is kept; in the second it was full from the beginning, and the stored
    /// 600 by 700 has to survive.
    /// </summary>
    [Theory]
    [InlineData(false, "960 480")]
    [InlineData(true, "600 700")]
    public void WhoLeavesFromAFullScreenFindsTheWindowInItsOwnSizeAgain(bool isFullFromTheStart, string size)
    {
        using var engine = new GameEngine { TargetFrameRate = 500 };
        engine.Settings.SetString("windowSize", "600 700");
        using var host = new DesktopHost(engine, new WindowOptions("test") { UseSound = false });
        var player = new SceneObject("player").AddComponent<Witness>();
        if (isFullFromTheStart)
            FillScreen();
        else
            player.Steps.Enqueue(ResizeWindow);
        player.Steps.Enqueue(FillScreen);
        player.Steps.Enqueue(engine.Quit);

        host.Run();

        Assert.Equal(size, engine.Settings.GetString("windowSize"));
    }

    [Fact]
    public void AWindowThatNobodySeesIsHardlyDrawnWhileTheGameGoesOn()
    {
        using var engine = new GameEngine { TargetFrameRate = 50 };
        using var host = new DesktopHost(engine, new WindowOptions("test") { UseSound = false });
        var camera = new SceneObject("UICamera");
        camera.AddComponent<Camera>();
        var counter = new SceneObject("counter", camera).AddComponent<Counter>();
        // Hidden only after the host has opened it. The braces free SDL's list of windows before
        // the loop starts.
        using (var windows = SDL3.SDL_GetWindows()!)
            SDL3.SDL_HideWindow(windows[0]);

        host.Run();

        Assert.Equal(Counter.Updates, counter.Updated);
        // At least one drawing, but no more than 5 for the 20 updates.
        Assert.InRange(counter.Drawn, 1, Counter.Updates / 4);
    }

    private static void ResizeWindow()
    {
        using var windows = SDL3.SDL_GetWindows()!;
        SDL3.SDL_SetWindowSize(windows[0], 960, 480);
    }

    private static void FillScreen()
    {
        using var windows = SDL3.SDL_GetWindows()!;
        SDL3.SDL_SetWindowFullscreen(windows[0], true);
    }

    /// <summary>
    /// Places are counted in the window's own points from its upper left corner. A click needs both
    /// events, down and up, at the same place.
    /// </summary>
    private static void Click(float x, float y)
    {
        foreach (var kind in new[] { SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP })
            Push(new SDL_Event { button = new SDL_MouseButtonEvent { type = kind, button = (byte)SDLButton.SDL_BUTTON_LEFT, x = x, y = y } });
    }

    private static void PressEscape() =>
        Push(new SDL_Event { key = new SDL_KeyboardEvent { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = SDL_Keycode.SDLK_ESCAPE, down = true } });

    /// <param name="text">a literal, which stays where it is until the event is read</param>
    private static void Compose(ReadOnlySpan<byte> text)
    {
        // The text is pinned only while the event is pushed, but the loop reads the pointer later.
        // That works for literals, which don't move; an array on the heap could.
        fixed (byte* start = text)
            Push(new SDL_Event { edit = new SDL_TextEditingEvent { type = SDL_EventType.SDL_EVENT_TEXT_EDITING, text = start } });
    }

    /// <summary>
    /// SDL copies the event into its queue, so the address of the parameter is needed only during
    /// the call.
    /// </summary>
    private static void Push(SDL_Event happening) => SDL3.SDL_PushEvent(&happening);

    private void NoteWarning(LogLine line)
    {
        if (line.Kind == LogKind.Warning)
            warnings.Add(line.Message);
    }

    /// <summary>Takes a step every few frames and notes what reaches it.</summary>
    private sealed class Witness : Component, IUpdate, IPointerClick
    {
        public List<string> Seen { get; } = [];

        public Queue<Action> Steps { get; } = new();

        public void OnUpdate()
        {
            // The frames between two steps give the host time to read one event and the game time
            // to react before the next.
            if (Engine.Clock.FrameCount % 5 == 0 && Steps.TryDequeue(out var step))
                step();
        }

        public void OnPointerClick(PointerEventData data) => Seen.Add($"click {data.Position}");

        protected override void OnDestroyed() => Seen.Add("end");
    }

    /// <summary>Counts its updates and drawings, and ends the program after a while.</summary>
    private sealed class Counter : Renderer, IUpdate
    {
        public const int Updates = 20;

        public int Updated { get; private set; }

        public int Drawn { get; private set; }

        public void OnUpdate()
        {
            // Quits at exactly this count, so the test also notices updates that come after the
            // end.
            if (++Updated == Updates)
                Engine.Quit();
        }

        public override void Draw(DrawContext context) => Drawn++;
    }
}
