using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>
/// A list of artifacts in the panel, in groups by the battle position that they strengthen. Each row can be locked and has the one button that fits:
/// strengthen, wear or repair. While artifacts are chosen to be taken apart, rows have a box to tick instead.
/// </summary>
public abstract class ArtifactChildViewBase : SubUIView
{
    private const float RoomBelow = 30;

    private static readonly string[] Buttons = ["stren", "strenlock", "repair", "equip", "equiplock"];

    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();

    /// <summary>The shown artifacts by their position; 0 for those that help everybody.</summary>
    private List<ArtifactData>[] dataDic = [];

    private ExpandCircularScrollView scrollView = null!;
    private bool isHandleDecompose;

    /// <summary>The artifacts that were chosen to be taken apart, in the order of the choice.</summary>
    public List<ArtifactData> decomposeList { get; } = [];

    /// <summary>Ends the choice when something else comes between.</summary>
    public Action? Leave { get; set; }

    /// <summary>Hears of each artifact that was chosen.</summary>
    public Action<bool>? Chosen { get; set; }

    /// <summary>The mark that a guide points at; only the stored artifacts have one.</summary>
    public SceneObject? FirstWear { get; set; }

    protected ArtifactModel artifactModel { get; } = HotFixMode.GameModel.GetModel<ArtifactModel>();

    public override void OnEnter(params object?[] param)
    {
        base.OnEnter();
        scrollView = Find<ExpandCircularScrollView>("Scroll View");
        scrollView.Init(ShowArtifactList);
        ShowList();
    }

    public override void OnRefresh(params object?[] param)
    {
        base.OnRefresh();
        ShowList();
    }

    /// <summary>Begins or ends the choice of artifacts to take apart. Nothing is chosen at first.</summary>
    public void HandleDecompose(bool isDecompose)
    {
        if (isHandleDecompose == isDecompose)
            return;
        isHandleDecompose = isDecompose;
        decomposeList.Clear();
        ShowList();
    }

    /// <summary>Shows the artifacts as they are now.</summary>
    public void ShowList()
    {
        var shown = GetList().FindAll(artifact => !isHandleDecompose || artifact.item.islock == 0);
        decomposeList.RemoveAll(artifact => !shown.Contains(artifact));
        dataDic = [.. Enumerable.Range(0, ArtifactGroup.Count).Select(position => shown.FindAll(artifact => artifact.config.position == position))];
        scrollView.ShowList(string.Join('|', dataDic.Select(static group => group.Count)), Expansion: true, RoomBelow);
        Show("nothing", shown.Count == 0);
        PointAtFirst();
    }

    /// <summary>The artifacts of this list.</summary>
    protected abstract List<ArtifactData> GetList();

    /// <summary>What the window of one artifact offers: 0 for worn ones, 1 for stored ones, 2 for broken ones.</summary>
    protected abstract int GetHandleType();

    /// <summary>Lays the mark that a guide points at over the first artifact that can be worn.</summary>
    private void PointAtFirst()
    {
        if (FirstWear is not { } mark)
            return;
        var button = scrollView.GetAllExpandCell()
            .Select(static cell => EXTool.GetReferceKey(cell, "btns")?.Find("equip"))
            .FirstOrDefault(static button => button is { ActiveSelf: true });
        mark.SetActive(button is not null);
        if (button is null)
            return;
        mark.Transform.SetSize(button.Transform.Width, button.Transform.Height);
        mark.Transform.Position = button.Transform.Position;
    }

    private void ShowArtifactList(SceneObject cell, SceneObject? expandCell, bool isExpand)
    {
        int group = int.Parse(cell.Name, CultureInfo.InvariantCulture);
        if (expandCell is null)
        {
            ArtifactGroup.Show(cell, group, isExpand, dataDic[group].Count == 0);
            OnClick(cell, () => scrollView.OnClickExpand(cell));
            return;
        }
        ShowArtifact(expandCell, dataDic[group][ArtifactGroup.GetPlace(expandCell)]);
    }

    private void ShowArtifact(SceneObject cell, ArtifactData artifact)
    {
        EXTool.ShowArtifactItem(cell, artifact, 2);
        OnClick(cell, () => OnClickExpandCell(artifact));
        KeepStillForGuide(cell);

        var btns = EXTool.GetReferceKey(cell, "btns")!;
        btns.SetActive(!isHandleDecompose);
        string shown = ChooseButton(artifact);
        foreach (string name in Buttons)
        {
            if (btns.Find(name) is not { } button)
                continue;
            button.SetActive(name == shown);
            OnClick(button, () => OnClickBtns(name, artifact));
            KeepStillForGuide(button);
        }
        EXTool.SetText(btns.Find("stren"), "num", artifact.strenRate);

        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "ItemLockState"), !isHandleDecompose);
        ArtifactLock.Show(cell, artifact);

        var select = EXTool.GetReferceKey(cell, "decomselect");
        EXTool.TrySetActive(select, isHandleDecompose);
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "select"), decomposeList.Contains(artifact));
        OnClick(select, () => OnClickDecomposeSelect(cell, artifact));
    }

    /// <summary>While a guide points at a row, the list must not be pulled away.</summary>
    private static void KeepStillForGuide(SceneObject widget)
    {
        var listener = UIEventListener.Get(widget, ClickSound);
        listener.onDragStart = (_, _) => listener.isDragEnable = !GuideManager.CheckGuidePlaying();
    }

    private string ChooseButton(ArtifactData artifact)
    {
        if (artifact.item.IsBroken == 1)
            return "repair";
        if (artifact.item.IsUsing == 1)
            return artifact.isStrongest ? "strenlock" : "stren";
        return playerModel.playerLevel < artifact.config.level ? "equiplock" : "equip";
    }

    private void OnClickBtns(string button, ArtifactData artifact)
    {
        switch (button)
        {
            case "stren":
                HotFixMode.UI.Open<ArtifactStrenView>(artifact);
                break;
            case "strenlock":
                EXTool.TextTips("Artifact_Desc45");
                break;
            case "equip":
                artifactModel.Wear(artifact);
                break;
            case "equiplock":
                EXTool.TextTips("Artifact_Desc44");
                break;
            case "repair":
                HotFixMode.UI.Open<ArtifactRepairPopupView>(artifact, true);
                break;
        }
    }

    private void OnClickExpandCell(ArtifactData artifact)
    {
        GuideManager.SendGuideStepEvent(GuideStepConst.CLICK_ARTIFACT_DETAIL);
        HotFixMode.UI.Open<ArtifactHandleView>(artifact, GetHandleType());
        if (isHandleDecompose)
            Leave?.Invoke();
    }

    private void OnClickDecomposeSelect(SceneObject cell, ArtifactData artifact)
    {
        bool isChosen = !decomposeList.Remove(artifact);
        if (isChosen)
            decomposeList.Add(artifact);
        Chosen?.Invoke(isChosen);
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "select"), isChosen);
    }
}
