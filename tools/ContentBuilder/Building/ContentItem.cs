namespace ContentBuilder.Building;

/// <summary>The bytes of a finished asset and the bundles that it needs at run time.</summary>
public sealed record BuiltContent(ReadOnlyMemory<byte> Data, IReadOnlyCollection<string> Dependencies)
{
    public BuiltContent(ReadOnlyMemory<byte> data) : this(data, []) { }
}

/// <summary>One asset to be made.</summary>
/// <param name="Path">Its place among all content, such as "Texture/Logo/logo_en.png"; the folder decides the bundle.</param>
/// <param name="Kind">Names the reader that the game uses for it: see <see cref="Engine.AssetReaders"/>.</param>
/// <param name="Digest">Changes whenever anything that goes into the asset does.</param>
/// <param name="Make">Makes it; on any thread, and only when the digest is new.</param>
public sealed record ContentItem(string Path, string Kind, string Digest, Func<BuiltContent> Make)
{
    public string Bundle { get; } = BundleNames.Of(Path);
}
