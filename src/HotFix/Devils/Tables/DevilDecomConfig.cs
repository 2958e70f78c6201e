/*
 * Ties a quality and an advance step to two rewards: an object with a lower and an upper amount,
 * and a second one with a single number.
 */
namespace HotFix.Kestrav;

/// <summary>What a decomposed devil gives back.</summary>
[Table("a_type_hero_resolve.txt")]
public sealed class DevilDecomConfig : IdentifiedRow
{
    [Column("quality")] public int qulity;
    [Column("advance")] public int advance;
    [Column("object_id"), References(typeof(TypeObjectConfig))] public int object_id;
    [Column("object_min")] public double object_min;
    [Column("object_max")] public double object_max;
    [Column("reward_id"), References(typeof(TypeObjectConfig))] public int reward_id;
    [Column("reward_number")] public double reward_number;
}
