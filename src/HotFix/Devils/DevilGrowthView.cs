/*
 * Keeps the list of devils, its tabs and its prices in step with what the player owns. Begin
 * selects the gold tab, then UpdateMainView sorts the devils and gives their number to the
 * circular list, which calls InitScrollViewItem to fill a cell. A cell keeps its row object and is
 * redrawn for whichever devil it shows next. News arrives in HandleEventNotify and redraws one
 * row, the list as it stands, or the list sorted anew. OnEnter has to run first, since it sets the
 * tabs, the list and the place chooser that the other methods use.
 */
namespace HotFix.Kestrav;

using static BattleEventArg;
using static UINotifyEventArg;

/// <summary>
/// The panel in which devils are raised: by gold until the next rebirth, by souls for good. Whoever fights stands first. The row of a
/// devil is a <see cref="DevilGrowthItem"/>.
/// </summary>
public sealed partial class DevilGrowthView : SlidingPanel, IUpdate
{
    private readonly DevilModel devilModel = HotFixMode.GameModel.GetModel<DevilModel>();
    private readonly CompoundModel compoundModel = HotFixMode.GameModel.GetModel<CompoundModel>();

    /// <summary>One for each cell of the list, whomever it shows.</summary>
    private readonly Dictionary<SceneObject, DevilGrowthItem> devilGrowthItemList = [];

    private TabGroup tabs = null!;
    private UICircularScrollView circularScrollView = null!;
    private PlaceChooser places = null!;
    /// <summary>
    /// Null until the decomposition is first opened, then kept and refreshed for later visits.
    /// </summary>
    private DevilDecomView? devilDecomView;
    /// <summary>
    /// True while the template loads, so that a second click doesn't create a second panel.
    /// </summary>
    private bool isDecomLoading;
    private readonly Every autoUpRefreshTime = new(1);

    /// <summary>False from the end of a stage to the next one: nobody can take a position then.</summary>
    private bool isUpdateBattle = true;

    /// <summary>
    /// The numbers travel as the type of a raise request, and the type of the answer is cast back
    /// to this enum. They can't be changed here alone. The tabs count from 0 instead: tab 0 is Gold
    /// and tab 1 is Soul.
    /// </summary>
    public enum GrowthType
    {
        Gold = 1,
        Soul = 2,
    }

    /// <summary>The devils in the order in which they are shown.</summary>
    public List<DevilData> devilDataList { get; private set; } = [];

    /// <summary>
    /// Whatever is selected other than tab 1 counts as gold. The rows read this at each drawing and
    /// each press, so a new tab needs a redraw of the list.
    /// </summary>
    public GrowthType currentGrowthType => tabs.Selected == 1 ? GrowthType.Soul : GrowthType.Gold;

    public override void OnEnter(params object?[] param)
    {
        base.OnEnter();
        circularScrollView = Find<UICircularScrollView>("Scroll View");
        places = new PlaceChooser(sceneObject);
        OnClick("mask", () => places.Close());
        OnClick("AutoUpgradeBtn", OnClickAutoUpGrade);
        tabs = new TabGroup(this, [Find("GoldUpButton")!, Find("SoulUpButton")!]) { Clicked = OnClickTopSwitchGrowthBtn };
        OnClick("DevilDecomBtn", OnClickDecompose);
        // A change of either currency can make a button affordable or not, so the prices are drawn
        // again.
        OnMoney(ShowPrices, static coin => coin is CoinEnum.Gold or CoinEnum.Soul);
        // Removed in OnDestroy and not in OnExit, so isUpdateBattle goes on following the stages
        // after the panel has been left.
        HotFixMode.Event.AddListener<BattleEventArg>(BattleEventNotify);
        Begin();
    }

    /// <summary>
    /// Brings the panel back to its first state: the decomposition and the place chooser closed,
    /// the gold tab selected and the list sorted anew.
    /// </summary>
    public override void OnRefresh(params object?[] param)
    {
        base.OnRefresh();
        devilDecomView?.OnExit();
        places.Close();
        Begin();
    }

    public override void OnExit()
    {
        places.Close();
        base.OnExit();
    }

    public override void OnDestroy()
    {
        HotFixMode.Event.RemoveListener<BattleEventArg>(BattleEventNotify);
        base.OnDestroy();
    }

    public override void ShowPlace(JumpFunction.JumpTarget place)
    {
        // A target that is neither the decomposition nor the soul list leads to the gold list.
        if (place == JumpFunction.JumpTarget.DevilDecomView)
            OnClickDecompose();
        else
            OnClickTopSwitchGrowthBtn(place == JumpFunction.JumpTarget.DevilSoulUpgradeView ? 1 : 0);
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        // Other kinds of event are ignored, and so is news below whose content TryRead can't read.
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case UINotifyEvent.Succeed:
                if (places.Close())
                    EXTool.TextTips("Devil_Growth_Tip4");
                UpdateMainView();
                break;
            // FindRow gives null for a devil that no visible cell shows, and nothing is drawn
            // then; its cell is filled from the current data when the list reaches it.
            case UINotifyEvent.DevilUpgrad when ViewNews.DevilUpgrad.TryRead(news, out var answer):
                FindRow(answer.guid)?.ShowRise((GrowthType)answer.type);
                break;
            case UINotifyEvent.DevilLock when ViewNews.DevilLock.TryRead(news, out var answer):
                FindRow(answer.guid)?.UpdateLock();
                break;
            case UINotifyEvent.DevilRecycleSoul when ViewNews.DevilRecycleSoul.TryRead(news, out var answer):
                FindRow(answer.guid)?.UpdateUpGradeView(isUpgrade: false);
                break;
            case UINotifyEvent.DevilAwake when ViewNews.DevilAwake.TryRead(news, out var answer):
                FindRow(answer.guid)?.UpdateUpGradeView(isUpgrade: false);
                break;
            // Redraws the cells without sorting, so the devils keep their order even if a level
            // that counts in Sort has changed.
            case UINotifyEvent.DevilSkillUpgrad or UINotifyEvent.DevilItemUpdate or UINotifyEvent.OnReborn:
                circularScrollView.UpdateList();
                break;
            // Here devils may have come, gone or changed their rank, so the list is built again
            // from the model.
            case UINotifyEvent.DevilInherit or UINotifyEvent.DevilHetiResult or UINotifyEvent.DevilDestroy or UINotifyEvent.DecomposeDevilSuccess:
            case UINotifyEvent.UpdateHeroList or UINotifyEvent.SaveAdsRewaed:
                UpdateMainView();
                break;
            case UINotifyEvent.AutoUpgradTimeIsUp:
                ShowAutoUpgrade();
                break;
        }
    }

    public void OnUpdate()
    {
        // Rows don't check their large buttons while the panel is hidden, but they measure real
        // time, so the wait counts and overdue buttons leave at the next update.
        if (!sceneObject.ActiveSelf)
            return;
        foreach (var row in devilGrowthItemList.Values)
            row.OnUpdate();
        // While the helper is off the timer isn't even asked; whoever switches it off has to call
        // ShowAutoUpgrade for the last time.
        if (GlobalVariable.isAutoUpgradeDevil && autoUpRefreshTime.HasPassed())
            ShowAutoUpgrade();
    }

    /// <summary>Shows the list of gold levels (0) or soul levels.</summary>
    public void OnClickTopSwitchGrowthBtn(int index)
    {
        // Comes before the test below, so pressing the tab that is already selected still closes
        // the decomposition.
        devilDecomView?.OnExit();
        if (index == tabs.Selected)
            return;
        if (index != 0)
            GuideManager.SendGuideStepEvent(GuideStepConst.CLICK_SOUL_UPGRADE);
        // The tab has to be selected before the list is updated, since the rows take their levels
        // and prices from currentGrowthType.
        tabs.Select(index);
        circularScrollView.UpdateList();
    }

    /// <summary>Offers those whom nobody would miss to be taken apart.</summary>
    public void OnClickDecompose() => ShowDecomposition().Forget();

    /// <summary>Asks for a position for the chosen devil, unless the stage is over.</summary>
    internal void OnClickReplace(ulong guid, int position)
    {
        if (!isUpdateBattle)
        {
            EXTool.TextTips("MainView_BetweenStages");
            return;
        }
        // The main view may not be there; the request for the position goes out all the same.
        HotFixMode.UI.GetUIView<MainView>()?.SetBeginPos(guid);
        // Only sends. The chooser is closed and the list sorted when HandleEventNotify receives
        // Succeed.
        compoundModel.SendAddPos(guid, (uint)position, isDragBattleHero: false);
    }

    /// <summary>Those in battle by their positions, then the others, the best first.</summary>
    private static List<DevilData> Sort(IEnumerable<DevilData> devils) =>
    [
        .. devils.Where(static devil => devil.isFinialDevil)
            .OrderBy(static devil => devil.IsBattle() ? devil.pos : int.MaxValue)
            .ThenByDescending(static devil => devil.config.quality).ThenByDescending(static devil => devil.awakeLv)
            .ThenByDescending(static devil => devil.soulLv).ThenByDescending(static devil => devil.goldLv)
            .ThenByDescending(static devil => devil.fightvalue),
    ];

    private void Begin()
    {
        // Selected first, because the rows drawn by UpdateMainView ask which growth is on show.
        tabs.Select(0);
        ShowAutoUpgrade();
        UpdateMainView();
        GuideManager.SendTirggerEvent(GuideTriggerConst.OPEN_DEVIL_GROWTH);
        GuideManager.SendGuideStepEvent(GuideStepConst.OPEN_DEVIL_BTN);
    }

    private async Task ShowDecomposition()
    {
        // The first call loads the template and clones it; later calls refresh the panel that
        // exists.
        if (devilDecomView is null)
        {
            if (isDecomLoading)
                return;
            isDecomLoading = true;
            var template = await HotFixMode.Resource.LoadAsset<SceneObject>("Assets/Game/Bundle/Template/UI/View/Devil", "DevilDecomView.template");
            // Cleared before the result is checked, so after a load that gave null another click
            // can try again.
            isDecomLoading = false;
            // The panel may have been destroyed during the loading, and the clone would have no
            // place to go.
            if (template is null || !sceneObject.Exists())
                return;
            devilDecomView = new DevilDecomView { sceneObject = template.Clone(Find("DecomSubUI")!) };
            // The spare devils are gathered after the loading, so the offer fits the list as it is
            // by then.
            devilDecomView.OnEnter(Spare());
            return;
        }
        devilDecomView.OnRefresh(Spare());

        // Takes those without a position and without a lock. They come from devilDataList, so
        // devils that Sort leaves out are never offered.
        List<DevilData> Spare() => devilDataList.FindAll(static devil => devil.item is { pos: 0, islock: 0 });
    }

    private void UpdateMainView()
    {
        // A new sorted list. The rows find their devils in it by index, so it has to be replaced
        // before the circular list is told the count.
        devilDataList = Sort(devilModel.devilList);
        // Puts the large buttons away even where a cell keeps its devil, which UpdateUpGradeItems
        // alone would not do.
        foreach (var row in devilGrowthItemList.Values)
            row.Forget();
        circularScrollView.Init(InitScrollViewItem);
        circularScrollView.ShowList(devilDataList.Count, Expansion: true);
        Show("nobody", devilDataList.Count == 0);
        SetText("DevilText", FormattableString.Invariant($"{HotFixMode.Localization.Get("Devil_Growth_Number")}{devilDataList.Count}"));
    }

    private void InitScrollViewItem(SceneObject go, int index)
    {
        // Cells are reused while scrolling, so a row is created, and its clicks are registered,
        // once for each cell.
        if (!devilGrowthItemList.TryGetValue(go, out var row))
            devilGrowthItemList[go] = row = new DevilGrowthItem(this, go);
        row.UpdateUpGradeItems(devilDataList[index]);
    }

    /// <summary>The row that shows a devil now, or null.</summary>
    private DevilGrowthItem? FindRow(ulong guid) => devilGrowthItemList.Values.FirstOrDefault(row => row.IsShown && row.data.guid == guid);

    /// <summary>
    /// Only prices and locks of the buttons are drawn again; the rows skip themselves when hidden.
    /// </summary>
    private void ShowPrices()
    {
        foreach (var row in devilGrowthItemList.Values)
            row.UpdateAllUpGradeBtn();
    }

    private void ShowAutoUpgrade()
    {
        Show("UI_zidongshengji", GlobalVariable.isAutoUpgradeDevil);
        // The time can end a little below zero, as the model subtracts whole frames: 0.01 less a
        // frame of 0.02 gives -0.01, shown as 0. The cast drops fractions, so 59.9 shows as 59.
        SetText("AutoUpTime", EXTool.FormatTime((long)Math.Max(0, devilModel.upGradeLeftTime)));
    }

    private void OnClickAutoUpGrade()
    {
        // On the soul tab the helper can't be started, but one that is running can be stopped
        // there.
        if (!GlobalVariable.isAutoUpgradeDevil && currentGrowthType == GrowthType.Soul)
            EXTool.TextTips("Devil_Growth_OnlyGoldAuto");
        else if (devilModel.upGradeLeftTime <= 0)
            EXTool.TextTips("Devil_Growth_AutoUpTip1");
        else
            devilModel.SwitchAutoUpgrade();
        ShowAutoUpgrade();
    }

    private void BattleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not BattleEventArg news)
            return;
        // Victory and defeat both end the stage; events other than these and LevelLoadCompleted
        // leave the flag as it is.
        if (news.notifyEvnet is BattleNotifyEvent.Victory or BattleNotifyEvent.Lose)
            isUpdateBattle = false;
        else if (news.notifyEvnet == BattleNotifyEvent.LevelLoadCompleted)
            isUpdateBattle = true;
    }
}
