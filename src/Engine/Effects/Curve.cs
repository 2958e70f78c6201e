/*
 * Samples a list at a share from 0 to 1 by blending two neighbouring values; the list must not be
 * empty.
 */
namespace Engine;

/// <summary>Evenly spaced values with straight lines between them.</summary>
internal static class Curve
{
    public static float At(float[] values, float share)
    {
        var (index, beyond) = Find(values.Length, share);
        return beyond == 0 ? values[index] : values[index] + (values[index + 1] - values[index]) * beyond;
    }

    public static Color At(Color[] values, float share)
    {
        var (index, beyond) = Find(values.Length, share);
        return beyond == 0 ? values[index] : Color.Lerp(values[index], values[index + 1], beyond);
    }

    private static (int Index, float Beyond) Find(int count, float share)
    {
        float place = Math.Clamp(share, 0, 1) * (count - 1);
        int index = Math.Min((int)place, count - 1);
        // Three values and a share of 0.75 give place 1.5: index 1, 0.5 beyond. At the last index
        // beyond is 0, so that index + 1 isn't read.
        return (index, index == count - 1 ? 0 : place - index);
    }
}
