namespace GameFramework.Kestrav;

/// <summary>Brings the launcher's screen to life: music, texts, the login background, the logo and the version line.</summary>
[GameState]
public sealed class PreloadState : LauncherState
{
    public override void OnEnter(params object[] parameters)
    {
        if (GameMode.Instance.ResUpdateType == ResourceUpdateType.Update)
            ChangeState<LoadHotfixState>();
        else
            LauncherPanel.Run(Preload).Forget();
    }

    private async Task Preload()
    {
        GameMode.Audio.PlayBackgroundMusic(LauncherPanel.LoginMusic);
        await LocalizationHelper.LoadLocalization(GameMode.Localization.Language);
        await LauncherPanel.ShowBackground(Find("UICamera"));
        await LauncherPanel.ShowLogo();
        LauncherPanel.ShowVersion();
        ChangeState<LoadHotfixState>();
    }
}
