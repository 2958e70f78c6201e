namespace HotFix.Kestrav;

/// <summary>The player's artifacts.</summary>
[GameModel]
public sealed class ArtifactModel : GameModel
{
    public Dictionary<int, ArtifactConfig> artifactDic = [];

    public override void OnInit()
    {
        base.OnInit();
        artifactDic = HotFixMode.DataTable.LoadRowsById<ArtifactConfig>();
    }
}
