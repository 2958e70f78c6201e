namespace HotFix.Kestrav;

/// <summary>The price of strengthening and enchanting by grade or by quality.</summary>
[Table("a_type_equip_intensify_expend.txt")]
public sealed class ArtifactIntensifyExpendConfig : DataTableRow
{
    /// <summary>1 for a grade, 2 for a quality. A price is reckoned from one row of each.</summary>
    [Column("type")] public int type;

    [Column("extension_type")] public int extension_type;

    /// <summary>Strengthening stones.</summary>
    [Column("object_11")] public int object_11;

    /// <summary>Magina.</summary>
    [Column("object_3")] public int object_3;

    /// <summary>Artifact anima for a repair.</summary>
    [Column("object_12")] public int object_12;

    /// <summary>Magina for a washing.</summary>
    [Column("enchant_3")] public int enchant_3;

    /// <summary>Diamonds for a washing.</summary>
    [Column("enchant_4")] public int enchant_4;
}
