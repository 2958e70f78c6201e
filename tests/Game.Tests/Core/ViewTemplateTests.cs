/*
 * Loads the template of each class that carries a UIViewAttribute and compares the keys in its
 * ReferenceCollector tables with the literal keys that the code asks for. KeysIn gives what a
 * template offers, KeysAskedBy what a class wants, and the tests report the difference. The
 * constructor must have set up the resource manager before anything loads, and the driver runs
 * each load to its end.
 */
using Host = GameFramework.Kestrav;

namespace GameTests.Core;

/// <summary>Holds the view classes against their templates, as they ship in the bundles beside the tests.</summary>
public sealed class ViewTemplateTests : IDisposable
{
    private readonly EngineDriver driver = new(new GameEngine(new EngineClock(start: DateTimeOffset.UnixEpoch), DataFolders.Below(Path.GetTempPath())));
    /// <summary>
    /// A view whose template cannot be loaded stays in here with null, so that one test can name it
    /// and the others pass over it.
    /// </summary>
    private readonly Dictionary<Type, SceneObject?> templates = [];

    public ViewTemplateTests()
    {
        // Element types from both assemblies are made known before the first template is loaded.
        TemplateElements.Register(typeof(Host.ResourceManager).Assembly);
        TemplateElements.Register(typeof(UIView).Assembly);
        var resources = Host.GameFrameworkMode.GetModule<Host.ResourceManager>();
        resources.SetResourceHelper(new Host.BundleResourceHelper());
        resources.SetMainfestAssetBundle("AssetBundles", false);
        foreach (var view in typeof(UIView).Assembly.GetTypes())
            if (UIViewAttribute.Find(view) is { } config)
                templates[view] = driver.Finish(resources.LoadAsset<SceneObject>(config.AssetBundleName, config.AssetPath));
    }

    public void Dispose()
    {
        // The modules go first, while the engine that drives them still stands.
        Host.GameFrameworkMode.ShutDown();
        driver.Dispose();
    }

    [Fact]
    public void Every_view_has_a_template() => Assert.Empty(templates.Where(entry => entry.Value is null).Select(entry => entry.Key.Name));

    [Fact]
    public void Whatever_key_a_view_asks_for_stands_in_its_template()
    {
        var anywhere = LoadAllTemplates().SelectMany(KeysIn).ToHashSet();
        var missing = new List<string>();
        foreach (var (view, template) in templates)
        {
            if (template is null)
                continue;
            // A key that the class itself asks of its own object must be in its own template; the
            // others may be in any template.
            var own = KeysIn(template).ToHashSet();
            foreach (var (key, isOwn) in KeysAskedBy(view))
                if (!(isOwn ? own : anywhere).Contains(key))
                    missing.Add($"{view.Name} asks for \"{key}\"");
        }
        // The missing keys are gathered and shown together, one to a line, instead of stopping at
        // the first.
        Assert.True(missing.Count == 0, string.Join('\n', missing.Order()));
    }

    [Fact]
    public void Whatever_key_other_classes_ask_for_stands_in_a_template()
    {
        var anywhere = LoadAllTemplates().SelectMany(KeysIn).ToHashSet();
        // Views are left out because the test above covers them. EXTool, UIPart and Piece are left
        // out by name, like nested types.
        var missing = from type in typeof(UIView).Assembly.GetTypes()
                      where !type.IsNested && !templates.ContainsKey(type) && type != typeof(EXTool) && type != typeof(UIPart) && type != typeof(Piece)
                      from asked in KeysAskedBy(type)
                      where !anywhere.Contains(asked.Key)
                      select $"{type.Name} asks for \"{asked.Key}\"";
        Assert.Empty(missing.Order());
    }

    /// <summary>
    /// Guards the search itself: if it found nothing, the tests above would pass without checking
    /// anything. The order is ordinal, so capitals stand before small letters.
    /// </summary>
    [Fact]
    public void Keys_are_found_in_constructors_and_handlers() =>
        Assert.Equal(["DiamondConfirmText", "DiamondNumber", "confrimbtn", "default", "diamond", "exitbtn", "tips"], KeysAskedBy(typeof(DialogOKView)).Select(key => key.Key));

    private IEnumerable<SceneObject> LoadAllTemplates()
    {
        // The list of bundles has Windows line ends, whatever system the tests run on.
        string[] bundles = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "AssetBundles", "FileInfo.txt")).Split("\r\n");
        foreach (string name in bundles.Where(IsScreen))
        {
            var bundle = driver.Finish(Host.GameFrameworkMode.GetModule<Host.ResourceManager>().LoadAssetBundle(name));
            // A bundle may hold other assets as well; what does not load as a SceneObject is
            // skipped.
            foreach (string path in bundle.AssetPaths)
                if (bundle.Load<SceneObject>(Path.GetFileName(path)) is { } template)
                    yield return template;
        }
    }

    private static bool IsScreen(string bundle) =>
        bundle.StartsWith("template/ui/", StringComparison.Ordinal) || bundle == "template/scene";

    /// <summary>
    /// Tables of nested objects count too, not only the one at the root.
    /// </summary>
    private static IEnumerable<string> KeysIn(SceneObject template) =>
        template.GetComponentsInChildren<ReferenceCollector>().SelectMany(table => table.dict.Keys);

    /// <summary>
    /// The keys that a class and its bases name. Own ones must stand in the view's template; what a base class asks for may be in
    /// another view's, and what is looked for in another object anywhere.
    /// </summary>
    private static IEnumerable<(string Key, bool IsOwn)> KeysAskedBy(Type view)
    {
        // The set drops repeats, but a key can remain twice, once as own and once not.
        var keys = new SortedSet<(string, bool)>();
        // Climbs from the class to its bases and stops before the common ones, which take keys as
        // parameters.
        for (var type = view; type is not null && type != typeof(UIView) && type != typeof(UIPart) && type != typeof(Piece); type = type.BaseType)
            foreach (var call in LiteralCalls.In(type))
            {
                // A property's name and a text that is filled in are no keys.
                if (call.Argument("key") is not { } key || key.StartsWith("get_", StringComparison.Ordinal) || key.Contains('{'))
                    continue;
                // Two kinds of call count: methods of UIView or Piece, and EXTool helpers whose
                // first parameter is a SceneObject. With a helper the key is own only if that
                // object came from the view's sceneObject property. What a base class asks for is
                // never own.
                if (call.Method.DeclaringType == typeof(UIView) || call.Method.DeclaringType == typeof(Piece))
                    keys.Add((key, type == view));
                else if (call.Method.DeclaringType == typeof(EXTool) && call.Method.GetParameters()[0].ParameterType == typeof(SceneObject) && call.Method.Name != nameof(EXTool.GetBattleCollectorObj))
                    keys.Add((key, type == view && call.Arguments[0] == "get_" + nameof(UIView.sceneObject)));
            }
        return keys.OrderBy(key => key.Item1, StringComparer.Ordinal);
    }
}
