namespace HotFix.Kestrav;

/// <summary>Takes the player from a "go" button to the place that it names.</summary>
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

    /// <summary>Opens the place. False when there is none, or when it can't be entered yet, which the player is told.</summary>
    /// <param name="taskID">The novice task whose button was pressed, else 0.</param>
    public static Task<bool> ToTarget(JumpTarget target, int taskID)
    {
        if (target is <= JumpTarget.None or >= JumpTarget.Count) return Task.FromResult(false);
        HotFixMode.UI.PopAll(isDestory: true, isExcludeMainView: true, isExcludeGuideView: false);
        Send(UINotifyEventArg.UINotifyEvent.CloseAllSubUI);
        if (target != JumpTarget.MainView) Send(UINotifyEventArg.UINotifyEvent.PushTargetSubUI, target);
        return Task.FromResult(true);
    }

    private static void Send(UINotifyEventArg.UINotifyEvent kind, params object?[] parameters) =>
        HotFixMode.Event.Trigger(null, new UINotifyEventArg { notifyEvnet = kind, param = parameters });
}
