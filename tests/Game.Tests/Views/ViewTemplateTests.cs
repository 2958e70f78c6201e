/*
 * Compares the widget keys that view classes ask for in code with the keys that their templates
 * offer. The constructor loads a template for each class that has a UIViewAttribute; LiteralCalls
 * then reads the literal keys from the compiled methods, and a key that no ReferenceCollector of
 * the template holds is reported. No view is opened for this.
 */
using System.Reflection;
using EngineTests;
using HotFix.Kestrav;
using Host = GameFramework.Kestrav;

namespace GameTests.Views;

/// <summary>Holds the view classes against their templates, as they ship in the bundles beside the tests.</summary>
public sealed class ViewTemplateTests : IDisposable
{
    private readonly EngineDriver driver = new(new GameEngine(new EngineClock(start: DateTimeOffset.UnixEpoch), DataFolders.Below(Path.GetTempPath())));
    private readonly Dictionary<Type, SceneObject?> templates = [];

    public ViewTemplateTests()
    {
        TemplateElements.Register(typeof(Host.ResourceManager).Assembly);
        TemplateElements.Register(typeof(UIView).Assembly);
        var resources = Host.GameFrameworkMode.GetModule<Host.ResourceManager>();
        resources.SetResourceHelper(new Host.BundleResourceHelper());
        resources.SetMainfestAssetBundle("AssetBundles", false);
        // A null result is kept as well, so that a view without a template can still be listed by
        // name.
        foreach (var view in typeof(UIView).Assembly.GetTypes())
            if (UIViewAttribute.Find(view) is { } config)
                templates[view] = driver.Finish(resources.LoadAsset<SceneObject>(config.AssetBundleName, config.AssetPath));
    }

    public void Dispose()
    {
        // GameFrameworkMode is static, so its modules are shut down here, while the driver's
        // engine still exists.
        Host.GameFrameworkMode.ShutDown();
        driver.Dispose();
    }

    [Fact(Skip = "The first screens are still being drawn")]
    public void Every_view_has_a_template() => Assert.Empty(templates.Where(entry => entry.Value == null).Select(entry => entry.Key.Name));

    [Fact]
    public void Whatever_key_a_view_asks_for_stands_in_its_template()
    {
        var missing = new List<string>();
        foreach (var (view, template) in templates)
        {
            if (template == null) continue;
            var known = template.GetComponentsInChildren<ReferenceCollector>().SelectMany(table => table.dict.Keys).ToHashSet();
            missing.AddRange(KeysOf(view).Where(key => !known.Contains(key)).Select(key => $"{view.Name}: \"{key}\""));
        }
        Assert.Empty(missing);
    }

    /// <summary>
    /// Guards the test above, which would pass with nothing to compare if LiteralCalls found no
    /// keys. The order is ordinal: capitals come before small letters.
    /// </summary>
    [Fact]
    public void Keys_are_found_in_constructors_and_handlers() =>
        Assert.Equal(["DiamondConfirmText", "DiamondNumber", "confrimbtn", "default", "diamond", "exitbtn", "tips"], KeysOf(typeof(DialogOKView)));

    /// <summary>The keys that a class and its bases hand to parameters called "key".</summary>
    private static IEnumerable<string> KeysOf(Type? view)
    {
        var keys = new SortedSet<string>(StringComparer.Ordinal);
        // Keys asked for by base classes must stand in the derived view's template too; the walk
        // ends before UIView itself.
        for (; view != null && view != typeof(UIView); view = view.BaseType)
            keys.UnionWith(LiteralCalls.In(view).Where(call => IsWidgetKey(call.Parameter)).Select(call => call.Text));
        return keys;
    }

    private static bool IsWidgetKey(ParameterInfo parameter) =>
        parameter.Name == "key" && parameter.Member.Name != nameof(EXTool.GetBattleCollectorObj)
        && (typeof(UIView).IsAssignableFrom(parameter.Member.DeclaringType) || parameter.Member.DeclaringType!.Name == "EXTool");
}
