using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>What the player owns. A gain rises beside its amount; what a new player has nothing of stays away until the first comes.</summary>
public sealed class UIGoodsComponent(UIView parentView) : UIComponent(parentView)
{
    private const float RiseTime = 0.5f;

    private static readonly Vector3 Rise = new(0, 25, 0);

    private static readonly (CoinEnum Kind, string Bar, string Amount, string Gain, bool IsAlwaysShown)[] Goods =
    [
        (CoinEnum.Gold, "GoldBar", "GoldNum", "GoldAddNum", true),
        (CoinEnum.Diamond, "DiamondBar", "DiamondNum", "DiamondAddNum", true),
        (CoinEnum.Soul, "SoulBar", "SoulNum", "SoulAddNum", false),
        (CoinEnum.Magina, "MaginaBar", "MaginaNum", "MaginaAddNum", false),
        (CoinEnum.CompoundAnima, "AnimaBar", "CompoundAnimaNum", "AnimaAddNum", false),
    ];

    /// <summary>The widgets of all amounts.</summary>
    public static IEnumerable<string> Bars => Goods.Select(static goods => goods.Bar);

    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly Dictionary<string, Vector3> starts = [];

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        foreach (var (kind, bar, amount, gain, isAlwaysShown) in Goods)
        {
            Show(bar, isAlwaysShown);
            ShowGoods(kind, bar, amount);
            starts.TryAdd(gain, Find(gain)!.Transform.LocalPosition);
            Find<CanvasGroup>(gain).Alpha = 0;
        }
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (!ViewNews.CoinChangeNotify.TryRead(arg, out var money))
            return;
        var (_, bar, amount, gain, _) = Array.Find(Goods, goods => goods.Kind == money.Coin);
        if (bar is null)
            return;
        ShowGoods(money.Coin, bar, amount);
        if (money.Change <= 0)
            return;
        AddAnimation(gain, money.Change);
        var owner = Find(bar)!;
        owner.Sequence().Append(owner.Transform.ScaleTo(1.08f, 0.1f)).Append(owner.Transform.ScaleTo(1, 0.15f));
    }

    private void ShowGoods(CoinEnum kind, string bar, string amount)
    {
        double owned = playerModel.GetCoinNumber(kind);
        SetText(amount, EXTool.GetBigLongNumber(owned));
        if (owned > 0)
            Show(bar, true);
    }

    private void AddAnimation(string key, double num)
    {
        var group = Find<CanvasGroup>(key);
        SetText(key, "+" + EXTool.GetBigLongNumber(num));
        group.Transform.LocalPosition = starts[key];
        _ = group.FadeTo(1, 0);
        group.Alpha = 1;
        group.Transform.MoveLocal(starts[key] + Rise, RiseTime);
        _ = group.FadeTo(0, RiseTime).After(RiseTime);
    }
}
