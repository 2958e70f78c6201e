namespace GameFramework.Kestrav;

/// <summary>What "AssetVersion.txt" says of the bundles beside it.</summary>
public sealed class AssetBundleVersionInfo
{
    /// <summary>The number of the bundle build.</summary>
    public int Version { get; set; }

    /// <summary>Whether every bundle file is scrambled; see <see cref="EXTool.Encypt"/>.</summary>
    public bool IsEncrypt { get; set; }

    /// <summary>The file that holds the list of all bundles.</summary>
    public string ManifestAssetBundle { get; set; } = "";

    public List<AssetHashInfo> AssetHashInfos { get; set; } = [];
}

/// <summary>A bundle with the digest of its content.</summary>
public sealed record AssetHashInfo
{
    public string Name { get; set; } = "";

    public string Hash { get; set; } = "";
}
