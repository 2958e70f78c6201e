namespace HotFix.Kestrav;

/// <summary>An artifact of the album as it is found, and the other pieces of its suit. It is opened with the artifact.</summary>
[UIView("Handbook")]
public sealed class HandbookArtifactDetailView(SceneObject sceneObject) : ArtifactWindowView(sceneObject)
{
    private readonly HandbookModel handbookModel = HotFixMode.GameModel.GetModel<HandbookModel>();

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        if (parameters is [ArtifactData artifact, ..])
        {
            ShowArtifact(artifact);
            ShowCard(artifact);
        }
    }

    protected override ArtifactData? FindPiece(int kind) => artifactModel.MakeNew(kind);

    protected override int CountEffects(ArtifactSuitConfig suit) => suit.Pieces.Length;

    protected override bool IsDark(ArtifactData piece) => !handbookModel.shenqi.Contains(piece.installID);

    protected override bool OnClickSuitItem(ArtifactData piece)
    {
        EXTool.ShowArtifactItem(topCell, piece, 1);
        ShowCard(piece);
        return true;
    }

    /// <summary>Here it counts whether an artifact was ever found, and not who may wear it.</summary>
    private void ShowCard(ArtifactData artifact)
    {
        EXTool.SetChildText(EXTool.GetReferceKey(topCell, "title"), "1", EXTool.HandbookArtifactQualityText(artifact.config.quality, artifact.config.suit != 0));
        var item = EXTool.GetReferceKey(topCell, "artifactitem");
        EXTool.TrySetActive(EXTool.GetReferceKey(item, "lock"), false);
        EXTool.GetReferceKey<Image>(item, "icon")!.Color = IsDark(artifact) ? HandbookDevilPage.Shadow : Color.White;
        Show("mask", IsDark(artifact));
    }
}
