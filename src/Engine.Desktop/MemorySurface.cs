using System.Diagnostics;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>
/// Draws in memory and hands the picture to the window: there on every machine. Each frame is taken down first and then drawn in
/// strips side by side by all processors. What stands still is drawn once and then copied. Where even that takes too long, the
/// picture is drawn smaller than the window.
/// </summary>
internal sealed unsafe class MemorySurface : IWindowSurface, IStillKeeper, IThreadPoolWorkItem
{
    /// <summary>The part of a frame's time that one processor may draw before another helps: waking it has its price too.</summary>
    private const double ShareAlone = 0.25;

    private const int Idle = int.MaxValue / 2;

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

    /// <summary>What is drawn on: the window's own picture where that has the right size, or <see cref="ownPixels"/>, which are copied to it.</summary>
    private SDL_Surface* pixels;
    private SDL_Surface* ownPixels;
    private (nint Pixels, int Width, int Height) place;
    private SKCanvas? canvas;
    private (ulong Look, SKRectI Area) recorded;
    private int frame;
    private long begun;
    private long worked;
    private int taken = Idle;
    private double available = 1 / 60.0;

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
        var shown = SDL_GetWindowSurface(window);
        bool isDirect = shown is not null && shown->w == width && shown->h == height && shown->format == SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888;
        var wanted = (isDirect ? shown->pixels : 0, width, height);
        if (strips.Count == 0 || place != wanted)
        {
            Release();
            if (!isDirect && (ownPixels = SDL_CreateSurface(width, height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888)) is null)
                throw new InvalidOperationException($"No memory for a picture of {width} x {height} pixels: {SDL_GetError()}");
            place = wanted;
            MakeStrips(isDirect ? shown : ownPixels);
        }
        pixels = isDirect ? shown : ownPixels;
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
        recorded = (look, area);
        return false;
    }

    public void EndStill()
    {
        _ = Canvas;
        canvas = null;
        Show(stills[recorded.Look] = new StillPicture(recorded.Area, recorder.EndRecording(), strips.Count));
    }

    public void Present()
    {
        EndMoving();
        double work = Stopwatch.GetElapsedTime(0, worked).TotalSeconds;
        int helpers = Math.Min(Math.Min(Environment.ProcessorCount, strips.Count) - 1, (int)(work / (available * ShareAlone)));
        worked = 0;
        undone.Reset(strips.Count);
        Volatile.Write(ref taken, 0);
        for (int i = 0; i < helpers; i++)
            ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
        Execute();
        undone.Wait();
        // A helper that wakes only now must find nothing to do.
        Volatile.Write(ref taken, Idle);
        foreach (var (moving, _) in layers)
            moving?.Dispose();
        layers.Clear();
        DropUnseen();
        if (ownPixels is not null && SDL_GetWindowSurface(window) is var shown && shown is not null)
            SDL_BlitSurfaceScaled(ownPixels, null, shown, null, SDL_ScaleMode.SDL_SCALEMODE_LINEAR);
        SDL_UpdateWindowSurface(window);
        size.Note(Stopwatch.GetElapsedTime(begun).TotalSeconds, available);
    }

    /// <summary>Draws strips for as long as there are any. Who comes late finds none left.</summary>
    public void Execute()
    {
        for (int strip = Interlocked.Increment(ref taken); strip <= strips.Count; strip = Interlocked.Increment(ref taken))
        {
            long start = Stopwatch.GetTimestamp();
            try
            {
                strips[strip - 1].Draw();
            }
            finally
            {
                Interlocked.Add(ref worked, Stopwatch.GetTimestamp() - start);
                undone.Signal();
            }
        }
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

    private void MakeStrips(SDL_Surface* target)
    {
        int count = Math.Max(1, target->h / RowsInStrip);
        for (int i = 0; i < count; i++)
        {
            int top = target->h * i / count, bottom = target->h * (i + 1) / count;
            var info = new SKImageInfo(target->w, bottom - top, SKColorType.Bgra8888, SKAlphaType.Premul);
            var surface = SKSurface.Create(info, target->pixels + top * target->pitch, target->pitch);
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
        if (ownPixels is not null)
            SDL_DestroySurface(ownPixels);
        ownPixels = null;
    }

    /// <summary>Some rows of the window, drawn on any thread.</summary>
    private sealed class Strip(MemorySurface owner, SKSurface surface, int number, int top, int bottom)
    {
        private readonly SKCanvas canvas = surface.Canvas;

        public SKSurface Surface => surface;

        public void Draw()
        {
            var layers = CollectionsMarshal.AsSpan(owner.layers);
            int first = layers.Length - 1;
            while (first > 0 && layers[first].Still?.Hides(number, top, bottom, owner.pixels->w) != true)
                first--;
            foreach (var (moving, still) in layers[first..])
            {
                if (moving is not null)
                    canvas.DrawPicture(moving);
                else
                    still!.Draw(canvas, number, top, bottom);
            }
        }
    }
}
