using SDL;
using SkiaSharp;

namespace Bench;

/// <summary>What a bench draws to: a hidden window's GPU surface, or memory where there is no GPU.</summary>
internal sealed unsafe class Surface : IDisposable
{
    public const int Width = 540;
    public const int Height = 960;

    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* gl;
    private readonly GRContext? gpu;
    private readonly GRBackendRenderTarget? target;
    private readonly SKSurface surface;

    public Surface()
    {
        if (SDL3.SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
        {
            SDL3.SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
            window = SDL3.SDL_CreateWindow("bench", Width, Height, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
            gl = window == null ? null : SDL3.SDL_GL_CreateContext(window);
        }
        if (gl != null)
        {
            SDL3.SDL_GL_SetSwapInterval(0);
            gpu = GRContext.CreateGl();
        }
        if (gpu != null)
        {
            target = new GRBackendRenderTarget(Width, Height, 0, 8, new GRGlFramebufferInfo(0, 0x8058));
            surface = SKSurface.Create(gpu, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        }
        else surface = SKSurface.Create(new SKImageInfo(Width, Height));
    }

    public string Kind => gpu == null ? "memory" : "GPU";

    public SKCanvas Canvas => surface.Canvas;

    /// <summary>Waits until everything is drawn.</summary>
    public void Finish()
    {
        surface.Flush();
        gpu?.Submit(true);
    }

    public void Dispose()
    {
        surface.Dispose();
        target?.Dispose();
        gpu?.Dispose();
        if (gl != null) SDL3.SDL_GL_DestroyContext(gl);
        if (window != null) SDL3.SDL_DestroyWindow(window);
        SDL3.SDL_Quit();
    }
}
