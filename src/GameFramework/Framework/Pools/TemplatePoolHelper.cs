/*
 * Serves copies of registered templates by asset name, with one record for each name that tracks
 * which copies are handed out and which wait. Registration loads the template if none was given
 * and fills the idle queue; after that, a spawn takes an idle copy or clones a new one, and a
 * return hides it or destroys it. A name must be registered before its first spawn.
 */
namespace GameFramework.Kestrav;

/// <summary>Keeps the instances of templates as children of its own object, the idle ones hidden. The idle one that waits longest goes out first.</summary>
public sealed class TemplatePoolHelper : Component, ITemplatePoolHelper
{
    private readonly Dictionary<string, Pool> pools = [];

    public string PoolName { get; set; } = "";

    /// <summary>
    /// Returns before a load has finished, so the name may be unknown for some frames; HasTemplate
    /// tells when Spawn can be called.
    /// </summary>
    public void AddTemplate(string assetBundleName, string assetName, PoolTemplateInfo info) =>
        Register(assetBundleName, assetName, info).Forget();

    public bool HasTemplate(string assetName) => pools.ContainsKey(assetName);

    /// <summary>
    /// Throws KeyNotFoundException for a name that isn't registered.
    /// </summary>
    public SceneObject Spawn(string assetName)
    {
        var pool = pools[assetName];
        if (pool.Idle.TryDequeue(out var instance))
            instance.SetActive(true);
        else
            instance = pool.Info.Template!.Clone(Owner);
        pool.Out.Add(instance);
        return instance;
    }

    /// <summary>Takes an instance back; one that this pool didn't hand out stays as it is.</summary>
    public void Despawn(SceneObject go, bool isDestroy)
    {
        // Searches the handed-out lists because the caller names no template; an idle instance
        // isn't found, so a second return does nothing.
        var pool = pools.Values.FirstOrDefault(pool => pool.Out.Contains(go));
        if (pool is null)
            return;
        // Counted while the instance is still in Out: with MaxAmount 2, two out and one idle make
        // 3, so this one is destroyed.
        bool tooMany = pool.Info.MaxAmount >= 0 && pool.Out.Count + pool.Idle.Count > pool.Info.MaxAmount;
        pool.Out.Remove(go);
        if (isDestroy || tooMany)
            go.Destroy();
        else
            pool.Keep(go);
    }

    public void DespawnTemplate(string assetName)
    {
        if (pools.TryGetValue(assetName, out var pool))
            pool.TakeAllBack();
    }

    public void DespawnAll()
    {
        foreach (var pool in pools.Values)
            pool.TakeAllBack();
    }

    /// <summary>
    /// The templates stay registered, so the next Spawn clones afresh.
    /// </summary>
    public void DestroyAll()
    {
        foreach (var pool in pools.Values)
        {
            foreach (var instance in pool.Out.Concat(pool.Idle))
                instance.Destroy();
            pool.Out.Clear();
            pool.Idle.Clear();
        }
    }

    private async Task Register(string assetBundleName, string assetName, PoolTemplateInfo info)
    {
        if (HasTemplate(assetName))
        {
            EXDebug.LogError("已经存在资源:" + assetName);
            return;
        }
        info.Template ??= await GameFrameworkMode.GetModule<ResourceManager>().LoadAsset<SceneObject>(assetBundleName, assetName);
        if (info.Template is null)
        {
            EXDebug.LogError("预设资源为null:" + assetName);
            return;
        }
        var pool = new Pool(info);
        for (int i = 0; i < info.PreloadAmount; i++)
            pool.Keep(info.Template.Clone(Owner));
        // Entered only once the template is there, which Spawn relies on when it clones.
        pools[assetName] = pool;
    }

    private sealed class Pool(PoolTemplateInfo info)
    {
        public PoolTemplateInfo Info { get; } = info;

        public List<SceneObject> Out { get; } = [];

        public Queue<SceneObject> Idle { get; } = new();

        public void Keep(SceneObject instance)
        {
            instance.SetActive(false);
            Idle.Enqueue(instance);
        }

        public void TakeAllBack()
        {
            // Keep changes only Idle, so Out can be walked here and emptied afterwards.
            foreach (var instance in Out)
                Keep(instance);
            Out.Clear();
        }
    }
}
