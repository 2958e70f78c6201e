namespace LocalServer.Player;

/// <summary>Keeps currencies and materials, and tells a role what it has when it comes in.</summary>
public sealed class WalletFeature : IFeature, IRoleLoginPart, IItemKeeper
{
    public bool Keeps(TypeObjectConfig item) => item.kind is > 0 and <= Wallet.Kinds;

    public void Keep(Role role, TypeObjectConfig item, double count) => Money.Earn(role, (EItemType)item.ID, count);

    /// <summary>
    /// Kinds without an amount are listed too: a client keeps what it isn't told of, even another role's. Gold and souls have fields
    /// of their own, because they outgrow the list's whole numbers.
    /// </summary>
    public void Fill(Role role, RoleLoginAck answer)
    {
        var wallet = role.Get<Wallet>();
        answer.gold = wallet.Has(EItemType.EIT_MONEY_GOLD);
        answer.soul = wallet.Has(EItemType.EIT_MONEY_SOUL);
        answer.sumgold = wallet.EarnedOf(EItemType.EIT_MONEY_GOLD);
        answer.sumsoul = wallet.EarnedOf(EItemType.EIT_MONEY_SOUL);
        answer.coinlists = [.. Enumerable.Range(1, Wallet.Kinds).Except([(int)EItemType.EIT_MONEY_GOLD, (int)EItemType.EIT_MONEY_SOUL]).Select(kind => new CoinItem { kind = (uint)kind, count = (long)wallet.Has((EItemType)kind) })];
    }
}
