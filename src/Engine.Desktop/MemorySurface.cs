using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Draws in memory and copies the picture to the window: slower, but there on every machine.</summary>
internal sealed unsafe class MemorySurface : IWindowSurface
{
    private readonly SDL_Window* window;
    private SKSurface? surface;
    private SDL_Surface* pixels;

    public MemorySurface(SDL_Window* window)
    {
        this.window = window;
        // Otherwise the graphics card that can't be used would be asked to copy the picture.
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
    }

    public SKCanvas Begin(int width, int height)
    {
        if (surface == null || pixels->w != width || pixels->h != height)
        {
            Release();
            pixels = SDL_CreateSurface(width, height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888);
            if (pixels == null) throw new InvalidOperationException($"No memory for a picture of {width} x {height} pixels: {SDL_GetError()}");
            var info = new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul);
            surface = SKSurface.Create(info, pixels->pixels, pixels->pitch);
        }
        return surface.Canvas;
    }

    public void Present()
    {
        surface!.Flush();
        var shown = SDL_GetWindowSurface(window);
        if (shown == null) return;
        SDL_BlitSurface(pixels, null, shown, null);
        SDL_UpdateWindowSurface(window);
    }

    public void Dispose() => Release();

    private void Release()
    {
        surface?.Dispose();
        surface = null;
        if (pixels != null) SDL_DestroySurface(pixels);
        pixels = null;
    }
}
