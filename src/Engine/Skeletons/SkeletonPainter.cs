using SkiaSharp;

namespace Engine;

/// <summary>Draws a pose at the canvas's present place, in drawing units with y downwards and the feet at (0, 0).</summary>
public static class SkeletonPainter
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    /// <param name="paint">Colour filter and opacity of the whole figure; its colour's alpha is changed and put back.</param>
    public static void Draw(SKCanvas canvas, SkeletonPose pose, SKPaint paint)
    {
        var texture = pose.Data.Texture;
        var place = canvas.TotalMatrix;
        var colour = paint.Color;
        for (int slot = 0; slot < pose.Data.Slots.Count; slot++)
        {
            int shown = pose.PictureOf(slot);
            int bone = pose.Data.Slots[slot].Bone;
            float alpha = pose.AlphaOf(bone);
            if (shown < 0 || alpha <= 0)
                continue;
            var picture = pose.Data.Pictures[shown];
            paint.Color = colour.WithAlpha((byte)(colour.Alpha * MathF.Min(alpha, 1)));
            canvas.SetMatrix(place.PreConcat(pose.Placed[bone]));
            canvas.DrawImage(texture, picture.Source, picture.Target, Smooth, paint);
        }
        canvas.SetMatrix(place);
        paint.Color = colour;
    }
}
