using SkiaSharp;

namespace Engine;

/// <summary>
/// A wide picture that stands behind a scene. It is brought to the window's size once and from then on only copied, always to whole
/// pixels, so it costs next to nothing, never blurs while it scrolls, and two of them side by side show no gap.
/// </summary>
[TemplateElement("Backdrop")]
public sealed class Backdrop : SpriteRenderer
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    private SKImage? copy;
    private (Sprite? Sprite, float Scale) copied;

    /// <summary>World units after which the picture is shown a second time; 0 for only once.</summary>
    public float Again { get; set; }

    public override void Draw(DrawContext context)
    {
        if (Sprite is not { Texture.IsDestroyed: false } sprite)
            return;
        var canvas = context.Canvas;
        var place = canvas.TotalMatrix;
        if (place.SkewX != 0 || place.ScaleX <= 0 || place.ScaleX != place.ScaleY)
        {
            // Turned or mirrored it can't be copied.
            base.Draw(context);
            return;
        }
        float scale = place.ScaleX * UnitSize;
        if (copied != (sprite, scale) && sprite.Texture.GetFor(scale * sprite.Width / sprite.Source.Width, out float size) is { } picture)
        {
            copy?.Dispose();
            copy = Fit(sprite, scale, picture, size);
            copied = (sprite, scale);
        }
        if (copied.Sprite != sprite)
            return;
        var area = GetArea(sprite);
        float left = place.TransX + area.X * place.ScaleX, top = MathF.Round(place.TransY - area.Top * place.ScaleY);
        var paint = context.GetPaint(Color);
        canvas.ResetMatrix();
        Show(left);
        if (Again > 0)
            Show(left + Again * place.ScaleX);

        void Show(float x)
        {
            if (copied.Scale == scale)
                canvas.DrawImage(copy, MathF.Round(x), top, SKSamplingOptions.Default, paint);
            else
                // The window has another size, and the picture for it comes with the next frames.
                canvas.DrawImage(copy, SKRect.Create(x, top, copy!.Width * scale / copied.Scale, copy.Height * scale / copied.Scale), Smooth, paint);
        }
    }

    public override Rect? GetBounds() => base.GetBounds() is { } area ? area with { Width = area.Width + Again } : null;

    protected override void OnDestroyed() => copy?.Dispose();

    /// <summary>The picture in the window's pixels. Its last column stands there twice: where two halves are rounded apart, it closes the gap.</summary>
    private static SKImage Fit(Sprite sprite, float scale, SKImage picture, float size)
    {
        int width = Math.Max(1, Ceiling(sprite.Width * scale)), height = Math.Max(1, Ceiling(sprite.Height * scale));
        using var bitmap = new SKBitmap(new SKImageInfo(width + 1, height));
        using (var canvas = new SKCanvas(bitmap))
        {
            var source = new SKRect(sprite.Source.Left * size, sprite.Source.Top * size, sprite.Source.Right * size, sprite.Source.Bottom * size);
            canvas.DrawImage(picture, source, SKRect.Create(width, height), Smooth);
            canvas.DrawImage(picture, source with { Left = source.Right - 1 }, SKRect.Create(width, 0, 1, height), Smooth);
        }
        using var pixels = bitmap.PeekPixels();
        // What is known to be opaque needs no blending.
        return SKImage.FromPixelCopy(pixels.ComputeIsOpaque() ? pixels.WithAlphaType(SKAlphaType.Opaque) : pixels);

        static int Ceiling(float length) => (int)MathF.Ceiling(length - 0.01f);
    }
}
