using System.Runtime.InteropServices;
using System.Text;
using SkiaSharp;

namespace Engine;

/// <summary>One sprite of an atlas: its place in pixels and its size and borders in screen units.</summary>
public readonly record struct AtlasSprite(string Name, SKRectI Source, float Width, float Height, Border Border);

/// <summary>The atlas file: the list of sprites and the texture that holds them all.</summary>
public static class AtlasFormat
{
    /// <summary>Whether pictures are decoded when they are first drawn, not when they are loaded. Spares whoever never draws most of the loading.</summary>
    public static bool DecodesLate { get; set; }

    public static byte[] Write(IReadOnlyCollection<AtlasSprite> sprites, ReadOnlySpan<byte> encodedTexture)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream, Encoding.UTF8);
        writer.Write(sprites.Count);
        foreach (var sprite in sprites)
        {
            writer.Write(sprite.Name);
            writer.Write((ushort)sprite.Source.Left);
            writer.Write((ushort)sprite.Source.Top);
            writer.Write((ushort)sprite.Source.Width);
            writer.Write((ushort)sprite.Source.Height);
            writer.Write(sprite.Width);
            writer.Write(sprite.Height);
            writer.Write(sprite.Border.Left);
            writer.Write(sprite.Border.Bottom);
            writer.Write(sprite.Border.Right);
            writer.Write(sprite.Border.Top);
        }
        writer.Write(encodedTexture);
        writer.Flush();
        return stream.ToArray();
    }

    /// <summary>The texture first, then its sprites in the order of the list.</summary>
    public static EngineObject[] Read(string name, ReadOnlyMemory<byte> data)
    {
        var file = MemoryMarshal.TryGetArray(data, out var array) ? array : new ArraySegment<byte>(data.ToArray());
        using var reader = new BinaryReader(new MemoryStream(file.Array!, file.Offset, file.Count, writable: false), Encoding.UTF8);
        var sprites = new AtlasSprite[reader.ReadInt32()];
        for (int i = 0; i < sprites.Length; i++)
        {
            sprites[i] = new AtlasSprite(
                reader.ReadString(),
                SKRectI.Create(reader.ReadUInt16(), reader.ReadUInt16(), reader.ReadUInt16(), reader.ReadUInt16()),
                reader.ReadSingle(), reader.ReadSingle(),
                new Border(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle()));
        }
        float density = sprites.Length == 0 ? 1 : sprites.Max(static sprite => sprite.Source.Width / sprite.Width);
        var texture = new Texture(name, data[(int)reader.BaseStream.Position..]) { Density = density };
        return [texture, .. sprites.Select(s => new Sprite(s.Name, texture, s.Source, s.Width, s.Height, s.Border))];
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
