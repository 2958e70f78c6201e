using System.Runtime.InteropServices;
using System.Text;
using SkiaSharp;

namespace Engine;

/// <summary>One sprite of an atlas: its packed picture, the pixels of that which count, and its size and borders in screen units.</summary>
public readonly record struct AtlasSprite(string Name, ReadOnlyMemory<byte> Picture, SKSizeI Pixels, float Width, float Height, Border Border);

/// <summary>
/// The atlas file: the list of sprites, then a picture for each. One picture for all would be unpacked as a whole as soon as any of them
/// is seen, and take up to thirty times the memory.
/// </summary>
public static class AtlasFormat
{
    /// <summary>Whether pictures are decoded when they are first drawn, not when they are loaded. Spares whoever never draws most of the loading.</summary>
    public static bool DecodesLate { get; set; }

    public static byte[] Write(IReadOnlyCollection<AtlasSprite> sprites)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream, Encoding.UTF8);
        writer.Write(sprites.Count);
        foreach (var sprite in sprites)
        {
            writer.Write(sprite.Name);
            writer.Write((ushort)sprite.Pixels.Width);
            writer.Write((ushort)sprite.Pixels.Height);
            writer.Write(sprite.Width);
            writer.Write(sprite.Height);
            writer.Write(sprite.Border.Left);
            writer.Write(sprite.Border.Bottom);
            writer.Write(sprite.Border.Right);
            writer.Write(sprite.Border.Top);
            writer.Write(sprite.Picture.Length);
        }
        foreach (var sprite in sprites)
            writer.Write(sprite.Picture.Span);
        writer.Flush();
        return stream.ToArray();
    }

    /// <summary>The sprites in the order of the list, then their textures.</summary>
    public static EngineObject[] Read(ReadOnlyMemory<byte> data)
    {
        var file = MemoryMarshal.TryGetArray(data, out var array) ? array : new ArraySegment<byte>(data.ToArray());
        using var reader = new BinaryReader(new MemoryStream(file.Array!, file.Offset, file.Count, writable: false), Encoding.UTF8);
        var heads = new (string Name, SKSizeI Pixels, float Width, float Height, Border Border, int Length)[reader.ReadInt32()];
        for (int i = 0; i < heads.Length; i++)
        {
            heads[i] = (
                reader.ReadString(), new SKSizeI(reader.ReadUInt16(), reader.ReadUInt16()), reader.ReadSingle(), reader.ReadSingle(),
                new Border(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle()), reader.ReadInt32());
        }
        var assets = new EngineObject[heads.Length * 2];
        int place = (int)reader.BaseStream.Position;
        for (int i = 0; i < heads.Length; i++)
        {
            var (name, pixels, width, height, border, length) = heads[i];
            var texture = new Texture(name, data.Slice(place, length), pixels) { Density = pixels.Width / width };
            assets[i] = new Sprite(name, texture, SKRect.Create(pixels.Width, pixels.Height), width, height, border);
            assets[heads.Length + i] = texture;
            place += length;
        }
        return assets;
    }

    /// <summary>The picture in half its size. Every pixel is the middle of four, so its places are exactly half of the whole one's.</summary>
    internal static SKImage DecodeHalf(ReadOnlyMemory<byte> encoded)
    {
        using var whole = Decode(encoded);
        using var bitmap = new SKBitmap(new SKImageInfo((whole.Width + 1) / 2, (whole.Height + 1) / 2));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Scale(0.5f);
            canvas.DrawImage(whole, 0, 0, DrawContext.Smooth);
        }
        bitmap.SetImmutable();
        return SKImage.FromBitmap(bitmap);
    }

    internal static SKImage Decode(ReadOnlyMemory<byte> encoded)
    {
        if (DecodesLate)
            return SKImage.FromEncodedData(encoded.Span) ?? throw new InvalidDataException("the picture can't be decoded");
        using var bitmap = SKBitmap.Decode(encoded.Span) ?? throw new InvalidDataException("the picture can't be decoded");
        bitmap.SetImmutable();
        return SKImage.FromBitmap(bitmap);
    }
}
