/*
 * Lists names with actions that open a window each, for PlayedGame to run one by one and close
 * again. Helpers build most entries: by view type, by view type with a devil, or by jump target.
 * The rest need arguments of their own and are written out.
 */
namespace Bench;

/// <summary>The windows that a player opens from the main screen.</summary>
internal static class Windows
{
    /// <summary>
    /// Built once, on first use. The actions look up the UI when they run, not when the list is
    /// made, but they need a game that has reached the main screen.
    /// </summary>
    public static IReadOnlyList<(string Name, Action Open)> All { get; } =
    [
        Of<YokeView>(), Of<RebornView>(), Of<CurrencyShowView>(), Of<ProbabilityView>(), Of<ArtifactOneKeyPreview>(), Of<HandbookView>(), Of<PreviewView>(),
        Of<TaskView>(), Of<NoviceTaskView>(), Of<NoviceTaskDevilView>(), Of<InviteView>(), Of<SigninView>(), Of<TurntableView>(), Of<ActivitiesView>(),
        Of<InboxView>(), Of<FirstPayView>(), Of<ConversionCodeView>(), Of<PersonalInformationView>(), Of<LevelRankRewardView>(), Of<ChangeNameView>(),
        Of<MainSetView>(), Of<LanguageSelectView>(), Of<BindingAccountView>(),
        OfDevil<DevilDetailBaseView>(), OfDevil<DevilAwakeView>(), OfDevil<DevilHetiView>(), OfDevil<DevilSkillUpgradView>(), OfDevil<DevilInheritView>(),
        OfDevil<HetiInfoPopupView>(), OfDevil<HandbookDevilDetailView>(false),
        ("GetWayView", static () => HotFixMode.UI.Open<GetWayView>(4, 1.5e15, true)),
        ("RewardPopView", static () => HotFix.Kestrav.EXTool.PopRewardView([new ItemData { ItemID = 4, ItemNum = 88 }, new ItemData { ItemID = 1, ItemNum = 888 }])),
        ("question", static () => HotFixMode.UI.Ask("Launcher_19", static () => { })),
        Panel(JumpFunction.JumpTarget.DevilGrowthView), Panel(JumpFunction.JumpTarget.DevilDecomView), Panel(JumpFunction.JumpTarget.ContractMagicView),
        Panel(JumpFunction.JumpTarget.ArtifactEquipDepotView), Panel(JumpFunction.JumpTarget.ArtifactSaveDepotView),
        Panel(JumpFunction.JumpTarget.DiamondMallView), Panel(JumpFunction.JumpTarget.ExchangeMallView),
    ];

    private static (string, Action) Of<T>() where T : UIView => (typeof(T).Name, static () => HotFixMode.UI.Open<T>());

    /// <summary>
    /// Passes the second devil in the list, read at the moment of opening, so the role needs at
    /// least two. Further arguments follow it: with false, the view is opened with the devil and
    /// false.
    /// </summary>
    private static (string, Action) OfDevil<T>(params object[] more) where T : UIView =>
        (typeof(T).Name, () => HotFixMode.UI.Open<T>([HotFixMode.GameModel.GetModel<DevilModel>().devilList[1], .. more]));

    /// <summary>
    /// Returns before the jump is finished, so the panel may appear in a later frame; the caller
    /// has to let some time pass before it measures or closes.
    /// </summary>
    private static (string, Action) Panel(JumpFunction.JumpTarget target) => (target.ToString(), () => JumpFunction.ToTarget(target, 0).Forget());
}
