namespace HotFix.Kestrav;

/// <summary>A passive skill that a hero gains at a level.</summary>
[Table("a_type_hero_passive.txt")]
public sealed class HeroPassiveConfig : IdentifiedRow
{
    [Column("hero_id"), References(typeof(CharacterConfig))] public int hero_id;

    /// <summary>1 when a gold level brings it, 2 when a soul level does.</summary>
    [Column("type")] public int type;

    [Column("level")] public int level;
    [Column("passive_skill"), References(typeof(SkillPassiveConfig))] public int passive_skill;
}
