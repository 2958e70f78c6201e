using System.Buffers.Binary;
using Concentus;
using Concentus.Enums;

namespace Engine;

/// <summary>
/// Stereo music as Opus, at a fifteenth of its size. Opus thinks that a second has 48,000 samples; music has 44,100, so to Opus it is a
/// little higher and quicker than it is, which changes nothing that anybody hears.
/// </summary>
internal sealed class MusicStore : ISoundStore
{
    public const uint Mark = 0x4F43534B;

    private const int OpusRate = 48000;
    private const int PacketFrames = 960;
    private const int HeaderSize = 12;
    private const int LongestPacket = 1500;

    /// <summary>For Opus, which counts more samples in a second than there are: 96,000 bits of real time.</summary>
    private const int Bitrate = 96000 * (OpusRate / 100) / (AudioClip.SampleRate / 100);

    /// <summary>A decoder needs that many packets until it has found its way in.</summary>
    private const int RunUp = 4;

    private readonly ReadOnlyMemory<byte> data;
    private readonly int[] places;
    private readonly int skipped;

    static MusicStore() => OpusCodecFactory.AttemptToUseNativeLibrary = false;

    /// <exception cref="InvalidDataException">the data is damaged</exception>
    public MusicStore(ReadOnlyMemory<byte> data)
    {
        this.data = data;
        if (data.Length < HeaderSize)
            throw new InvalidDataException("it is cut off");
        Frames = BinaryPrimitives.ReadInt32LittleEndian(data.Span[4..]);
        skipped = BinaryPrimitives.ReadInt32LittleEndian(data.Span[8..]);
        List<int> found = [];
        int place = HeaderSize;
        for (; place + sizeof(ushort) <= data.Length; place += sizeof(ushort) + BinaryPrimitives.ReadUInt16LittleEndian(data.Span[place..]))
            found.Add(place);
        places = [.. found, place];
        if (Frames < 1 || skipped < 0 || place != data.Length || (long)Frames + skipped > (long)found.Count * PacketFrames)
            throw new InvalidDataException("its length is wrong");
    }

    public int Frames { get; }

    /// <summary>
    /// Packs a piece that plays over and over: its end leads into its beginning. So a run-up of that end comes first, and nobody hears a
    /// seam.
    /// </summary>
    public static byte[] Pack(float[] left, float[] right)
    {
        int frames = left.Length;
        var encoder = OpusCodecFactory.CreateEncoder(OpusRate, 2, OpusApplication.OPUS_APPLICATION_AUDIO);
        (encoder.Bitrate, encoder.UseVBR, encoder.Complexity, encoder.SignalType) = (Bitrate, true, 10, OpusSignal.OPUS_SIGNAL_MUSIC);
        int skipped = RunUp * PacketFrames + encoder.Lookahead;
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write(Mark);
        writer.Write(frames);
        writer.Write(skipped);
        float[] samples = new float[PacketFrames * 2];
        byte[] packet = new byte[LongestPacket];
        for (int start = -RunUp * PacketFrames; start < frames + encoder.Lookahead; start += PacketFrames)
        {
            for (int i = 0; i < PacketFrames; i++)
            {
                int frame = ((start + i) % frames + frames) % frames;
                (samples[2 * i], samples[2 * i + 1]) = (left[frame], right[frame]);
            }
            int length = encoder.Encode(samples, PacketFrames, packet, packet.Length);
            writer.Write((ushort)length);
            writer.Write(packet, 0, length);
        }
        writer.Flush();
        return stream.ToArray();
    }

    public IBlockReader Open() => new Reader(this);

    private sealed class Reader(MusicStore music) : IBlockReader
    {
        private readonly IOpusDecoder decoder = OpusCodecFactory.CreateDecoder(OpusRate, 2);
        private readonly float[] samples = new float[PacketFrames * 2];
        private int nextBlock = -1;
        private int nextPacket;
        private int frame;

        public void Read(int block, Span<float> left, Span<float> right)
        {
            if (block != nextBlock)
                Seek(music.skipped + block * SampleBlock.Frames);
            nextBlock = block + 1;
            for (int i = 0; i < SampleBlock.Frames; i++)
            {
                if (frame == PacketFrames)
                    Unpack();
                left[i] = samples[2 * frame];
                right[i] = samples[2 * frame + 1];
                frame++;
            }
        }

        private void Seek(int place)
        {
            decoder.ResetState();
            nextPacket = Math.Max(0, place / PacketFrames - RunUp);
            int last = place / PacketFrames;
            while (nextPacket <= last)
                Unpack();
            frame = place % PacketFrames;
        }

        private void Unpack()
        {
            frame = 0;
            if (nextPacket >= music.places.Length - 1)
            {
                Array.Clear(samples);
                nextPacket++;
                return;
            }
            var packet = music.data.Span[(music.places[nextPacket] + sizeof(ushort))..music.places[++nextPacket]];
            try
            {
                decoder.Decode(packet, samples, PacketFrames, false);
            }
            catch (OpusException)
            {
                // A damaged packet is a moment of silence. Nobody above would catch it.
                Array.Clear(samples);
            }
        }
    }
}
