namespace GameFramework.Kestrav;

/// <summary>
/// Loads assets from bundle files below one folder and keeps every bundle for the rest of the run. Bundle paths may be written
/// as "Assets/Game/Bundle/Texture/Logo" or "texture/logo". Each view template and each piece of music is a bundle of its own, named
/// like its asset; music is large and belongs to whoever plays it, so its bundles aren't kept.
/// </summary>
public sealed class BundleResourceHelper : IResourceHelper
{
    private const string ContentRoot = "Assets/Game/Bundle/";
    private const string ViewTemplates = "template/ui/view";
    private const string Music = "audio/bgm";
    private const int RetryMilliseconds = 100;

    private readonly Dictionary<string, AssetBundle> bundlesByAsset = new(StringComparer.Ordinal);
    private readonly Dictionary<string, AssetBundle> bundlesByRecord = new(StringComparer.Ordinal);
    private readonly HashSet<string> reading = new(StringComparer.Ordinal);
    private readonly Dictionary<string, Task> dependencies = new(StringComparer.Ordinal);
    private readonly Dictionary<string, SceneObject> scenes = new(StringComparer.Ordinal);
    private string root = "";
    private bool isScrambled;
    private Task<AssetBundleManifest?> manifest = Task.FromResult<AssetBundleManifest?>(null);

    private static GameEngine Engine => GameEngine.Current;

    public void SetResourcePath(PathType pathType, string rootAssetBundle, bool isEncrypt)
    {
        root = ResourceManager.GetRoot(pathType);
        isScrambled = isEncrypt;
        // The first scene was made of what came with the program; another folder may hold newer files.
        if (pathType != PathType.ReadOnly)
            Engine.Bundles.Clear();
        manifest = LoadManifest(rootAssetBundle);
    }

    public async Task<AssetBundle> LoadAssetBundle(string assetBundleName)
    {
        string name = Normalize(assetBundleName);
        if (bundlesByRecord.TryGetValue(name, out var known))
            return known;
        var bundle = Engine.Bundles.Find(name) ?? await ReadBundle(name) ?? throw new VarnokException($"The bundle \"{name}\" can't be loaded");
        Register(bundle, name);
        return bundle;
    }

    public async Task<T?> LoadAsset<T>(string assetBundleName, string assetName) where T : EngineObject
    {
        if (await GetBundleOf(assetBundleName, assetName) is not { } bundle)
            return null;
        var asset = (T?)await bundle.LoadAsync(assetName);
        if (bundle.Name.StartsWith(Music, StringComparison.Ordinal))
        {
            Forget(bundle);
            bundlesByRecord.Remove(bundle.Name);
            bundle.Unload(destroyAssets: false);
        }
        return asset;
    }

    public async Task<IReadOnlyList<EngineObject>> LoadAssetsObjectArray(string assetBundleName, string assetName)
    {
        var bundle = await GetBundleOf(assetBundleName, assetName)
            ?? throw new VarnokException($"There is no bundle for \"{assetName}\" at \"{assetBundleName}\"");
        await bundle.LoadAsync(assetName);
        return bundle.LoadAll(assetName);
    }

    public T? LoadAssetSync<T>(string assetBundleName, string assetName) where T : EngineObject =>
        bundlesByAsset.GetValueOrDefault(AssetKey(assetBundleName, assetName))?.Load<T>(assetName);

    public void UnloadAsset(string assetBundleName, bool unload)
    {
        if (!bundlesByRecord.TryGetValue(assetBundleName, out var bundle))
            return;
        Log.Error("---UnloadAsset assetBundles.Key=" + bundle.Name);
        Forget(bundle);
        bundle.Unload(unload);
    }

    public async Task<SceneOperation?> LoadSceneAsync(string assetBundleName, string sceneName, LoadSceneMode mode)
    {
        if (await ReadBundle(assetBundleName) is not { } bundle)
            return null;
        await LoadDependencies(assetBundleName);
        var operation = new SceneOperation();
        OpenScene(bundle, sceneName, mode, operation).Forget();
        return operation;
    }

    public SceneOperation? UnloadSceneAsync(string sceneName)
    {
        if (!scenes.Remove(sceneName, out var scene))
            return null;
        scene.Destroy();
        var operation = new SceneOperation();
        operation.Finish(null);
        return operation;
    }

    public void Clear()
    {
        foreach (var bundle in bundlesByAsset.Values)
            bundle.Unload(destroyAssets: true);
        bundlesByAsset.Clear();
        bundlesByRecord.Clear();
        dependencies.Clear();
        manifest = Task.FromResult<AssetBundleManifest?>(null);
    }

    private static string Normalize(string bundlePath) =>
        bundlePath.Replace(ContentRoot, "", StringComparison.Ordinal).ToLowerInvariant();

    private static string AssetKey(string bundlePath, string assetName) => Normalize(bundlePath) + "/" + assetName.ToLowerInvariant();

    private async Task<AssetBundleManifest?> LoadManifest(string rootAssetBundle)
    {
        if (await ReadBundle(rootAssetBundle) is not { } bundle)
            return null;
        var list = bundle.Load<AssetBundleManifest>(AssetBundleManifest.AssetName);
        bundle.Unload(destroyAssets: false);
        return list;
    }

    /// <summary>The bundle that holds the asset, with everything it needs; null when there is none.</summary>
    private async Task<AssetBundle?> GetBundleOf(string bundlePath, string assetName)
    {
        string key = AssetKey(bundlePath, assetName);
        string name = Normalize(bundlePath);
        if (name.Contains(ViewTemplates, StringComparison.Ordinal) || name == Music)
            name = key;
        while (reading.Contains(name))
            await Engine.Scheduler.Delay(RetryMilliseconds);
        if (!bundlesByAsset.TryGetValue(key, out var bundle))
        {
            reading.Add(name);
            try
            {
                // An asset that its bundle lacks is no reason to read the bundle again.
                bundle = Engine.Bundles.Find(name) ?? await ReadBundle(name);
                if (bundle is null)
                    return null;
                Register(bundle, key);
            }
            finally
            {
                reading.Remove(name);
            }
        }
        await LoadDependencies(name);
        return bundle;
    }

    private async Task LoadDependencies(string name)
    {
        var list = await manifest ?? throw new VarnokException("The list of bundles isn't loaded");
        foreach (string needed in list.GetAllDependencies(name))
        {
            // A second request must wait for the read that the first one began, or it would build on what isn't there yet.
            if (!dependencies.TryGetValue(needed, out var load))
                dependencies[needed] = load = LoadDependency(needed);
            await load;
        }
    }

    private async Task LoadDependency(string name)
    {
        if (Engine.Bundles.Find(name) is not null)
            return;
        // What needs a damaged bundle is shown without its pictures.
        if (await ReadBundle(name) is { } bundle)
            Register(bundle, name);
    }

    /// <summary>Reads the file beside the frames. Null, and a line in the log, when it is missing or damaged.</summary>
    private async Task<AssetBundle?> ReadBundle(string name)
    {
        WebAccess.TryGetLocalPath(root + "/" + name, out string path);
        bool scrambled = isScrambled;
        try
        {
            var content = await Task.Run(() =>
            {
                byte[] bytes = File.ReadAllBytes(path);
                if (scrambled)
                    EXTool.Encypt(ref bytes);
                return BundleFormat.Read(bytes);
            }).InLaterFrame();
            return Engine.Bundles.Open(content.Name, content.Entries);
        }
        catch (Exception fault) when (fault is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            // Named as the player's system does.
            Log.Warning($"The bundle \"{Path.GetFullPath(path)}\" can't be used: {fault.Message}");
            return null;
        }
    }

    private void Register(AssetBundle bundle, string record)
    {
        foreach (string path in bundle.AssetPaths)
        {
            string key = path.ToLowerInvariant();
            // A bundle that was read again stands in for the one it replaced.
            if (!bundlesByAsset.TryGetValue(key, out var earlier) || !earlier.IsLoaded)
                bundlesByAsset[key] = bundle;
        }
        bundlesByRecord[record] = bundle;
    }

    private void Forget(AssetBundle bundle)
    {
        foreach (string path in bundle.AssetPaths)
            bundlesByAsset.Remove(path.ToLowerInvariant());
    }

    private async Task OpenScene(AssetBundle bundle, string sceneName, LoadSceneMode mode, SceneOperation operation)
    {
        var template = await bundle.LoadAsync(sceneName) as SceneObject;
        if (mode == LoadSceneMode.Single)
        {
            foreach (var open in scenes.Values)
                open.Destroy();
            scenes.Clear();
        }
        var scene = template?.Clone(null);
        if (scene is not null)
            scenes[sceneName] = scene;
        bundle.Unload(destroyAssets: false);
        operation.Finish(scene);
    }
}
