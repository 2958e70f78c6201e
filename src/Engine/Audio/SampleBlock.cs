using System.Buffers.Binary;

namespace Engine;

/// <summary>
/// A run of samples at four bits each. Every sample is guessed from the two before it, and only the miss is kept, in
/// steps that widen and narrow with the misses. Blocks stand alone, so a sound can be heard from any block on.
/// </summary>
internal static class SampleBlock
{
    public const int Frames = 1024;

    /// <summary>Way of guessing, first step, two samples of 16 bits, then two samples a byte.</summary>
    public const int Size = 6 + Frames / 2;

    /// <summary>How much of the last sample and of the one before it goes into a guess, in 256ths.</summary>
    public static readonly (int Last, int Before)[] Guesses =
        [(0, 0), (240, 0), (368, -128), (440, -192), (472, -222), (492, -238), (505, -250)];

    public static readonly int[] Steps = MakeSteps();

    private static readonly int[] Widen = [-1, -1, -1, -1, 2, 4, 6, 8];

    public static void Unpack(ReadOnlySpan<byte> block, Span<float> samples)
    {
        var (last, before) = Guesses[Math.Min(block[0], Guesses.Length - 1)];
        int step = Math.Min(block[1], Steps.Length - 1);
        int s1 = BinaryPrimitives.ReadInt16LittleEndian(block[2..]);
        int s2 = BinaryPrimitives.ReadInt16LittleEndian(block[4..]);
        for (int i = 0; i < Frames; i++)
        {
            int code = block[6 + i / 2] >> (i % 2 * 4) & 15;
            int sample = Next(code, last, before, s1, s2, ref step);
            (s1, s2) = (sample, s1);
            samples[i] = sample / 32768f;
        }
    }

    public static int Guess(int last, int before, int s1, int s2) => (last * s1 + before * s2) >> 8;

    /// <summary>The sample that a code stands for; moves the step on.</summary>
    public static int Next(int code, int last, int before, int s1, int s2, ref int step)
    {
        int size = code & 7;
        int miss = Steps[step] * (2 * size + 1) >> 3;
        int sample = Guess(last, before, s1, s2) + ((code & 8) != 0 ? -miss : miss);
        step = Math.Clamp(step + Widen[size], 0, Steps.Length - 1);
        return Math.Clamp(sample, short.MinValue, short.MaxValue);
    }

    private static int[] MakeSteps()
    {
        int[] steps = new int[90];
        for (int i = 0; i < steps.Length; i++)
            steps[i] = (int)Math.Round(4 * Math.Pow(1.1, i)) + i / 8;
        return steps;
    }
}
