namespace HotFix.Kestrav;

/// <summary>The price of one skill level.</summary>
[Table("a_type_skill_level_expend.txt")]
[Numbered("level", 1)]
public sealed class SkillLevelExpendConfig : DataTableRow
{
    [Column("level")] public int level;
    [Column("magika_expend")] public long magika_expend;
    [Column("card_cost")] public int card_cost;
}
