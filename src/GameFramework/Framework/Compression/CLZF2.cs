namespace GameFramework.Kestrav;

/// <summary>
/// Compresses bytes in the LZF format: runs of literal bytes, and references into the last 8192 bytes of the output. Fast and
/// simple; main thread only.
/// </summary>
public static class CLZF2
{
    private const int HSIZE = 1 << 14;
    private const int MAX_LIT = 32;
    private const int MAX_OFF = 8192;
    private const int MAX_REF = 264;

    private static readonly long[] HashTable = new long[HSIZE];

    /// <summary>Takes at least two bytes.</summary>
    public static byte[] Compress(byte[] inputBytes)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(inputBytes.Length, 2, nameof(inputBytes));
        return Fill(inputBytes, lzf_compress);
    }

    /// <summary>Throws <see cref="InvalidDataException"/> for bytes that <see cref="Compress"/> doesn't make.</summary>
    public static byte[] Decompress(byte[] inputBytes) => Fill(inputBytes, lzf_decompress);

    /// <summary>Returns the length of the result, or 0 when the output is too small for it.</summary>
    public static int lzf_compress(byte[] input, ref byte[] output)
    {
        Array.Clear(HashTable);
        int at = 0, written = 0, literals = 0;
        while (at < input.Length)
        {
            if (at < input.Length - 2 && FindMatch(input, at, out int offset) is var length and > 0)
            {
                if (written + literals + 4 >= output.Length)
                    return 0;
                WriteLiterals(input, at, ref literals, output, ref written);
                WriteReference(output, ref written, offset, length - 2);
                int end = at + length;
                // What lies at the end of the match is likely to come again.
                HashTable[Slot(input, end - 2, isFirst: true)] = end - 2;
                HashTable[Slot(input, end - 1)] = end - 1;
                at = end;
                continue;
            }
            literals++;
            at++;
            if (literals < MAX_LIT)
                continue;
            if (written + 1 + MAX_LIT >= output.Length)
                return 0;
            WriteLiterals(input, at, ref literals, output, ref written);
        }
        if (literals == 0)
            return written;
        if (written + literals + 1 >= output.Length)
            return 0;
        WriteLiterals(input, at, ref literals, output, ref written);
        return written;
    }

    /// <summary>Returns the length of the result, or 0 when the output is too small for it.</summary>
    public static int lzf_decompress(byte[] input, ref byte[] output)
    {
        int at = 0, written = 0;
        do
        {
            int control = Next(input, ref at);
            if (control < MAX_LIT)
            {
                int count = control + 1;
                if (written + count > output.Length)
                    return 0;
                if (at + count > input.Length)
                    throw new InvalidDataException("The compressed data ends early");
                input.AsSpan(at, count).CopyTo(output.AsSpan(written));
                at += count;
                written += count;
                continue;
            }
            int length = control >> 5;
            if (length == 7)
                length += Next(input, ref at);
            int from = written - ((control & 31) << 8) - 1 - Next(input, ref at);
            if (written + length + 2 > output.Length)
                return 0;
            if (from < 0)
                throw new InvalidDataException("The compressed data refers to what lies before it");
            // Byte by byte, because a reference may reach into what it writes.
            for (int end = written + length + 2; written < end;)
                output[written++] = output[from++];
        }
        while (at < input.Length);
        return written;
    }

    private delegate int Coder(byte[] input, ref byte[] output);

    private static byte[] Fill(byte[] input, Coder coder)
    {
        byte[] output = new byte[Math.Max(1, input.Length) * 2];
        int length;
        while ((length = coder(input, ref output)) == 0)
            output = new byte[output.Length * 2];
        return output[..length];
    }

    /// <summary>The length of an earlier run of the same bytes that is worth a reference, or 0.</summary>
    private static int FindMatch(byte[] input, int at, out int offset)
    {
        uint slot = Slot(input, at, isFirst: at == 0);
        long from = HashTable[slot];
        HashTable[slot] = at;
        offset = (int)(at - from - 1);
        bool isMatch = offset < MAX_OFF && at + 4 < input.Length && from > 0
            && input[from] == input[at] && input[from + 1] == input[at + 1] && input[from + 2] == input[at + 2];
        if (!isMatch)
            return 0;
        int longest = Math.Min(input.Length - at - 2, MAX_REF);
        int length = 2;
        do
            length++;
        while (length < longest && input[from + length] == input[at + length]);
        return length;
    }

    /// <summary>Where the next three bytes are remembered. The byte before them counts too, except at the first place after a jump.</summary>
    private static uint Slot(byte[] input, int at, bool isFirst = false)
    {
        uint bytes = (uint)(input[at] << 16 | input[at + 1] << 8 | input[at + 2]);
        if (!isFirst)
            bytes |= (uint)input[at - 1] << 24;
        return ((bytes ^ (bytes << 5)) >> (int)(10 - 5 * bytes & 31)) & (HSIZE - 1);
    }

    private static void WriteLiterals(byte[] input, int end, ref int count, byte[] output, ref int written)
    {
        if (count == 0)
            return;
        output[written++] = (byte)(count - 1);
        input.AsSpan(end - count, count).CopyTo(output.AsSpan(written));
        written += count;
        count = 0;
    }

    private static void WriteReference(byte[] output, ref int written, int offset, int length)
    {
        output[written++] = (byte)((offset >> 8) + (Math.Min(length, 7) << 5));
        if (length >= 7)
            output[written++] = (byte)(length - 7);
        output[written++] = (byte)offset;
    }

    private static int Next(byte[] input, ref int at) =>
        at < input.Length ? input[at++] : throw new InvalidDataException("The compressed data ends early");
}
