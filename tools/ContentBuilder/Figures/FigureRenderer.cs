using Engine;
using SkiaSharp;

namespace ContentBuilder.Figures;

/// <summary>What of a figure an icon shows.</summary>
public enum FigureCrop { Full, Head }

/// <summary>Draws figures to still pictures: heads for player icons, whole bodies for cards. Nothing of a figure is drawn twice by hand.</summary>
public static class FigureRenderer
{
    /// <summary>A square picture of a figure on a clear ground.</summary>
    public static SKImage RenderIcon(SkeletonData figure, int size, FigureCrop crop)
    {
        var pose = new SkeletonPose(figure);
        var shown = crop == FigureCrop.Full ? Square(figure.Bounds, 1.04f) : HeadArea(pose);
        using var surface = SKSurface.Create(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear(SKColors.Transparent);
        using var paint = new SKPaint();
        surface.Canvas.Scale(size / shown.Width);
        surface.Canvas.Translate(-shown.Left, -shown.Top);
        SkeletonPainter.Draw(surface.Canvas, pose, paint);
        return surface.Snapshot();
    }

    // From the chin up, with room for the face to breathe; tall hats may be cut, ears and horns mostly not.
    private static SKRect HeadArea(SkeletonPose pose)
    {
        var eyes = pose.Placed[pose.Data.FindBone("eyes")];
        var mouth = pose.Placed[pose.Data.FindBone("mouth")];
        float size = eyes.ScaleX;
        float bottom = mouth.TransY + 46 * size;
        float top = MathF.Max(pose.Data.Bounds.Top - 4, bottom - 240 * size);
        float side = MathF.Max(bottom - top, 170 * size);
        return SKRect.Create((eyes.TransX + mouth.TransX) / 2 - side / 2, bottom - side, side, side);
    }

    private static SKRect Square(SKRect area, float room)
    {
        float side = MathF.Max(area.Width, area.Height) * room;
        return SKRect.Create(area.MidX - side / 2, area.MidY - side / 2, side, side);
    }
}
