namespace HotFix.Kestrav;

/// <summary>The reward of a span of places in one of the rankings.</summary>
[Table("a_type_ranking.txt")]
public sealed class RankingConfig : DataTableRow
{
    /// <summary>1 to 4 the arena's levels, 10 the valley, 11 the stages.</summary>
    [Column("type")] public int type;

    [Column("number_min")] public int number_min;
    [Column("number_max")] public int number_max;

    /// <summary>The place among all players, in ten-thousandths.</summary>
    [Column("percent_min")] public int percent_min;

    [Column("percent_max")] public int percent_max;
    [Column("settlement_object_id1"), References(typeof(TypeObjectConfig))] public int settlement_object_id1;
    [Column("settlement_object_amount1")] public int settlement_object_amount1;
    [Column("settlement_object_id2"), References(typeof(TypeObjectConfig))] public int settlement_object_id2;
    [Column("settlement_object_amount2")] public int settlement_object_amount2;
    [Column("settlement_object_id3"), References(typeof(TypeObjectConfig))] public int settlement_object_id3;
    [Column("settlement_object_amount3")] public int settlement_object_amount3;
}
