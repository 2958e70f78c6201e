namespace GameFramework.Kestrav;

/// <summary>Shows the notice on healthy play for five seconds.</summary>
[GameState]
public sealed class HealthNoticeState : LauncherState
{
    private const float ShownSeconds = 5;

    private SceneObject? notice;
    private float shownSeconds;
    private bool isShown;

    public override void OnEnter(params object[] parameters)
    {
        notice = Find("HealthNotice");
        notice?.SetActive(true);
        shownSeconds = 0;
        isShown = true;
    }

    public override void OnUpdate()
    {
        if (!isShown)
            return;
        shownSeconds += GameEngine.Current.Clock.DeltaTime;
        if (shownSeconds < ShownSeconds)
            return;
        isShown = false;
        notice?.SetActive(false);
        ChooseResources();
    }
}
