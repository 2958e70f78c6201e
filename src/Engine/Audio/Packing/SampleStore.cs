/*
 * Packs a sound into a 12-byte header and fixed-size blocks, and unpacks any block on demand. Pack
 * runs each channel through its own packer; the constructor checks header and length before
 * anything can be read. Read then finds a block by arithmetic alone, so blocks may be asked for in
 * any order.
 */
using System.Buffers.Binary;

namespace Engine;

/// <summary>A short sound at a quarter of its size: blocks of samples that stand alone and are unpacked in no time.</summary>
internal sealed class SampleStore : ISoundStore, IBlockReader
{
    public const uint Mark = 0x4C43534B;

    private const int HeaderSize = 12;

    private readonly ReadOnlyMemory<byte> data;

    /// <exception cref="InvalidDataException">the data is damaged</exception>
    public SampleStore(ReadOnlyMemory<byte> data)
    {
        this.data = data;
        if (data.Length < HeaderSize)
            throw new InvalidDataException("it is cut off");
        Channels = BinaryPrimitives.ReadInt32LittleEndian(data.Span[4..]);
        Frames = BinaryPrimitives.ReadInt32LittleEndian(data.Span[8..]);
        // Read trusts these numbers when it slices, so the length must match exactly, neither
        // short nor long.
        if (Channels is not (1 or 2) || Frames < 1 || data.Length != HeaderSize + PackedSize(Channels, Frames))
            throw new InvalidDataException("its length is wrong");
    }

    public int Frames { get; }

    /// <summary>1 or 2.</summary>
    private int Channels { get; }

    public static byte[] Pack(float[][] channels)
    {
        int frames = channels[0].Length;
        byte[] data = new byte[HeaderSize + PackedSize(channels.Length, frames)];
        BinaryPrimitives.WriteUInt32LittleEndian(data, Mark);
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(4), channels.Length);
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(8), frames);
        for (int channel = 0; channel < channels.Length; channel++)
        {
            // A packer carries its last samples and step from block to block, so channels can't
            // share one and blocks go in order.
            var packer = new SamplePacker();
            for (int block = 0; block * SampleBlock.Frames < frames; block++)
            {
                // Channels alternate block by block: in stereo, block 3 of the second channel is
                // the eighth, at index 7.
                int at = HeaderSize + (block * channels.Length + channel) * SampleBlock.Size;
                packer.Pack(channels[channel].AsSpan(block * SampleBlock.Frames), data.AsSpan(at, SampleBlock.Size));
            }
        }
        return data;
    }

    /// <summary>
    /// Reading keeps no position, so one object serves all listeners.
    /// </summary>
    public IBlockReader Open() => this;

    public void Read(int block, Span<float> left, Span<float> right)
    {
        Unpack(block, 0, left);
        if (Channels == 2)
            Unpack(block, 1, right);
        else
            left.CopyTo(right);
    }

    private void Unpack(int block, int channel, Span<float> samples) =>
        SampleBlock.Unpack(data.Span.Slice(HeaderSize + (block * Channels + channel) * SampleBlock.Size, SampleBlock.Size), samples);

    /// <summary>
    /// Rounds up to whole blocks: 1025 frames in stereo take 2 a channel, 4 in all. Counting in
    /// long keeps a huge frame count from wrapping round.
    /// </summary>
    private static long PackedSize(int channels, int frames) =>
        ((long)frames + SampleBlock.Frames - 1) / SampleBlock.Frames * channels * SampleBlock.Size;
}
