/*
 * Checks in which order UIManager calls its views and raises its events when views are pushed and
 * popped. The constructor writes one template bundle for each of the two screens, and lets the
 * event listeners and the screens' own callbacks write into one list, so that their order among
 * each other can be compared. A test pushes through Push, which runs frames until the view is
 * there, and then reads and empties the list with Take.
 */
namespace GameTests.Framework;

using GameFramework.Kestrav;

public sealed class ViewStackTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("kestrav-views-").FullName;
    private readonly EngineDriver driver;
    private readonly List<string> calls = [];

    public ViewStackTests()
    {
        driver = new EngineDriver(new GameEngine(new EngineClock(start: DateTimeOffset.UnixEpoch), new DataFolders(folder, folder, folder)));
        // Makes the screens below known by their TemplateElement names. It has to happen before a
        // template is loaded, whose parts are named after them.
        TemplateElements.Register(typeof(ViewStackTests).Assembly);
        WriteBundle("AssetBundles", new BundleEntry(AssetBundleManifest.AssetName, AssetReader.Manifest, AssetBundleManifest.Write(new Dictionary<string, string[]>())));
        foreach (string name in (string[])["MapScreen", "BagScreen"])
        {
            var root = new TemplateNode(name);
            root.Parts.Add(new TemplatePart(name));
            // The bundle's name is in small letters while the entry keeps its capitals; the UIView
            // attributes below use the capitals for both.
            WriteBundle(name.ToLowerInvariant(), new BundleEntry($"{name}/{name}.template", AssetReader.Template, TemplateFormat.Write(root)));
        }
        var resources = GameFrameworkMode.GetModule<ResourceManager>();
        resources.SetResourceHelper(new BundleResourceHelper());
        resources.SetMainfestAssetBundle("AssetBundles", false);
        var events = GameFrameworkMode.GetModule<EventManager>();
        events.AddListener<UIEnterEventArgs>((_, _) => calls.Add("entered"));
        events.AddListener<UIExitEventArgs>((_, _) => calls.Add("exits"));
        events.AddListener<UIPauseEventArgs>((_, _) => calls.Add("pauses"));
        events.AddListener<UIResumeEventArgs>((_, _) => calls.Add("resumed"));
        // Static, because the manager makes the screens and the test can't hand them a list. It is
        // set anew for each test.
        Screen.Calls = calls;
    }

    public void Dispose()
    {
        GameFrameworkMode.ShutDown();
        driver.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void The_top_view_works_and_the_one_below_waits()
    {
        var views = GameFrameworkMode.GetModule<UIManager>();
        // Nothing has been pushed yet. This must neither fail nor leave a note, as the first Take
        // shows.
        views.Pop(isDestory: true);

        Push<MapScreen>(views);
        // With allowMulti false, pushing the view that is already on top does nothing: only one
        // enter is noted.
        Push<MapScreen>(views);
        Assert.Equal(["MapScreen enter", "entered"], Take());
        Push<BagScreen>(views);
        Assert.Equal(["pauses", "MapScreen pause", "BagScreen enter", "entered"], Take());
        // The view pushed last is the last child of the root. It is kept here to see what becomes
        // of the object after each Pop.
        var bag = driver.Root.Children[^1];
        views.Pop(isDestory: false);
        Assert.Equal(["exits", "BagScreen exit", "MapScreen resume", "resumed"], Take());
        Assert.False(bag.ActiveSelf);

        Push<BagScreen>(views);
        // The view that was only hidden is used again; it is the same object as before.
        Assert.True(bag.ActiveSelf);
        Take();
        views.Pop(isDestory: true);
        // The view is destroyed after its exit, but before the one below resumes.
        Assert.Equal(["exits", "BagScreen exit", "BagScreen destroy", "MapScreen resume", "resumed"], Take());
        Assert.False(bag.Exists());
    }

    private void Push<T>(UIManager views) where T : UIView
    {
        var push = views.Push<T>(allowMulti: false);
        while (!push.IsCompleted)
            driver.Frames();
    }

    private string[] Take()
    {
        // Copies before clearing, so each check sees only what happened since the last one.
        string[] taken = [.. calls];
        calls.Clear();
        return taken;
    }

    private void WriteBundle(string name, params BundleEntry[] entries)
    {
        string file = Path.Combine(folder, "AssetBundles", name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, BundleFormat.Write(name, entries));
    }

    private abstract class Screen : UIView
    {
        public static List<string> Calls { get; set; } = [];

        public override void OnEnter(params object[] parameters) => Note("enter");

        public override void OnExit() => Note("exit");

        public override void OnPause() => Note("pause");

        public override void OnResume() => Note("resume");

        public override void OnDestroy() => Note("destroy");

        /// <summary>
        /// GetType gives the screen that was really made, so the notes say "MapScreen" or
        /// "BagScreen", never "Screen".
        /// </summary>
        private void Note(string call) => Calls.Add($"{GetType().Name} {call}");
    }

    /// <summary>
    /// This name must match the part that the constructor writes into the template, and the UIView
    /// line must match the bundle and its file.
    /// </summary>
    [TemplateElement("MapScreen")]
    [UIView("MapScreen", "MapScreen.template")]
    private sealed class MapScreen : Screen;

    [TemplateElement("BagScreen")]
    [UIView("BagScreen", "BagScreen.template")]
    private sealed class BagScreen : Screen;
}
