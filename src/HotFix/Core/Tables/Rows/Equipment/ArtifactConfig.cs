namespace HotFix.Kestrav;

/// <summary>An artifact.</summary>
[Table("a_type_equip.txt", Key = "id")]
[References(typeof(TypeObjectConfig))]
public sealed class ArtifactConfig : IdentifiedRow
{
    [Column("install_id")] public int install_id;
    [Column("position")] public int position;
    [Column("type")] public int type;
    [Column("quality")] public int quality;
    [Column("enchant")] public int enchant;
    [Column("grade")] public int grade;
    [Column("property")] public int property;
    [Column("base_value")] public int base_value;
    [Column("resolve_materials"), References(typeof(TypeObjectConfig))] public int resolve_materials;
    [Column("resolve_materials_min")] public int resolve_materials_min;
    [Column("resolve_materials_max")] public int resolve_materials_max;
    [Column("resolve_12")] public int resolve_12;
    [Column("suit"), References(typeof(ArtifactSuitConfig))] public int suit;
    [Column("note")] public string note = "";
    [Column("level")] public int level;
}
