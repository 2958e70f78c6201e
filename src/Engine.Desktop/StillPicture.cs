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

    /// <summary>The same pixels for rows where nothing shines through: they are copied and not mixed.</summary>
    private readonly SKImage solidImage;
    private readonly Rows[] rows;

    private enum Rows : byte
    {
        Missing,
        Drawn,
        Solid,
    }

    /// <param name="drawing">draws it in the window's pixels</param>
    /// <param name="strips">into how many rows of strips the window is cut</param>
    public StillPicture(SKRectI area, SKPicture drawing, int strips)
    {
        this.area = area;
        this.drawing = drawing;
        info = new SKImageInfo(area.Width, area.Height, SKColorType.Bgra8888, SKAlphaType.Premul);
        pixels = (byte*)NativeMemory.AllocZeroed((nuint)info.BytesSize64);
        image = SKImage.FromPixels(info, (nint)pixels, info.RowBytes);
        solidImage = SKImage.FromPixels(info.WithAlphaType(SKAlphaType.Opaque), (nint)pixels, info.RowBytes);
        rows = new Rows[strips];
    }

    /// <summary>The last frame that showed it.</summary>
    public int LastFrame { get; set; }

    /// <summary>Whether nothing is seen in that strip of what lies behind. Known once it has been drawn.</summary>
    public bool Hides(int strip, int top, int bottom, int width) =>
        rows[strip] == Rows.Solid && area.Left <= 0 && area.Right >= width && area.Top <= top && area.Bottom >= bottom;

    public void Draw(SKCanvas canvas, int strip, int top, int bottom)
    {
        if (rows[strip] == Rows.Missing)
            rows[strip] = Make(Math.Max(top, area.Top) - area.Top, Math.Min(bottom, area.Bottom) - area.Top) ? Rows.Solid : Rows.Drawn;
        canvas.DrawImage(rows[strip] == Rows.Solid ? solidImage : image, area.Left, area.Top, SKSamplingOptions.Default);
    }

    public void Dispose()
    {
        image.Dispose();
        solidImage.Dispose();
        drawing.Dispose();
        NativeMemory.Free(pixels);
    }

    /// <returns>whether nothing shines through there</returns>
    private bool Make(int top, int bottom)
    {
        if (top >= bottom)
            return false;
        byte* first = pixels + (long)top * info.RowBytes;
        using (var surface = SKSurface.Create(info.WithSize(info.Width, bottom - top), (nint)first, info.RowBytes))
        {
            surface.Canvas.Translate(-area.Left, -area.Top - top);
            surface.Canvas.DrawPicture(drawing);
        }
        return !new ReadOnlySpan<uint>(first, info.Width * (bottom - top)).ContainsAnyExceptInRange(0xFF000000, uint.MaxValue);
    }
}
