using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Draws into the window with the graphics card.</summary>
internal sealed unsafe class GpuSurface : IWindowSurface
{
    private const uint Rgba8 = 0x8058;
    private const uint RendererName = 0x1F01;
    private const int StencilBits = 8;

    /// <summary>Pictures that weren't drawn for so long leave the card's memory when the program gives memory back.</summary>
    private const long KeptMilliseconds = 10_000;

    private static readonly string[] SoftwareDrivers = ["llvmpipe", "softpipe", "swrast", "SwiftShader", "GDI Generic", "Basic Render"];

    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* context;
    private readonly GRContext gpu;
    private readonly delegate* unmanaged<uint> readResetStatus;
    private bool isLost;
    private GRBackendRenderTarget? target;
    private SKSurface? surface;

    private GpuSurface(SDL_Window* window, SDL_GLContextState* context, GRContext gpu)
    {
        this.window = window;
        this.context = context;
        this.gpu = gpu;
        if (SDL_GL_ExtensionSupported("GL_ARB_robustness"))
            readResetStatus = (delegate* unmanaged<uint>)SDL_GL_GetProcAddress("glGetGraphicsResetStatusARB");
    }

    /// <summary>
    /// False where there is certainly no graphics card. Asking the driver instead would load the one that plays a card with the
    /// processor, and that stays in memory: it is larger than the rest of the program.
    /// </summary>
    public static bool MayExist =>
        !OperatingSystem.IsLinux() || Directory.Exists("/dev/dri") || File.Exists("/dev/nvidiactl") || File.Exists("/dev/dxg");

    /// <summary>To be called before the window is made, which then fits the surface.</summary>
    public static void Prepare()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, StencilBits);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 2);
        // Some drivers end a program that doesn't want to hear of a reset.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_RESET_NOTIFICATION, (int)SDL_GLContextResetNotification.SDL_GL_CONTEXT_RESET_LOSE_CONTEXT);
    }

    /// <summary>Null, with the reason, when the graphics card can't be used.</summary>
    public static GpuSurface? TryCreate(SDL_Window* window, out string reason)
    {
        var context = SDL_GL_CreateContext(window);
        if (context is null)
        {
            reason = SDL_GetError() ?? "no context";
            return null;
        }
        if (FindSoftwareDriver() is { } driver)
        {
            // The processor is quicker when it draws by itself than when it plays a graphics card.
            reason = $"{driver} has none";
            SDL_GL_DestroyContext(context);
            return null;
        }
        // The host keeps the game's frame rate; waiting for the screen as well would make it stutter.
        SDL_GL_SetSwapInterval(0);
        using var functions = GRGlInterface.Create(FindFunction);
        var gpu = functions is null ? null : GRContext.CreateGl(functions);
        reason = gpu is null ? "its driver lacks what is needed" : "";
        if (gpu is not null)
            return new GpuSurface(window, context, gpu);
        SDL_GL_DestroyContext(context);
        return null;
    }

    /// <summary>The name of a driver that lets the processor do the graphics card's work, or null when there is a real card.</summary>
    private static string? FindSoftwareDriver()
    {
        var getString = (delegate* unmanaged<uint, byte*>)SDL_GL_GetProcAddress("glGetString");
        if (getString is null)
            return null;
        string name = Marshal.PtrToStringUTF8((nint)getString(RendererName)) ?? "";
        return Array.Exists(SoftwareDrivers, known => name.Contains(known, StringComparison.OrdinalIgnoreCase)) ? name : null;
    }

    /// <summary>Some drivers give an address for functions of the other kind of context too, and calling such a one is fatal.</summary>
    private static nint FindFunction(string name) => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(name);

    /// <summary>To be called before each frame. False when the card can't go on, because its driver was reset or updated.</summary>
    public bool TryFit(int width, int height)
    {
        if (!isLost && (surface is null || target!.Width != width || target.Height != height))
        {
            surface?.Dispose();
            target?.Dispose();
            target = new GRBackendRenderTarget(width, height, 0, StencilBits, new GRGlFramebufferInfo(0, Rgba8));
            surface = SKSurface.Create(gpu, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
            isLost = surface is null;
        }
        return !isLost;
    }

    public SKCanvas Begin(int width, int height) =>
        TryFit(width, height) ? surface!.Canvas : throw new InvalidOperationException($"The graphics card gives no surface of {width} x {height} pixels");

    public void Draw(GameEngine engine) => engine.Draw(surface!.Canvas, target!.Width, target.Height);

    public void Present()
    {
        surface!.Flush();
        isLost = !SDL_GL_SwapWindow(window) || readResetStatus is not null && readResetStatus() != 0;
    }

    /// <summary>Frees what the card keeps of pictures that are no longer seen.</summary>
    public void GiveBack() => gpu.PurgeUnusedResources(KeptMilliseconds);

    public void Dispose()
    {
        if (isLost)
            gpu.AbandonContext();
        surface?.Dispose();
        target?.Dispose();
        gpu.Dispose();
        SDL_GL_DestroyContext(context);
    }
}
