namespace Engine;

/// <summary>What an asset is made from.</summary>
public readonly record struct AssetSource(string Name, ReadOnlyMemory<byte> Data, GameEngine Engine)
{
    /// <summary>The name without its extension.</summary>
    public string ShortName => Path.GetFileNameWithoutExtension(Name);
}

/// <summary>
/// Turns the files of bundles into assets, one reader for each kind. A reader returns the main asset first and then the parts
/// that can be asked for by their own names. It throws for damaged data.
/// </summary>
/// <param name="Read">Makes the assets.</param>
/// <param name="AnyThread">The reader touches nothing of the scene, so it may work beside the frame.</param>
public sealed record AssetReader(Func<AssetSource, EngineObject[]> Read, bool AnyThread = true)
{
    public const string Text = "text";
    public const string Texture = "texture";
    public const string Backdrop = "backdrop";
    public const string Atlas = "atlas";
    public const string Skeleton = "skeleton";
    public const string Sound = "sound";
    public const string Template = "template";
    public const string Manifest = "manifest";
    public const string Effect = "effect";
    public const string Clips = "clips";
}

/// <summary>The readers by the kind of file. Whoever adds a kind of asset adds its line here.</summary>
public static class AssetReaders
{
    private static readonly Dictionary<string, AssetReader> Known = new()
    {
        [AssetReader.Text] = new(static source => [new TextAsset(source.Name, source.Data.ToArray())]),
        [AssetReader.Texture] = new(static source => [new Texture(source.ShortName, source.Data)]),
        [AssetReader.Backdrop] = new(ReadBackdrop),
        [AssetReader.Atlas] = new(static source => AtlasFormat.Read(source.Data)),
        [AssetReader.Skeleton] = new(static source => [SkeletonData.Load(source.ShortName, source.Data)]),
        [AssetReader.Sound] = new(static source => [AudioClip.Load(source.Data, source.Name)]),
        [AssetReader.Effect] = new(static source => [ParticleEffectData.Read(source.ShortName, Markup.Unpack(source.Data))]),
        [AssetReader.Clips] = new(static source => [ClipSet.Read(source.ShortName, Markup.Unpack(source.Data))]),
        [AssetReader.Template] = new(static source => [TemplatePrototype.Build(TemplateFormat.Read(source.Data), source.Engine)], AnyThread: false),
        [AssetReader.Manifest] = new(static source => [AssetBundleManifest.Read(source.Data)]),
    };

    private static EngineObject[] ReadBackdrop(AssetSource source)
    {
        var texture = new Texture(source.ShortName, source.Data);
        return [new Sprite(texture), texture];
    }

    public static AssetReader Get(string kind) =>
        Known.TryGetValue(kind, out var reader) ? reader : throw new InvalidDataException($"nothing here reads files of the kind \"{kind}\"");
}
