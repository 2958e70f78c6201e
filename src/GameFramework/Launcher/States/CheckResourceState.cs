namespace GameFramework.Kestrav;

/// <summary>Asks the server for newer resources before the game starts.</summary>
[GameState]
public sealed class CheckResourceState : LauncherState
{
    public override void OnEnter(params object[] parameters)
    {
        // There is no update service to ask yet: the installed resources are the newest.
        GameMode.Instance.ResUpdateType = ResourceUpdateType.Local;
        ChangeState<LoadResourceState>();
    }
}
