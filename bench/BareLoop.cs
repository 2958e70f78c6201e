/*
 * Draws one frame straight onto a canvas, with counts and places taken from FullScreen so that
 * both do like work. Text blobs and poses are made once, and Draw only reads them. It paints
 * sprites, lists, figures and texts in that order, and sets the whole matrix anew before each
 * group. Places count from the middle with y upwards, so here they become 540 + x and 960 - y.
 */
using SkiaSharp;

namespace Bench;

/// <summary>The same picture as <see cref="FullScreen"/>, drawn by the drawing library alone: no objects, no order, no layout.</summary>
internal sealed class BareLoop(SKImage picture, SkeletonData[] figures)
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    // As the engine draws pictures: their edges are smooth in themselves.
    private readonly SKPaint paint = new();
    private readonly SKPaint outline = new() { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 6, StrokeJoin = SKStrokeJoin.Round, Color = new SKColor(0x2A, 0x0F, 0x24) };
    private readonly SKPaint white = new() { IsAntialias = true, Color = SKColors.White };
    private readonly SKTextBlob[] texts = CreateTexts();
    private readonly SkeletonPose[] poses = [.. figures.Select(static figure => new SkeletonPose(figure))];

    public void Draw(SKCanvas canvas, int width, int frame)
    {
        float scale = width / (float)Screen.Width;
        for (int i = 0; i < FullScreen.SpriteCount; i++)
        {
            var place = FullScreen.GetPlace(i, frame);
            // Turns first, then moves, then scales, since PostConcat applies its matrix
            // afterwards. The angle is negative because y points down here. Sprite 1 in frame 0
            // has the place (-463, -839) and lands at (77, 1799), turned by -7 degrees, before
            // scaling.
            var matrix = SKMatrix.CreateRotationDegrees(-frame - i * 7).PostConcat(SKMatrix.CreateTranslation(540 + place.X, 960 - place.Y)).PostConcat(SKMatrix.CreateScale(scale, scale));
            canvas.SetMatrix(matrix);
            canvas.DrawImage(picture, new SKRect(0, 0, 128, 128), new SKRect(-48, -48, 48, 48), Smooth, paint);
        }
        canvas.SetMatrix(SKMatrix.CreateScale(scale, scale));
        for (int list = 0; list < FullScreen.ListCount; list++)
        {
            float x = 540 + list * 350 - 350, y = 860;
            DrawPanel(canvas, SKRect.Create(x - 170, y - 250, 340, 500));
            canvas.Save();
            canvas.ClipRect(SKRect.Create(x - 170, y - 250, 340, 500));
            for (int row = 0; row < FullScreen.RowsInList; row++)
            {
                // Row 0 lies at 1360 and row 9 at 460, while the clip spans 610 to 1110, so rows 3
                // to 7 show and the others are cut away whole.
                float middle = y - (row * 100 - 500);
                DrawPanel(canvas, SKRect.Create(x - 160, middle - 45, 320, 90));
                canvas.DrawImage(picture, new SKRect(0, 0, 128, 128), SKRect.Create(x - 145, middle - 35, 70, 70), Smooth, paint);
                DrawText(canvas, texts[row], x, middle + 11);
            }
            canvas.Restore();
        }
        // Poses repeat when there are fewer than FigureCount, but there must be at least one, as
        // the modulo divides by their number.
        for (int i = 0; i < FullScreen.FigureCount; i++)
            DrawFigure(canvas, poses[i % poses.Length], FullScreen.GetFigurePlace(i), scale);
        // DrawFigure leaves the matrix of its last slot behind.
        canvas.SetMatrix(SKMatrix.CreateScale(scale, scale));
        for (int i = 0; i < FullScreen.TextCount; i++)
            DrawText(canvas, texts[i], 540 + i % 4 * 260 - 460, 960 - (i / 4 * 92 - 880) + 11);
        canvas.ResetMatrix();
    }

    private void DrawFigure(SKCanvas canvas, SkeletonPose pose, System.Numerics.Vector2 place, float scale)
    {
        var feet = SKMatrix.CreateScale(scale, scale).PreConcat(SKMatrix.CreateTranslation(540 + place.X, 960 - place.Y));
        foreach (var slot in pose.Data.Slots)
        {
            if (slot.Picture < 0)
                continue;
            var part = pose.Data.Pictures[slot.Picture];
            canvas.SetMatrix(feet.PreConcat(pose.Placed[slot.Bone]));
            canvas.DrawImage(pose.Data.Texture, part.Source, part.Target, Smooth, paint);
        }
    }

    private void DrawPanel(SKCanvas canvas, SKRect area)
    {
        // The corners keep their 32 pixels and the 64 between them stretch or shrink: a row 90
        // high leaves them 26. The cuts count from the picture's edge, not from that of Bounds.
        canvas.DrawImageLattice(picture, new SKLattice { XDivs = [160, 224], YDivs = [32, 96], Bounds = new SKRectI(128, 0, 256, 128) }, area, SKFilterMode.Linear, paint);
    }

    private void DrawText(SKCanvas canvas, SKTextBlob text, float x, float y)
    {
        // The outline comes first, or its inner half would cover the white letters.
        canvas.DrawText(text, x, y, outline);
        canvas.DrawText(text, x, y, white);
    }

    private static SKTextBlob[] CreateTexts()
    {
        using var latin = new SKFont(SKFontManager.Default.MatchFamily("DejaVu Sans", SKFontStyle.Bold) ?? SKTypeface.Default, 30) { Subpixel = true, Hinting = SKFontHinting.None };
        return [.. Enumerable.Range(0, FullScreen.TextCount).Select(i => SKTextBlob.Create($"Devil {i * 12.5}b", latin)!)];
    }
}
