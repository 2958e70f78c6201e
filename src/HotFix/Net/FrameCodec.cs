using System.Buffers;

namespace HotFix.Kestrav;

/// <summary>One message as it arrived: its header and the bytes behind it.</summary>
public readonly record struct Frame(FrameHeader Header, byte[] Body);

/// <summary>Packs messages into frames and cuts frames out of a byte stream. Holds no state, knows no socket.</summary>
public static class FrameCodec
{
    /// <param name="packetIndex">The sender's running number of this frame; the first one carries 1.</param>
    /// <exception cref="InvalidOperationException">The message is too long for a frame.</exception>
    public static byte[] Pack(MessageID id, object message, ulong target, uint userData, uint packetIndex)
    {
        var buffer = new ArrayBufferWriter<byte>(256);
        buffer.GetSpan(FrameHeader.Size)[..FrameHeader.Size].Clear();
        buffer.Advance(FrameHeader.Size);
        MessageCodec.Serialize(buffer, message);
        if (buffer.WrittenCount > FrameHeader.MaxFrameLength)
            throw new InvalidOperationException($"{id} takes {buffer.WrittenCount} bytes, a frame holds {FrameHeader.MaxFrameLength}.");

        byte[] frame = buffer.WrittenSpan.ToArray();
        new FrameHeader(id, frame.Length, target, userData, packetIndex).Write(frame);
        return frame;
    }

    /// <summary>
    /// Takes the next whole frame off the front of the received bytes; false when more have to arrive first. Call it until it
    /// returns false. What stays is always shorter than a frame.
    /// </summary>
    /// <exception cref="InvalidDataException">The length makes no sense. Close the connection: the stream is lost.</exception>
    public static bool TryCut(ref ReadOnlySequence<byte> received, out Frame frame)
    {
        frame = default;
        if (received.Length < FrameHeader.Size)
            return false;

        Span<byte> start = stackalloc byte[FrameHeader.Size];
        received.Slice(0, FrameHeader.Size).CopyTo(start);
        var header = FrameHeader.Read(start);
        if (!header.HasSoundLength)
            throw new InvalidDataException($"A frame can't be {header.Length} bytes long.");
        if (received.Length < header.Length)
            return false;

        frame = new Frame(header, received.Slice(FrameHeader.Size, header.Length - FrameHeader.Size).ToArray());
        received = received.Slice(header.Length);
        return true;
    }
}
