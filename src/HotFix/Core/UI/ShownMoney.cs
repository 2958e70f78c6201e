namespace HotFix.Kestrav;

/// <summary>What a screen shows of the player's money, kept right while it is open.</summary>
internal sealed class ShownMoney
{
    private readonly Dictionary<Text, CoinEnum> amounts = [];

    private static PlayerModel Player => HotFixMode.GameModel.GetModel<PlayerModel>();

    /// <summary>What else depends on money, and on which.</summary>
    public (Action Show, Predicate<CoinEnum>? Counts)? Prices { get; set; }

    public void ShowAmount(Text text, CoinEnum coin)
    {
        amounts[text] = coin;
        Write(text, coin);
    }

    public void Refresh()
    {
        foreach (var (text, coin) in amounts)
            Write(text, coin);
    }

    public void Hear(IEventArgs? arg)
    {
        if (!ViewNews.CoinChangeNotify.TryRead(arg, out var money))
            return;
        foreach (var (text, coin) in amounts)
            if (coin == money.Coin)
                Write(text, coin);
        if (Prices is { } prices && prices.Counts?.Invoke(money.Coin) != false)
            prices.Show();
    }

    private static void Write(Text text, CoinEnum coin) => text.Value = EXTool.GetBigLongNumber(Player.GetCoinNumber(coin));
}
