/*
 * Entering starts a task that opens the bundles, loads the texts and shows the notice; the frame
 * updates idle until it raises isShown, then add up frame times and move on.
 */
namespace GameFramework.Kestrav;

/// <summary>Shows the notice on healthy play for five seconds.</summary>
[GameState]
public sealed class HealthNoticeState : LauncherState
{
    private const float ShownSeconds = 5;

    private SceneObject? notice;
    private float shownSeconds;
    private bool isShown;

    public override void OnEnter(params object[] parameters) => LauncherPanel.Run(Show).Forget();

    public override void OnUpdate()
    {
        if (!isShown)
            return;
        shownSeconds += GameEngine.Current.Clock.DeltaTime;
        if (shownSeconds < ShownSeconds)
            return;
        // Lowered before the state changes, so that a further tick can't choose the next state
        // again.
        isShown = false;
        notice?.SetActive(false);
        ChooseResources();
    }

    /// <summary>The seconds count from when there is something to read.</summary>
    private async Task Show()
    {
        await OpenBundles(GameMode.Resource.LocalPathType);
        await LocalizationHelper.LoadLocalization(GameMode.Localization.Language);
        notice = Find("HealthNotice");
        // Without this object the wait still runs its full time.
        notice?.SetActive(true);
        shownSeconds = 0;
        isShown = true;
    }
}
