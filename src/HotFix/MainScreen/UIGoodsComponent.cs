namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>
/// What the player owns. An amount counts up to what it is; once a stage, and when he comes back from a window, what it gained takes its
/// place for a moment. What a new player has nothing of stays away until the first comes.
/// </summary>
public sealed class UIGoodsComponent(UIView parentView) : UIComponent(parentView), IUpdate
{
    private const float CountTime = 0.5f;
    private const float GainTime = 0.8f;

    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly TurntableModel wheel = HotFixMode.GameModel.GetModel<TurntableModel>();

    private readonly Amount[] amounts =
    [
        new(CoinEnum.Gold, "GoldBar", "GoldNum", "GoldAddNum", IsAlwaysShown: true),
        new(CoinEnum.Diamond, "DiamondBar", "DiamondNum", "DiamondAddNum", IsAlwaysShown: true),
        new(CoinEnum.Soul, "SoulBar", "SoulNum", "SoulAddNum", IsAlwaysShown: false),
        new(CoinEnum.Magina, "MaginaBar", "MaginaNum", "MaginaAddNum", IsAlwaysShown: false),
        new(CoinEnum.CompoundAnima, "AnimaBar", "CompoundAnimaNum", "AnimaAddNum", IsAlwaysShown: false),
    ];

    private bool wasCovered;

    /// <summary>The widgets of all amounts.</summary>
    public static IEnumerable<string> Bars => ["GoldBar", "DiamondBar", "SoulBar", "MaginaBar", "AnimaBar"];

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        foreach (var amount in amounts)
        {
            amount.Shown = playerModel.GetCoinNumber(amount.Kind);
            amount.Gained = 0;
            Show(amount.Bar, amount.IsAlwaysShown || amount.Shown > 0);
            SetText(amount.Sum, EXTool.GetBigLongNumber(amount.Shown));
            ShowGain(amount, isShown: false);
        }
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.UpdateLevel })
            TellGains();
        else if (ViewNews.CoinChangeNotify.TryRead(arg, out var money) && Array.Find(amounts, amount => amount.Kind == money.Coin) is { } changed)
            Change(changed, money.Change);
    }

    public void OnUpdate()
    {
        if (!wheel.IsTurning)
            foreach (var amount in amounts)
                if (amount.IsSecret)
                    Change(amount, 0);
        bool isCovered = !Sky.IsSeen;
        if (wasCovered && !isCovered)
            TellGains();
        wasCovered = isCovered;
    }

    private void Change(Amount amount, double change)
    {
        double owned = playerModel.GetCoinNumber(amount.Kind);
        double from = amount.Shown;
        amount.Gained += Math.Max(0, change);
        amount.IsSecret = wheel.IsTurning;
        if (amount.IsSecret)
            return;
        if (owned > 0)
            Show(amount.Bar, true);
        amount.Count?.Stop();
        if (owned <= from)
        {
            Write(amount, owned);
            return;
        }
        amount.Count = sceneObject.Animate(0, 1, CountTime, part => Write(amount, part >= 1 ? owned : Math.Floor(from + ((owned - from) * part))));
        var bar = Find(amount.Bar)!;
        bar.Sequence().Append(bar.Transform.ScaleTo(1.05f, 0.1f)).Append(bar.Transform.ScaleTo(1, 0.15f));
    }

    private void Write(Amount amount, double value)
    {
        amount.Shown = value;
        SetText(amount.Sum, EXTool.GetBigLongNumber(value));
    }

    private void TellGains()
    {
        foreach (var amount in amounts)
        {
            if (amount.Gained <= 0 || amount.IsSecret)
                continue;
            SetText(amount.Gain, "+" + EXTool.GetBigLongNumber(amount.Gained));
            amount.Gained = 0;
            ShowGain(amount, isShown: true);
            sceneObject.Sequence().Wait(GainTime).Call(() => ShowGain(amount, isShown: false));
        }
    }

    private void ShowGain(Amount amount, bool isShown)
    {
        Show(amount.Gain, isShown);
        Show(amount.Sum, !isShown);
    }

    /// <param name="Sum">The widget of the whole amount.</param>
    /// <param name="Gain">And of what it gained.</param>
    private sealed record Amount(CoinEnum Kind, string Bar, string Sum, string Gain, bool IsAlwaysShown)
    {
        /// <summary>What the player sees, which may still be on its way to what he has.</summary>
        public double Shown { get; set; }

        /// <summary>What came since he was told last.</summary>
        public double Gained { get; set; }

        /// <summary>It has changed while the wheel turns, which tells by itself what it brings.</summary>
        public bool IsSecret { get; set; }

        public Tween? Count { get; set; }
    }
}
