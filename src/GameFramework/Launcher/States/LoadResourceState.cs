using System.Text.Json;

namespace GameFramework.Kestrav;

/// <summary>Reads the version record that lies with the bundles and opens them.</summary>
[GameState]
public sealed class LoadResourceState : LauncherState
{
    private const string VersionRecord = "AssetVersion.txt";

    private string url = "";

    public override void OnEnter(params object[] parameters)
    {
        if (GameMode.Instance.ResUpdateType == ResourceUpdateType.Update)
        {
            // The update check has opened the bundles already.
            ChangeState<PreloadState>();
            return;
        }
        url = $"{GameMode.Resource.LocalPath}/{VersionRecord}";
        GameMode.Event.AddListener<HttpReadTextSuccessEventArgs>(OnLoadAssetVersionText);
        GameMode.Event.AddListener<HttpReadTextFaileEventArgs>(OnLoadFailed);
        GameMode.WebRequest.ReadHttpText(url);
    }

    public override void OnExit()
    {
        GameMode.Event.RemoveListener<HttpReadTextSuccessEventArgs>(OnLoadAssetVersionText);
        GameMode.Event.RemoveListener<HttpReadTextFaileEventArgs>(OnLoadFailed);
    }

    private void OnLoadAssetVersionText(object? sender, IEventArgs? e)
    {
        if (e is not HttpReadTextSuccessEventArgs text || text.Url != url) return;
        try
        {
            var info = JsonSerializer.Deserialize<AssetBundleVersionInfo>(text.Content)!;
            GameMode.Resource.SetResourceHelper(new BundleResourceHelper());
            GameMode.Resource.SetMainfestAssetBundle(info.ManifestAssetBundle, info.IsEncrypt);
        }
        catch (JsonException error)
        {
            Fail(error.Message);
            return;
        }
        ChangeState<PreloadState>();
    }

    private void OnLoadFailed(object? sender, IEventArgs? e)
    {
        if (e is HttpReadTextFaileEventArgs failure && failure.Url == url) Fail(failure.Error);
    }

    private void Fail(string error)
    {
        Log.Error($"The version record {url} can't be read: {error}");
        LauncherPanel.ShowProblem($"{VersionRecord}: {error}");
    }
}
