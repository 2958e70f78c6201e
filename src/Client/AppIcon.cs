/*
 * Paints the icon with vector shapes in a square of 256 units, which one scale at the start fits
 * to the wanted size. Draw works from back to front: tile, horns, head, eyes, mouth, teeth and a
 * shine, so the order of its calls decides what covers what. The helpers take SVG outlines or
 * fixed coordinates in the same units and restore the canvas where they change it.
 */
using SkiaSharp;

namespace Client;

/// <summary>The program's picture in task bars and window lists: a devil who looks out of the night. Drawn, so that it is sharp in any size.</summary>
internal static class AppIcon
{
    private const float Design = 256;

    /// <summary>
    /// The left horn only; DrawHorns mirrors it.
    /// </summary>
    private const string Horn = "M78 92 C58 84 44 64 50 38 C68 44 96 52 108 78 Z";
    private const string Mouth = "M84 172 Q128 192 172 172 Q166 212 128 212 Q90 212 84 172 Z";
    /// <summary>
    /// The upper edge follows the curve of the mouth's upper line, which lies near 178 at x = 100.
    /// The right tooth is the mirror image, 256 - 100 = 156, so a change to one or to the mouth
    /// needs the others to follow.
    /// </summary>
    private const string LeftTooth = "M100 177.5 L118 181 L107 195 Z";
    private const string RightTooth = "M156 177.5 L138 181 L149 195 Z";

    private static readonly SKColor Plum = new(0x2A, 0x0F, 0x24);

    public static SKImage Draw(int size = 256)
    {
        using var surface = SKSurface.Create(new SKImageInfo(size, size, SKColorType.Bgra8888, SKAlphaType.Premul));
        var canvas = surface.Canvas;
        // From here on, coordinates are design units: at size 32 the factor is 0.125 and the tile
        // of 240 becomes 30 pixels.
        canvas.Scale(size / Design);
        var tile = SKRect.Create(8, 8, 240, 240);
        FillRound(canvas, tile, 56, 0xFFFFB52E, 0xFFC9690F);
        // Smaller by 11 on each side, which leaves the first tile visible as a rim of that width.
        FillRound(canvas, SKRect.Inflate(tile, -11, -11), 46, 0xFF4C3580, 0xFF150C2B);

        canvas.Save();
        using var window = new SKRoundRect(SKRect.Inflate(tile, -11, -11), 46);
        // Cuts the head off at the inner tile's lower edge, 237, as its outline goes down to 268.
        // Restore at the end lifts this clip.
        canvas.ClipRoundRect(window, antialias: true);
        // Before the head, which then covers the lower ends of the horns.
        DrawHorns(canvas);
        DrawShape(canvas, "M128 66 C186 66 208 116 208 166 C208 226 180 268 128 268 C76 268 48 226 48 166 C48 116 70 66 128 66 Z", 0xFFFF9A5C, 0xFFB3202C);
        DrawEye(canvas, 97);
        DrawEye(canvas, 159);
        DrawShape(canvas, Mouth, 0xFF7A1024, 0xFF4A0A18);
        Fill(canvas, LeftTooth, SKColors.White);
        Fill(canvas, RightTooth, SKColors.White);
        using var shine = new SKPaint { Color = SKColors.White.WithAlpha(90), IsAntialias = true };
        // Turns around the oval's own centre, so it tilts without moving.
        canvas.RotateDegrees(-24, 88, 92);
        canvas.DrawOval(88, 92, 22, 10, shine);
        canvas.Restore();
        // The image outlives the surface; the caller has to dispose it.
        return surface.Snapshot();
    }

    private static void DrawHorns(SKCanvas canvas)
    {
        DrawShape(canvas, Horn, 0xFFFFF0CC, 0xFFC9924A);
        canvas.Save();
        // Mirrors around the middle, x to 256 - x, so the horn's 78 becomes 178.
        canvas.Scale(-1, 1, Design / 2, 0);
        DrawShape(canvas, Horn, 0xFFFFF0CC, 0xFFC9924A);
        canvas.Restore();
    }

    /// <summary>
    /// Pupil and glint are shifted by the same amounts in both eyes, not mirrored, so that both
    /// look the same way. The centres 97 and 159 lie evenly around 128.
    /// </summary>
    private static void DrawEye(SKCanvas canvas, float x)
    {
        using var paint = new SKPaint { Color = Plum, IsAntialias = true };
        canvas.DrawOval(x, 132, 30, 34, paint);
        paint.Color = SKColors.White;
        canvas.DrawOval(x, 132, 22, 26, paint);
        paint.Color = Plum;
        canvas.DrawCircle(x + 4, 136, 13, paint);
        paint.Color = SKColors.White;
        canvas.DrawCircle(x + 9, 130, 5, paint);
    }

    private static void DrawShape(SKCanvas canvas, string outline, uint light, uint dark)
    {
        using var path = SKPath.ParseSvgPathData(outline);
        using var line = new SKPaint { Color = Plum, IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 16, StrokeJoin = SKStrokeJoin.Round };
        // The line is 16 wide and centred on the outline. The fill drawn afterwards covers its
        // inner half, so 8 units of border remain outside.
        canvas.DrawPath(path, line);
        var area = path.Bounds;
        // The light sits up and to the left. The head, 160 wide and 202 high from (48, 66), gets
        // its centre at (104, 116.5) and a radius of about 172; beyond that the dark colour goes
        // on.
        using var shader = SKShader.CreateRadialGradient(
            new SKPoint(area.Left + area.Width * 0.35f, area.Top + area.Height * 0.25f), area.Height * 0.85f, [light, dark], SKShaderTileMode.Clamp);
        using var fill = new SKPaint { Shader = shader, IsAntialias = true };
        canvas.DrawPath(path, fill);
    }

    private static void Fill(SKCanvas canvas, string outline, SKColor color)
    {
        using var path = SKPath.ParseSvgPathData(outline);
        using var fill = new SKPaint { Color = color, IsAntialias = true };
        canvas.DrawPath(path, fill);
    }

    private static void FillRound(SKCanvas canvas, SKRect area, float radius, uint top, uint bottom)
    {
        using var shader = SKShader.CreateLinearGradient(new SKPoint(0, area.Top), new SKPoint(0, area.Bottom), [top, bottom], SKShaderTileMode.Clamp);
        using var fill = new SKPaint { Shader = shader, IsAntialias = true };
        canvas.DrawRoundRect(area, radius, radius, fill);
    }
}
