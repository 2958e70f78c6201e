using System.Numerics;
using SkiaSharp;

namespace Engine;

public enum ImageType
{
    /// <summary>The whole sprite is stretched.</summary>
    Simple,

    /// <summary>The sprite's borders keep their size; a sprite without borders is stretched.</summary>
    Sliced,

    /// <summary>As sliced, but edges and middle repeat in place of stretching.</summary>
    Tiled,
}

/// <summary>Fills its rectangle with a sprite, or with plain colour when it has none.</summary>
[TemplateElement("Image")]
public class Image : Graphic
{
    private readonly Mesh mesh = new();
    private (Rect Area, Sprite? Sprite, ImageType Type, bool FillCenter) built;

    public Sprite? Sprite { get; set; }

    /// <summary>The texture of the sprite. Setting it shows the whole texture, one pixel for one unit.</summary>
    [TemplateSetting(Derived = true)]
    public Texture? Texture
    {
        get => Sprite?.Texture;
        set
        {
            if (value is null)
                Sprite = null;
            else if (value != Texture || Sprite!.Source != SKRect.Create(value.Width, value.Height))
                Sprite = new Sprite(value);
        }
    }

    public ImageType Type { get; set; } = ImageType.Sliced;

    /// <summary>Keeps the sprite's proportions within the rectangle.</summary>
    public bool PreserveAspect { get; set; }

    /// <summary>Whether the middle cell of a sliced sprite is drawn.</summary>
    public bool FillCenter { get; set; } = true;

    /// <summary>Touches count only where something of the sprite is to be seen, not in the empty corners of its rectangle.</summary>
    public bool TouchByShape { get; set; }

    public void SetNativeSize()
    {
        if (Sprite is { } sprite)
            Transform.SetSize(sprite.Width, sprite.Height);
    }

    public override void Draw(DrawContext context)
    {
        var area = GetDrawnArea();
        if (Sprite is not { } sprite)
            context.DrawRect(area, Color);
        else if (sprite.Texture.IsDestroyed)
            return;
        else if (Type == ImageType.Simple || (Type == ImageType.Sliced && sprite.Border.IsEmpty && FillCenter))
            context.DrawSprite(sprite, area, Color);
        else
            context.DrawMesh(GetMesh(area, sprite), sprite.Texture, Color);
    }

    public override bool HitTest(Vector2 local)
    {
        if (!base.HitTest(local))
            return false;
        if (!TouchByShape || Sprite is not { } sprite)
            return true;
        var area = GetDrawnArea();
        if (!area.Contains(local))
            return false;
        float right = (local.X - area.X) / area.Width, down = (area.Top - local.Y) / area.Height;
        float x = sprite.Source.Left + sprite.Source.Width * right, y = sprite.Source.Top + sprite.Source.Height * down;
        return !sprite.Texture.TryGetAlpha(x, y, out float alpha) || alpha > 0.1f;
    }

    internal override Task UnpackPictures(float scale) => Sprite?.Unpack(scale) ?? Task.CompletedTask;

    protected override void OnDestroyed() => mesh.Dispose();

    private Rect GetDrawnArea()
    {
        var area = Transform.Rect;
        if (!PreserveAspect || Sprite is not { Width: > 0, Height: > 0 } sprite)
            return area;
        float scale = Math.Min(area.Width / sprite.Width, area.Height / sprite.Height);
        var size = new Vector2(sprite.Width, sprite.Height) * scale;
        var corner = area.Min + (area.Size - size) * Transform.Pivot;
        return new Rect(corner.X, corner.Y, size.X, size.Y);
    }

    private Mesh GetMesh(Rect area, Sprite sprite)
    {
        var wanted = (area, sprite, Type, FillCenter);
        if (built == wanted)
            return mesh;
        built = wanted;
        mesh.Clear();
        NineSlice.Build(mesh, area, sprite, FillCenter, Type == ImageType.Tiled);
        return mesh;
    }
}
