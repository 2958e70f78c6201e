/*
 * Extends a buffer writer with Protocol Buffers varints, little-endian fixed numbers and
 * length-prefixed bytes, in the forms that WireReader takes apart.
 */
using System.Buffers;
using System.Buffers.Binary;
using System.Text;

namespace HotFix.Kestrav;

/// <summary>Writes single Protocol Buffers values.</summary>
internal static class WireWriter
{
    public static void Varint(this IBufferWriter<byte> output, ulong value)
    {
        var span = output.GetSpan(10);
        int length = 0;
        // The low seven bits go first, and a set high bit says that more follow: 300 becomes 0xAC,
        // 0x02. Even the largest value fits the ten bytes asked for.
        for (; value >= 0x80; value >>= 7)
            span[length++] = (byte)(value | 0x80);
        span[length++] = (byte)value;
        output.Advance(length);
    }

    public static void Fixed32(this IBufferWriter<byte> output, uint value)
    {
        BinaryPrimitives.WriteUInt32LittleEndian(output.GetSpan(4), value);
        output.Advance(4);
    }

    public static void Fixed64(this IBufferWriter<byte> output, ulong value)
    {
        BinaryPrimitives.WriteUInt64LittleEndian(output.GetSpan(8), value);
        output.Advance(8);
    }

    public static void Block(this IBufferWriter<byte> output, ReadOnlySpan<byte> bytes)
    {
        output.Varint((ulong)bytes.Length);
        output.Write(bytes);
    }

    public static void Text(this IBufferWriter<byte> output, string text)
    {
        // The prefix counts UTF-8 bytes, not characters: "é" needs 2.
        output.Varint((ulong)Encoding.UTF8.GetByteCount(text));
        Encoding.UTF8.GetBytes(text, output);
    }
}
