/*
 * Works in two passes: the first notes the gain that each loud sample calls for, the second
 * multiplies the samples by a running average of those gains.
 */
namespace ContentBuilder.Sound;

/// <summary>Holds peaks under a ceiling by turning the sound down shortly before and after them, round the seam of a loop too.</summary>
public static class Limiter
{
    private const int Reach = 220;

    public static void Apply(Stereo sound, double ceiling)
    {
        int length = sound.Length;
        float[] gains = new float[length];
        Array.Fill(gains, 1f);
        bool needed = false;
        for (int i = 0; i < length; i++)
        {
            float peak = Math.Max(Math.Abs(sound.Left[i]), Math.Abs(sound.Right[i]));
            if (peak <= ceiling)
                continue;
            needed = true;
            float gain = (float)(ceiling / peak);
            // Every place within Reach gets this gain or a lower one, so the 441 gains averaged
            // around the peak cannot exceed it: 1.68 under a ceiling of 0.84 gets at most 0.5.
            for (int k = -Reach; k <= Reach; k++)
            {
                int at = ((i + k) % length + length) % length;
                gains[at] = Math.Min(gains[at], gain);
            }
        }
        if (!needed)
            return;
        double sum = 0;
        // One short of the full window, since the loop below adds the leading gain before it uses
        // the sum.
        for (int k = -Reach; k < Reach; k++)
            sum += gains[((k % length) + length) % length];
        for (int i = 0; i < length; i++)
        {
            sum += gains[(i + Reach) % length];
            float gain = (float)(sum / (2 * Reach + 1));
            sound.Left[i] *= gain;
            sound.Right[i] *= gain;
            sum -= gains[((i - Reach) % length + length) % length];
        }
    }
}
