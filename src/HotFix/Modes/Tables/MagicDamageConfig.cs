namespace HotFix.Kestrav;

/// <summary>The reward for an amount of damage in the boss mode.</summary>
[Table("a_type_instance_magicka_dmg.txt")]
public sealed class MagicDamageConfig : IdentifiedRow
{
    [Column("dmg_amount")] public ulong damgeAmount;

    /// <summary>Magina for this much damage in one fight.</summary>
    [Column("reward_3")] public double soulReward;
}
