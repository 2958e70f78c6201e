namespace HotFix.Kestrav;

/// <summary>The price of strengthening and enchanting by grade or by quality.</summary>
[Table("a_type_equip_intensify_expend.txt")]
public sealed class ArtifactIntensifyExpendConfig : DataTableRow
{
    [Column("type")] public int type;
    [Column("extension_type")] public int extension_type;
    [Column("object_11")] public int object_11;
    [Column("object_3")] public int object_3;
    [Column("object_12")] public int object_12;
    [Column("enchant_3")] public int enchant_3;
    [Column("enchant_4")] public int enchant_4;
}
