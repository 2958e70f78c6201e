namespace HotFix.Kestrav;

/// <summary>Factors on hit points, attack and defence for a fighting kind, a quality or an advance step.</summary>
[Table("a_type_hero_level_coefficient.txt")]
public sealed class HeroLevelCoefficientConfig : DataTableRow
{
    /// <summary>What the factors go by: 0 the fighting kind, 1 the rarity, 2 the advanced form.</summary>
    [Column("type")] public int type;

    /// <summary>The kind, rarity or form that they are for.</summary>
    [Column("extension_type")] public int extension_type;

    [Column("hp_value")] public float hp_value;
    [Column("atk_value")] public float atk_value;
    [Column("def_value")] public float def_value;
}
