using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>
/// Draws in memory and copies the picture to the window: there on every machine. Each frame is taken down first and then drawn in
/// strips side by side by all processors.
/// </summary>
internal sealed unsafe class MemorySurface : IWindowSurface
{
    // Some strips hold more than others; with several for each processor none waits long for the last.
    private const int StripsPerProcessor = 4;
    private const int MostStrips = 32;

    private readonly SDL_Window* window;
    private readonly SKPictureRecorder recorder = new();
    private readonly CountdownEvent undone = new(0);
    private readonly List<Strip> strips = [];
    private SDL_Surface* pixels;
    private SKPicture? frame;

    public MemorySurface(SDL_Window* window)
    {
        this.window = window;
        // Otherwise the graphics card that can't be used would be asked to copy the picture.
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
    }

    public SKCanvas Begin(int width, int height)
    {
        if (pixels is null || pixels->w != width || pixels->h != height)
        {
            Release();
            pixels = SDL_CreateSurface(width, height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888);
            if (pixels is null)
                throw new InvalidOperationException($"No memory for a picture of {width} x {height} pixels: {SDL_GetError()}");
            MakeStrips(width, height);
        }
        return recorder.BeginRecording(SKRect.Create(width, height), useRTree: true);
    }

    public void Present()
    {
        frame = recorder.EndRecording();
        undone.Reset(strips.Count);
        for (int i = 1; i < strips.Count; i++)
            ThreadPool.UnsafeQueueUserWorkItem(strips[i], preferLocal: false);
        strips[0].Execute();
        undone.Wait();
        frame.Dispose();
        var shown = SDL_GetWindowSurface(window);
        if (shown is null)
            return;
        SDL_BlitSurface(pixels, null, shown, null);
        SDL_UpdateWindowSurface(window);
    }

    public void Dispose()
    {
        Release();
        recorder.Dispose();
        undone.Dispose();
    }

    private void MakeStrips(int width, int height)
    {
        int count = Math.Clamp(Environment.ProcessorCount * StripsPerProcessor, 1, Math.Min(MostStrips, height));
        for (int i = 0; i < count; i++)
        {
            int top = height * i / count;
            var info = new SKImageInfo(width, height * (i + 1) / count - top, SKColorType.Bgra8888, SKAlphaType.Premul);
            var surface = SKSurface.Create(info, pixels->pixels + top * pixels->pitch, pixels->pitch);
            surface.Canvas.Translate(0, -top);
            strips.Add(new Strip(this, surface));
        }
    }

    private void Release()
    {
        foreach (var strip in strips)
            strip.Surface.Dispose();
        strips.Clear();
        if (pixels is not null)
            SDL_DestroySurface(pixels);
        pixels = null;
    }

    /// <summary>Some rows of the window, drawn on any thread. It is made once, so that a frame allocates next to nothing.</summary>
    private sealed class Strip(MemorySurface owner, SKSurface surface) : IThreadPoolWorkItem
    {
        public SKSurface Surface => surface;

        public void Execute()
        {
            try
            {
                surface.Canvas.DrawPicture(owner.frame);
            }
            finally
            {
                owner.undone.Signal();
            }
        }
    }
}
