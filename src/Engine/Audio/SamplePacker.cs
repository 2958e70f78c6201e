/*
 * Turns each run of samples into a block by encoding it once per entry in SampleBlock.Guesses.
 * Every trial starts from the same carried state, and only the winner's end state moves on to the
 * next block. One packer therefore serves one channel, in order.
 */
using System.Buffers.Binary;

namespace Engine;

/// <summary>Packs one channel, block after block, trying every way of guessing and keeping the one that misses least.</summary>
internal sealed class SamplePacker
{
    private readonly byte[] trial = new byte[SampleBlock.Size];
    /// <summary>
    /// These are samples as unpacked, not as given, so packer and unpacker guess from the same
    /// numbers.
    /// </summary>
    private int last, before, step;

    /// <summary>What <paramref name="samples"/> lacks of a full block becomes silence.</summary>
    public void Pack(ReadOnlySpan<float> samples, Span<byte> block)
    {
        double best = double.MaxValue;
        (int, int, int) after = default;
        for (int guess = 0; guess < SampleBlock.Guesses.Length; guess++)
        {
            var (error, end) = Try(guess, samples);
            // On a tie the earlier guess stays.
            if (error >= best)
                continue;
            (best, after) = (error, end);
            trial.CopyTo(block);
        }
        (last, before, step) = after;
    }

    private (double Error, (int, int, int) End) Try(int guess, ReadOnlySpan<float> samples)
    {
        // Codes are OR-ed in below, so leftovers of the previous trial would spoil them.
        Array.Clear(trial);
        (trial[0], trial[1]) = ((byte)guess, (byte)step);
        BinaryPrimitives.WriteInt16LittleEndian(trial.AsSpan(2), (short)last);
        BinaryPrimitives.WriteInt16LittleEndian(trial.AsSpan(4), (short)before);
        var (ofLast, ofBefore) = SampleBlock.Guesses[guess];
        int s1 = last, s2 = before, size = step;
        double error = 0;
        for (int i = 0; i < SampleBlock.Frames; i++)
        {
            int wanted = i < samples.Length ? (int)Math.Clamp(samples[i] * 32768f, -32768f, 32767f) : 0;
            int miss = wanted - SampleBlock.Guess(ofLast, ofBefore, s1, s2);
            // With step 4, a miss of -5 gives size 5 and sign bit 8, code 13, which unpacks to -5
            // again.
            int code = Math.Min(7, Math.Abs(miss) * 4 / SampleBlock.Steps[size]) | (miss < 0 ? 8 : 0);
            trial[6 + i / 2] |= (byte)(code << (i % 2 * 4));
            (s1, s2) = (SampleBlock.Next(code, ofLast, ofBefore, s1, s2, ref size), s1);
            // Squared as double, since a difference near 65535 would overflow an int.
            error += (double)(wanted - s1) * (wanted - s1);
        }
        return (error, (s1, s2, size));
    }
}
