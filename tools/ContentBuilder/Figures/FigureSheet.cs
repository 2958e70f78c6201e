/*
 * Lays figures out on a grid of square cells and returns the sheet as one picture. Each public
 * method builds its figures through FigureBuilder, works out the grid's size and gives Draw a
 * callback that fills the cells; Draw owns the surface and takes the snapshot once the callback is
 * done. Sheets of whole figures and clips go through DrawFigure, while icons come ready from
 * FigureRenderer.
 */
using Engine;
using SkiaSharp;

namespace ContentBuilder.Figures;

/// <summary>Draws figures side by side, to be looked at: all of them, or the clips of one over time.</summary>
public sealed class FigureSheet(FigureKit kit)
{
    private const int LabelHeight = 26;

    private static readonly SKColor Ground = new(0x2b, 0x1b, 0x4a);

    /// <param name="cell">Side of a figure's cell in pixels; figures keep their sizes to one another.</param>
    public SKImage DrawAll(IReadOnlyList<string> paths, int columns, int cell, float scale)
    {
        var figures = FigureBuilder.BuildAll(kit, paths);
        // Rounds up, so that a row only partly filled still counts: 7 figures in 3 columns give (7
        // + 2) / 3 = 3 rows.
        int rows = (paths.Count + columns - 1) / columns;
        return Draw(columns * cell, rows * cell, canvas =>
        {
            for (int i = 0; i < paths.Count; i++)
                DrawFigure(canvas, new SkeletonPose(figures[paths[i]]), (i % columns + 0.5f) * cell, (i / columns + 1) * cell - LabelHeight, scale, paths[i][(paths[i].LastIndexOf('/') + 1)..]);
        });
    }

    /// <summary>One row a clip, from its start to its end.</summary>
    public SKImage DrawClips(string path, int frames, int cell, float scale)
    {
        var data = FigureBuilder.Build(kit, path);
        var clips = data.Clips.ToList();
        return Draw(frames * cell, clips.Count * cell, canvas =>
        {
            for (int row = 0; row < clips.Count; row++)
                for (int frame = 0; frame < frames; frame++)
                {
                    // Dividing by frames - 1 puts the last column right at the clip's end: 5
                    // frames of a clip of length 2 show 0, 0.5, 1, 1.5 and 2.
                    float time = clips[row].Length * frame / (frames - 1);
                    // A new pose for each cell, so that nothing a clip set for an earlier frame
                    // carries over.
                    var pose = new SkeletonPose(data);
                    clips[row].Apply(pose, time);
                    pose.Place();
                    DrawFigure(canvas, pose, (frame + 0.5f) * cell, (row + 1) * cell - LabelHeight, scale, $"{clips[row].Name} {time:0.00}");
                }
        });
    }

    /// <summary>The figures as icons: what players and cards show of them.</summary>
    public SKImage DrawIcons(IReadOnlyList<string> paths, int columns, int cell, FigureCrop crop)
    {
        var figures = FigureBuilder.BuildAll(kit, paths);
        return Draw(columns * cell, (paths.Count + columns - 1) / columns * cell, canvas =>
        {
            for (int i = 0; i < paths.Count; i++)
            {
                // Eight pixels less than the cell, drawn 4 in from its corner, leave an even
                // margin: in a cell of 100 the icon covers 4 to 96.
                using var icon = FigureRenderer.RenderIcon(figures[paths[i]], cell - 8, crop);
                canvas.DrawImage(icon, i % columns * cell + 4, i / columns * cell + 4, SKSamplingOptions.Default);
            }
        });
    }

    private static SKImage Draw(int width, int height, Action<SKCanvas> draw)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear(Ground);
        draw(surface.Canvas);
        return surface.Snapshot();
    }

    private static void DrawFigure(SKCanvas canvas, SkeletonPose pose, float x, float y, float scale, string label)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = new SKColor(0, 0, 0, 70) };
        canvas.DrawOval(x, y - 2, 80 * scale, 13 * scale, paint);
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(scale);
        // The paint still has the faint black of the shadow; the label below needs opaque white.
        paint.Color = SKColors.White;
        SkeletonPainter.Draw(canvas, pose, paint);
        // Back to the sheet's own pixels, so that the label keeps its size whatever the scale.
        canvas.Restore();
        using var font = new SKFont(SKTypeface.Default, 13);
        canvas.DrawText(label, x, y + 20, SKTextAlign.Center, font, paint);
    }
}
