namespace LocalServer.Player;

/// <summary>Finds what a place in a ranking pays.</summary>
public static class RankingRewards
{
    /// <param name="type">A <see cref="RankingKind"/>, or a division of the arena.</param>
    public static IEnumerable<(int Item, int Count)> For(GameTables tables, int type, int place, int total)
    {
        int share = place * 10_000 / Math.Max(1, total);
        var row = tables.Rows<RankingConfig>().FirstOrDefault(row => row.type == type
            && place >= row.number_min && place <= row.number_max && share >= row.percent_min && share <= row.percent_max);
        if (row is null)
            return [];
        (int Item, int Count)[] items =
        [
            (row.settlement_object_id1, row.settlement_object_amount1),
            (row.settlement_object_id2, row.settlement_object_amount2),
            (row.settlement_object_id3, row.settlement_object_amount3),
        ];
        return items.Where(item => item.Item != 0);
    }
}
