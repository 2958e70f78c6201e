namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The player's amounts, and what flies to them from the fight.</summary>
public sealed partial class MainView
{
    private static readonly (CoinEnum Kind, string Key, bool IsAlwaysShown)[] Currencies =
    [
        (CoinEnum.Gold, "GoldBar", true), (CoinEnum.Diamond, "DiamondBar", true), (CoinEnum.Soul, "SoulBar", false),
        (CoinEnum.Magina, "MaginaBar", false), (CoinEnum.CompoundAnima, "AnimaBar", false),
    ];

    private Task LoadAmounts()
    {
        foreach (var (kind, key, isAlwaysShown) in Currencies)
        {
            OnClick(key, OnClickCurrencyShow);
            Show(key, isAlwaysShown);
            ShowAmount(kind);
        }
        return Task.CompletedTask;
    }

    private void UpdateDrops() => _ = (isUpDateBattleInfor, isReborn);

    private void HandleAmountNotify(UINotifyEventArg news)
    {
        if (news is not { notifyEvnet: UINotifyEvent.CoinChangeNotify, param: [CoinEnum kind, ..] })
            return;
        if (ShowAmount(kind) is { } bar)
            bar.Sequence().Append(bar.Transform.ScaleTo(1.08f, 0.1f)).Append(bar.Transform.ScaleTo(1, 0.15f));
    }

    /// <summary>What a new player has nothing of stays away until the first of it comes.</summary>
    private SceneObject? ShowAmount(CoinEnum kind)
    {
        string? key = Array.Find(Currencies, currency => currency.Kind == kind).Key;
        if (key is null || Find(key) is not { } bar)
            return null;
        double amount = playerModel.GetCoinNumber(kind);
        EXTool.SetText(bar, "num", EXTool.GetBigLongNumber(amount));
        if (amount > 0)
            bar.SetActive(true);
        return bar;
    }
}
