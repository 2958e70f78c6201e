/*
 * In update mode control passes straight to PreloadState; otherwise a task first opens the bundles
 * in the folder of LocalPathType.
 */
namespace GameFramework.Kestrav;

/// <summary>Opens the bundles, unless the update check has done so.</summary>
[GameState]
public sealed class LoadResourceState : LauncherState
{
    public override void OnEnter(params object[] parameters)
    {
        if (GameMode.Instance.ResUpdateType == ResourceUpdateType.Update)
            ChangeState<PreloadState>();
        else
            LauncherPanel.Run(Open).Forget();
    }

    private async Task Open()
    {
        await OpenBundles(GameMode.Resource.LocalPathType);
        // An unreadable version record throws before this, so preloading isn't reached.
        ChangeState<PreloadState>();
    }
}
