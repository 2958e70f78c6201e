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

    /// <summary>What the artifacts on each battle position add to each attribute; position 0 acts on all.</summary>
    public Dictionary<int, double[]> artifactAttrPosDic = [];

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
        artifactAttrPosDic.Clear();
    }

    /// <summary>What artifacts add to an attribute of whoever stands on a battle position; 0 stands for none of them.</summary>
    public double GetArtifactAttribute(CharacterAttributeEnum type, int pos)
    {
        if (type is < 0 or >= CharacterAttributeEnum.Count || pos is < 0 or > 6)
            return 0;
        double own = artifactAttrPosDic.GetValueOrDefault(pos)?[(int)type] ?? 0;
        bool isShared = pos != 0 && type < CharacterAttributeEnum.GoldAdditionReward;
        return isShared ? own + (artifactAttrPosDic.GetValueOrDefault(0)?[(int)type] ?? 0) : own;
    }
}
