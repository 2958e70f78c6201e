using GameFramework.Kestrav;

namespace HotFix.Kestrav;

/// <summary>The game logic's event bus: handlers subscribe to a class of arguments and are called at once when one is raised.</summary>
public sealed class EventManager : GameFrameworkModule
{
    private readonly EventBus<IEventArgs> bus = new();

    public void AddListener<T>(Action<object?, IEventArgs?> handler) where T : IEventArgs => bus.Add(EventId<T>.Value, handler);

    public void RemoveListener<T>(Action<object?, IEventArgs?> handler) where T : IEventArgs => bus.Remove(EventId<T>.Value, handler);

    public void Trigger(object? sender, IEventArgs? value) => HanleEvent(sender, value);

    /// <summary>Raises the event of a class without an argument object.</summary>
    public void Trigger<T>(object? sender) where T : IEventArgs => HanleEvent(sender, EventId<T>.Value);

    public void HanleEvent(object? sender, IEventArgs? args)
    {
        if (args != null) bus.Raise(args.Id, sender, args);
    }

    public void HanleEvent(object? sender, int eventId) => bus.Raise(eventId, sender, null);

    public override void OnClose() => bus.Clear();
}
