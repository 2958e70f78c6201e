/*
 * Opens, switches and closes the panels over the board, making each one from its template when it
 * is first needed. A bottom button goes through HandleSubUIView, a navigation target through
 * FindPanel and PushTargetSubUI, and both end in LoadSubUIView when the panel isn't there yet.
 * Finished panels stay in SubUIViewDic, so closing one keeps it for the next time, until
 * DestroyPanels empties the dictionary. The field currentSubView records what the buttons want
 * open, and it may change while a template is still loading.
 */
namespace HotFix.Kestrav;

using static JumpFunction;
using static UINotifyEventArg;

/// <summary>The five panels of the bottom bar, which lie over the board.</summary>
public sealed partial class MainView
{
    private static readonly Dictionary<SubUIViewEnum, (string Template, Func<SubUIView> Create)> Panels = new()
    {
        [SubUIViewEnum.DevilGrowth] = ("Devil/DevilGrowthView", static () => new DevilGrowthView()),
        [SubUIViewEnum.Contract] = ("Contract/ContractView", static () => new ContractView()),
        [SubUIViewEnum.Artifact] = ("Artifact/ArtifactView", static () => new ArtifactView()),
        [SubUIViewEnum.Mall] = ("Mall/MallView", static () => new MallView()),
        [SubUIViewEnum.World] = ("World/WorldView", static () => new WorldView()),
    };

    /// <summary>
    /// An entry appears only after its template has loaded, so a missing key means either never
    /// asked for or still on the way.
    /// </summary>
    private readonly Dictionary<SubUIViewEnum, SubUIView> SubUIViewDic = [];
    /// <summary>
    /// Holds loads that are still running, not finished panels.
    /// </summary>
    private readonly Dictionary<SubUIViewEnum, Task<SubUIView?>> panelLoads = [];
    private readonly ClickPause subuiButtonPause = new(0.5);

    /// <summary>The panel that a bottom button opened last.</summary>
    private SubUIViewEnum currentSubView = SubUIViewEnum.None;

    public override bool IsHome => GameEngine.Current.DrawList.IsWithinReach(Find("skrinkClick")!);

    /// <summary>One of the high panels lies over the fight, or a new devil is being presented.</summary>
    public bool IsSkyCovered => board.Panel.IsOpen || IsPanelOpen(SubUIViewEnum.Mall) || IsPanelOpen(SubUIViewEnum.World);

    /// <summary>
    /// The numbers matter: MakePanel hangs each panel under the child of SubWin named after its
    /// number, from 0 for DevilGrowth to 4 for World. Reordering the members would move panels to
    /// other parents.
    /// </summary>
    public enum SubUIViewEnum
    {
        None = -1, DevilGrowth, Contract, Artifact, Mall, World, Count,
    }

    /// <summary>
    /// False for a panel that was never made; existence is tested before the object is asked
    /// whether it is active.
    /// </summary>
    private bool IsPanelOpen(SubUIViewEnum kind) =>
        SubUIViewDic.GetValueOrDefault(kind)?.sceneObject is { } panel && panel.Exists() && panel.ActiveInHierarchy;

    /// <summary>Opens a panel in place of the one that is open, or closes it when it is that one.</summary>
    private async Task HandleSubUIView(SubUIViewEnum kind)
    {
        foreach (var (other, open) in SubUIViewDic)
            if (other != kind)
                open.MoveEffectClose();
        // Set before the load is awaited, so that a later press can be noticed. Press Mall, then
        // World while Mall loads: the field says World when Mall arrives, and Mall is sent off
        // instead of rising.
        currentSubView = currentSubView == kind ? SubUIViewEnum.None : kind;
        // A panel that exists gets the same call for opening and for closing.
        if (SubUIViewDic.TryGetValue(kind, out var known))
            known.OnRepeat();
        else if (await LoadSubUIView(kind) is not { } panel)
            return;
        else if (currentSubView == kind)
            panel.MoveEffectUp();
        else
            // Another button was pressed while it loaded.
            panel.OnExit();
        HotFixMode.UI.RemoveUI<CurrencyShowView>(isDestroy: true);
    }

    /// <summary>Makes a panel that is needed for the first time. Whoever asks meanwhile waits for the same one.</summary>
    private async Task<SubUIView?> LoadSubUIView(SubUIViewEnum kind)
    {
        // Only running loads are looked up here. Callers check SubUIViewDic first, as asking for a
        // finished panel would make a second one.
        if (panelLoads.TryGetValue(kind, out var running))
            return await running;
        var load = MakePanel(kind);
        panelLoads[kind] = load;
        try
        {
            return await load;
        }
        finally
        {
            // Runs after a failure as well, so the next request starts a new load instead of
            // getting the failed one again.
            panelLoads.Remove(kind);
        }
    }

    private async Task<SubUIView?> MakePanel(SubUIViewEnum kind)
    {
        var (path, create) = Panels[kind];
        // "Mall/MallView" splits into the folder Mall for the bundle and the name MallView for the
        // template.
        string bundle = "Assets/Game/Bundle/Template/UI/View/" + Path.GetDirectoryName(path);
        var template = await HotFixMode.Resource.LoadAsset<SceneObject>(bundle, Path.GetFileName(path) + TemplateFormat.Extension);
        // The screen may have been destroyed during the load; nothing is registered yet, so
        // leaving here needs no tidying.
        if (template is null || !sceneObject.Exists())
            return null;
        var view = create();
        view.sceneObject = template.Clone(Find("SubWin")!.Find(FormattableString.Invariant($"{(int)kind}")));
        // Entered before OnEnter, so that a status event raised in there can already be matched to
        // its kind.
        SubUIViewDic[kind] = view;
        subUiView.Add(view);
        view.OnEnter();
        // A new mall starts at its diamond page; PushTargetSubUI may move it on afterwards.
        if (kind == SubUIViewEnum.Mall)
            view.ShowPlace(JumpTarget.DiamondMallView);
        return view;
    }

    /// <summary>Where a place of the navigation lies.</summary>
    private static SubUIViewEnum FindPanel(JumpTarget place) => place switch
    {
        JumpTarget.DevilDecomView or JumpTarget.DevilGrowthView or JumpTarget.DevilSoulUpgradeView => SubUIViewEnum.DevilGrowth,
        JumpTarget.ContractMagicView or JumpTarget.ContractDiamondView or JumpTarget.ContractShopView => SubUIViewEnum.Contract,
        JumpTarget.ArtifactEquipDepotView or JumpTarget.ArtifactSaveDepotView or JumpTarget.ArtifactRecycleDepotView => SubUIViewEnum.Artifact,
        JumpTarget.WorldView => SubUIViewEnum.World,
        JumpTarget.DiamondMallView or JumpTarget.GiftMallView or JumpTarget.ExchangeMallView or JumpTarget.HaloView => SubUIViewEnum.Mall,
        >= JumpTarget.DiamondMallPropsView and <= JumpTarget.ExchangeMallDevilView => SubUIViewEnum.Mall,
        _ => SubUIViewEnum.None,
    };

    private async Task PushTargetSubUI(JumpTarget place)
    {
        var kind = FindPanel(place);
        // Places that belong to no panel are passed over without a word.
        if (kind == SubUIViewEnum.None)
            return;
        // Null when the load came to nothing, and then both calls below are skipped.
        var panel = SubUIViewDic.GetValueOrDefault(kind) ?? await LoadSubUIView(kind);
        panel?.OnRefresh();
        panel?.ShowPlace(place);
    }

    private void HandlePanelNotify(UINotifyEventArg news)
    {
        switch (news.notifyEvnet)
        {
            case UINotifyEvent.SubUIViewStatu when ViewNews.SubUIViewStatu.TryRead(news, out var change):
                // The event carries the view, not its kind, so the dictionary is searched for it.
                // First throws when no button has that kind, so each panel needs a button.
                foreach (var (kind, view) in SubUIViewDic)
                    if (view == change.Panel)
                        EXTool.TrySetActive(EXTool.GetReferceKey(Find(buttons.First(button => button.Panel == kind).Key), "select"), change.IsShown);
                break;
            case UINotifyEvent.CloseAllSubUI:
                CloseAllSubUI();
                break;
            case UINotifyEvent.PushTargetSubUI when ViewNews.PushTargetSubUI.TryRead(news, out var place):
                PushTargetSubUI(place).Forget();
                break;
        }
    }

    /// <summary>Folds the open menu, or closes the open page as its button in the bottom bar would; false when there is neither.</summary>
    public bool LeavePanel()
    {
        // One call does one thing: with both menu and panel open, the first folds the menu and the
        // second closes the panel.
        if (shrinkOpenStatu)
        {
            FoldMenu();
            return true;
        }
        if (SubUIViewDic.Values.FirstOrDefault(static panel => panel.sceneObject.ActiveSelf) is not { } open)
            return false;
        // Without this reset the next press on the same button would count as closing.
        currentSubView = SubUIViewEnum.None;
        open.MoveEffectClose();
        return true;
    }

    private void CloseAllSubUI()
    {
        foreach (var panel in SubUIViewDic.Values)
            panel.OnExit();
    }

    private void UpdatePanels()
    {
        // Walks over a copy, because a panel added to the dictionary during an update would break
        // the enumeration.
        foreach (var panel in SubUIViewDic.Values.ToArray())
            (panel as IUpdate)?.OnUpdate();
    }

    private void DestroyPanels()
    {
        foreach (var panel in SubUIViewDic.Values)
            panel.OnDestroy();
        SubUIViewDic.Clear();
    }
}
