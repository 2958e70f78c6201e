namespace GameFramework.Kestrav;

/// <summary>
/// Brings the game's resources up to date before it starts: copies the installed ones once, asks the server, installs the packs
/// that it offers. Whatever fails is tried again, and in the end told; what the player has stays a game that starts.
/// </summary>
[GameState]
public sealed class CheckResourceState : LauncherState
{
    private const float LineSeconds = 1;

    private UpdatePanel panel = null!;
    private BundleCopy copy = null!;
    private Attempts attempts = null!;
    private PackInstaller? installer;

    /// <summary>Shown in turn while the game waits for the server's answer; none when it doesn't.</summary>
    private string[] waitingLines = [];
    private int nextLine;
    private float lineSeconds;

    private static GameEngine Engine => GameEngine.Current;

    public override void OnEnter(params object[] parameters)
    {
        panel = new UpdatePanel(Launcher ?? throw new VarnokException("The launcher's screen is missing"));
        copy = GameMode.Instance.Copy;
        attempts = new Attempts(panel);
        installer = null;
        Launcher.SetActive(true);
        panel.HideWindows();
        LauncherPanel.Run(Check).Forget();
    }

    public override void OnUpdate()
    {
        installer?.ShowDownload();
        if (waitingLines.Length == 0)
            return;
        if (lineSeconds >= LineSeconds)
        {
            panel.ShowLine(waitingLines[nextLine]);
            nextLine = (nextLine + 1) % waitingLines.Length;
            lineSeconds = 0;
        }
        lineSeconds += Engine.Clock.DeltaTime;
    }

    private static string Get(string key) => GameMode.Localization.Get(key);

    private async Task Check()
    {
        await OpenBundles(PathType.ReadOnly);
        await Present();
        if (!copy.TryHold())
        {
            await panel.ShowFault(UpdateFault.Running);
            await Attempts.Quit();
        }
        await attempts.Insist(SettleVersion);
        for (bool isRepaired = false; !await TryUpdate(isRepaired); isRepaired = true)
            await Repair();
        await EnterGame();
    }

    /// <summary>False when the copy isn't what its version says, so that no pack fits it.</summary>
    private async Task<bool> TryUpdate(bool isRepaired)
    {
        await PrepareCopy();
        try
        {
            await Update();
            // What is left now was withdrawn, or was in place when the game was killed.
            PackInstaller.DeleteLeftovers();
            return true;
        }
        catch (UpdateException error) when (error.Fault is UpdateFault.Copy or UpdateFault.GivenUp)
        {
            Log.Warning(error.Message);
            if (error.Fault == UpdateFault.Copy)
            {
                if (!isRepaired)
                    return false;
                await panel.ShowFault(UpdateFault.Pack, canPlay: true);
            }
            return true;
        }
    }

    /// <summary>Drops the copy, which is then made anew, if the player wants it; else the game ends.</summary>
    private async Task Repair()
    {
        if (!await panel.AskForRepair())
            await Attempts.Quit();
        GameMode.Instance.DeleteOldPackageData(isExitGame: false);
        LauncherPanel.ShowVersion();
    }

    /// <summary>Finds out which version the player has. A copy that isn't finished, or that a newer program was installed over, is dropped.</summary>
    private void SettleVersion()
    {
        if (!copy.IsMade || copy.IsOfAnotherBuild || ResourceVersion.CheckCoverInstallIsForceFix(copy.Version, GameMode.Instance.InstalledVersion))
            GameMode.Instance.DeleteOldPackageData(isExitGame: false);
        if (copy.IsMade)
        {
            copy.Apply();
            GameMode.Instance.gameVersion = copy.Version;
        }
        LauncherPanel.ShowVersion();
    }

    private async Task Present()
    {
        GameMode.Audio.PlayBackgroundMusic(LauncherPanel.LoginMusic);
        await LauncherPanel.ShowLogo();
        await LauncherPanel.ShowBackground(Find("UICamera"));
        await LocalizationHelper.LoadLocalization(GameMode.Localization.Language);
        panel.ShowLine(Get("Launcher_1"));
        LauncherPanel.ShowVersion();
    }

    private async Task PrepareCopy()
    {
        if (copy.IsMade && !await copy.IsWhole())
            await Repair();
        if (copy.IsMade)
            return;
        panel.ShowProgress(0);
        await attempts.Insist(() => copy.Make(GameMode.Instance.gameVersion, (done, all) =>
        {
            panel.ShowProgress((double)done / all);
            panel.ShowLine(string.Format(Get("Launcher_8"), done, all));
        }));
        panel.HideProgress();
    }

    private async Task Update()
    {
        waitingLines = [.. Enumerable.Range(1, 3).Select(static dots => Get("Login_4") + string.Concat(Enumerable.Repeat(Get("Reconnect_1"), dots)))];
        var answer = await attempts.Insist(RequestVersion);
        waitingLines = [];
        if (answer.Type == UpdateAnswer.UpdateType.ForceFix)
        {
            await panel.AskForStore();
            Engine.OpenLink(answer.Nodes[^1].ResUrl);
            GameMode.Instance.DeleteOldPackageData(isExitGame: true);
            await Attempts.Quit();
        }
        var packs = answer.Type == UpdateAnswer.UpdateType.HotFix ? answer.GetPacksFor(copy.GetBuild()) : [];
        if (packs.Count == 0)
            return;

        installer = new PackInstaller(panel, copy, attempts, packs);
        if (!await panel.Offer(GameMode.Instance.gameVersion, packs[^1].DestVer, installer.TotalBytes, Engine.UsesMobileData()))
            await Attempts.Quit();
        await installer.Install();
    }

    private static async Task<UpdateAnswer> RequestVersion()
    {
        string url = GlobalVariable.GetServerUrl($"/checkupdate?channel={GameMode.Instance.Channel}&version={GameMode.Instance.gameVersion}&platform=1&package=0");
        Log.Info(url);
        var answer = await Engine.Web.ReadText(url);
        return answer.Succeeded ? UpdateAnswer.Parse(answer.Text, GameMode.Instance.gameVersion) : throw new UpdateException(UpdateFault.Network, answer.Error);
    }

    private async Task EnterGame()
    {
        panel.ShowLine(Get("Launcher_6"));
        // What the launcher has loaded came with the program; the game must find what is in the copy.
        Engine.Bundles.Clear();
        await OpenBundles(PathType.ReadWrite);
        await LocalizationHelper.LoadLocalization(GameMode.Localization.Language);
        if (copy.Version != GameMode.Instance.InstalledVersion)
            await LauncherPanel.TakeFromCopy(Find("UICamera"));
        LauncherPanel.ShowVersion();
        ChangeState<LoadResourceState>();
    }
}
