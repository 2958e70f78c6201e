namespace HotFix.Kestrav;

/// <summary>One artifact of the player.</summary>
public sealed class ArtifactData
{
    public EquipItem item = new();
    public ArtifactConfig config = new();

    public int EquipID => item.EquipID;

    public int strenLv => item.StrengthLvl;

    public string name => HotFixMode.Localization.Get(HotFixMode.GameModel.GetModel<PlayerModel>().GetTypeObjectConfigByID(EquipID)?.name ?? "");

    /// <summary>The main attribute as text.</summary>
    public string finalValueStr => EXTool.GetFloatValue(config.property is 0 or 2 or 4 or 6 or 10 ? config.base_value : config.base_value / 100f, 1);
}
