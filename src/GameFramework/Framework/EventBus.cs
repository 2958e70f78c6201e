namespace GameFramework.Kestrav;

/// <summary>
/// Calls the handlers of an event kind at once, in the order in which they were added. A raise calls the handlers that stood
/// when it began, so handlers may subscribe, unsubscribe and raise events themselves. A failing handler ends its raise.
/// </summary>
public sealed class EventBus<TArgs> where TArgs : class
{
    private readonly Dictionary<int, Action<object?, TArgs?>> handlers = [];

    /// <summary>Adds a handler; one that is added twice is called twice.</summary>
    public void Add(int id, Action<object?, TArgs?> handler) => handlers[id] = handlers.GetValueOrDefault(id) + handler;

    /// <summary>Removes the last subscription of the handler, if there is one.</summary>
    public void Remove(int id, Action<object?, TArgs?> handler)
    {
        if (!handlers.TryGetValue(id, out var current))
            return;
        if (current - handler is { } rest)
            handlers[id] = rest;
        else
            handlers.Remove(id);
    }

    public void Raise(int id, object? sender, TArgs? args)
    {
        if (handlers.TryGetValue(id, out var current))
            current(sender, args);
    }

    public void Clear() => handlers.Clear();
}

/// <summary>A number for each event class, the same for the whole run.</summary>
public static class EventId<T>
{
    public static readonly int Value = EventIds.Next();
}

internal static class EventIds
{
    private static int last;

    public static int Next() => Interlocked.Increment(ref last);
}
