namespace Engine;

public enum BoneProperty : byte { X, Y, Turn, ScaleX, ScaleY, Alpha }

/// <summary>
/// How one property of one bone changes over a clip. X, Y and Turn are added to the setup pose, the others multiply it.
/// The curve passes smoothly through its keys and never swings beyond them, so a pose that was drawn as an extreme stays one.
/// </summary>
public sealed class SkeletonCurve
{
    private readonly float[] times;
    private readonly float[] values;
    private readonly float[] slopes;

    /// <param name="cyclic">The last key meets the first one: the curve goes on smoothly from the end to the start.</param>
    public SkeletonCurve(int bone, BoneProperty property, float[] times, float[] values, bool cyclic)
    {
        if (times.Length == 0 || times.Length != values.Length)
            throw new ArgumentException("a curve needs as many values as times, and at least one");
        for (int i = 1; i < times.Length; i++)
            if (!(times[i] > times[i - 1]))
                throw new ArgumentException("the times of a curve must rise");
        Bone = bone;
        Property = property;
        this.times = times;
        this.values = values;
        slopes = Slopes(times, values, cyclic && values[0] == values[^1]);
    }

    public int Bone { get; }

    public BoneProperty Property { get; }

    public ReadOnlySpan<float> Times => times;

    public ReadOnlySpan<float> Values => values;

    public float Sample(float time)
    {
        if (time <= times[0])
            return values[0];
        int next = 1;
        while (next < times.Length && times[next] < time)
            next++;
        if (next == times.Length)
            return values[^1];
        float span = times[next] - times[next - 1];
        float t = (time - times[next - 1]) / span;
        float rest = 1 - t;
        return rest * rest * ((1 + 2 * t) * values[next - 1] + t * span * slopes[next - 1])
            + t * t * ((3 - 2 * t) * values[next] - rest * span * slopes[next]);
    }

    private static float[] Slopes(float[] times, float[] values, bool cyclic)
    {
        float[] slopes = new float[times.Length];
        for (int i = 1; i < times.Length - 1; i++)
            slopes[i] = Slope(times[i] - times[i - 1], values[i] - values[i - 1], times[i + 1] - times[i], values[i + 1] - values[i]);
        if (cyclic && times.Length > 2)
            slopes[0] = slopes[^1] = Slope(times[^1] - times[^2], values[^1] - values[^2], times[1] - times[0], values[1] - values[0]);
        return slopes;
    }

    // Flat at every extreme, else no steeper than either neighbour allows: this is what keeps the curve between its keys.
    private static float Slope(float timeBefore, float riseBefore, float timeAfter, float riseAfter)
    {
        float before = riseBefore / timeBefore;
        float after = riseAfter / timeAfter;
        if (before * after <= 0)
            return 0;
        float middle = (before * timeAfter + after * timeBefore) / (timeBefore + timeAfter);
        return MathF.Sign(before) * MathF.Min(MathF.Abs(middle), 2 * MathF.Min(MathF.Abs(before), MathF.Abs(after)));
    }
}
