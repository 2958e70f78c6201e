namespace HotFix.Kestrav;

/// <summary>Sprites by atlas and name. An atlas stays loaded once it is, so that a picture never waits.</summary>
public static class AtlasLoader
{
    public const string CommonAtlas = "Common";
    public const string Common2Atlas = "Common2";
    public const string DevilAtlas = "Devil";
    public const string ArtifactAtlas = "Artifact";
    public const string CastleAtlas = "Castle";
    public const string ContractAtlas = "Contract";
    public const string HandbookAtlas = "Handbook";
    public const string HandbookDevilAtlas = "Handbook_devil";
    public const string ShopAtlas = "Shop";

    private static readonly Dictionary<string, Dictionary<string, Sprite>> Loaded = new(StringComparer.Ordinal);

    /// <summary>Loads all sprites of an atlas; one that is loaded already costs nothing. Without a missing one the game goes on with fewer pictures.</summary>
    public static async Task LoadAtlas(string atlas)
    {
        if (Loaded.ContainsKey(atlas))
            return;
        IReadOnlyList<EngineObject> assets;
        try
        {
            assets = await HotFixMode.Resource.LoadAssetsObjectArray("Assets/Game/Bundle/Atlas/" + atlas, atlas + ".png");
        }
        catch (VarnokException error)
        {
            Log.Warning(error.Message);
            return;
        }
        var sprites = new Dictionary<string, Sprite>(StringComparer.Ordinal);
        foreach (var sprite in assets.OfType<Sprite>())
            sprites.TryAdd(sprite.Name, sprite);
        Loaded[atlas] = sprites;
    }

    /// <summary>Forgets every atlas; their bundles own the pictures.</summary>
    public static void Clear() => Loaded.Clear();

    /// <summary>The sprite, or null when the atlas isn't loaded or lacks it.</summary>
    public static Sprite? LoadSprite(string atlas, string spriteName) =>
        Loaded.TryGetValue(atlas, out var sprites) ? sprites.GetValueOrDefault(spriteName) : null;
}
