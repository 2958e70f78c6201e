namespace HotFix.Kestrav;

/// <summary>A hero: a devil of the player, a monster or a boss, with its base attributes.</summary>
[Table("a_type_hero.txt", Key = "id")]
[RequiredRows(100001, 103005, 201002, 201009, 201010, 201011, 201012)]
public sealed class CharacterConfig : IdentifiedRow
{
    [Column("kind")] public int kind;
    [Column("grade")] public int grade;
    [Column("type")] public int type;
    [Column("quality")] public int quality;
    [Column("advance")] public int advance;
    [Column("attack_id"), References(typeof(SkillConfig))] public int attackID;
    [Column("attack_distance")] public float attackDis;
    [Column("skill_id"), References(typeof(SkillConfig))] public int skillID;
    [Column("skill_distance")] public float skillDis;
    [Column("star")] public int star;
    [Column("art_id")] public string path = "";
    [Column("battle_jason")] public string battleJson = "";
    [Column("p{0}", First = 0, Count = 34, Optional = true)] public double[] attributes = new double[34];
    [Column("zoom")] public float scale;
    [Column("advance_id"), References(typeof(CharacterConfig))] public int advance_id;
    [Column("initial_id"), References(typeof(CharacterConfig))] public int initial_id;

    /// <summary>Filled by no column.</summary>
    public string description = "";
}
