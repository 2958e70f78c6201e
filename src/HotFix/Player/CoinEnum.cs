namespace HotFix.Kestrav;

/// <summary>The currencies and materials that the player model counts. The numbers are item ids too.</summary>
public enum CoinEnum
{
    None = 0, Gold = 1, Soul = 2, Magina = 3, Diamond = 4, CompoundAnima = 5,
    AwakeningStone = 6, HighLevelAwakeningStone = 7, HonorScore = 8, KnockoutScore = 9, ChaosCoin = 10,
    ArtifactStrenStone = 11, ArtifactAnima = 12, SummonBook = 13, GodSummonBook = 14,
    FiveStarDevilSoul = 15, SixStarDevilSoul = 16, EnergyStone = 17, BlackEnergyStone = 18,
    CommonHaloCoupon = 19, HighLevelHaloCoupon = 20,
    BlueShenqiChip = 81, PurpleShenqiChip = 82, RedShenqiChip = 83, GoldenShenqiChip = 84, SuitShenqiChip = 85, ColorShenqiChip = 86,
    Count = 87,
}

/// <summary>Where the game itself found a currency.</summary>
public enum DropOriType
{
    None = 0,
    Monster = 1,
    Boss = 2,
    Box = 3,
}
