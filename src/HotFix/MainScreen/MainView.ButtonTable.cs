/*
 * Builds the list that drives the buttons of the screen. Each entry joins a widget key and a
 * function number with what a click does, and where needed a guide step, a condition for being
 * offered or a panel. BindButtons walks the list and sends the clicks through Press, which runs
 * the action of the entry.
 */
namespace HotFix.Kestrav;

using static JumpFunction;

/// <summary>Every button around the fight and the board. Who brings a new one adds its widget to the template, and a line here.</summary>
public sealed partial class MainView
{
    /// <summary>
    /// The conditions are lambdas, so they read the models when asked, not when the list is made.
    /// The action of "compound" is different: it takes board.Summons at once, so board must exist
    /// before this runs. An entry whose Open is null gets no click from the list; the menu is
    /// unfolded through "skrinkClick".
    /// </summary>
    private ScreenButton[] MakeButtons() =>
    [
        new("zhuanpan", GameFunction.LuckyWheel, () => Go(JumpTarget.TurntableView)),
        new("task", GameFunction.Tasks, () => Go(JumpTarget.TaskView)),
        new("SigninBtn", GameFunction.SignIn, () => Go(JumpTarget.SigninView)),
        new("compoundBtn", GameFunction.AutomaticMerging, SwitchAutomatic, GuideStepConst.CLICK_AUTO_COMPOUND),
        new("accelerateBtn", GameFunction.FasterSummons, SwitchFasterSummons, GuideStepConst.CLICK_GENERATE_ACCERATE),
        new("zhengli", GameFunction.TidyUp, OnClickClear),
        new("chat", GameFunction.Chat, () => Go(JumpTarget.ChatView)),
        new("information", GameFunction.Profile, Open<PersonalInformationView>),
        new("novicetask", GameFunction.FirstSteps, Open<NoviceTaskView>, GuideStepConst.CLICK_NEWPLAYERTASK) { HasEntrance = true },
        new("gift", GameFunction.Mail, () => Go(JumpTarget.InboxView)),
        new("setting", GameFunction.Settings, Open<MainSetView>),
        new("activities", GameFunction.Events, Open<ActivitiesView>) { IsOffered = static () => !HotFixMode.GameModel.GetModel<ActivitiesModel>().IsNothingOn },
        new("shrink", GameFunction.Menu, Open: null),
        new("FollowBtn", GameFunction.FollowUs, Open<FollowView>) { IsOffered = () => playerModel.followShow },
        new("InviteBtn", GameFunction.Invite, Open<InviteView>) { IsOffered = () => playerModel.inviteShow },
        new("handbookBtn", 0, Open<HandbookView>) { IsOffered = () => playerModel.clientDataDic.GetValueOrDefault(HandbookModel.Flag) != 0 },
        new("shouchong", 0, Open<FirstPayView>) { IsOffered = MayPayFirst },
        new("GM", 0, () => Go(JumpTarget.GMView)) { IsOffered = static () => GameMode.Instance is { ConnectOtherServer: false, UseGM: true } },

        ForPanel(SubUIViewEnum.Contract, "research", GameFunction.Research),
        ForPanel(SubUIViewEnum.Artifact, "shenqi", GameFunction.Artifacts, GuideStepConst.CLICK_ARTIFACT_BTN),
        ForPanel(SubUIViewEnum.World, "world", GameFunction.World, GuideStepConst.CLICK_WORLD_MAP_BTN),
        new("gonghui", GameFunction.Guild, () => Go(JumpTarget.GuildView)) { HasEffects = true },
        ForPanel(SubUIViewEnum.Mall, "store", GameFunction.Mall),
        ForPanel(SubUIViewEnum.DevilGrowth, "devil", GameFunction.DevilGrowth),
        new("compound", GameFunction.MergeBoard, board.Summons.OnClickCompound, GuideStepConst.CLICK_CALL_BTN) { HasEffects = true },
    ];

    /// <summary>
    /// Setting Panel puts the button under the pause that Press checks for panels. The panel opens
    /// asynchronously and the click doesn't wait for it.
    /// </summary>
    private ScreenButton ForPanel(SubUIViewEnum kind, string key, int function, string? guideStep = null) =>
        new(key, function, () => HandleSubUIView(kind).Forget(), guideStep) { HasEffects = true, Panel = kind };

    /// <summary>
    /// Has the shape of an Action, so entries can name it without a lambda.
    /// </summary>
    private static void Open<T>() where T : UIView => HotFixMode.UI.Open<T>();
}
