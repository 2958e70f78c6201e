namespace HotFix.Kestrav;

/// <summary>Counts what the player can pay in the exchange mall, for its badges.</summary>
public sealed class MallRed
{
    /// <summary>A currency has a new amount.</summary>
    public void CurrencyEnough(CoinEnum coin, double count) { }
}
