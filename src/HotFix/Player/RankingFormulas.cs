namespace HotFix.Kestrav;

/// <summary>What rankings pay, reckoned alike by the game and its server.</summary>
public static class RankingFormulas
{
    /// <summary>The rewards of the first row that holds the rank; none when no row does.</summary>
    /// <param name="percent">The rank's share of all ranks, from 0 to 1.</param>
    public static List<ObjectItem> GetReward(IEnumerable<RankingConfig> rows, int type, int rank, float percent)
    {
        int share = (int)(percent * 10000);
        var row = rows.FirstOrDefault(row => row.type == type && row.number_min <= rank && rank <= row.number_max
            && row.percent_min <= share && share <= row.percent_max);
        if (row is null)
            return [];
        (int Id, int Count)[] rewards =
        [
            (row.settlement_object_id1, row.settlement_object_amount1),
            (row.settlement_object_id2, row.settlement_object_amount2),
            (row.settlement_object_id3, row.settlement_object_amount3),
        ];
        return [.. rewards.Where(static reward => reward.Id != 0).Select(static reward => new ObjectItem { objectId = reward.Id, count = reward.Count })];
    }
}
