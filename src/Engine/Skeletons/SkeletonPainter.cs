using SkiaSharp;

namespace Engine;

/// <summary>Draws a pose at the canvas's present place, in drawing units with y downwards and the feet at (0, 0).</summary>
public static class SkeletonPainter
{
    /// <param name="paint">Colour filter and opacity of the whole figure; left as it was.</param>
    public static void Draw(SKCanvas canvas, SkeletonPose pose, SKPaint paint)
    {
        var place = canvas.TotalMatrix;
        float scale = MathF.Sqrt(MathF.Abs(place.ScaleX * place.ScaleY - place.SkewX * place.SkewY));
        var texture = pose.Data.GetTexture(scale, out var sampling);
        float share = texture.Width / (float)pose.Data.TextureSize.Width, shareDown = texture.Height / (float)pose.Data.TextureSize.Height;
        var colour = paint.Color;
        bool smoothEdges = paint.IsAntialias;
        // The pictures have clear edges of their own.
        paint.IsAntialias = false;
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
            var source = new SKRect(picture.Source.Left * share, picture.Source.Top * shareDown, picture.Source.Right * share, picture.Source.Bottom * shareDown);
            canvas.DrawImage(texture, source, picture.Target, sampling, paint);
        }
        canvas.SetMatrix(place);
        paint.Color = colour;
        paint.IsAntialias = smoothEdges;
    }
}
