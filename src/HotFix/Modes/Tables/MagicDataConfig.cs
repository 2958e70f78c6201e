namespace HotFix.Kestrav;

/// <summary>A level of the boss mode.</summary>
[Table("a_type_instance_magicka.txt", Key = "level")]
public sealed class MagicDataConfig : DataTableRow
{
    [Column("level")] public int level;
    [Column("boss_hp")] public long bossHp;

    /// <summary>Magina for beating the level.</summary>
    [Column("reward_3")] public double rewardSoul;
}
