namespace HotFix.Kestrav;

/// <summary>
/// What screens, panels and shared pieces have in common: they find their widgets by key, hear every view notification while they
/// are shown, and wait without waking up when they are gone.
/// </summary>
public abstract class UIPart
{
    protected const string ClickSound = "button.wav";

    private readonly NotifySubscription subscription;
    private readonly ShownMoney money = new();
    private CancellationTokenSource shown = new();

    protected UIPart() => subscription = new NotifySubscription(Hear);

    public SceneObject sceneObject { get; set; } = null!;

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

    /// <summary>The widget under a key of the part's own table, or null.</summary>
    protected SceneObject? Find(string key) => EXTool.GetReferceKey(sceneObject, key);

    /// <summary>The component of a widget that the template must have.</summary>
    protected T Find<T>(string key) where T : class => EXTool.GetReferceKey<T>(sceneObject, key)
        ?? throw new VarnokException($"The template of {GetType().Name} has no {typeof(T).Name} \"{key}\"");

    /// <summary>Sets the text of the widget under a key, if it is there.</summary>
    protected void SetText(string key, string text) => EXTool.SetText(sceneObject, key, text);

    /// <summary>Shows or hides the widget under a key, if it is there.</summary>
    protected void Show(string key, bool isShown) => EXTool.TrySetActive(Find(key), isShown);

    /// <summary>Binds a click of the widget under a key, with the usual button sound unless another is named.</summary>
    protected void OnClick(string key, Action action, string sound = ClickSound) => OnClick(Find(key), action, sound);

    /// <summary>Binds a click of a widget, such as one in a list's row.</summary>
    protected static void OnClick(SceneObject? widget, Action action, string sound = ClickSound)
    {
        if (widget is not null)
            UIEventListener.Get(widget, sound).onClick = _ => action();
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

    protected void SendViewEvent(UINotifyEventArg.UINotifyEvent type, params object?[] parameters) =>
        HotFixMode.Event.Trigger(this, new UINotifyEventArg { notifyEvnet = type, param = parameters });
}
