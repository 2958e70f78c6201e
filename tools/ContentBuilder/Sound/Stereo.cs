/*
 * Holds the samples that the mixing steps add to and change in place. Fold and Cut leave this
 * sound as it is and return a new one, while Add and Scale change it.
 */
namespace ContentBuilder.Sound;

/// <summary>Two channels of samples of the same length.</summary>
public sealed class Stereo(int length)
{
    public float[] Left { get; } = new float[length];

    public float[] Right { get; } = new float[length];

    public int Length => length;

    public void Add(ReadOnlySpan<float> left, ReadOnlySpan<float> right, int at, double toLeft, double toRight)
    {
        // What would run past the end is dropped, and a start beyond the end adds nothing. The
        // start must not be negative.
        int count = Math.Min(left.Length, length - at);
        for (int i = 0; i < count; i++)
        {
            Left[at + i] += (float)(left[i] * toLeft);
            Right[at + i] += (float)(right[i] * toRight);
        }
    }

    /// <summary>The first samples, with everything after them laid over the beginning: so a loop has no seam.</summary>
    public Stereo Fold(int count)
    {
        var folded = new Stereo(count);
        // Ten samples folded to four put samples 4 and 8 on top of sample 0. The count must be
        // above 0.
        for (int i = 0; i < length; i++)
        {
            folded.Left[i % count] += Left[i];
            folded.Right[i % count] += Right[i];
        }
        return folded;
    }

    public Stereo Cut(int count)
    {
        var cut = new Stereo(count);
        // The count may not exceed the length, or AsSpan throws.
        cut.Add(Left.AsSpan(0, count), Right.AsSpan(0, count), 0, 1, 1);
        return cut;
    }

    public void Scale(double factor)
    {
        for (int i = 0; i < length; i++)
        {
            Left[i] *= (float)factor;
            Right[i] *= (float)factor;
        }
    }
}
