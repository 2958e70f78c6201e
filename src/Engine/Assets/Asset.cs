using SkiaSharp;

namespace Engine;

/// <summary>Something loaded from a bundle. The bundle owns it; whoever uses it only refers to it.</summary>
public abstract class Asset : EngineObject
{
    /// <summary>Frees what the asset holds; whoever still refers to it finds it gone.</summary>
    internal void Destroy()
    {
        if (IsDestroyed) return;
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

/// <summary>A picture in memory.</summary>
public sealed class Texture : Asset
{
    private SKShader? shader;

    public Texture(string name, SKImage image)
    {
        Name = name;
        Image = image;
    }

    public SKImage Image { get; }

    public int Width => Image.Width;

    public int Height => Image.Height;

    /// <summary>The picture as a filling for meshes, in its own pixels.</summary>
    internal SKShader Shader => shader ??= Image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, DrawContext.Smooth);

    /// <summary>Whether something is to be seen at that pixel, counted from the upper left corner.</summary>
    public unsafe bool IsOpaqueAt(float x, float y)
    {
        byte alpha = 0;
        var pixel = new SKImageInfo(1, 1, SKColorType.Alpha8, SKAlphaType.Premul);
        int column = Math.Clamp((int)x, 0, Width - 1), row = Math.Clamp((int)y, 0, Height - 1);
        return !Image.ReadPixels(pixel, (nint)(&alpha), 1, column, row) || alpha > 25;
    }

    protected override void Release()
    {
        shader?.Dispose();
        Image.Dispose();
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
}
