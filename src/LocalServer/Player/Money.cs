namespace LocalServer.Player;

/// <summary>Changes what a role has of its currencies and materials, and tells the player the new amount.</summary>
public static class Money
{
    private static readonly TimeSpan LongestJourney = TimeSpan.FromSeconds(0.25);

    public static void Earn(Role role, EItemType kind, double amount)
    {
        var wallet = role.Get<Wallet>();
        wallet.Add(kind, amount);
        Tell(role, kind);
    }

    /// <exception cref="Refusal">The role hasn't got as much.</exception>
    public static void Spend(Role role, EItemType kind, double amount)
    {
        var wallet = role.Get<Wallet>();
        Refusal.Unless(wallet.Has(kind) >= amount, MessageRetCode.MRC_NOT_ENOUGH_ITEM);
        wallet.Take(kind, amount);
        Tell(role, kind);
    }

    /// <summary>Gives back what was spent: it isn't earned a second time.</summary>
    public static void Return(Role role, EItemType kind, double amount)
    {
        role.Get<Wallet>().Take(kind, -amount);
        Tell(role, kind);
    }

    /// <summary>
    /// Takes in what the player's own client has counted already, and says nothing. Right after an amount was told, a drop may
    /// have crossed it on the way: then the new amount is told again.
    /// </summary>
    public static void NoteDrop(Role role, EItemType kind, double amount)
    {
        var wallet = role.Get<Wallet>();
        wallet.Add(kind, amount);
        if (role.LastActive - wallet.ToldAt < LongestJourney)
            Tell(role, kind);
    }

    private static void Tell(Role role, EItemType kind)
    {
        var wallet = role.Get<Wallet>();
        wallet.ToldAt = role.LastActive;
        if (kind == EItemType.EIT_MONEY_GOLD)
            role.Push(MessageID.MSG_GOLD_NOTIFY, new GoldNotify { gold = wallet.Has(kind), sumgold = wallet.EarnedOf(kind) });
        else if (kind == EItemType.EIT_MONEY_SOUL)
            role.Push(MessageID.MSG_SOUL_NOTIFY, new SoulNotify { soul = wallet.Has(kind), sumsoul = wallet.EarnedOf(kind) });
        else
            role.Push(MessageID.MSG_COIN_NTY, new CoinChangeNty { cointype = (int)kind, coinvalue = (long)wallet.Has(kind) });
    }
}
