using System.Numerics;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>The window: as tall as the screen comfortably allows, in the game's shape, and free to be dragged into any other.</summary>
internal sealed unsafe class GameWindow : IDisposable
{
    private const int SmallestWidth = 270;
    private const float ShareOfScreen = 0.9f;

    private readonly SKColor margin;
    private IWindowSurface surface;

    /// <param name="lastSize">as the player left it, or null for the first time</param>
    public GameWindow(WindowOptions options, (int Width, int Height)? lastSize)
    {
        margin = options.Margin;
        OwnSize = ChooseSize(lastSize);
        Handle = Create(options, OwnSize);
        surface = CreateSurface(options.UseGpu);
        if (options.Icon is not null)
            SetIcon(options.Icon);
        LeaveRoomForTitle();
        SDL_SetWindowMinimumSize(Handle, SmallestWidth, SmallestWidth * Screen.Height / Screen.Width);
        SDL_ShowWindow(Handle);
    }

    public SDL_Window* Handle { get; private set; }

    /// <summary>Neither minimised nor wholly covered, as far as the system tells.</summary>
    public bool IsVisible => !Is(SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_OCCLUDED);

    public bool HasFocus => Is(SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS);

    /// <summary>The size that the player gave it and to which it goes back when it no longer fills the screen.</summary>
    public (int Width, int Height) OwnSize { get; private set; }

    /// <summary>The size as the system counts it, which on a sharp screen is less than the pixels.</summary>
    private (int Width, int Height) Size
    {
        get
        {
            int width, height;
            SDL_GetWindowSize(Handle, &width, &height);
            return (width, height);
        }
    }

    private (int Width, int Height) PixelSize
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(Handle, &width, &height);
            return (Math.Max(1, width), Math.Max(1, height));
        }
    }

    public void Draw(GameEngine engine)
    {
        if (!Is(SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_FULLSCREEN))
            OwnSize = Size;
        var (width, height) = PixelSize;
        if (surface is GpuSurface gpu && !gpu.TryFit(width, height))
        {
            Log.Warning("Drawing without the graphics card from now on: its driver has failed");
            gpu.Dispose();
            surface = new MemorySurface(Handle);
        }
        surface.Begin(width, height).Clear(margin);
        surface.Draw(engine);
        surface.Present();
    }

    /// <summary>The point of the game's screen at a point of the window as the system counts it.</summary>
    public Vector2 ToScreen(float x, float y)
    {
        float density = SDL_GetWindowPixelDensity(Handle);
        var (width, height) = PixelSize;
        var (scale, left, top) = DrawList.Fit(width, height);
        return new Vector2((x * density - left) / scale, Screen.Height - (y * density - top) / scale);
    }

    public SDL_Rect FromScreen(Rect area)
    {
        float density = SDL_GetWindowPixelDensity(Handle);
        var (width, height) = PixelSize;
        var (scale, left, top) = DrawList.Fit(width, height);
        return new SDL_Rect
        {
            x = (int)((left + area.X * scale) / density),
            y = (int)((top + (Screen.Height - area.Top) * scale) / density),
            w = (int)(area.Width * scale / density),
            h = (int)(area.Height * scale / density),
        };
    }

    public void Raise()
    {
        if (Is(SDL_WindowFlags.SDL_WINDOW_MINIMIZED))
            SDL_RestoreWindow(Handle);
        SDL_RaiseWindow(Handle);
    }

    public void GiveBackMemory() => (surface as GpuSurface)?.GiveBack();

    public void Hide() => SDL_HideWindow(Handle);

    public void Dispose()
    {
        surface.Dispose();
        SDL_DestroyWindow(Handle);
        Handle = null;
    }

    private bool Is(SDL_WindowFlags any) => (SDL_GetWindowFlags(Handle) & any) != 0;

    private static SDL_Window* Create(WindowOptions options, (int Width, int Height) size)
    {
        var (width, height) = size;
        var flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        if (options.UseGpu && GpuSurface.MayExist)
        {
            GpuSurface.Prepare();
            var window = SDL_CreateWindow(options.Title, width, height, flags | SDL_WindowFlags.SDL_WINDOW_OPENGL);
            if (window is not null)
                return window;
        }
        var plain = SDL_CreateWindow(options.Title, width, height, flags);
        return plain is not null ? plain : throw new InvalidOperationException($"No window can be opened: {SDL_GetError()}");
    }

    private static (int Width, int Height) ChooseSize((int Width, int Height)? lastSize)
    {
        SDL_Rect usable;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &usable))
            return lastSize ?? (540, 960);
        // One factor for both, or a smaller screen would change the shape that the player chose.
        if (lastSize is var (width, height))
        {
            float shrink = Math.Min(1, Math.Min(usable.w / (float)width, usable.h / (float)height));
            return ((int)(width * shrink), (int)(height * shrink));
        }
        float scale = Math.Min(usable.w / (float)Screen.Width, usable.h / (float)Screen.Height) * ShareOfScreen;
        return ((int)(Screen.Width * scale), (int)(Screen.Height * scale));
    }

    /// <summary>The frame comes on top of a window's size: one as tall as the screen would have its title above it, out of everybody's reach.</summary>
    private void LeaveRoomForTitle()
    {
        int top, left, bottom, right, x, y;
        SDL_Rect usable;
        if (!SDL_GetWindowBordersSize(Handle, &top, &left, &bottom, &right) || !SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &usable))
            return;
        var (width, height) = Size;
        float shrink = Math.Min((usable.w - left - right) / (float)width, (usable.h - top - bottom) / (float)height);
        if (shrink is > 0 and < 1)
            SDL_SetWindowSize(Handle, (int)(width * shrink), (int)(height * shrink));
        if (SDL_GetWindowPosition(Handle, &x, &y) && y < usable.y + top)
            SDL_SetWindowPosition(Handle, x, usable.y + top);
    }

    private IWindowSurface CreateSurface(bool useGpu)
    {
        if (!useGpu)
            return new MemorySurface(Handle);
        string reason = "this machine has none";
        if (GpuSurface.MayExist && GpuSurface.TryCreate(Handle, out reason) is { } gpu)
            return gpu;
        Log.Warning($"Drawing without the graphics card: {reason}");
        return new MemorySurface(Handle);
    }

    private void SetIcon(SKImage icon)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(icon.Width, icon.Height, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        if (!icon.ReadPixels(bitmap.Info, bitmap.GetPixels(), bitmap.RowBytes, 0, 0))
            return;
        var pixels = SDL_CreateSurfaceFrom(icon.Width, icon.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888, bitmap.GetPixels(), bitmap.RowBytes);
        SDL_SetWindowIcon(Handle, pixels);
        SDL_DestroySurface(pixels);
    }
}
