using System.Security.Cryptography;

namespace GameFramework.Kestrav;

/// <summary>
/// Brings the game's resources up to date before it starts: copies the installed ones once, asks the server, downloads packs and
/// unpacks them. Whatever fails is tried again, and in the end told; what the player has stays a game that starts.
/// </summary>
[GameState]
public sealed class CheckResourceState : LauncherState
{
    private const int RetryMilliseconds = 3000;
    private const int MostFailures = 5;
    private const float LineSeconds = 1;
    private const double SpeedSeconds = 0.3;

    private UpdatePanel panel = null!;
    private BundleCopy copy = null!;
    private int failures;

    /// <summary>Shown in turn while the game waits for the server's answer; none when it doesn't.</summary>
    private string[] waitingLines = [];
    private int nextLine;
    private float lineSeconds;

    private DownloadFile? download;
    private long finishedBytes;
    private long totalBytes;
    private long unpackedBytes;
    private long bytesAtSpeed;
    private double speedTime;

    private static GameEngine Engine => GameEngine.Current;

    public override void OnEnter(params object[] parameters)
    {
        panel = new UpdatePanel(Launcher ?? throw new VarnokException("The launcher's screen is missing"));
        copy = new BundleCopy(Engine.Folders, Engine.Settings);
        failures = 0;
        Launcher.SetActive(true);
        panel.HideWindows();
        GameMode.Event.AddListener<UnZipEventArg>(UnZipListener);
        Run(Check).Forget();
    }

    public override void OnExit()
    {
        waitingLines = [];
        GameMode.Event.RemoveListener<UnZipEventArg>(UnZipListener);
    }

    public override void OnUpdate()
    {
        ShowDownload();
        if (waitingLines.Length == 0) return;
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
        SettleVersion();
        await OpenBundles(PathType.ReadOnly);
        await Present();
        await PrepareCopy();
        await Update();
        await EnterGame();
    }

    /// <summary>Finds out which version the player has. A copy that isn't finished, or that a newer program was installed over, is dropped.</summary>
    private void SettleVersion()
    {
        if (!copy.IsMade || copy.IsOfAnotherBuild || ResourceVersion.CheckCoverInstallIsForceFix(copy.Version, GameMode.Instance.InstalledVersion))
            GameMode.Instance.DeleteOldPackageData(isExitGame: false);
        copy.Apply();
        if (copy.IsMade) GameMode.Instance.gameVersion = copy.Version;
    }

    private async Task Present()
    {
        GameMode.Audio.PlayBackgroundMusic("denglu.mp3");
        await LauncherPanel.ShowLogo();
        await LauncherPanel.ShowBackground(Find("UICamera"));
        await LocalizationHelper.LoadLocalization(GameMode.Localization.Language);
        panel.ShowLine(Get("Launcher_1"));
        LauncherPanel.ShowVersion();
    }

    private async Task PrepareCopy()
    {
        if (copy.IsMade && !copy.IsWhole())
        {
            if (!await panel.AskForRepair()) await Quit();
            GameMode.Instance.DeleteOldPackageData(isExitGame: false);
            LauncherPanel.ShowVersion();
        }
        if (copy.IsMade) return;
        panel.ShowProgress(0);
        try
        {
            await copy.Make(GameMode.Instance.gameVersion, (done, all) =>
            {
                panel.ShowProgress((double)done / all);
                panel.ShowLine(string.Format(Get("Launcher_8"), done, all));
            });
        }
        catch (StorageException error)
        {
            Log.Error($"The bundles can't be copied: {error.Message}");
            await panel.ShowFault(UpdateFault.Disk);
            await Quit();
        }
        panel.HideProgress();
    }

    private async Task Update()
    {
        waitingLines = [.. Enumerable.Range(1, 3).Select(static dots => Get("Login_4") + string.Concat(Enumerable.Repeat(Get("Reconnect_1"), dots)))];
        var answer = await Insist(RequestVersion);
        waitingLines = [];
        if (answer.Type == UpdateAnswer.UpdateType.ForceFix)
        {
            await panel.AskForStore();
            Engine.OpenLink(answer.Nodes[^1].ResUrl);
            GameMode.Instance.DeleteOldPackageData(isExitGame: true);
            await Quit();
        }
        if (answer.Type != UpdateAnswer.UpdateType.HotFix) return;

        totalBytes = answer.Nodes.Sum(static node => node.FileSize);
        if (!await panel.Offer(GameMode.Instance.gameVersion, answer.Nodes[^1].DestVer, totalBytes, Engine.UsesMobileData)) await Quit();
        await Install(answer.Nodes);
    }

    private static async Task<UpdateAnswer> RequestVersion()
    {
        string url = GlobalVariable.GetServerUrl($"/checkupdate?channel={GameMode.Instance.Channel}&version={GameMode.Instance.gameVersion}&platform=1&package=0");
        Log.Info(url);
        var answer = await Engine.Web.ReadText(url);
        return answer.Succeeded ? UpdateAnswer.Parse(answer.Text) : throw new UpdateException(UpdateFault.Network, answer.Error);
    }

    /// <summary>Fetches every pack before the first is unpacked, so that a lost connection changes nothing.</summary>
    private async Task Install(IReadOnlyList<UpdateNode> packs)
    {
        panel.ShowProgress(0);
        foreach (var pack in packs) await Insist(() => Download(pack));
        download = null;
        panel.ShowProgress(1);
        panel.ShowLine(Get("Launcher_7"));
        foreach (var pack in packs)
        {
            await Insist(async () =>
            {
                // A pack that was refused is gone and must come again.
                if (!File.Exists(PathOf(pack))) await Download(pack);
                return await Unpack(pack);
            });
        }
    }

    private async Task<bool> Download(UpdateNode pack)
    {
        string path = PathOf(pack);
        // An earlier run may have been ended after the download.
        if (!await Task.Run(() => IsAnnounced(path, pack)))
        {
            download = new DownloadFile(pack.ResUrl, path);
            download.AsyncLoad();
            while (download.state is DownloadFile.StateType.Wait or DownloadFile.StateType.Loading) await Engine.Scheduler.NextFrame();
            if (download.state != DownloadFile.StateType.End)
                throw new UpdateException(download.error is StorageException ? UpdateFault.Disk : UpdateFault.Network, $"The pack {pack.DestVer} didn't come: {download.error?.Message}");
            if (!await Task.Run(() => IsAnnounced(path, pack)))
            {
                File.Delete(path);
                throw new UpdateException(UpdateFault.Pack, $"The pack {pack.DestVer} isn't the one that the server announced");
            }
        }
        finishedBytes += pack.FileSize;
        return true;
    }

    private async Task<bool> Unpack(UpdateNode pack)
    {
        string path = PathOf(pack);
        string key = GameMode.Instance.ModuleKey;
        var told = new UnZipResult(Engine.Scheduler);
        try
        {
            await Task.Run(() => copy.Unpack(path, pack.DestVer, key, told));
        }
        catch (UpdateException error) when (error.Fault == UpdateFault.Pack)
        {
            File.Delete(path);
            throw;
        }
        copy.Apply();
        GameMode.Instance.gameVersion = pack.DestVer;
        File.Delete(path);
        return true;
    }

    private async Task EnterGame()
    {
        panel.ShowLine(Get("Launcher_6"));
        // What the launcher has loaded came with the program; the game must find what is in the copy.
        Engine.Bundles.Clear();
        await OpenBundles(PathType.ReadWrite);
        await LocalizationHelper.LoadLocalization(GameMode.Localization.Language);
        LauncherPanel.ShowVersion();
        ChangeState<LoadResourceState>();
    }

    /// <summary>Tries a step again some seconds after each failure. At the fifth of the run the player reads why, and the game ends.</summary>
    private async Task<T> Insist<T>(Func<Task<T>> step)
    {
        while (true)
        {
            try
            {
                return await step();
            }
            catch (UpdateException error)
            {
                Log.Warning(error.Message);
                await Engine.Scheduler.Delay(RetryMilliseconds);
                if (++failures < MostFailures) continue;
                waitingLines = [];
                await panel.ShowFault(error.Fault);
            }
            await Quit();
        }
    }

    /// <summary>Ends the game; what waits for this goes no further.</summary>
    private static Task Quit()
    {
        Engine.Quit();
        return Task.FromException(new OperationCanceledException("The player has ended the game"));
    }

    private void ShowDownload()
    {
        if (download?.state != DownloadFile.StateType.Loading || totalBytes == 0) return;
        long received = finishedBytes + download.loadedSize;
        panel.ShowProgress((double)received / totalBytes);
        if (Engine.Clock.RealTime - speedTime < SpeedSeconds) return;
        string speed = EXTool.ConvertFileSize(Math.Max(0, (long)((received - bytesAtSpeed) / SpeedSeconds)));
        panel.ShowLine($"{EXTool.ConvertFileSize(received)}/{EXTool.ConvertFileSize(totalBytes)}，{speed}/S");
        speedTime = Engine.Clock.RealTime;
        bytesAtSpeed = received;
    }

    private void UnZipListener(object? sender, IEventArgs? e)
    {
        if (e is not UnZipEventArg { type: UnZipEventArg.EntryUnpacked } entry || totalBytes == 0) return;
        unpackedBytes += entry.compressedSize;
        panel.ShowProgress((double)unpackedBytes / totalBytes);
    }

    private static string PathOf(UpdateNode pack) => Path.Combine(Engine.Folders.Persistent, pack.DestVer + ".zip");

    private static bool IsAnnounced(string path, UpdateNode pack)
    {
        if (!File.Exists(path)) return false;
        using var file = File.OpenRead(path);
        return (pack.FileSize == 0 || pack.FileSize == file.Length)
            && (pack.FileMd5.Length == 0 || Convert.ToHexString(MD5.HashData(file)).Equals(pack.FileMd5, StringComparison.OrdinalIgnoreCase));
    }
}
