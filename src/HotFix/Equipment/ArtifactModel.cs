namespace HotFix.Kestrav;

/// <summary>The player's artifacts.</summary>
[GameModel]
public sealed class ArtifactModel : GameModel
{
    public Dictionary<int, ArtifactConfig> artifactDic = [];

    /// <summary>The artifacts that devils wear.</summary>
    public List<ArtifactData> equipList = [];

    /// <summary>Those in store.</summary>
    public List<ArtifactData> saveList = [];

    public override void OnInit()
    {
        base.OnInit();
        artifactDic = HotFixMode.DataTable.LoadRowsById<ArtifactConfig>();
    }

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        equipList.Clear();
        saveList.Clear();
    }
}
