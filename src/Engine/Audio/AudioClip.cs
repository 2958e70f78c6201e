using System.Buffers.Binary;

namespace Engine;

/// <summary>
/// A sound that sources can play, kept packed and unpacked while it is heard.
/// Never changes, so any number of sources and threads may share one.
/// </summary>
public sealed class AudioClip : Asset
{
    public const int SampleRate = 44100;

    private readonly ISoundStore sound;

    private AudioClip(ISoundStore sound) => this.sound = sound;

    public int Frames => sound.Frames;

    /// <exception cref="InvalidDataException">the data is damaged or no sound at all</exception>
    public static AudioClip Load(ReadOnlyMemory<byte> data, string name = "")
    {
        uint mark = data.Length < sizeof(uint) ? 0 : BinaryPrimitives.ReadUInt32LittleEndian(data.Span);
        try
        {
            ISoundStore sound = mark switch
            {
                SampleStore.Mark => new SampleStore(data),
                MusicStore.Mark => new MusicStore(data),
                _ => throw new InvalidDataException("it doesn't begin like a sound"),
            };
            return new AudioClip(sound) { Name = name };
        }
        catch (InvalidDataException fault)
        {
            throw new InvalidDataException($"The sound \"{name}\" can't be used: {fault.Message}", fault);
        }
    }

    /// <summary>Packs samples from -1 to 1 into the form that <see cref="Load"/> reads; one channel for a mono sound.</summary>
    public static byte[] Pack(params float[][] channels) => SampleStore.Pack(channels);

    /// <summary>The same for music that plays over and over: a quarter of the size again, but it takes more time to unpack.</summary>
    public static byte[] PackMusic(float[] left, float[] right) => MusicStore.Pack(left, right);

    /// <summary>Reads left and right in turn from <paramref name="frame"/> on; past the end there is silence.</summary>
    public void Read(int frame, Span<float> samples)
    {
        Span<float> left = stackalloc float[SampleBlock.Frames], right = stackalloc float[SampleBlock.Frames];
        var reader = Open();
        samples.Clear();
        int end = Math.Min(Frames, frame + samples.Length / 2);
        for (int block = frame / SampleBlock.Frames; block * SampleBlock.Frames < end; block++)
        {
            int first = block * SampleBlock.Frames;
            reader.Read(block, left, right);
            for (int i = Math.Max(frame, first); i < Math.Min(end, first + SampleBlock.Frames); i++)
                (samples[(i - frame) * 2], samples[(i - frame) * 2 + 1]) = (left[i - first], right[i - first]);
        }
    }

    internal IBlockReader Open() => sound.Open();
}
