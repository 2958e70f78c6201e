/*
 * Measures a curve once and then plays it by looking up distances. Begin fills samples and
 * distances, the running length up to each sample; after that the base class eases the time and
 * hands the share to Apply, which finds the spot at that share of the whole length. Begin must
 * come before Apply, which reads the last distance.
 */
using System.Numerics;

namespace Engine;

/// <summary>
/// Moves an object from where it is through all points on a Catmull-Rom curve, at an even pace whatever the points' distances.
/// </summary>
internal sealed class PathTween(Transform transform, Vector3[] points, float seconds)
    : PropertyTween(transform.Owner, transform.Owner, seconds)
{
    private const int SamplesPerPart = 10;

    private Vector3[] samples = [];
    private float[] distances = [];

    internal override TweenChannels Channels => TweenChannels.Position;

    internal override void Begin()
    {
        Owner.Scene.Engine.Tweens.Replace(this);
        // Begin runs again on each pass of a repeated sequence; the kept samples let every pass
        // start from the same place.
        if (samples.Length == 0)
            Sample(transform.LocalPosition);
    }

    protected override void Apply(float part)
    {
        // Overshoot goes above 1 and Anticipate below 0; on a path both are held at its ends.
        float way = Math.Clamp(part, 0, 1) * distances[^1];
        int next = Array.BinarySearch(distances, way);
        // A miss gives the complement of the next larger entry's index: with distances 0, 2, 6 and
        // way 3, next is 2 and inStep 0.25.
        if (next < 0)
            next = Math.Min(~next, distances.Length - 1);
        if (next == 0)
        {
            transform.LocalPosition = samples[0];
            return;
        }
        float step = distances[next] - distances[next - 1];
        float inStep = step <= 0 ? 1 : (way - distances[next - 1]) / step;
        transform.LocalPosition = Vector3.Lerp(samples[next - 1], samples[next], inStep);
    }

    private void Sample(Vector3 start)
    {
        var way = points.Length > 0 && points[0] == start ? points : [start, .. points];
        // Neighbouring parts share a sample, so three points make 21; without points only the
        // start remains.
        samples = new Vector3[(way.Length - 1) * SamplesPerPart + 1];
        distances = new float[samples.Length];
        samples[0] = way[0];
        for (int i = 1; i < samples.Length; i++)
        {
            int part = (i - 1) / SamplesPerPart;
            samples[i] = At(way, part, (i - part * SamplesPerPart) / (float)SamplesPerPart);
            distances[i] = distances[i - 1] + Vector3.Distance(samples[i - 1], samples[i]);
        }
    }

    private static Vector3 At(Vector3[] way, int part, float t)
    {
        var a = way[part];
        var b = way[part + 1];
        // Beyond the ends the curve goes on as it came.
        var before = part > 0 ? way[part - 1] : 2 * a - b;
        var after = part + 2 < way.Length ? way[part + 2] : 2 * b - a;
        return 0.5f * (2 * a + (b - before) * t + (2 * before - 5 * a + 4 * b - after) * (t * t)
            + (3 * a - before - 3 * b + after) * (t * t * t));
    }
}
