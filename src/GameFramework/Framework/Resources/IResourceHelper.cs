namespace GameFramework.Kestrav;

/// <summary>Where the resource manager's assets come from.</summary>
public interface IResourceHelper
{
    /// <summary>Chooses the folder of the bundles and starts reading the bundle that lists them all.</summary>
    void SetResourcePath(PathType pathType, string rootAssetBundle, bool isEncrypt);

    /// <summary>Loads a whole bundle without those it needs, so that its assets can be taken at once later.</summary>
    Task<AssetBundle> LoadAssetBundle(string assetBundleName);

    /// <summary>An asset of a bundle that is loaded already, else null. Never reads a file.</summary>
    T? LoadAssetSync<T>(string assetBundleName, string assetName) where T : EngineObject;

    /// <summary>The asset, or null when the bundle or the asset is missing.</summary>
    Task<T?> LoadAsset<T>(string assetBundleName, string assetName) where T : EngineObject;

    /// <summary>The asset and all its parts, the main object first.</summary>
    Task<IReadOnlyList<EngineObject>> LoadAssetsObjectArray(string assetBundleName, string assetName);

    void UnloadAsset(string assetBundleName, bool unload);

    Task<SceneOperation?> LoadSceneAsync(string assetBundleName, string sceneName, LoadSceneMode mode);

    SceneOperation? UnloadSceneAsync(string sceneName);

    /// <summary>Unloads every bundle and destroys what came from them.</summary>
    void Clear();
}
