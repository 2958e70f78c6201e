namespace Engine;

/// <summary>The running components that want ticks, in the order in which they began to run.</summary>
internal sealed class TickLists
{
    private readonly List<Component> starting = [];
    private readonly TickList<IUpdate> updates = new();
    private readonly TickList<ILateUpdate> lateUpdates = new();
    private readonly TickList<IFixedUpdate> fixedUpdates = new();

    public void Add(Component component)
    {
        if (!component.IsStarted)
            starting.Add(component);
        if (component is IUpdate update)
            updates.Add(update);
        if (component is ILateUpdate late)
            lateUpdates.Add(late);
        if (component is IFixedUpdate step)
            fixedUpdates.Add(step);
    }

    public void Remove(Component component)
    {
        if (component is IUpdate update)
            updates.Remove(update);
        if (component is ILateUpdate late)
            lateUpdates.Remove(late);
        if (component is IFixedUpdate step)
            fixedUpdates.Remove(step);
    }

    public void Start()
    {
        for (int i = 0; i < starting.Count; i++)
        {
            var component = starting[i];
            // Hidden again before it began, or shown twice: what stays in the list harms nobody, what left it would make others slip by.
            if (!component.IsRunning || component.IsStarted)
                continue;
            component.IsStarted = true;
            Guard.Run(component, static c => c.OnStart());
        }
        starting.Clear();
    }

    public void Update() => updates.Run(static c => c.OnUpdate());

    public void LateUpdate() => lateUpdates.Run(static c => c.OnLateUpdate());

    public void FixedUpdate() => fixedUpdates.Run(static c => c.OnFixedUpdate());

    /// <summary>A list that may change while it runs: removed entries are skipped, added ones run in the same pass.</summary>
    private sealed class TickList<T> where T : class
    {
        private readonly List<T?> entries = [];
        private int running;
        private bool hasHoles;

        public void Add(T entry) => entries.Add(entry);

        public void Remove(T entry)
        {
            int index = entries.IndexOf(entry);
            if (index < 0)
                return;
            if (running == 0)
            {
                entries.RemoveAt(index);
                return;
            }
            entries[index] = null;
            hasHoles = true;
        }

        public void Run(Action<T> tick)
        {
            running++;
            for (int i = 0; i < entries.Count; i++)
                if (entries[i] is { } entry)
                    Guard.Run(entry, tick);
            running--;
            if (running > 0 || !hasHoles)
                return;
            entries.RemoveAll(static e => e is null);
            hasHoles = false;
        }
    }
}
