namespace HotFix.Kestrav;

/// <summary>The reward for an amount of damage in the boss mode.</summary>
[Table("a_type_instance_magicka_dmg.txt")]
public sealed class MagicDamageConfig : IdentifiedRow
{
    [Column("dmg_amount")] public ulong damgeAmount;
    [Column("reward_3")] public double soulReward;
}
