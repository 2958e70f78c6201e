using System.Diagnostics;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>
/// Draws in memory and copies the picture to the window: there on every machine. Each frame is taken down first and then drawn in
/// strips side by side by all processors. What stands still is drawn once and then copied. Where even that takes too long, the
/// picture is drawn smaller than the window.
/// </summary>
internal sealed unsafe class MemorySurface : IWindowSurface, IStillKeeper
{
    /// <summary>Lower strips would share the work out better, but things that lie in several are prepared for each of them.</summary>
    private const int RowsInStrip = 120;

    private readonly SDL_Window* window;
    private readonly SKPictureRecorder recorder = new();
    private readonly CountdownEvent undone = new(0);
    private readonly DrawnSize size = new();
    private readonly List<Strip> strips = [];
    private readonly List<(SKPicture? Moving, StillPicture? Still)> layers = [];
    private readonly Dictionary<ulong, StillPicture> stills = [];
    private readonly List<ulong> unseen = [];
    private SDL_Surface* pixels;
    private SKCanvas? canvas;
    private (ulong Look, SKRectI Area) taken;
    private int frame;
    private long begun;
    private double available;

    public MemorySurface(SDL_Window* window)
    {
        this.window = window;
        // Otherwise the graphics card that can't be used would be asked to copy the picture.
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
    }

    /// <summary>Draws every pixel of the window however long it takes: for whoever measures that.</summary>
    public bool IsAlwaysSharp { get; init; }

    public SKCanvas Canvas => canvas ??= recorder.BeginRecording(SKRect.Create(pixels->w, pixels->h), useRTree: true);

    public SKCanvas Begin(int width, int height)
    {
        begun = Stopwatch.GetTimestamp();
        if (!IsAlwaysSharp)
            (width, height) = size.Fit(width, height);
        if (pixels is null || pixels->w != width || pixels->h != height)
        {
            Release();
            pixels = SDL_CreateSurface(width, height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888);
            if (pixels is null)
                throw new InvalidOperationException($"No memory for a picture of {width} x {height} pixels: {SDL_GetError()}");
            MakeStrips(width, height);
        }
        frame++;
        return Canvas;
    }

    public void Draw(GameEngine engine)
    {
        available = 1.0 / Math.Max(1, engine.TargetFrameRate);
        engine.Draw(this, pixels->w, pixels->h);
    }

    public bool ShowStill(ulong look, SKRectI area)
    {
        EndMoving();
        area.Intersect(SKRectI.Create(pixels->w, pixels->h));
        if (stills.TryGetValue(look, out var known))
        {
            Show(known);
            return true;
        }
        taken = (look, area);
        return false;
    }

    public void EndStill()
    {
        _ = Canvas;
        canvas = null;
        Show(stills[taken.Look] = new StillPicture(taken.Area, recorder.EndRecording(), strips.Count));
    }

    public void Present()
    {
        EndMoving();
        undone.Reset(strips.Count);
        for (int i = 1; i < strips.Count; i++)
            ThreadPool.UnsafeQueueUserWorkItem(strips[i], preferLocal: false);
        strips[0].Execute();
        undone.Wait();
        foreach (var (moving, _) in layers)
            moving?.Dispose();
        layers.Clear();
        DropUnseen();
        var shown = SDL_GetWindowSurface(window);
        if (shown is null)
            return;
        if (shown->w == pixels->w && shown->h == pixels->h)
            SDL_BlitSurface(pixels, null, shown, null);
        else
            SDL_BlitSurfaceScaled(pixels, null, shown, null, SDL_ScaleMode.SDL_SCALEMODE_LINEAR);
        SDL_UpdateWindowSurface(window);
        size.Note(Stopwatch.GetElapsedTime(begun).TotalSeconds, available);
    }

    public void Dispose()
    {
        Release();
        recorder.Dispose();
        undone.Dispose();
    }

    private void Show(StillPicture still)
    {
        still.LastFrame = frame;
        layers.Add((null, still));
    }

    private void EndMoving()
    {
        if (canvas is null)
            return;
        canvas = null;
        layers.Add((recorder.EndRecording(), null));
    }

    private void DropUnseen()
    {
        foreach (var (look, still) in stills)
            if (still.LastFrame != frame)
                unseen.Add(look);
        foreach (ulong look in unseen)
            if (stills.Remove(look, out var still))
                still.Dispose();
        unseen.Clear();
    }

    private void MakeStrips(int width, int height)
    {
        int count = Math.Max(1, height / RowsInStrip);
        for (int i = 0; i < count; i++)
        {
            int top = height * i / count, bottom = height * (i + 1) / count;
            var info = new SKImageInfo(width, bottom - top, SKColorType.Bgra8888, SKAlphaType.Premul);
            var surface = SKSurface.Create(info, pixels->pixels + top * pixels->pitch, pixels->pitch);
            surface.Canvas.Translate(0, -top);
            strips.Add(new Strip(this, surface, i, top, bottom));
        }
    }

    private void Release()
    {
        foreach (var strip in strips)
            strip.Surface.Dispose();
        strips.Clear();
        foreach (var still in stills.Values)
            still.Dispose();
        stills.Clear();
        if (pixels is not null)
            SDL_DestroySurface(pixels);
        pixels = null;
    }

    /// <summary>Some rows of the window, drawn on any thread. It is made once, so that a frame allocates next to nothing.</summary>
    private sealed class Strip(MemorySurface owner, SKSurface surface, int number, int top, int bottom) : IThreadPoolWorkItem
    {
        public SKSurface Surface => surface;

        public void Execute()
        {
            try
            {
                foreach (var (moving, still) in owner.layers)
                {
                    if (moving is not null)
                        surface.Canvas.DrawPicture(moving);
                    else
                        still!.Draw(surface.Canvas, number, top, bottom);
                }
            }
            finally
            {
                owner.undone.Signal();
            }
        }
    }
}
