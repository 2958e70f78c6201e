/*
 * Drives the launcher's update screen through objects found by key in the launcher's reference
 * table. The line and the bar change at once, while each window goes through Ask, which binds the
 * buttons, shows the window and completes its task on a click. Callers therefore await the
 * player's choice, and the texts are written before the window appears.
 */
namespace GameFramework.Kestrav;

/// <summary>What the update check shows on the launcher's screen: a line, a bar, and windows that wait for the player's answer.</summary>
public sealed class UpdatePanel(SceneObject launcher)
{
    /// <summary>
    /// Only these keys are covered by HideWindows, so a new window must be added here as well.
    /// </summary>
    private static readonly string[] Windows = ["HotFixWin", "ForceFixWin", "NetWorkBadWin", "FileDamageView"];

    public void HideWindows()
    {
        foreach (string window in Windows)
            Find(window).SetActive(false);
    }

    public void ShowLine(string text) => SetText(launcher, "ProgressText", text);

    /// <param name="part">From 0 to 1.</param>
    public void ShowProgress(double part)
    {
        Find("Progress").SetActive(true);
        // Keeps bar and percentage in step: 1.2 fills the bar and reads 100%. Halves round to the
        // even number, so 0.125 reads 12%.
        part = Math.Clamp(part, 0, 1);
        Find("ProgressFilled").GetComponent<UISlicedFilledImage>()!.fillAmount = (float)part;
        SetText(launcher, "ProgressPercent", $"{Math.Round(part * 100)}%");
    }

    public void HideProgress() => Find("Progress").SetActive(false);

    /// <summary>Offers an update; false when the player doesn't want it.</summary>
    public Task<bool> Offer(string version, string newVersion, long size, bool warnsOfCost)
    {
        SetText(launcher, "CurrentVersion", Get("Launcher_2") + version);
        SetText(launcher, "LatesteVersion", Get("Launcher_3") + newVersion);
        SetText(launcher, "PackageSize", Get("Launcher_4") + EXTool.ConvertFileSize(size));
        SetText(launcher, "DialogTip", Get("Launcher_5"));
        // Set either way, so that a warning from an earlier offer doesn't stay.
        Find("DialogTip").SetActive(warnsOfCost);
        return Ask("HotFixWin", "Confirm", "Cancel");
    }

    /// <summary>Sends the player to the store.</summary>
    public Task AskForStore()
    {
        SetText(Find("ForceFixWin"), "tips", Get("Launcher_16"));
        return Ask("ForceFixWin", "Goto");
    }

    /// <summary>Offers to repair damaged files.</summary>
    public Task<bool> AskForRepair() => Ask("FileDamageView", "repair", "cancel");

    /// <summary>Says what keeps the update from coming.</summary>
    /// <param name="canPlay">Whether the game goes on afterwards; else it ends.</param>
    public Task ShowFault(UpdateFault fault, bool canPlay = false)
    {
        SetText(EXTool.GetReferceKey(Find("NetWorkBadWin"), "OK")!, "text", Get(canPlay ? "Launcher_PlayOn" : "Launcher_Close"));
        // The key ends in the enum member's name, as in Launcher_FaultDisk; renaming a member
        // changes the text that is looked up.
        SetText(Find("NetWorkBadWin"), "tips", Get("Launcher_Fault" + fault));
        return Ask("NetWorkBadWin", "OK");
    }

    private static string Get(string key) => GameMode.Localization.Get(key);

    private static void SetText(SceneObject table, string key, string text) =>
        EXTool.GetReferceKey(table, key)!.GetComponent<Text>()!.Value = text;

    private SceneObject Find(string key) =>
        EXTool.GetReferceKey(launcher, key) ?? throw new VarnokException($"The launcher's screen lacks \"{key}\"");

    private async Task<bool> Ask(string window, string yes, string? no = null)
    {
        var shown = Find(window);
        // The awaiting code runs outside the click handler, and TrySetResult ignores a second
        // click where SetResult would throw.
        var answer = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        Bind(shown, yes, () => answer.TrySetResult(true));
        if (no is not null)
            Bind(shown, no, () => answer.TrySetResult(false));
        shown.SetActive(true);
        bool isWanted = await answer.Task;
        shown.SetActive(false);
        return isWanted;
    }

    /// <summary>
    /// Looks in the window's own table first, then in the launcher's, and throws when both lack the
    /// key. Assigning replaces the handler of an earlier question.
    /// </summary>
    private void Bind(SceneObject window, string key, Action choose) =>
        UIEventListener.Get(EXTool.GetReferceKey(window, key) ?? Find(key), "button.wav").onClick = _ => choose();
}
