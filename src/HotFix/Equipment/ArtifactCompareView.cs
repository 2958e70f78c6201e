/*
 * Sets a stored artifact beside the worn one of the same kind and lets the player swap them.
 * OnEnter looks up the worn piece once and keeps it; the button then sends the requests but
 * changes nothing on the screen. The window redraws or closes only when news arrives in
 * HandleEventNotify.
 */
namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>Asks which of two artifacts shall be worn in one place: the worn one stands left, the new one right. Parameter: the new one.</summary>
[UIView("Artifact")]
public sealed class ArtifactCompareView : UIView
{
    private readonly ArtifactModel artifactModel = HotFixMode.GameModel.GetModel<ArtifactModel>();
    private ArtifactData handleArtiData = null!;
    private ArtifactData? equipArtiData;

    public ArtifactCompareView(SceneObject sceneObject) : base(sceneObject) => OnClick("comparebtn", OnClickCompare);

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        handleArtiData = (ArtifactData)parameters[0]!;
        // Matches by installID, which ignores quality, because only one piece of a kind can be
        // worn. With no match this is null: the left panel is hidden and the button only asks to
        // wear the new piece.
        equipArtiData = artifactModel.equipList.Find(artifact => artifact.installID == handleArtiData.installID);
        ArtifactCoins.Show(this, Find("top"));
        ShowArtifacts();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            // This guarded case must stay above the plain one: while the new piece is still in
            // saveList the choice is open, so the window stays.
            case UINotifyEvent.ArtifactNotify when artifactModel.saveList.Contains(handleArtiData):
                ShowArtifacts();
                break;
            // A broken line has swallowed the answer.
            case UINotifyEvent.ArtifactNotify:
                OnClickClose(sceneObject);
                break;
            // Taking the old one off is only half of it: the new one may still be refused.
            case UINotifyEvent.ArtifactUse when ViewNews.ArtifactUse.TryRead(news, out var answer) && answer.guid == handleArtiData.Guid:
                EXTool.TextTips("Artifact_Desc46");
                OnClickClose(sceneObject);
                break;
        }
    }

    private void ShowArtifacts()
    {
        ShowArtiData(Find("handledata")!, handleArtiData);
        Show("equipdata", equipArtiData is not null);
        if (equipArtiData is not null)
            ShowArtiData(Find("equipdata")!, equipArtiData);
    }

    private static void ShowArtiData(SceneObject panel, ArtifactData artifact)
    {
        EXTool.ShowArtifactItem(EXTool.GetReferceKey(panel, "Cell"), artifact, 1);
        // Read once, because each read of Lines asks the model again; the rows and their count
        // then come from the same list.
        var lines = artifact.Lines;
        var list = EXTool.GetReferceKey<UICircularScrollView>(panel, "Scroll View")!;
        list.Init((cell, index) => EXTool.SetText(cell, "text", lines[index].PlainText));
        list.ShowList(lines.Count);
        var wash = EXTool.GetReferceKey(panel, "washbtn");
        EXTool.TrySetActive(wash, lines.Count > 0);
        OnClick(wash, () => HotFixMode.UI.Open<ArtifactWashView>(artifact));
    }

    private void OnClickCompare()
    {
        if (artifactModel.IsWorking)
            return;
        // IsUsing is read at the press, since equipArtiData dates from OnEnter and may have been
        // taken off meanwhile. The old piece must go first to make its place free.
        if (equipArtiData is { item.IsUsing: 1 })
            artifactModel.SendArtifactUnUse(new Msg_EquipUnUseReq { guid = equipArtiData.Guid });
        artifactModel.SendArtifactUse(new Msg_EquipUseReq { guid = handleArtiData.Guid });
    }
}
