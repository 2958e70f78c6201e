namespace HotFix.Kestrav;

/// <summary>A hero: a devil of the player, a monster or a boss, with its base attributes.</summary>
[Table("a_type_hero.txt", Key = "id")]
[RequiredRows(AnyRascal, 103005, 201002, 201009, 201010, 201011, 201012)]
public sealed class CharacterConfig : IdentifiedRow
{
    /// <summary>Who is shown where nobody fights.</summary>
    public const int AnyRascal = 100001;

    /// <summary>0 a merge unit, 1 a devil, 2 somebody of the kingdom.</summary>
    [Column("kind")] public int kind;

    /// <summary>The merge grade of a merge unit.</summary>
    [Column("grade")] public int grade;

    /// <summary>The fighting kind: 1 guardian, 2 warrior, 3 mage, 4 priest.</summary>
    [Column("type")] public int type;

    /// <summary>The rarity, 1 to 5.</summary>
    [Column("quality")] public int quality;

    /// <summary>1 for the advanced form.</summary>
    [Column("advance")] public int advance;

    [Column("attack_id"), References(typeof(SkillConfig))] public int attackID;

    /// <summary>Reach, in hundredths of a battlefield unit.</summary>
    [Column("attack_distance")] public float attackDis;

    [Column("skill_id"), References(typeof(SkillConfig))] public int skillID;

    /// <summary>Reach, in hundredths of a battlefield unit.</summary>
    [Column("skill_distance")] public float skillDis;

    [Column("star")] public int star;

    /// <summary>The name of the skeleton.</summary>
    [Column("art_id")] public string path = "";

    /// <summary>The name of the file that says how the character behaves in battle.</summary>
    [Column("battle_jason")] public string battleJson = "";

    /// <summary>The base attributes by slot of CharacterAttributeEnum.</summary>
    [Column("p{0}", First = 0, Count = 34, Optional = true)] public double[] attributes = new double[34];

    [Column("zoom")] public float scale;

    /// <summary>The advanced form of the family; its own id in the advanced row.</summary>
    [Column("advance_id"), References(typeof(CharacterConfig))] public int advance_id;

    /// <summary>The first form of the family.</summary>
    [Column("initial_id"), References(typeof(CharacterConfig))] public int initial_id;

    /// <summary>Filled by no column.</summary>
    public string description = "";

    public bool IsMergeUnit => kind == 0;

    public bool IsDevil => kind == 1;
}
