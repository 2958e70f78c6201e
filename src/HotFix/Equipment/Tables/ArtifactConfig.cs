namespace HotFix.Kestrav;

/// <summary>An artifact.</summary>
[Table("a_type_equip.txt", Key = "id")]
[References(typeof(TypeObjectConfig))]
public sealed class ArtifactConfig : IdentifiedRow
{
    /// <summary>The item that turns out to be some artifact when somebody gets it.</summary>
    public const int SomeArtifact = 511;

    /// <summary>The artifact without its quality. Only one artifact of each can be worn.</summary>
    [Column("install_id")] public int install_id;

    /// <summary>The battle position that it strengthens; 0 for all six.</summary>
    [Column("position")] public int position;

    [Column("type")] public int type;
    [Column("quality")] public int quality;

    /// <summary>How many enchantments it has.</summary>
    [Column("enchant")] public int enchant;

    [Column("grade")] public int grade;

    /// <summary>The main attribute, a slot of CharacterAttributeEnum.</summary>
    [Column("property")] public int property;

    [Column("base_value")] public int base_value;

    /// <summary>The shards that are left when it is taken apart.</summary>
    [Column("resolve_materials"), References(typeof(TypeObjectConfig))] public int resolve_materials;

    [Column("resolve_materials_min")] public int resolve_materials_min;
    [Column("resolve_materials_max")] public int resolve_materials_max;

    /// <summary>The artifact anima that is left when it is taken apart.</summary>
    [Column("resolve_12")] public int resolve_12;

    [Column("suit"), References(typeof(ArtifactSuitConfig))] public int suit;
    [Column("note")] public string note = "";

    /// <summary>The player level that may wear it.</summary>
    [Column("level")] public int level;
}
