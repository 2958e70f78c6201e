using System.Buffers.Binary;

namespace Engine;

/// <summary>
/// A run of samples at four bits each. Every sample is guessed from the two before it, and only the miss is kept, in
/// steps that widen and narrow with the misses. Blocks stand alone, so a sound can be heard from any block on.
/// </summary>
internal static class SampleBlock
{
    public const int Frames = 1024;

    public const int HeaderSize = 10;

    public const int Size = HeaderSize + Frames / 2;

    /// <summary>Guesses count in these parts of a sample.</summary>
    public const int One = 8192;

    public static readonly int[] Steps = MakeSteps();

    private static readonly int[] Widen = [-1, -1, -1, -1, 2, 4, 6, 8];

    /// <summary>What a block begins with: how much of the last sample and of the one before goes into a guess, those two samples, the step.</summary>
    public record struct Start(short Last, short Before, short Sample1, short Sample2, short Step)
    {
        public readonly void Write(Span<byte> block)
        {
            BinaryPrimitives.WriteInt16LittleEndian(block, Last);
            BinaryPrimitives.WriteInt16LittleEndian(block[2..], Before);
            BinaryPrimitives.WriteInt16LittleEndian(block[4..], Sample1);
            BinaryPrimitives.WriteInt16LittleEndian(block[6..], Sample2);
            BinaryPrimitives.WriteInt16LittleEndian(block[8..], Step);
        }

        public static Start Read(ReadOnlySpan<byte> block) => new(
            BinaryPrimitives.ReadInt16LittleEndian(block), BinaryPrimitives.ReadInt16LittleEndian(block[2..]),
            BinaryPrimitives.ReadInt16LittleEndian(block[4..]), BinaryPrimitives.ReadInt16LittleEndian(block[6..]),
            Math.Clamp(BinaryPrimitives.ReadInt16LittleEndian(block[8..]), (short)0, (short)(Steps.Length - 1)));

        public readonly int Guess() => (Last * Sample1 + Before * Sample2) / One;

        /// <summary>Moves on to the sample that a code stands for.</summary>
        public void Next(int code)
        {
            int size = code & 7;
            int miss = Steps[Step] * (2 * size + 1) >> 3;
            int sample = Guess() + ((code & 8) != 0 ? -miss : miss);
            Step = (short)Math.Clamp(Step + Widen[size], 0, Steps.Length - 1);
            Sample2 = Sample1;
            Sample1 = (short)Math.Clamp(sample, short.MinValue, short.MaxValue);
        }
    }

    public static void Unpack(ReadOnlySpan<byte> block, Span<float> samples)
    {
        var state = Start.Read(block);
        var codes = block[HeaderSize..];
        for (int i = 0; i < Frames; i++)
        {
            state.Next(codes[i / 2] >> (i % 2 * 4) & 15);
            samples[i] = state.Sample1 / 32768f;
        }
    }

    private static int[] MakeSteps()
    {
        int[] steps = new int[90];
        for (int i = 0; i < steps.Length; i++)
            steps[i] = (int)Math.Round(4 * Math.Pow(1.1, i)) + i / 8;
        return steps;
    }
}
