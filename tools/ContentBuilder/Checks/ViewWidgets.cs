using ContentBuilder.Building;
using ContentBuilder.Drawing;
using Engine;
using GameFramework.Kestrav;

namespace ContentBuilder.Checks;

/// <summary>
/// Finds the widgets that data names, in the templates of the views. A view without a template belongs to a feature that is still to
/// come. For a view that lacks only some widgets yet, a list says which; what stands there by now must leave the list.
/// </summary>
internal sealed class ViewWidgets : IDisposable
{
    private const string Folder = "Template/UI/View/";

    private readonly string listFile;
    private readonly GameEngine engine = new(new EngineClock(start: DateTimeOffset.UnixEpoch));
    private readonly Dictionary<string, SceneObject?> templates;
    private readonly Dictionary<string, int> toCome = [];
    private readonly HashSet<string> missing = [];

    public ViewWidgets(ContentBuild build)
    {
        listFile = build.Plan.PathOf("widgets-to-come.txt");
        var bundles = new DrawingBundles(build, engine);
        templates = build.Plan.Items
            .Where(item => item.Path.StartsWith(Folder, StringComparison.Ordinal))
            .ToDictionary(item => Path.GetFileNameWithoutExtension(item.Path), bundles.Load<SceneObject>);
        string[] lines = File.Exists(listFile) ? File.ReadAllLines(listFile) : [];
        for (int i = 0; i < lines.Length; i++)
            if (lines[i].Length > 0 && lines[i][0] != '#')
                toCome[lines[i].Trim()] = i + 1;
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
        string name = $"{owner} {(key.Length > 0 ? key : path)}";
        missing.Add(name);
        return toCome.ContainsKey(name) ? null : $"{owner} has no widget \"{(key.Length > 0 ? key : path)}\"";
    }

    /// <summary>The lines of the list that nobody needs, once everything was looked for.</summary>
    public IEnumerable<ContentProblem> FindIdleLines() =>
        toCome.Where(entry => !missing.Contains(entry.Key))
            .Select(entry => new ContentProblem(listFile, entry.Value, $"\"{entry.Key}\" stands in its template by now, or nobody asks for it: delete this line"));

    public void Dispose() => engine.Dispose();
}
