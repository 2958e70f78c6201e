using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine.Desktop;

/// <summary>A finished picture of something that stands still, at its place in the window. Its rows are drawn by whoever first needs them.</summary>
internal sealed unsafe class StillPicture : IDisposable
{
    private readonly SKRectI area;
    private readonly SKPicture drawing;
    private readonly SKImageInfo info;
    private readonly byte* pixels;
    private readonly SKImage image;
    private readonly bool[] drawn;

    /// <param name="drawing">draws it in the window's pixels</param>
    /// <param name="strips">into how many rows of strips the window is cut</param>
    public StillPicture(SKRectI area, SKPicture drawing, int strips)
    {
        this.area = area;
        this.drawing = drawing;
        info = new SKImageInfo(area.Width, area.Height, SKColorType.Bgra8888, SKAlphaType.Premul);
        pixels = (byte*)NativeMemory.AllocZeroed((nuint)info.BytesSize64);
        image = SKImage.FromPixels(info, (nint)pixels, info.RowBytes);
        drawn = new bool[strips];
    }

    /// <summary>The last frame that showed it.</summary>
    public int LastFrame { get; set; }

    public void Draw(SKCanvas canvas, int strip, int top, int bottom)
    {
        if (!drawn[strip])
            Make(Math.Max(top, area.Top) - area.Top, Math.Min(bottom, area.Bottom) - area.Top);
        drawn[strip] = true;
        canvas.DrawImage(image, area.Left, area.Top, SKSamplingOptions.Default);
    }

    public void Dispose()
    {
        image.Dispose();
        drawing.Dispose();
        NativeMemory.Free(pixels);
    }

    private void Make(int top, int bottom)
    {
        if (top >= bottom)
            return;
        using var surface = SKSurface.Create(info.WithSize(info.Width, bottom - top), (nint)(pixels + (long)top * info.RowBytes), info.RowBytes);
        surface.Canvas.Translate(-area.Left, -area.Top - top);
        surface.Canvas.DrawPicture(drawing);
    }
}
