namespace GameFramework.Kestrav;

/// <summary>How many instances of a template a pool makes and keeps.</summary>
public struct PoolTemplateInfo
{
    /// <summary>Loaded at the registration when null.</summary>
    public SceneObject? Template;

    /// <summary>Instances made at the registration.</summary>
    public int PreloadAmount;

    /// <summary>The most instances, handed out and idle together, that a return keeps alive; negative for no bound.</summary>
    public int MaxAmount;
}

/// <summary>Keeps instances of templates for use again.</summary>
public interface ITemplatePoolHelper
{
    string PoolName { get; set; }

    /// <summary>Registers a template under its asset name; loads it first if need be.</summary>
    void AddTemplate(string assetBundleName, string assetName, PoolTemplateInfo info);

    bool HasTemplate(string assetName);

    SceneObject Spawn(string assetName);

    void Despawn(SceneObject go, bool isDestroy);

    void DespawnAll();

    void DestroyAll();

    void DespawnTemplate(string assetName);
}
