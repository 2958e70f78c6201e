namespace Engine;

/// <summary>Packs one channel, block after block; for each it looks for the guess that misses least.</summary>
internal sealed class SamplePacker
{
    /// <summary>A block that begins with a stroke is often better off with one of these than with what suits it on average.</summary>
    private static readonly (double Last, double Before)[] CommonGuesses = [(0, 0), (0.94, 0), (1.72, -0.75), (1.84, -0.87), (1.95, -0.96)];

    private readonly double[] wanted = new double[SampleBlock.Frames + 2];
    private readonly byte[] trial = new byte[SampleBlock.Size];
    private SampleBlock.Start state;

    /// <summary>What <paramref name="samples"/> lacks of a full block becomes silence.</summary>
    public void Pack(ReadOnlySpan<float> samples, Span<byte> block)
    {
        wanted[0] = state.Sample2;
        wanted[1] = state.Sample1;
        for (int i = 0; i < SampleBlock.Frames; i++)
            wanted[i + 2] = i < samples.Length ? Math.Clamp(samples[i] * 32768.0, short.MinValue, short.MaxValue) : 0;

        double least = double.MaxValue;
        var end = state;
        foreach (var (last, before) in CommonGuesses.Append(FindGuess()))
        {
            var (error, after) = Try(state with { Last = (short)(last * SampleBlock.One), Before = (short)(before * SampleBlock.One) });
            if (error >= least)
                continue;
            (least, end) = (error, after);
            trial.CopyTo(block);
        }
        state = end;
    }

    /// <summary>The weights that would guess this block best, kept where a miss dies away instead of growing.</summary>
    private (double Last, double Before) FindGuess()
    {
        double aa = 1e3, ab = 0, bb = 1e3, ya = 0, yb = 0;
        for (int i = 2; i < wanted.Length; i++)
        {
            double a = wanted[i - 1], b = wanted[i - 2], y = wanted[i];
            (aa, ab, bb, ya, yb) = (aa + a * a, ab + a * b, bb + b * b, ya + y * a, yb + y * b);
        }
        double determinant = aa * bb - ab * ab;
        if (determinant <= aa * bb * 1e-9)
            return (0.94, 0);
        double before = Math.Clamp((yb * aa - ya * ab) / determinant, -0.995, 0.9);
        double last = (ya - before * ab) / aa;
        double limit = 0.998 * (1 - before);
        return (Math.Clamp(last, -limit, limit), before);
    }

    private (double Error, SampleBlock.Start End) Try(SampleBlock.Start at)
    {
        Array.Clear(trial);
        at.Write(trial);
        double error = 0;
        for (int i = 0; i < SampleBlock.Frames; i++)
        {
            int miss = (int)Math.Round(wanted[i + 2]) - at.Guess();
            int code = Math.Min(7, Math.Abs(miss) * 4 / SampleBlock.Steps[at.Step]) | (miss < 0 ? 8 : 0);
            trial[SampleBlock.HeaderSize + i / 2] |= (byte)(code << (i % 2 * 4));
            at.Next(code);
            error += (wanted[i + 2] - at.Sample1) * (wanted[i + 2] - at.Sample1);
        }
        return (error, at);
    }
}
