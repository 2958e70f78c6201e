using HotFix.Kestrav.Battle;

namespace HotFix.Kestrav;

/// <summary>Takes the player from a "go" button to the place that it names. <see cref="Destinations"/> knows how each is opened.</summary>
public static class JumpFunction
{
    /// <summary>The places; tables name them by these numbers. Some numbers lead nowhere.</summary>
    public enum JumpTarget
    {
        GMView = -1, None = 0, TaskView, MainView, DevilDecomView, DevilGrowthView,
        ContractMagicView = 5, ArtifactEquipDepotView, WorldView, GuildView, DiamondMallView,
        RebornView = 10, ChatView, DevilDetailBaseView, ContractDiamondView, ContractShopView,
        None1 = 15, MagicVallyView, None2, None3, ChaosCastleView,
        ArenaView = 20, GiftMallView, ExchangeMallView, HaloView, TurntableView,
        SettingMainView = 25, InboxView, None5, PersonalInformation, DevilAwakeView,
        DevilHetiView = 30, DevilSkillUpgradView, ArtifactSaveDepotView, ArtifactRecycleDepotView, ChaosCastleShopBaseView,
        DevilFinalAwakeView = 35, SigninView, CircleTaskView, DevilSoulUpgradeView, ArtifactWashView,
        DiamondMallPropsView = 40, DiamondMallMagicView, GiftMallDiamView, GiftMallConvView, GiftMalMonthView,
        ExchangeMallArtifactView = 45, ExchangeMallCallView, ExchangeMallDevilView, SetName, Count,
    }

    private const int NoAutoSkillTask = 851203;

    /// <summary>
    /// Leads back to the main screen and opens the place. False when there is none, or when it can't be entered yet, which the
    /// player is told; then everything stays as it is.
    /// </summary>
    /// <param name="taskID">The novice task whose button was pressed, else 0.</param>
    public static async Task<bool> ToTarget(JumpTarget target, int taskID)
    {
        if (target is < JumpTarget.GMView or JumpTarget.None or >= JumpTarget.Count)
            return false;
        bool isForTesters = target == JumpTarget.GMView;
        if (!isForTesters && FindLock(target) is { } guard)
        {
            var texts = HotFixMode.Localization;
            string button = guard.ID is GameFunction.Valley or GameFunction.Castles or GameFunction.Arena ? "UnlockTip_Desc12" : "UnlockTip_Desc13";
            EXTool.TextTips($"{texts.Get("UnlockTip_Desc10")}\n{EXTool.FindLockText(guard) ?? texts.Get(button)}");
            return false;
        }
        if (!Destinations.Has(target))
        {
            EXTool.TextTips("UnlockTip_Desc3");
            return false;
        }
        await ShowMainScreen();
        SendViewEvent(UINotifyEventArg.UINotifyEvent.CloseAllSubUI);
        if (taskID == NoAutoSkillTask)
            ViewNews.ChangeAutoSkill.Raise(null, false);
        return await Destinations.Open(target) && !isForTesters;
    }

    /// <summary>How far the function is open that guards a place. A place that no function guards always is.</summary>
    public static FunctionUnlockEnum GetFunctionUnlockEnum(int targetID) =>
        FindGuard(targetID) is { } guard ? EXTool.FunctionUnlockState(guard.ID) : FunctionUnlockEnum.Unlocked;

    public static void SendViewEvent(UINotifyEventArg.UINotifyEvent type) =>
        HotFixMode.Event.Trigger(null, new UINotifyEventArg { notifyEvnet = type });

    /// <summary>The function that still keeps a place closed. The endless tasks have no button of their own to be opened by.</summary>
    private static UnlockConfig? FindLock(JumpTarget target)
    {
        if (target == JumpTarget.CircleTaskView)
            return HotFixMode.GameModel.GetModel<TaskModel>().CheckFunctionUnlock(TaskShowState.Circle) ? null : TaskModel.GetUnlockConfig(TaskShowState.Circle);
        return FindGuard((int)target) is { } guard && EXTool.FunctionUnlockState(guard.ID) != FunctionUnlockEnum.Unlocked ? guard : null;
    }

    private static UnlockConfig? FindGuard(int targetID) =>
        HotFixMode.GameModel.GetModel<PlayerModel>().unlockDic.Values.FirstOrDefault(row => row.mission_jump.Contains(targetID));

    /// <summary>Closes all that covers the main screen. From another battle it first returns to the stages.</summary>
    private static async Task ShowMainScreen()
    {
        if (HotFixMode.Battle.currentBattleType == BattleType.Normal)
        {
            HotFixMode.UI.PopAll(isDestory: true, isExcludeMainView: true, isExcludeGuideView: false);
            return;
        }
        var shown = new TaskCompletionSource();
        HotFixMode.Battle.ChangeBattle(BattleType.Normal, () => OpenMainScreen(shown).Forget());
        await shown.Task;
    }

    private static async Task OpenMainScreen(TaskCompletionSource shown)
    {
        try
        {
            HotFixMode.UI.PopAll(isDestory: true, isExcludeMainView: false, isExcludeGuideView: false);
            await HotFixMode.UI.Push<MainView>(UILayer.Low, allowMulti: false);
        }
        finally
        {
            shown.SetResult();
        }
    }
}
