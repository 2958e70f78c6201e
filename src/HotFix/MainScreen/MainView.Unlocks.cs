namespace HotFix.Kestrav;

/// <summary>Which functions are open yet, as their buttons show it.</summary>
public sealed partial class MainView
{
    private const int RebirthFunction = 9;
    private const int MallFunction = 44;
    private const int MailFunction = 48;
    private const int GrowthFunction = 51;

    /// <summary>Its button has an entrance of its own.</summary>
    private const int NoviceFunction = 47;

    private const int ChatPlace = 296;
    private const int WallButtonWidth = 130;

    private static readonly (string Key, int Function)[] PlainButtons =
    [
        ("zhuanpan", 1), ("task", 2), ("SigninBtn", 8), ("compoundBtn", 12), ("accelerateBtn", 13), ("zhengli", 14), ("chat", 15), ("information", 46), ("novicetask", 47),
        ("gift", MailFunction), ("setting", 50), ("activities", 54), ("shrink", 56),
    ];

    private static readonly (string Key, int Function)[] BottomButtons =
        [("research", 28), ("shenqi", 31), ("world", 36), ("gonghui", 43), ("store", 44), ("devil", GrowthFunction), ("compound", 53)];

    /// <summary>The board's helpers, beside which the chat button stands.</summary>
    private static readonly int[] btnId = [14, 13, 12];

    private readonly UnlockShow unlockShow;

    /// <summary>The screen stands, so what comes now is new to the player's eyes.</summary>
    private bool isEntered;

    private void ShowButtons() => UpdateUnlockFunction().Forget();

    private async Task UpdateUnlockFunction()
    {
        ShowFirstPay();
        ShowLink("FollowBtn", 61, playerModel.followShow);
        ShowLink("InviteBtn", 62, playerModel.inviteShow);
        Show("GM", GameMode.Instance is { ConnectOtherServer: false, UseGM: true });
        Show("handbookBtn", playerModel.clientDataDic.GetValueOrDefault(HandbookModel.Flag) != 0);
        foreach (var (key, function) in PlainButtons)
            ShowLock(key, function);
        foreach (var (key, function) in BottomButtons)
            ShowLock(key, function, hasEffects: true);
        ShowNoviceTask();
        ShowMail();
        PlaceChat();
        await ShowRebirthLock();
        if (sceneObject.Exists())
            ShowRebirthHint();
    }

    private void ShowLock(string key, int function, bool hasEffects = false)
    {
        var button = Find(key)!;
        bool mayCome = isEntered && !button.ActiveSelf && button.Parent!.ActiveInHierarchy && function != NoviceFunction;
        EXTool.ShowFunctionLock(button, function, hasEffects ? Find("UI_ditujiesuo") : null, hasEffects ? Find("UI_gongneng1") : null).Forget();
        if (mayCome && button.ActiveSelf)
            unlockShow.Add(button);
    }

    private void ShowLink(string key, int function, bool isOffered)
    {
        if (isOffered)
            ShowLock(key, function);
        else
            Show(key, false);
    }

    private Task ShowRebirthLock()
    {
        var rebirth = Find("chongsheng");
        return EXTool.ShowFunctionLock(
            rebirth, RebirthFunction, EXTool.GetReferceKey(rebirth, "UI_chongsheng1"), EXTool.GetReferceKey(rebirth, "UI_chongsheng"));
    }

    /// <summary>Points at the rebirth until it was touched for the first time.</summary>
    private void ShowRebirthHint()
    {
        foreach (string key in (string[])["tip", "UI_dianji"])
            EXTool.TrySetActive(EXTool.GetReferceKey(Find("chongsheng"), key), playerModel.isFirstUnlock == 1);
    }

    private void PlaceChat()
    {
        int open = btnId.Count(static id => EXTool.FunctionUnlockState(id) == FunctionUnlockEnum.Unlocked);
        if (Find("chat")?.Transform is { } chat)
            chat.AnchoredPosition = chat.AnchoredPosition with { X = ChatPlace - WallButtonWidth * open };
    }
}
