namespace HotFix.Kestrav;

/// <summary>The price of one skill level.</summary>
[Table("a_type_skill_level_expend.txt")]
[Numbered("level", 1)]
public sealed class SkillLevelExpendConfig : DataTableRow
{
    [Column("level")] public int level;
    [Column("magika_expend")] public long magika_expend;
    [Column("card_cost")] public int card_cost;

    /// <summary>How many levels can be paid for at once: as long as they all ask for the same devils.</summary>
    /// <param name="level">The level that is left behind first.</param>
    public static int CountAlike(IEnumerable<SkillLevelExpendConfig> prices, int level)
    {
        var ahead = prices.Where(row => row.level >= level).OrderBy(static row => row.level).ToList();
        return ahead.TakeWhile(row => row.card_cost == ahead[0].card_cost).Count();
    }
}
