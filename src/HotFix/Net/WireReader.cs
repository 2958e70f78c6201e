using System.Buffers.Binary;

namespace HotFix.Kestrav;

/// <summary>
/// Reads Protocol Buffers values off the front of bytes that anybody may have sent. It never looks past their end; whatever
/// doesn't add up is an <see cref="InvalidDataException"/>.
/// </summary>
internal ref struct WireReader(ReadOnlySpan<byte> bytes)
{
    private ReadOnlySpan<byte> rest = bytes;

    public readonly bool AtEnd => rest.IsEmpty;

    public ulong Varint()
    {
        ulong value = 0;
        for (int shift = 0; shift < 70; shift += 7)
        {
            byte next = Take(1)[0];
            value |= (ulong)(next & 0x7F) << shift;
            if (next < 0x80)
                return value;
        }
        throw new InvalidDataException("A number goes on after ten bytes.");
    }

    public uint Fixed32() => BinaryPrimitives.ReadUInt32LittleEndian(Take(4));

    public ulong Fixed64() => BinaryPrimitives.ReadUInt64LittleEndian(Take(8));

    /// <summary>A text, a nested message or a packed list: its length, then its bytes.</summary>
    public ReadOnlySpan<byte> Block() => Take(Varint());

    public void Skip(WireType type)
    {
        switch (type)
        {
            case WireType.Varint: Varint(); break;
            case WireType.Fixed64: Take(8); break;
            case WireType.Block: Block(); break;
            case WireType.Fixed32: Take(4); break;
            default: throw new InvalidDataException($"There is no wire type {(int)type}.");
        }
    }

    private ReadOnlySpan<byte> Take(ulong count)
    {
        if (count > (ulong)rest.Length)
            throw new InvalidDataException("The message ends in the middle of a field.");
        var taken = rest[..(int)count];
        rest = rest[(int)count..];
        return taken;
    }
}

/// <summary>The low three bits in front of a value: how to find its end.</summary>
internal enum WireType { Varint = 0, Fixed64 = 1, Block = 2, Fixed32 = 5 }
