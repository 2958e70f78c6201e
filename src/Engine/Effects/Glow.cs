using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Draws a <see cref="GlowData"/>. It is brought to the window's size once and from then on only copied, weaker and stronger: particles
/// of that size would cost more than all the rest of a screen.
/// </summary>
internal sealed class Glow(GlowData data, Sprite sprite) : IDisposable
{
    private const float SecondsToRise = 0.6f;

    private SKImage? copy;
    private (Vector2 Scale, Color Color) shown;

    public void Draw(DrawContext context, double time, Color color)
    {
        if (sprite.Texture.IsDestroyed || (copy is null && sprite.Texture.Ready is null))
            return;
        var canvas = context.Canvas;
        var place = canvas.TotalMatrix;
        float breath = (1 - (float)Math.Cos(time / data.Period * Math.Tau)) / 2;
        float strength = float.Lerp(data.Alpha.X, data.Alpha.Y, breath) * Math.Min(1, (float)time / SecondsToRise) * color.A;
        var tint = (color * data.Color).WithAlpha(1);
        var wanted = (new Vector2(place.ScaleX, place.ScaleY), tint);
        float scale = data.Size / Math.Max(sprite.Source.Width, sprite.Source.Height);
        var area = new SKRect(0, 0, sprite.Source.Width * scale, sprite.Source.Height * scale);
        area.Offset(data.Place.X - area.MidX, -data.Place.Y - area.MidY);
        // While it grows or turns a copy would be good for one frame only.
        bool isSteady = shown == wanted && place.SkewX == 0 && place.SkewY == 0 && place.ScaleX > 0 && place.ScaleY > 0;
        if (!isSteady)
        {
            shown = wanted;
            copy?.Dispose();
            copy = null;
            context.DrawImage(sprite.Texture.Image, sprite.Source, area, tint.WithAlpha(strength));
            return;
        }
        copy ??= Fit(SKRect.Create(area.Width * place.ScaleX, area.Height * place.ScaleY), context.GetPaint(tint));
        canvas.ResetMatrix();
        canvas.DrawImage(copy, MathF.Round(place.MapPoint(area.Location).X), MathF.Round(place.MapPoint(area.Location).Y), SKSamplingOptions.Default,
            context.GetPaint(Color.White.WithAlpha(strength)));
        canvas.SetMatrix(place);
    }

    public void Dispose() => copy?.Dispose();

    private SKImage Fit(SKRect pixels, SKPaint tinted)
    {
        tinted.Color = SKColors.White;
        using var surface = SKSurface.Create(new SKImageInfo((int)MathF.Ceiling(pixels.Width), (int)MathF.Ceiling(pixels.Height)));
        surface.Canvas.Clear();
        surface.Canvas.DrawImage(sprite.Texture.Image, sprite.Source, pixels, DrawContext.Smooth, tinted);
        return surface.Snapshot();
    }
}
