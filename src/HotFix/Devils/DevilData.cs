namespace HotFix.Kestrav;

/// <summary>One devil of the player.</summary>
public sealed class DevilData
{
    public HeroItem item = new();
    public CharacterConfig config = new();
    public int deveilType;
    public int quality;
    public int advanced;

    /// <summary>What the devil is worth in a fight.</summary>
    public long fightvalue;

    public int id => item.heroid;

    public ulong guid => item.guid;

    public int goldLv => item.goldlv;

    public int soulLv => item.soullv;

    public int awakeLv => item.awakelv;

    public string? name => HotFixMode.GameModel.GetModel<PlayerModel>().GetTypeObjectConfigByID(id) is { } row
        ? HotFixMode.Localization.Get(row.name)
        : null;
}
