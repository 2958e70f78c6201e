namespace GameFramework.Kestrav;

/// <summary>The launcher's first state. It is ticked once, unless the health notice comes first.</summary>
[GameState(GameStateType.Start)]
public sealed class LaunchGameState : LauncherState
{
    public override void OnEnter(params object[] parameters)
    {
        if (GameMode.Instance.ShowHealthNotice && GameMode.Localization.Language == Language.Chinese)
            ChangeState<HealthNoticeState>();
    }

    public override void OnUpdate() => ChooseResources();
}
