using Engine;

namespace ContentBuilder.Building;

/// <summary>What templates may refer to: sprites with their sizes, other assets by their paths, and the keys of all texts.</summary>
public sealed class ContentNames
{
    private readonly Dictionary<string, (float Width, float Height)> sprites = new(StringComparer.Ordinal);
    private readonly HashSet<string> assets = new(StringComparer.Ordinal);

    public HashSet<string> TextKeys { get; init; } = new(StringComparer.Ordinal);

    public void AddSprite(string atlas, string name, float width, float height) => sprites[$"{atlas}/{name}"] = (width, height);

    public void AddAsset(string path) => assets.Add(path);

    /// <summary>The size of a sprite named like "Common/btn7", in screen units.</summary>
    public (float Width, float Height)? FindSprite(string name) => sprites.TryGetValue(name, out var size) ? size : null;

    /// <summary>How the game finds the asset that a template names, or null when there is none.</summary>
    /// <param name="type">The kind of asset that the setting takes.</param>
    public string? FindReference(Type type, string name)
    {
        if (type == typeof(Sprite))
            return sprites.ContainsKey(name) ? "atlas/" + name[..name.IndexOf('/')].ToLowerInvariant() + name[name.IndexOf('/')..] : null;
        if (assets.Contains(name))
            return BundleNames.Reference(name);
        string path = type.Name switch
        {
            nameof(Texture) => "Texture/" + name,
            nameof(AudioClip) => "Audio/" + name,
            nameof(ParticleEffectData) => $"Effects/{name}.xml",
            nameof(ClipSet) => $"Clips/{name}.xml",
            nameof(SkeletonData) => $"Template/Role/{name}/{name}.asset",
            _ => "Template/" + name,
        };
        return assets.Contains(path) ? BundleNames.Reference(path) : null;
    }

    /// <summary>Changes whenever a name does, or a sprite's size.</summary>
    public string Summary() => string.Join('\n',
        sprites.Select(sprite => $"{sprite.Key} {sprite.Value}").Concat(assets).Concat(TextKeys).Order(StringComparer.Ordinal));
}
