namespace HotFix.Kestrav;

/// <summary>
/// What screens, panels and shared pieces have in common: they find their widgets by key, hear every view notification while they
/// are shown, and wait without waking up when they are gone.
/// </summary>
public abstract class UIPart : Piece
{
    private readonly NotifySubscription subscription;
    private readonly ShownMoney money = new();
    private CancellationTokenSource shown = new();

    protected UIPart() => subscription = new NotifySubscription(Hear);

    /// <summary>The part's tabs, if it has any.</summary>
    internal TabGroup? Tabs { get; set; }

    /// <summary>Ends when the part is left or destroyed.</summary>
    protected CancellationToken Shown => shown.Token;

    public virtual void HandleEventNotify(object? sender, IEventArgs? arg) { }

    /// <summary>Hears notifications from now on. Calling it again changes nothing.</summary>
    protected void BeginShown()
    {
        if (shown.IsCancellationRequested)
            shown = new CancellationTokenSource();
        money.Refresh();
        subscription.SwitchOn();
    }

    /// <summary>Hears nothing more and ends what waits.</summary>
    protected void EndShown()
    {
        shown.Cancel();
        subscription.SwitchOff();
    }

    /// <summary>Shows in a text how much the player has of a currency, from now on.</summary>
    protected internal void ShowAmount(Text? text, CoinEnum coin)
    {
        if (text is not null)
            money.ShowAmount(text, coin);
    }

    /// <summary>Shows prices anew whenever the player's money has changed.</summary>
    /// <param name="counts">Picks the currencies that matter; all without it.</param>
    protected void OnMoney(Action showPrices, Predicate<CoinEnum>? counts = null) => money.Prices = (showPrices, counts);

    /// <summary>Waits that long in real time; false when the part was left meanwhile.</summary>
    protected async Task<bool> Wait(int milliseconds)
    {
        var token = Shown;
        await GameEngine.Current.Scheduler.Delay(milliseconds);
        return !token.IsCancellationRequested;
    }

    private void Hear(object? sender, IEventArgs? arg)
    {
        money.Hear(arg);
        HandleEventNotify(sender, arg);
    }

    protected void SendViewEvent(UINotifyEventArg.UINotifyEvent type) =>
        HotFixMode.Event.Trigger(this, new UINotifyEventArg { notifyEvnet = type });
}
