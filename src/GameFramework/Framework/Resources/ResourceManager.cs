namespace GameFramework.Kestrav;

/// <summary>
/// Hands out every asset of the game by bundle path and asset name, such as "Assets/Game/Bundle/Texture/Logo" and
/// "logo_en.png". Until the launcher has installed a helper, every load yields nothing. Loads finish in a later frame than the call.
/// </summary>
public sealed class ResourceManager : GameFrameworkModule, IUpdate
{
    private readonly EventManager events = GameFrameworkMode.GetModule<EventManager>();
    private readonly List<(string Name, SceneOperation Operation)> scenes = [];
    private readonly SceneLoadingEventArgs sceneLoading = new();
    private readonly SceneLoadedEventArgs sceneLoaded = new();
    private IResourceHelper? resourceHelper;
    private ITemplatePoolHelper? poolHelper;

    public ResourceUpdateType ResUpdateType { get; set; } = ResourceUpdateType.Local;

    public PathType LocalPathType { get; set; } = PathType.ReadOnly;

    public string ResUpdatePath { get; set; } = "";

    /// <summary>The folder that <see cref="LocalPathType"/> stands for, as an address.</summary>
    public string LocalPath => GetRoot(LocalPathType);

    public static string GetRoot(PathType type)
    {
        var folders = GameEngine.Current.Folders;
        return type switch
        {
            PathType.ReadOnly => folders.Install.TrimEnd('/', '\\') + "/AssetBundles",
            PathType.ReadWrite => "file://" + folders.Persistent + "/AssetBundles",
            PathType.DataPath => folders.Install,
            PathType.TemporaryCache => folders.Temporary,
            _ => "",
        };
    }

    public void SetResourceHelper(IResourceHelper helper) => resourceHelper = helper;

    public void SetMainfestAssetBundle(string mainfestName, bool isEncrypt) =>
        resourceHelper?.SetResourcePath(LocalPathType, mainfestName, isEncrypt);

    public Task<AssetBundle> LoadAssetBundle(string assetBundleName) =>
        resourceHelper?.LoadAssetBundle(assetBundleName) ?? throw new VarnokException("No resource helper is installed yet");

    public Task<T?> LoadAsset<T>(string assetBundleName, string assetName) where T : EngineObject =>
        resourceHelper?.LoadAsset<T>(assetBundleName, assetName) ?? Task.FromResult<T?>(null);

    public T? LoadAssetSync<T>(string assetBundleName, string assetName) where T : EngineObject =>
        resourceHelper?.LoadAssetSync<T>(assetBundleName, assetName);

    public Task<IReadOnlyList<EngineObject>> LoadAssetsObjectArray(string assetBundleName, string assetName) =>
        resourceHelper?.LoadAssetsObjectArray(assetBundleName, assetName) ?? Task.FromResult<IReadOnlyList<EngineObject>>([]);

    public void UnloadAsset(string assetBundleName, bool unload) => resourceHelper?.UnloadAsset(assetBundleName, unload);

    public async Task<SceneOperation?> LoadSceneAsync(string assetBundleName, string sceneName, LoadSceneMode mode)
    {
        if (resourceHelper is null)
            return null;
        var operation = await resourceHelper.LoadSceneAsync(assetBundleName, sceneName, mode);
        if (operation is not null)
            scenes.Add((sceneName, operation));
        return operation;
    }

    public void UnloadSceneAsync(string sceneName) => resourceHelper?.UnloadSceneAsync(sceneName);

    public void SetTemplatePoolHelper(ITemplatePoolHelper helper) => poolHelper = helper;

    public void AddTemplate(string assetBundleName, string assetName, PoolTemplateInfo info) => Pool.AddTemplate(assetBundleName, assetName, info);

    public bool HasTemplate(string assetName) => Pool.HasTemplate(assetName);

    public SceneObject Spawn(string assetName) => Pool.Spawn(assetName);

    public void Despawn(SceneObject go, bool isDestroy) => Pool.Despawn(go, isDestroy);

    public void DespawnAll() => Pool.DespawnAll();

    public void DestroyAll() => Pool.DestroyAll();

    public void DespawnTemplate(string assetName) => Pool.DespawnTemplate(assetName);

    /// <summary>Tells of the progress of scene loads: at most one finished one a frame.</summary>
    public void OnUpdate()
    {
        for (int i = 0; i < scenes.Count; i++)
        {
            var (name, operation) = scenes[i];
            if (operation.IsDone)
            {
                scenes.RemoveAt(i);
                sceneLoaded.SceneName = name;
                events.Trigger(this, sceneLoaded);
                return;
            }
            sceneLoading.SceneName = name;
            sceneLoading.Progress = operation.Progress;
            events.Trigger(this, sceneLoading);
        }
    }

    public override void OnClose()
    {
        resourceHelper?.Clear();
        poolHelper?.DestroyAll();
    }

    private ITemplatePoolHelper Pool => poolHelper ?? throw new VarnokException("No template pool is installed");
}
