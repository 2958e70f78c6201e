namespace GameFramework.Kestrav;

/// <summary>
/// Handlers subscribe to a class of arguments and are called at once when one is raised. The framework and the game logic
/// have one each.
/// </summary>
public class EventManager : GameFrameworkModule
{
    private readonly EventBus<IEventArgs> bus = new();

    public void AddListener<T>(Action<object?, IEventArgs?> handler) where T : IEventArgs => bus.Add(EventId<T>.Value, handler);

    public void RemoveListener<T>(Action<object?, IEventArgs?> handler) where T : IEventArgs => bus.Remove(EventId<T>.Value, handler);

    /// <summary>Calls every handler of the argument's class; nothing happens without an argument.</summary>
    public void Trigger(object? sender, IEventArgs? eventArgs)
    {
        if (eventArgs is not null)
            bus.Raise(eventArgs.Id, sender, eventArgs);
    }

    /// <summary>Raises the event of a class without an argument object.</summary>
    public void Trigger<T>(object? sender) where T : IEventArgs => bus.Raise(EventId<T>.Value, sender, null);

    public override void OnClose() => bus.Clear();
}
