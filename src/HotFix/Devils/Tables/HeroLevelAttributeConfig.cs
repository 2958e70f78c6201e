namespace HotFix.Kestrav;

/// <summary>How one attribute grows with the level, for one kind of growth.</summary>
[Table("a_type_hero_level_attribute.txt")]
public sealed class HeroLevelAttributeConfig : DataTableRow
{
    /// <summary>1 for gold levels, 2 for soul levels.</summary>
    [Column("level_type")] public int level_type;

    /// <summary>A slot of CharacterAttributeEnum.</summary>
    [Column("attribute")] public int attribute;

    [Column("formula")] public int formula;
    [Column("add")] public float add;
    [Column("add_up")] public float add_up;
    [Column("square")] public float square;
    [Column("cut")] public float cut;
}
