using ContentBuilder.Building;
using ContentBuilder.Drawing;
using Engine;
using GameFramework.Kestrav;

namespace ContentBuilder.Checks;

/// <summary>
/// Finds the widgets that data names, in the templates of the views. A view without a template belongs to a feature that is still to
/// come.
/// </summary>
internal sealed class ViewWidgets : IDisposable
{
    private const string Folder = "Template/UI/View/";

    private readonly GameEngine engine = new(new EngineClock(start: DateTimeOffset.UnixEpoch));
    private readonly Dictionary<string, SceneObject?> templates;

    public ViewWidgets(ContentBuild build)
    {
        var bundles = new DrawingBundles(build, engine);
        templates = build.Plan.Items
            .Where(item => item.Path.StartsWith(Folder, StringComparison.Ordinal))
            // Pieces of two features may share a name; views don't.
            .DistinctBy(item => Path.GetFileNameWithoutExtension(item.Path))
            .ToDictionary(item => Path.GetFileNameWithoutExtension(item.Path), bundles.Load<SceneObject>);
    }

    /// <summary>A widget by its key in the view's own table or its panel's, or else by its path.</summary>
    /// <returns>What is wrong, or null.</returns>
    public string? FindFault(string view, string panel, string key, string path)
    {
        string owner = panel.Length > 0 ? panel : view;
        if (templates.GetValueOrDefault(owner) is not { } root)
            return null;
        if (key.Length > 0 && EXTool.GetReferceKey(root, key) is not null || path.Length > 0 && root.Find(path) is not null)
            return null;
        return $"{owner} has no widget \"{(key.Length > 0 ? key : path)}\"";
    }

    public void Dispose() => engine.Dispose();
}
