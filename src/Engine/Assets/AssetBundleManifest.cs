using System.Text;

namespace Engine;

/// <summary>The list of all bundles and of the bundles that each one needs.</summary>
public sealed class AssetBundleManifest : Asset
{
    /// <summary>The asset's name in the root bundle.</summary>
    public const string AssetName = "AssetBundleManifest";

    private readonly Dictionary<string, string[]> dependencies = new(StringComparer.Ordinal);

    /// <param name="bundles">Each bundle with those it needs itself; the lists are completed here.</param>
    public AssetBundleManifest(IReadOnlyDictionary<string, string[]> bundles)
    {
        Name = AssetName;
        foreach (string bundle in bundles.Keys)
        {
            var all = new List<string>();
            Collect(bundle, bundles, [], all);
            all.Remove(bundle);
            dependencies[bundle] = [.. all];
        }
    }

    /// <summary>Everything that the bundle needs, directly or through others; what others need stands before them.</summary>
    public IReadOnlyList<string> GetAllDependencies(string bundle) => dependencies.GetValueOrDefault(bundle) ?? [];

    public static byte[] Write(IReadOnlyDictionary<string, string[]> bundles) =>
        Encoding.UTF8.GetBytes(string.Join('\n', bundles.Select(static b => string.Join('\t', [b.Key, .. b.Value]))));

    internal static AssetBundleManifest Read(ReadOnlyMemory<byte> data) =>
        new(Encoding.UTF8.GetString(data.Span).Split('\n', StringSplitOptions.RemoveEmptyEntries)
            .Select(static line => line.Split('\t')).ToDictionary(static p => p[0], static p => p[1..]));

    private static void Collect(string bundle, IReadOnlyDictionary<string, string[]> bundles, HashSet<string> seen, List<string> all)
    {
        if (!seen.Add(bundle) || !bundles.TryGetValue(bundle, out string[]? needed))
            return;
        foreach (string other in needed)
            Collect(other, bundles, seen, all);
        all.Add(bundle);
    }
}
