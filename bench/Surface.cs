/*
 * Gives a bench a hidden window to draw to, on the GPU where that works and in memory otherwise.
 * The constructor settles which, and Kind names it. A frame goes through Begin, drawing and
 * Finish, in this order, and Dispose takes everything down.
 */
using Engine.Desktop;
using SDL;
using SkiaSharp;

namespace Bench;

/// <summary>What a bench draws to: the game's own surface in a hidden window.</summary>
internal sealed unsafe class Surface : IDisposable
{
    private readonly SDL_Window* window;
    private readonly IWindowSurface surface;
    /// <summary>
    /// Stays null for a surface in memory, where Finish has nothing to wait for.
    /// </summary>
    private readonly delegate* unmanaged<void> waitForGpu;

    public Surface(int width)
    {
        Width = width;
        Height = width * Screen.Height / Screen.Width;
        if (!SDL3.SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new InvalidOperationException($"There is no screen: {SDL3.SDL_GetError()}");
        if (GpuSurface.MayExist)
        {
            GpuSurface.Prepare();
            window = SDL3.SDL_CreateWindow("bench", Width, Height, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        }
        var gpu = window is null ? null : GpuSurface.TryCreate(window, out _);
        // Only when no OpenGL window came about. If the window exists but the GPU surface failed,
        // the memory surface uses that window.
        if (window is null)
            window = SDL3.SDL_CreateWindow("bench", Width, Height, SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        surface = gpu ?? (IWindowSurface)new MemorySurface(window) { IsAlwaysSharp = true };
        if (gpu is not null)
            waitForGpu = (delegate* unmanaged<void>)SDL3.SDL_GL_GetProcAddress("glFinish");
    }

    public int Width { get; }

    public int Height { get; }

    public string Kind => surface is GpuSurface ? "GPU" : "memory";

    public SKCanvas Begin()
    {
        var canvas = surface.Begin(Width, Height);
        canvas.Clear();
        return canvas;
    }

    /// <summary>Draws the engine's scene as the game's window does.</summary>
    public void Draw(GameEngine engine) => surface.Draw(engine);

    /// <summary>Shows the frame and waits until everything is drawn.</summary>
    public void Finish()
    {
        surface.Present();
        // Presenting may only queue the work; glFinish blocks until the GPU has done it, so that a
        // bench times the drawing too.
        if (waitForGpu is not null)
            waitForGpu();
    }

    public void Dispose()
    {
        // The surface goes first, since it draws to the window, and SDL last.
        surface.Dispose();
        SDL3.SDL_DestroyWindow(window);
        SDL3.SDL_Quit();
    }
}
