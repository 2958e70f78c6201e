using System.Buffers.Binary;

namespace HotFix.Kestrav;

/// <summary>
/// The 28 little-endian bytes in front of every message: magic number, message id, length of the whole frame, check value,
/// target and user data. Reading accepts any bytes; <see cref="HasSoundLength"/> and <see cref="HasMagic"/> judge them.
/// </summary>
public readonly record struct FrameHeader(uint Magic, MessageID Id, uint Length, uint Check, ulong Target, uint UserData)
{
    public const int Size = 28;

    /// <summary>Receivers read 16 bits of the length, so no frame is longer than this, header included.</summary>
    public const int MaxFrameLength = 65_535;

    private const uint MagicNumber = 0x88888888;

    public FrameHeader(MessageID id, int length, ulong target, uint userData, uint packetIndex)
        : this(MagicNumber, id, (uint)length, ((uint)id ^ (uint)length) + packetIndex, target, userData)
    {
    }

    public bool HasMagic => Magic == MagicNumber;

    /// <summary>False when the frame's end can't be told, so nothing after it can be read either.</summary>
    public bool HasSoundLength => Length is >= Size and <= MaxFrameLength;

    /// <summary>The sender's running number of this frame, taken back out of the check value. It grows with every frame.</summary>
    public uint PacketIndex => Check - ((uint)Id ^ Length);

    public static FrameHeader Read(ReadOnlySpan<byte> bytes) => new(
        BinaryPrimitives.ReadUInt32LittleEndian(bytes),
        (MessageID)BinaryPrimitives.ReadInt32LittleEndian(bytes[4..]),
        BinaryPrimitives.ReadUInt32LittleEndian(bytes[8..]),
        BinaryPrimitives.ReadUInt32LittleEndian(bytes[12..]),
        BinaryPrimitives.ReadUInt64LittleEndian(bytes[16..]),
        BinaryPrimitives.ReadUInt32LittleEndian(bytes[24..]));

    public void Write(Span<byte> bytes)
    {
        BinaryPrimitives.WriteUInt32LittleEndian(bytes, Magic);
        BinaryPrimitives.WriteInt32LittleEndian(bytes[4..], (int)Id);
        BinaryPrimitives.WriteUInt32LittleEndian(bytes[8..], Length);
        BinaryPrimitives.WriteUInt32LittleEndian(bytes[12..], Check);
        BinaryPrimitives.WriteUInt64LittleEndian(bytes[16..], Target);
        BinaryPrimitives.WriteUInt32LittleEndian(bytes[24..], UserData);
    }
}
