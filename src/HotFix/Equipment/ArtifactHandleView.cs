/*
 * Shows one artifact with the buttons that fit the list it was opened from. OnEnter stores the
 * artifact and handleType, which ShowCenter, ShowBottom and the click handlers read from then on.
 * A press sends a request, opens another window or shows a tip; HandleEventNotify later redraws
 * the window if the artifact still fits it, or closes it. From a worn piece the player can move to
 * another of its suit, which replaces artiData while handleType stays 0.
 */
namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>One artifact with all that can be done to it. Parameters: the artifact, and the list it was opened from (0 worn, 1 stored, 2 broken).</summary>
[UIView("Artifact")]
public sealed class ArtifactHandleView : ArtifactWindowView
{
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly SceneObject bottom;
    private ArtifactData artiData = null!;
    private int handleType;

    public ArtifactHandleView(SceneObject sceneObject) : base(sceneObject)
    {
        bottom = Find("bottom")!;
        // Every child is wired once by its name, hidden ones too, and ShowBottom later only
        // switches them on or off. A new button therefore needs its name both there and in
        // OnClickBottomBtns.
        foreach (var button in bottom.Children)
        {
            string name = button.Name;
            OnClick(button, () => OnClickBottomBtns(name));
        }
        // The field is read at the press, not here, where it is still unset; so the button follows
        // when OnClickSuitItem changes the artifact.
        OnClick("washbtn", () => HotFixMode.UI.Open<ArtifactWashView>(artiData));
    }

    /// <summary>Where the artifact lies as long as its buttons fit.</summary>
    private List<ArtifactData> OwnList => handleType switch
    {
        0 => artifactModel.equipList,
        1 => artifactModel.saveList,
        _ => artifactModel.recycleList,
    };

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        (artiData, handleType) = ((ArtifactData)parameters[0]!, (int)parameters[1]!);
        ArtifactCoins.Show(this, Find("top"));
        ShowCenter();
        ShowBottom();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case UINotifyEvent.ArtifactLock:
                ArtifactLock.Show(sceneObject, artiData);
                break;
            // Stays open only if the piece is whole and can be strengthened further. One that
            // broke or reached the last level falls through to the closing case below.
            case UINotifyEvent.ArtifactStrenResult when artiData is { isStrongest: false, item.IsBroken: 0 }:
                EXTool.ShowArtifactItem(topCell, artiData, 1);
                ShowBottom();
                break;
            // OwnList depends on handleType, so a piece that has moved, say from saveList to
            // equipList, fails this guard and the window closes instead of offering buttons that
            // no longer fit.
            case UINotifyEvent.ArtifactNotify when OwnList.Contains(artiData):
                ShowCenter();
                break;
            // Must come after the guarded cases, since it names ArtifactStrenResult and
            // ArtifactNotify again and takes what their guards turned away.
            case UINotifyEvent.ArtifactStrenResult or UINotifyEvent.ArtifactDecompose or UINotifyEvent.ArtifactRepair
                or UINotifyEvent.ArtifactUse or UINotifyEvent.ArtifactUnUse or UINotifyEvent.ArtifactNotify:
                OnClickClose(sceneObject);
                break;
        }
    }

    /// <summary>
    /// Looks among worn pieces only and gives null when none has exactly this EquipID, so another
    /// quality of the same kind does not count.
    /// </summary>
    protected override ArtifactData? FindPiece(int kind) => artifactModel.equipList.Find(artifact => artifact.EquipID == kind);

    protected override int CountEffects(ArtifactSuitConfig suit) => artifactModel.GetSuitExistSingleEquipNum(suit.ID);

    /// <summary>Whoever looks at a worn piece can turn to the others that are worn with it.</summary>
    protected override bool OnClickSuitItem(ArtifactData piece)
    {
        if (handleType != 0)
            return false;
        // Set before the calls below, because ShowBottom reads the field. handleType stays 0,
        // which fits only a worn piece, as FindPiece returns.
        artiData = piece;
        EXTool.ShowArtifactItem(topCell, piece, 1);
        ArtifactLock.Show(sceneObject, piece);
        ShowBottom();
        return true;
    }

    private void ShowCenter()
    {
        ShowArtifact(artiData);
        ArtifactLock.Show(sceneObject, artiData);
        Show("washbtn", artiData.Lines.Count > 0);
    }

    private void ShowBottom()
    {
        string stren = artiData.isStrongest ? "strenlockbtn" : "strenbtn";
        // An artifact of level 40 shows "equiplockbtn" to a player of level 39, which only gives a
        // tip, and "equipbtn" from level 40 on.
        string[] shown = handleType switch
        {
            0 => ["decombtn", stren, "removebtn"],
            1 => ["decombtn", stren, playerModel.playerLevel >= artiData.config.level ? "equipbtn" : "equiplockbtn"],
            _ => ["decombtn", "plaster", "repairbtn1", "repairbtn2"],
        };
        foreach (var button in bottom.Children)
            button.SetActive(shown.Contains(button.Name));
        // The chance and both repair prices are filled in whichever buttons are shown; hidden ones
        // simply carry them unseen.
        EXTool.SetText(bottom.Find("strenbtn"), "num", artiData.strenRate);
        ArtifactPrice.Show(bottom.Find("repairbtn1"), (int)CoinEnum.Diamond, artifactModel.ArtifactRepairCost(artiData, 0));
        ArtifactPrice.OfferRepair(bottom.Find("repairbtn2"), artiData, 1);
    }

    private void OnClickBottomBtns(string button)
    {
        switch (button)
        {
            case "equipbtn":
                artifactModel.Wear(artiData);
                break;
            case "equiplockbtn":
                EXTool.TextTips("Artifact_Desc44");
                break;
            case "strenlockbtn":
                EXTool.TextTips("Artifact_Desc45");
                break;
            case "removebtn":
                // Only asks; the window closes when the ArtifactUnUse news comes back.
                artifactModel.SendArtifactUnUse(new Msg_EquipUnUseReq { guid = artiData.Guid });
                break;
            case "strenbtn":
                HotFixMode.UI.Open<ArtifactStrenView>(artiData);
                break;
            case "decombtn":
                // The popup takes a list, so the single artifact is wrapped in one.
                HotFixMode.UI.Open<ArtifactDecomPopupView>(new List<ArtifactData> { artiData });
                break;
            case "repairbtn1":
                HotFixMode.UI.Open<ArtifactRepairPopupView>(artiData, false);
                break;
        }
    }
}
