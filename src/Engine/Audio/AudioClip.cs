using System.Buffers.Binary;

namespace Engine;

/// <summary>
/// A sound that sources can play, kept packed at a quarter of its size and unpacked while it is heard.
/// Never changes, so any number of sources and threads may share one.
/// </summary>
public sealed class AudioClip : Asset
{
    public const int SampleRate = 44100;

    private const uint Mark = 0x4C43534B;
    private const int HeaderSize = 12;

    private readonly ReadOnlyMemory<byte> data;

    private AudioClip(ReadOnlyMemory<byte> data, int channels, int frames) => (this.data, Channels, Frames) = (data, channels, frames);

    /// <summary>1 or 2.</summary>
    public int Channels { get; }

    public int Frames { get; }

    /// <summary>In seconds.</summary>
    public float Length => Frames / (float)SampleRate;

    /// <exception cref="InvalidDataException">the data is damaged or no sound at all</exception>
    public static AudioClip Load(ReadOnlyMemory<byte> data, string name = "")
    {
        if (data.Length < HeaderSize || BinaryPrimitives.ReadUInt32LittleEndian(data.Span) != Mark)
            throw new InvalidDataException($"\"{name}\" is no sound");
        int channels = BinaryPrimitives.ReadInt32LittleEndian(data.Span[4..]);
        int frames = BinaryPrimitives.ReadInt32LittleEndian(data.Span[8..]);
        if (channels is not (1 or 2) || frames < 1 || data.Length != HeaderSize + PackedSize(channels, frames))
            throw new InvalidDataException($"sound \"{name}\" is damaged");
        return new AudioClip(data, channels, frames) { Name = name };
    }

    /// <summary>Packs samples from -1 to 1 into the form that <see cref="Load"/> reads; one channel for a mono sound.</summary>
    public static byte[] Pack(params float[][] channels)
    {
        int frames = channels[0].Length;
        byte[] data = new byte[HeaderSize + PackedSize(channels.Length, frames)];
        BinaryPrimitives.WriteUInt32LittleEndian(data, Mark);
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(4), channels.Length);
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(8), frames);
        for (int channel = 0; channel < channels.Length; channel++)
        {
            var packer = new SamplePacker();
            for (int block = 0; block * SampleBlock.Frames < frames; block++)
            {
                int at = HeaderSize + (block * channels.Length + channel) * SampleBlock.Size;
                packer.Pack(channels[channel].AsSpan(block * SampleBlock.Frames), data.AsSpan(at, SampleBlock.Size));
            }
        }
        return data;
    }

    /// <summary>Reads left and right in turn from <paramref name="frame"/> on; past the end there is silence.</summary>
    public void Read(int frame, Span<float> samples)
    {
        Span<float> unpacked = stackalloc float[SampleBlock.Frames];
        samples.Clear();
        int end = Math.Min(Frames, frame + samples.Length / 2);
        for (int block = frame / SampleBlock.Frames; block * SampleBlock.Frames < end; block++)
        {
            int first = block * SampleBlock.Frames;
            for (int side = 0; side < 2; side++)
            {
                Unpack(block, side, unpacked);
                for (int i = Math.Max(frame, first); i < Math.Min(end, first + SampleBlock.Frames); i++)
                    samples[(i - frame) * 2 + side] = unpacked[i - first];
            }
        }
    }

    /// <summary>Unpacks <see cref="SampleBlock.Frames"/> samples of one channel; a mono clip has the same on both.</summary>
    internal void Unpack(int block, int channel, Span<float> samples) =>
        SampleBlock.Unpack(data.Span.Slice(HeaderSize + (block * Channels + channel % Channels) * SampleBlock.Size, SampleBlock.Size), samples);

    private static long PackedSize(int channels, int frames) =>
        ((long)frames + SampleBlock.Frames - 1) / SampleBlock.Frames * channels * SampleBlock.Size;
}
