using SkiaSharp;

namespace Engine;

/// <summary>
/// Figures that repeat one clip, as finished pictures: each moment of the clip is drawn once in the size in which it is shown, and
/// all figures of the kind share it. That costs a fraction of putting them together from their parts in every frame.
/// </summary>
internal sealed class FigurePictures
{
    /// <summary>Breathing moves by less than a pixel from one of these to the next.</summary>
    private const int PicturesInSecond = 15;

    /// <summary>So that a full board doesn't hold up the frame in which it opens; who has no picture yet is drawn from parts.</summary>
    private const int NewInFrame = 2;

    private const int SteadyFrames = 3;
    private const int KeptFrames = 300;
    private const long MostBytes = 48 << 20;

    private readonly List<Round> rounds = [];
    private long bytes;
    private int frame;
    private int made;

    /// <summary>To be called before each picture of the scene.</summary>
    public void StartFrame()
    {
        frame++;
        made = 0;
        for (int i = rounds.Count - 1; i >= 0; i--)
        {
            if (frame - rounds[i].LastFrame <= (rounds[i].Bytes > 0 ? KeptFrames : 1))
                continue;
            bytes -= rounds[i].Bytes;
            rounds[i].Dispose();
            rounds.RemoveAt(i);
        }
    }

    /// <summary>Draws the figure where the canvas stands. False when it does more than repeat one clip, is turned or just changes its size.</summary>
    public bool Draw(SKCanvas canvas, SkeletonPlayer player, SKPaint paint)
    {
        if (player.Repeated is not { } track)
            return false;
        var place = canvas.TotalMatrix;
        if (place.SkewX != 0 || place.SkewY != 0)
            return false;
        var round = Find(player.Data, track.Clip, place.ScaleX, place.ScaleY);
        if (frame - round.FirstFrame < SteadyFrames)
            return false;
        int moment = Math.Min((int)(track.Time * PicturesInSecond), round.Moments.Length - 1);
        if (round.Moments[moment].Image is null)
        {
            if (made >= NewInFrame || bytes >= MostBytes)
                return false;
            made++;
            bytes += round.Make(moment, moment / (float)PicturesInSecond);
        }
        var (image, left, top) = round.Moments[moment];
        // Whole pixels, as the picture was made for: it is copied then and not blurred.
        canvas.SetMatrix(SKMatrix.CreateTranslation(MathF.Round(place.TransX) + left, MathF.Round(place.TransY) + top));
        canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default, paint);
        canvas.SetMatrix(place);
        return true;
    }

    private Round Find(SkeletonData data, SkeletonClip clip, float scaleX, float scaleY)
    {
        foreach (var known in rounds)
        {
            if (!known.Fits(data, clip, scaleX, scaleY))
                continue;
            known.LastFrame = frame;
            return known;
        }
        var round = new Round(data, clip, scaleX, scaleY, frame);
        rounds.Add(round);
        return round;
    }

    /// <summary>One clip of one figure in one size.</summary>
    private sealed class Round(SkeletonData data, SkeletonClip clip, float scaleX, float scaleY, int frame) : IDisposable
    {
        /// <summary>Sizes that differ by less than this look the same.</summary>
        private const float Tolerance = 0.002f;

        public int FirstFrame { get; } = frame;

        public int LastFrame { get; set; } = frame;

        public long Bytes { get; private set; }

        /// <summary>The pictures over time, each with its place from the feet.</summary>
        public (SKImage? Image, int Left, int Top)[] Moments { get; } = new (SKImage?, int, int)[Math.Max(1, (int)MathF.Ceiling(clip.Length * PicturesInSecond))];

        public bool Fits(SkeletonData otherData, SkeletonClip otherClip, float otherX, float otherY) =>
            ReferenceEquals(data, otherData) && ReferenceEquals(clip, otherClip)
            && MathF.Abs(otherX - scaleX) <= MathF.Abs(scaleX) * Tolerance && MathF.Abs(otherY - scaleY) <= MathF.Abs(scaleY) * Tolerance;

        /// <summary>Returns how many bytes the new picture takes.</summary>
        public long Make(int moment, float time)
        {
            var pose = new SkeletonPose(data);
            clip.Apply(pose, time);
            pose.Place();
            var size = SKMatrix.CreateScale(scaleX, scaleY);
            var covered = SKRectI.Ceiling(size.MapRect(pose.MeasureBounds()), outwards: true);
            covered.Inflate(1, 1);
            var info = new SKImageInfo(covered.Width, covered.Height);
            using var surface = SKSurface.Create(info);
            using var paint = new SKPaint();
            surface.Canvas.Clear();
            surface.Canvas.SetMatrix(size.PostConcat(SKMatrix.CreateTranslation(-covered.Left, -covered.Top)));
            SkeletonPainter.Draw(surface.Canvas, pose, paint);
            Moments[moment] = (surface.Snapshot(), covered.Left, covered.Top);
            Bytes += info.BytesSize64;
            return info.BytesSize64;
        }

        public void Dispose()
        {
            foreach (var (image, _, _) in Moments)
                image?.Dispose();
        }
    }
}
