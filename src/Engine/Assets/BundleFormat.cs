using System.Security.Cryptography;
using System.Text;

namespace Engine;

/// <summary>One file in a bundle. The kind names the reader that turns it into assets: see <see cref="AssetReaders"/>.</summary>
/// <param name="Path">Its place among all content, such as "Texture/Logo/logo_en.png".</param>
public sealed record BundleEntry(string Path, string Kind, ReadOnlyMemory<byte> Data)
{
    public string Name => Path[(Path.LastIndexOf('/') + 1)..];
}

/// <summary>The bundle file: a head with a digest of everything behind it, the list of entries, their bytes.</summary>
public static class BundleFormat
{
    private const uint Mark = 0x324E424B; // "KBN2"
    private const int HeadLength = sizeof(uint) + SHA256.HashSizeInBytes;

    public static byte[] Write(string name, IReadOnlyCollection<BundleEntry> entries)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream, Encoding.UTF8);
        writer.Write(Mark);
        writer.Write(new byte[SHA256.HashSizeInBytes]);
        writer.Write(name);
        writer.Write(entries.Count);
        foreach (var entry in entries)
        {
            writer.Write(entry.Path);
            writer.Write(entry.Kind);
            writer.Write(entry.Data.Length);
        }
        foreach (var entry in entries)
            writer.Write(entry.Data.Span);
        writer.Flush();
        byte[] bytes = stream.ToArray();
        SHA256.HashData(bytes.AsSpan(HeadLength), bytes.AsSpan(sizeof(uint)));
        return bytes;
    }

    /// <summary>Throws <see cref="InvalidDataException"/> for anything but a whole, undamaged bundle.</summary>
    public static (string Name, BundleEntry[] Entries) Read(byte[] bytes)
    {
        if (bytes.Length < HeadLength || BitConverter.ToUInt32(bytes) != Mark)
            throw new InvalidDataException("it is no bundle, or one scrambled with another key");
        Span<byte> digest = stackalloc byte[SHA256.HashSizeInBytes];
        SHA256.HashData(bytes.AsSpan(HeadLength), digest);
        if (!digest.SequenceEqual(bytes.AsSpan(sizeof(uint), digest.Length)))
            throw new InvalidDataException("its content doesn't match its digest");

        using var reader = new BinaryReader(new MemoryStream(bytes, HeadLength, bytes.Length - HeadLength, writable: false), Encoding.UTF8);
        string name = reader.ReadString();
        var heads = new (string Path, string Kind, int Length)[reader.ReadInt32()];
        for (int i = 0; i < heads.Length; i++)
            heads[i] = (reader.ReadString(), reader.ReadString(), reader.ReadInt32());
        int place = HeadLength + (int)reader.BaseStream.Position;
        var entries = new BundleEntry[heads.Length];
        for (int i = 0; i < heads.Length; i++)
        {
            entries[i] = new BundleEntry(heads[i].Path, heads[i].Kind, bytes.AsMemory(place, heads[i].Length));
            place += heads[i].Length;
        }
        return (name, entries);
    }
}
