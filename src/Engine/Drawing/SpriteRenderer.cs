namespace Engine;

/// <summary>Draws a sprite in the world, its middle at the object's place, whatever the object's rectangle.</summary>
[TemplateElement("SpriteRenderer")]
public class SpriteRenderer : Renderer
{
    public Sprite? Sprite { get; set; }

    /// <summary>World units for one unit of the sprite's size.</summary>
    public float UnitSize { get; set; } = 0.01f;

    public override void Draw(DrawContext context)
    {
        if (Sprite is { Texture.IsDestroyed: false } sprite)
            context.DrawSprite(sprite, GetArea(sprite), Color);
    }

    public override Rect? GetBounds() => Sprite is { } sprite ? GetArea(sprite) : default(Rect);

    internal override Task UnpackPictures(float scale) => Sprite?.Unpack(scale) ?? Task.CompletedTask;

    protected Rect GetArea(Sprite sprite)
    {
        float width = sprite.Width * UnitSize, height = sprite.Height * UnitSize;
        return new Rect(-width / 2, -height / 2, width, height);
    }
}
