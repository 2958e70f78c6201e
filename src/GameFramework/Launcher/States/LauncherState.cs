using System.Text.Json;

namespace GameFramework.Kestrav;

/// <summary>What the launcher's states share: the way on after the first frame, and the launcher's panel.</summary>
public abstract class LauncherState : GameState
{
    protected static SceneObject? Launcher => Find("Launcher");

    /// <summary>The object under a key of the scene's root object "Battle".</summary>
    protected static SceneObject? Find(string key) => EXTool.GetReferceKey(GameEngine.Current.Scene.Find("Battle"), key);

    /// <summary>Goes on to the update check, or straight to the installed resources.</summary>
    protected void ChooseResources()
    {
        if (GameMode.Resource.ResUpdateType == ResourceUpdateType.Update)
        {
            ChangeState<CheckResourceState>();
            return;
        }
        // What a developer runs lies in the same place as what a player installs.
        GameMode.Resource.ResUpdateType = ResourceUpdateType.Local;
        ChangeState<LoadResourceState>();
    }

    /// <summary>Reads the version record that lies with the bundles of a folder and lets the game load from there.</summary>
    protected static async Task OpenBundles(PathType folder)
    {
        var resources = GameMode.Resource;
        resources.LocalPathType = folder;
        string address = $"{resources.LocalPath}/{BundleCopy.RecordFile}";
        var record = await GameEngine.Current.Web.ReadText(address);
        if (!record.Succeeded)
            throw new VarnokException($"The version record {address} can't be read: {record.Error}");
        var info = JsonSerializer.Deserialize<AssetBundleVersionInfo>(record.Text)!;
        resources.SetResourceHelper(new BundleResourceHelper());
        resources.SetMainfestAssetBundle(info.ManifestAssetBundle, info.IsEncrypt);
    }
}
