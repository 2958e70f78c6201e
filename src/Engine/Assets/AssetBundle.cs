namespace Engine;

/// <summary>
/// A loaded bundle. It keeps the bytes of its files, makes assets of them when they are first asked for and owns these.
/// Names are compared without regard to case; a part of an asset, such as a sprite of an atlas, can be asked for by its own name.
/// </summary>
public sealed class AssetBundle
{
    private readonly GameEngine engine;
    private readonly Slot[] slots;

    internal AssetBundle(GameEngine engine, string name, BundleEntry[] entries)
    {
        this.engine = engine;
        Name = name;
        slots = Array.ConvertAll(entries, static entry => new Slot(entry));
        AssetPaths = Array.ConvertAll(entries, static entry => entry.Path);
    }

    public string Name { get; }

    /// <summary>The places of the assets among all content, such as "Texture/Logo/logo_en.png".</summary>
    public IReadOnlyList<string> AssetPaths { get; }

    public bool IsLoaded { get; private set; } = true;

    /// <summary>The asset, made in this call if need be; null when the bundle has none of that name and type, or a damaged one.</summary>
    public T? Load<T>(string assetName) where T : EngineObject => (T?)Load(typeof(T), assetName);

    public EngineObject? Load(Type type, string assetName)
    {
        if (Find(assetName) is { } slot)
        {
            var asset = Array.Find(Read(slot), type.IsInstanceOfType);
            if (asset is SceneObject template && PackedPicture.UnpacksBeside)
                _ = UnpackVisible(template);
            return asset;
        }
        // Parts have names of their own, which only show when the file that holds them is read.
        foreach (var other in slots)
            if (other.HasParts && Array.Find(Read(other), part => part.Name == assetName && type.IsInstanceOfType(part)) is { } part)
                return part;
        return null;
    }

    /// <summary>
    /// The main asset of that name, ready to be seen; what takes long is done beside the frames. Completes in a later frame than the call.
    /// </summary>
    public async Task<EngineObject?> LoadAsync(string assetName)
    {
        var slot = Find(assetName);
        if (slot is { Assets: null } && AssetReaders.Get(slot.Entry.Kind).AnyThread)
        {
            slot.Reading ??= Task.Run(() => Make(slot));
            await UnpackAsync(slot).InLaterFrame();
        }
        else
            await engine.Scheduler.NextFrame();
        if (slot is null || Read(slot) is not [var asset, ..])
            return null;
        if (Unpack(slot, asset) is { IsCompleted: false } unpacking)
            await unpacking;
        return asset;
    }

    /// <summary>The asset of that name and all its parts, the main one first.</summary>
    public IReadOnlyList<EngineObject> LoadAll(string assetName) => Find(assetName) is { } slot ? Read(slot) : [];

    /// <summary>Drops the files and, if told so, also destroys every asset made from them.</summary>
    public void Unload(bool destroyAssets)
    {
        if (!IsLoaded)
            return;
        IsLoaded = false;
        engine.Bundles.Remove(this);
        foreach (var slot in slots)
        {
            if (!destroyAssets)
                continue;
            foreach (var asset in slot.Assets ?? [])
                Destroy(asset);
        }
    }

    private async Task<bool> UnpackAsync(Slot slot)
    {
        if (await slot.Reading!.ConfigureAwait(false) is not [var asset, ..])
            return false;
        await Unpack(slot, asset).ConfigureAwait(false);
        return true;
    }

    /// <summary>Unpacks beside the frames what is seen of the asset as it is.</summary>
    private Task Unpack(Slot slot, EngineObject asset) => !PackedPicture.UnpacksBeside ? Task.CompletedTask : asset switch
    {
        // Atlases are loaded for the names of their sprites, long before one is seen.
        _ when slot.HasParts => Task.CompletedTask,
        Texture texture => texture.Unpack(engine.PixelScale),
        Sprite sprite => sprite.Unpack(engine.PixelScale),
        SkeletonData figure => figure.Unpack(engine.PixelScale),
        SceneObject template => UnpackVisible(template),
        _ => Task.CompletedTask,
    };

    private Task UnpackVisible(SceneObject template) =>
        Task.WhenAll(ListVisible(template).Select(renderer => renderer.UnpackPictures(engine.PixelScale)).Where(static work => !work.IsCompleted));

    private static IEnumerable<Renderer> ListVisible(SceneObject from) => from.Components.OfType<Renderer>()
        .Concat(from.Children.Where(static child => child.ActiveSelf).SelectMany(ListVisible));

    private static void Destroy(EngineObject asset)
    {
        if (asset is SceneObject template)
            template.DestroyNow();
        else
            (asset as Asset)?.Destroy();
    }

    private Slot? Find(string assetName) =>
        Array.Find(slots, slot => string.Equals(slot.Entry.Name, assetName, StringComparison.OrdinalIgnoreCase));

    private EngineObject[] Read(Slot slot) => slot.Assets ??= slot.Reading?.GetAwaiter().GetResult() ?? Make(slot);

    private EngineObject[] Make(Slot slot)
    {
        try
        {
            return AssetReaders.Get(slot.Entry.Kind).Read(new AssetSource(slot.Entry.Name, slot.Entry.Data, engine));
        }
        catch (Exception fault)
        {
            Log.Error($"The asset \"{slot.Entry.Path}\" of the bundle \"{Name}\" can't be used: {fault.Message}");
            return [];
        }
    }

    private sealed class Slot(BundleEntry entry)
    {
        public BundleEntry Entry { get; } = entry;

        public bool HasParts => Entry.Kind == AssetReader.Atlas;

        public EngineObject[]? Assets { get; set; }

        public Task<EngineObject[]>? Reading { get; set; }
    }
}
