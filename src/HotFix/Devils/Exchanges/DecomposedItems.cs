namespace HotFix.Kestrav;

/// <summary>The four things that devils are made of, in the order in which they are shown.</summary>
internal static class DecomposedItems
{
    public static readonly int[] Ids =
    [
        (int)CoinEnum.AwakeningStone, (int)CoinEnum.HighLevelAwakeningStone, (int)CoinEnum.FiveStarDevilSoul, (int)CoinEnum.SixStarDevilSoul,
    ];
}
