namespace GameFramework.Kestrav;

/// <summary>Sprites that a template brings along, for code that picks one by its name.</summary>
[TemplateElement("SpriteLoader")]
public sealed class SpriteLoader : Component
{
    public List<Sprite>? spriteList { get; set; }

    /// <summary>The first sprite of that exact name, or null.</summary>
    public Sprite? GetSprite(string name) => spriteList?.Find(sprite => sprite.Name == name);
}
