namespace HotFix.Kestrav;

using static JumpFunction;

/// <summary>Every button around the fight and the board. Who brings a new one adds its widget to the template, and a line here.</summary>
public sealed partial class MainView
{
    private ScreenButton[] MakeButtons() =>
    [
        new("zhuanpan", 1, () => Go(JumpTarget.TurntableView)),
        new("task", 2, () => Go(JumpTarget.TaskView)),
        new("SigninBtn", 8, () => Go(JumpTarget.SigninView)),
        new("compoundBtn", 12, SwitchAutomatic, GuideStepConst.CLICK_AUTO_COMPOUND),
        new("accelerateBtn", 13, SwitchFasterSummons, GuideStepConst.CLICK_GENERATE_ACCERATE),
        new("zhengli", 14, OnClickClear),
        new("chat", 15, () => Go(JumpTarget.ChatView)),
        new("information", 46, Open<PersonalInformationView>),
        new("novicetask", 47, Open<NoviceTaskView>, GuideStepConst.CLICK_NEWPLAYERTASK) { HasEntrance = true },
        new("gift", MailFunction, () => Go(JumpTarget.InboxView)),
        new("setting", 50, Open<MainSetView>),
        new("activities", 54, Open<ActivitiesView>),
        new("shrink", 56, Open: null),
        new("FollowBtn", 61, ComeBackLater) { IsOffered = () => playerModel.followShow },
        new("InviteBtn", 62, Open<InviteView>) { IsOffered = () => playerModel.inviteShow },
        new("handbookBtn", 0, Open<HandbookView>) { IsOffered = () => playerModel.clientDataDic.GetValueOrDefault(HandbookModel.Flag) != 0 },
        new("shouchong", 0, Open<FirstPayView>) { IsOffered = MayPayFirst },
        new("GM", 0, () => Go(JumpTarget.GMView)) { IsOffered = static () => GameMode.Instance is { ConnectOtherServer: false, UseGM: true } },

        ForPanel(SubUIViewEnum.Contract, "research", 28),
        ForPanel(SubUIViewEnum.Artifact, "shenqi", 31, GuideStepConst.CLICK_ARTIFACT_BTN),
        ForPanel(SubUIViewEnum.World, "world", 36, GuideStepConst.CLICK_WORLD_MAP_BTN),
        new("gonghui", 43, () => Go(JumpTarget.GuildView)) { HasEffects = true },
        ForPanel(SubUIViewEnum.Mall, "store", MallFunction),
        ForPanel(SubUIViewEnum.DevilGrowth, "devil", GrowthFunction),
        new("compound", 53, OnClickCompound, GuideStepConst.CLICK_CALL_BTN) { HasEffects = true },
    ];

    private ScreenButton ForPanel(SubUIViewEnum kind, string key, int function, string? guideStep = null) =>
        new(key, function, () => HandleSubUIView(kind).Forget(), guideStep) { HasEffects = true, Panel = kind };

    private static void Open<T>() where T : UIView => HotFixMode.UI.Open<T>();
}
