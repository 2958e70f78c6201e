using System.Text.Json;

namespace GameFramework.Kestrav;

/// <summary>
/// Sets up what stands before the first frame: the camera with the launcher's panels, the root "Battle" and the entry object "GameMode".
/// It reads the installed bundles itself, at once, so that the window opens on the launcher's screen.
/// </summary>
public sealed class FirstScene
{
    private const string Bundle = "template/scene";

    private readonly GameEngine engine;
    private readonly string root;
    private readonly bool isScrambled;

    private FirstScene(GameEngine engine, string root, bool isScrambled)
    {
        this.engine = engine;
        this.root = root;
        this.isScrambled = isScrambled;
    }

    /// <summary>Builds the scene and starts the game in it. Throws when the installed bundles can't be read.</summary>
    public static GameMode Open(GameEngine engine, ProgramSettings settings)
    {
        TemplateElements.Register(typeof(FirstScene).Assembly);
        EXTool.key = settings.BundleKey;
        string root = Path.Combine(engine.Folders.Install, "AssetBundles");
        var record = JsonSerializer.Deserialize<AssetBundleVersionInfo>(File.ReadAllText(Path.Combine(root, "AssetVersion.txt")))!;
        new FirstScene(engine, root, record.IsEncrypt).Build(record.ManifestAssetBundle);

        var mode = new GameMode();
        mode.Apply(settings);
        engine.Scene.Find("GameMode")!.AddComponent(mode);
        return mode;
    }

    private void Build(string manifestBundle)
    {
        var manifest = Read(manifestBundle).Load<AssetBundleManifest>(AssetBundleManifest.AssetName)
            ?? throw new VarnokException("The list of bundles can't be read");
        // With one of them damaged the scene has fewer pictures, and can still say so.
        foreach (string needed in manifest.GetAllDependencies(Bundle))
            Guard.Run(needed, name => Read(name));
        var template = Read(Bundle).Load<SceneObject>("First" + TemplateFormat.Extension)
            ?? throw new VarnokException("The first scene is missing");
        var scene = template.Clone(null);
        // Code finds them as roots of the scene.
        foreach (var child in scene.Children.ToArray())
            child.SetParent(null);
        scene.DestroyNow();
    }

    private AssetBundle Read(string name)
    {
        string path = Path.Combine(root, name);
        try
        {
            byte[] bytes = File.ReadAllBytes(path);
            if (isScrambled)
                EXTool.Encypt(ref bytes);
            return engine.Bundles.Open(bytes);
        }
        catch (Exception fault) when (fault is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            throw new VarnokException($"The bundle \"{path}\" can't be used: {fault.Message}", fault);
        }
    }
}
