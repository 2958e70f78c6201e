using ContentBuilder.Building;
using Engine;

namespace ContentBuilder.Drawing;

/// <summary>Makes only the bundles that an asset needs and loads them in memory, so that a fault elsewhere is no hindrance.</summary>
internal sealed class DrawingBundles(ContentBuild build, GameEngine engine)
{
    private readonly HashSet<string> open = new(StringComparer.Ordinal);

    /// <summary>The asset, or null when it or something that it needs can't be made.</summary>
    public T? Load<T>(ContentItem item) where T : EngineObject =>
        Open(item.Bundle) ? engine.Bundles.Find(item.Bundle)?.Load<T>(Path.GetFileName(item.Path)) : null;

    private bool Open(string bundle)
    {
        if (!open.Add(bundle))
            return true;
        var entries = new List<BundleEntry>();
        foreach (var item in build.Plan.Items.Where(item => item.Bundle == bundle))
        {
            if (build.Make(item) is not { } content || !content.Dependencies.All(Open))
                return false;
            entries.Add(new BundleEntry(item.Path, item.Kind, content.Data));
        }
        engine.Bundles.Open(bundle, [.. entries]);
        return true;
    }
}
