namespace Engine;

/// <summary>All loaded bundles by their names.</summary>
public sealed class BundleStore(GameEngine engine)
{
    private readonly Dictionary<string, AssetBundle> loaded = new(StringComparer.Ordinal);

    public AssetBundle? Find(string name) => loaded.GetValueOrDefault(name);

    /// <summary>Makes a bundle of a file's bytes, which it keeps. Throws <see cref="InvalidDataException"/> when they are damaged.</summary>
    public AssetBundle Open(byte[] bytes)
    {
        var (name, entries) = BundleFormat.Read(bytes);
        return Open(name, entries);
    }

    /// <summary>Makes a bundle of what <see cref="BundleFormat.Read"/> found, which may have worked on another thread.</summary>
    public AssetBundle Open(string name, BundleEntry[] entries)
    {
        if (loaded.TryGetValue(name, out var earlier))
            earlier.Unload(destroyAssets: false);
        return loaded[name] = new AssetBundle(engine, name, entries);
    }

    /// <summary>Drops every bundle, so that each is read anew when it is next needed. What was made of them lives on.</summary>
    public void Clear()
    {
        foreach (var bundle in loaded.Values.ToArray())
            bundle.Unload(destroyAssets: false);
    }

    /// <summary>An asset of a loaded bundle by bundle and name, as in "atlas/common/btn7"; null when there is none.</summary>
    public EngineObject? FindAsset(Type type, string reference)
    {
        int slash = reference.LastIndexOf('/');
        return slash < 0 ? null : Find(reference[..slash])?.Load(type, reference[(slash + 1)..]);
    }

    internal void Remove(AssetBundle bundle)
    {
        if (Find(bundle.Name) == bundle)
            loaded.Remove(bundle.Name);
    }
}
