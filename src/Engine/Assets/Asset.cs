using SkiaSharp;

namespace Engine;

/// <summary>Something loaded from a bundle. The bundle owns it; whoever uses it only refers to it.</summary>
public abstract class Asset : EngineObject
{
    /// <summary>Frees what the asset holds; whoever still refers to it finds it gone.</summary>
    internal void Destroy()
    {
        if (IsDestroyed)
            return;
        IsDestroyed = true;
        Release();
    }

    protected virtual void Release() { }
}

/// <summary>A text or any other raw file.</summary>
public sealed class TextAsset : Asset
{
    private string? text;

    public TextAsset(string name, byte[] bytes)
    {
        Name = name;
        Bytes = bytes;
    }

    public byte[] Bytes { get; }

    /// <summary>The content as UTF-8 text, without a byte-order mark.</summary>
    public string Text => text ??= Decode(Bytes);

    private static string Decode(byte[] bytes) => System.Text.Encoding.UTF8.GetString(bytes).TrimStart('\uFEFF');
}

/// <summary>A picture in memory. One that is shown small is kept in half its size.</summary>
public sealed class Texture : Asset
{
    /// <summary>Up to this many pixels of the window for one of the picture, half of these are enough.</summary>
    internal const float HalfIsEnough = 0.55f;

    /// <summary>Halving what has fewer pixels saves next to nothing.</summary>
    private const int SmallArea = 48 * 48;

    private readonly SKImage? fixedImage;
    private readonly PackedPicture? packed;
    private readonly PackedPicture? half;
    private (SKImage Image, SKShader Shader)? filling;

    public Texture(string name, SKImage image)
    {
        Name = name;
        fixedImage = image;
        (Width, Height) = (image.Width, image.Height);
    }

    /// <summary>Reads only the size.</summary>
    /// <exception cref="InvalidDataException">it is no picture</exception>
    internal Texture(string name, ReadOnlyMemory<byte> encoded) : this(name, encoded, SKBitmap.DecodeBounds(encoded.Span).Size)
    {
        if (Width == 0)
            throw new InvalidDataException("the picture can't be decoded");
    }

    /// <summary>The picture is unpacked when it is first shown, and again when it has been out of sight for long.</summary>
    internal Texture(string name, ReadOnlyMemory<byte> encoded, SKSizeI size)
    {
        Name = name;
        (Width, Height) = (size.Width, size.Height);
        packed = new PackedPicture(encoded, AtlasFormat.Decode);
        if (Width * Height >= SmallArea)
            half = new PackedPicture(encoded, AtlasFormat.DecodeHalf);
    }

    /// <summary>The pixels. Ask for them whenever you draw; who holds on to them keeps them in memory.</summary>
    public SKImage Image => fixedImage ?? packed!.Image;

    /// <summary>The pixels, or null while they are still unpacked: what isn't there yet isn't drawn.</summary>
    internal SKImage? Ready => fixedImage ?? packed!.Glance();

    public int Width { get; }

    public int Height { get; }

    /// <summary>How many of its pixels make a unit of the screen.</summary>
    internal float Density { get; init; } = 1;

    /// <summary>What <see cref="GetFor"/> gave, as a filling for meshes that count in pixels of the whole picture.</summary>
    internal SKShader GetFilling(SKImage image, float size)
    {
        if (filling is { } made && made.Image == image)
            return made.Shader;
        filling?.Shader.Dispose();
        filling = (image, image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, DrawContext.Smooth, SKMatrix.CreateScale(1 / size, 1 / size)));
        return filling.Value.Shader;
    }

    /// <summary>
    /// What it takes to show the picture with so many pixels of the window for one of its own: all its pixels, or half as many each way.
    /// Null while they are still unpacked.
    /// </summary>
    internal SKImage? GetFor(float share, out float size)
    {
        bool isHalfEnough = half is not null && share <= HalfIsEnough && (half.IsAwake || !packed!.IsAwake);
        var image = isHalfEnough ? null : Ready;
        size = image is null && half is not null ? 0.5f : 1;
        // What just grows is shown as it was until the whole picture is there.
        return image ?? (isHalfEnough || half is { IsAwake: true } ? half!.Glance() : null);
    }

    /// <summary>Unpacks beside the frames what <see cref="GetFor"/> will be asked for, because it is about to be seen.</summary>
    internal Task Unpack(float share) => (share <= HalfIsEnough ? half ?? packed : packed)?.Unpack() ?? Task.CompletedTask;

    /// <summary>How opaque the picture is at that place, in pixels from the upper left corner, smoothed between pixels.</summary>
    public unsafe bool TryGetAlpha(float x, float y, out float alpha)
    {
        alpha = 0;
        bool isHalf = half is { IsAwake: true } && !packed!.IsAwake;
        var image = isHalf ? half!.Image : Image;
        if (isHalf)
            (x, y) = (x / 2, y / 2);
        // The value of a pixel belongs to its middle.
        x = Math.Clamp(x - 0.5f, 0, image.Width - 1);
        y = Math.Clamp(y - 0.5f, 0, image.Height - 1);
        int column = Math.Min((int)x, Math.Max(0, image.Width - 2)), row = Math.Min((int)y, Math.Max(0, image.Height - 2));
        var four = new SKImageInfo(Math.Min(2, image.Width), Math.Min(2, image.Height), SKColorType.Alpha8, SKAlphaType.Premul);
        byte* read = stackalloc byte[4];
        if (!image.ReadPixels(four, (nint)read, 2, column, row))
            return false;
        float right = four.Width > 1 ? x - column : 0, down = four.Height > 1 ? y - row : 0;
        float upper = read[0] + (read[1] - read[0]) * right, lower = read[2] + (read[3] - read[2]) * right;
        alpha = (upper + (lower - upper) * down) / 255;
        return true;
    }

    protected override void Release()
    {
        filling?.Shader.Dispose();
        fixedImage?.Dispose();
        packed?.Dispose();
        half?.Dispose();
    }
}

/// <summary>The widths of a sprite's edges that keep their size when it is stretched: nine cells.</summary>
public readonly record struct Border(float Left, float Bottom, float Right, float Top)
{
    public bool IsEmpty => Left == 0 && Bottom == 0 && Right == 0 && Top == 0;
}

/// <summary>A part of a texture, with its size in screen units: a texture may hold more pixels than that.</summary>
public sealed class Sprite : Asset
{
    public Sprite(string name, Texture texture, SKRect source, float width, float height, Border border = default)
    {
        Name = name;
        Texture = texture;
        Source = source;
        Width = width;
        Height = height;
        Border = border;
    }

    /// <summary>Makes a sprite of a whole texture.</summary>
    public Sprite(Texture texture) : this(texture.Name, texture, new SKRect(0, 0, texture.Width, texture.Height), texture.Width, texture.Height) { }

    public Texture Texture { get; }

    /// <summary>The part of the texture, in pixels from its upper left corner.</summary>
    public SKRect Source { get; }

    public float Width { get; }

    public float Height { get; }

    public Border Border { get; }

    /// <summary>Unpacks its texture beside the frames, to be shown with so many pixels for a unit of the screen.</summary>
    internal Task Unpack(float scale) => Texture.Unpack(scale * Width / Math.Max(1, Source.Width));
}
