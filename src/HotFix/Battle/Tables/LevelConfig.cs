namespace HotFix.Kestrav;

/// <summary>A stage: its fight, its reinforcements and its chest.</summary>
[Table("a_type_stage.txt", Key = "id")]
[Numbered("id", 1, Last = LevelConfig.LastWritten)]
public sealed class LevelConfig : IdentifiedRow
{
    /// <summary>Stages beyond this one are made by a formula.</summary>
    public const int LastWritten = 500;

    [Column("level")] public int level;
    [Column("combat"), References(typeof(LevelCombatConfig))] public int combatID;

    /// <summary>Hundredths of a second between reinforcements.</summary>
    [Column("support_time")] public int supportTime;

    [Column("box_diamond_reward", ReadAs = typeof(int))] public long boxDiamondReward;
    [Column("box_magicka_reward")] public long boxMagickaReward;
}
