namespace HotFix.Kestrav;

/// <summary>One receiver's subscription to view notifications: it stands once, however often it is switched on.</summary>
internal sealed class NotifySubscription(Action<object?, IEventArgs?> handler)
{
    private bool isOn;

    public void SwitchOn()
    {
        if (isOn)
            return;
        isOn = true;
        HotFixMode.Event.AddListener<UINotifyEventArg>(handler);
    }

    public void SwitchOff()
    {
        if (!isOn)
            return;
        isOn = false;
        HotFixMode.Event.RemoveListener<UINotifyEventArg>(handler);
    }
}
