using SkiaSharp;

namespace Engine;

/// <summary>
/// What a renderer draws with. The canvas is placed in the object's local space, but with y downwards as Skia has it:
/// <see cref="ToSkia(Rect)"/> converts. Colours come with the group's alpha already in <see cref="Alpha"/>.
/// </summary>
public sealed class DrawContext
{
    private readonly SKPaint paint = new() { IsAntialias = true };
    private readonly Dictionary<uint, SKColorFilter> tints = [];

    public SKCanvas Canvas { get; internal set; } = null!;

    /// <summary>The product of the alphas of all groups around the renderer.</summary>
    public float Alpha { get; internal set; } = 1;

    /// <summary>How many pixels one local unit covers; for choices of detail.</summary>
    public float PixelScale { get; internal set; } = 1;

    public static SKSamplingOptions Smooth { get; } = new(SKFilterMode.Linear, SKMipmapMode.None);

    public static SKRect ToSkia(Rect area) => new(area.X, -area.Top, area.Right, -area.Y);

    /// <summary>Draws a part of a picture into a rectangle (y downwards), multiplied by the colour and the group's alpha.</summary>
    public void DrawImage(SKImage image, SKRect source, SKRect target, Color color) =>
        Canvas.DrawImage(image, source, target, Smooth, GetPaint(color));

    public void DrawSprite(Sprite sprite, Rect target, Color color) =>
        DrawImage(sprite.Texture.Image, sprite.Source, ToSkia(target), color);

    /// <summary>A shared paint for pictures: valid until the next call.</summary>
    public SKPaint GetPaint(Color color)
    {
        paint.Color = new SKColor(255, 255, 255, (byte)Math.Clamp(color.A * Alpha * 255 + 0.5f, 0, 255));
        paint.ColorFilter = GetTint(color);
        return paint;
    }

    private SKColorFilter? GetTint(Color color)
    {
        if (color is { R: >= 1, G: >= 1, B: >= 1 }) return null;
        var opaque = color.WithAlpha(1).ToSkia();
        uint key = (uint)opaque;
        if (tints.TryGetValue(key, out var filter)) return filter;
        // Fading tints would fill the store with colours that never come back.
        if (tints.Count > 256)
        {
            foreach (var old in tints.Values) old.Dispose();
            tints.Clear();
        }
        return tints[key] = SKColorFilter.CreateBlendMode(opaque, SKBlendMode.Modulate);
    }
}
