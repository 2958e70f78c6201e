/*
 * Runs the artifact panel: OnEnter builds the tabs, CreatePage makes the page behind a tab, and
 * that page reports back through the callbacks set there. Requests go to ArtifactModel, whose news
 * reach HandleEventNotify, which redraws the counter and the open page. The state of taking apart
 * lies partly in the widgets that SetDecomposeState switches and partly in the open page's
 * decomposeList. Page reads the tab group, so OnEnter must create that before anything else
 * touches a page.
 */
using System.Globalization;

namespace HotFix.Kestrav;

using static JumpFunction;
using static UINotifyEventArg;

/// <summary>
/// The artifact panel of the bottom bar: what is worn, what lies in store and what is broken, each in a list of its own. In the mode of taking
/// apart, the list only offers what isn't locked, and a tick chooses.
/// </summary>
public sealed class ArtifactView : SlidingPanel
{
    /// <summary>
    /// These numbers are places in OnEnter's button array and also the names of the scene objects
    /// that CreatePage looks up, so all three must keep the same order.
    /// </summary>
    private const int Worn = 0;
    private const int Stored = 1;
    private const int Broken = 2;

    private readonly ArtifactModel artifactModel = HotFixMode.GameModel.GetModel<ArtifactModel>();
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();

    private TabGroup tabs = null!;

    private ArtifactChildViewBase? Page => tabs.Page as ArtifactChildViewBase;

    public override void OnEnter(params object?[] param)
    {
        base.OnEnter();
        string[] buttons = ["EquipDepotBtn", "SaveDepotBtn", "RecycleDepotBtn"];
        tabs = new TabGroup(this, [.. buttons.Select(button => Find(button)!)], CreatePage) { Clicked = OnClickTopButton };
        OnClick(EXTool.GetReferceKey(Find("ArtifactPos"), "add"), OnClickArtifactPosAddBtn);
        OnClick("PreviewBtn", static () => HotFixMode.UI.Open<ArtifactOneKeyPreview>());
        OnClick("DecomposeBtn", () => SetDecomposeState(true));
        OnClick(EXTool.GetReferceKey(Find("Decompose"), "confirmbtn"), OnClickDecomposeConfirmBtn);
        OnClick(EXTool.GetReferceKey(Find("Decompose"), "cancelbtn"), () => SetDecomposeState(false));
        ArtifactCoins.Show(this, Find("top"));
        ShowArtifactPos();
        OnClickTopButton(Worn);
        StartGuide();
    }

    public override void OnRefresh(params object?[] param)
    {
        base.OnRefresh();
        ShowArtifactPos();
        SetDecomposeState(false);
        StartGuide();
    }

    /// <summary>
    /// A target that isn't the store or the broken ones opens the worn artifacts.
    /// </summary>
    public override void ShowPlace(JumpTarget place) => OnClickTopButton(place switch
    {
        JumpTarget.ArtifactSaveDepotView => Stored,
        JumpTarget.ArtifactRecycleDepotView => Broken,
        _ => Worn,
    });

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            // The mode of taking apart isn't ended here, so a lock that is answered while the
            // player chooses only redraws the list.
            case UINotifyEvent.ArtifactStren or UINotifyEvent.ArtifactUse or UINotifyEvent.ArtifactUnUse or UINotifyEvent.ArtifactLock
                or UINotifyEvent.ArtifactRepair or UINotifyEvent.ArtifactNotify or UINotifyEvent.PlayerLevelChangeNotify:
                ShowArtifactPos();
                Page?.ShowList();
                break;
            case UINotifyEvent.ArtifactDecompose:
                ShowArtifactPos();
                SetDecomposeState(false);
                Page?.ShowList();
                break;
            // The model has already counted the purchase, and a new place moves no artifact, so
            // the counter is enough.
            case UINotifyEvent.ArtifactPosBuy:
                ShowArtifactPos();
                break;
        }
    }

    /// <summary>Opens the worn artifacts (0), the stored ones (1) or the broken ones (2).</summary>
    public void OnClickTopButton(int index)
    {
        // Who presses the open tab keeps what he has ticked.
        if (index != tabs.Selected)
            SetDecomposeState(false);
        // Comes after the reset above, which has to reach the page being left while Page still
        // points to it.
        tabs.Select(index);
        if (index == Worn)
            GuideManager.SendGuideStepEvent(GuideStepConst.CLICK_ARTIFACT_EQUIPPOT);
        else if (index == Stored)
            GuideManager.SendGuideStepEvent(GuideStepConst.CLICK_ARTIFACT_SAVEDEPOT);
    }

    private SubUIView CreatePage(int index)
    {
        ArtifactChildViewBase page = index switch
        {
            Worn => new ArtifactEquipDepotView(),
            Stored => new ArtifactSaveDepotView(),
            _ => new ArtifactRecycleDepotView(),
        };
        page.sceneObject = Find(index.ToString(CultureInfo.InvariantCulture))!;
        page.FirstWear = index == Stored ? Find("firstWear") : null;
        page.Leave = () => SetDecomposeState(false);
        // Each change of the ticks recolours the confirm button, but the bin moves only when
        // isMore is true.
        page.Chosen = isMore =>
        {
            ShowConfirm();
            if (isMore)
                ChewOnce();
        };
        return page;
    }

    /// <summary>Who has nothing to wear yet is shown the way another time.</summary>
    private void StartGuide()
    {
        if (artifactModel.saveList.Exists(artifact => playerModel.playerLevel >= artifact.config.level))
            GuideManager.SendTirggerEvent(GuideTriggerConst.OPEN_ARICRAFT);
    }

    /// <summary>Says how many can be worn. The plus goes with the last place that is for sale.</summary>
    private void ShowArtifactPos()
    {
        var places = Find("ArtifactPos");
        EXTool.SetText(places, "num", FormattableString.Invariant($"{artifactModel.artifactPosCurNumber}/{artifactModel.artifactPosMaxNumber}"));
        EXTool.TrySetActive(EXTool.GetReferceKey(places, "add"), FindNextPlace() is not null);
    }

    private TimesPriceConfig? FindNextPlace()
    {
        // With 2 places bought, this looks for the row whose times is 3; before a login answer it
        // looks for 1. When there is no such row the result is null, which hides the plus and
        // makes a click on it do nothing.
        int times = (playerModel.serverRoleLoginAck?.equipbuytimes ?? 0) + 1;
        return playerModel.timesPriceList.Find(row => row.ID == RisingPrice.ArtifactPlace && row.times == times);
    }

    private void OnClickArtifactPosAddBtn()
    {
        if (FindNextPlace() is not { } price)
            return;
        // OpenGetWayView is asked inside the callback, not when the question opens, and the
        // request is sent only if it returns false.
        HotFixMode.UI.Ask(EXTool.Format("Artifact_Desc1", price.object_num), () =>
        {
            if (!EXTool.OpenGetWayView(price.object_id, price.object_num))
                artifactModel.SendArtifactPosBuy(new Msg_EquipPosBuyReq());
        });
    }

    private void SetDecomposeState(bool isDecompose)
    {
        foreach (string tool in new[] { "ArtifactPos", "PreviewBtn", "DecomposeBtn" })
            Show(tool, !isDecompose);
        Show("Decompose", isDecompose);
        // The page goes first, because ShowConfirm reads the decomposeList that this call may
        // change.
        Page?.HandleDecompose(isDecompose);
        ShowConfirm();
    }

    private void ShowConfirm() => ButtonFace.Show(EXTool.GetReferceKey(Find("Decompose"), "confirmbtn"), "red", Page is { decomposeList.Count: > 0 });

    private void OnClickDecomposeConfirmBtn()
    {
        if (Page is { decomposeList: { Count: > 0 } chosen })
        {
            // The popup gets a copy, so later ticks on the page don't alter what it was opened
            // with. The mode stays on until the news of the taking apart, a cancel or another tab
            // ends it.
            HotFixMode.UI.Open<ArtifactDecomPopupView>(new List<ArtifactData>(chosen));
            return;
        }
        EXTool.TextTips("Artifact_Desc16");
        SetDecomposeState(false);
    }

    /// <summary>The bin looks forward to what is chosen for it.</summary>
    private void ChewOnce()
    {
        if (EXTool.GetReferceKey(Find("Decompose"), "bin") is not { } bin)
            return;
        // A quick second tick would otherwise start from a half-squashed bin, so the running
        // movement is stopped and the scale set back to 1 first.
        GameEngine.Current.Tweens.Stop(bin);
        bin.Transform.LocalScale = System.Numerics.Vector3.One;
        bin.Sequence().Append(bin.Transform.ScaleTo(new System.Numerics.Vector3(1.12f, 0.8f, 1), 0.08f)).Append(bin.Transform.ScaleTo(1, 0.16f));
    }
}
