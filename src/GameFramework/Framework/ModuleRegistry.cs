namespace GameFramework.Kestrav;

/// <summary>
/// Holds at most one module of each type, in the order of their creation. Modules are made on their first request and live
/// until <see cref="Close"/>. Main thread only.
/// </summary>
public sealed class ModuleRegistry<TModule> where TModule : class
{
    private readonly Dictionary<Type, TModule> byType = [];
    private readonly List<TModule> inOrder = [];

    public int Count => inOrder.Count;

    public T Get<T>() where T : TModule => (T)Get(typeof(T));

    public TModule Get(Type type) => byType.TryGetValue(type, out var module) ? module : Create(type);

    /// <summary>Makes and registers a module. Modules that its constructor asks for stand before it.</summary>
    public TModule Create(Type type)
    {
        var module = (TModule)(Activator.CreateInstance(type) ?? throw new InvalidOperationException($"{type} can't be created"));
        if (byType.TryGetValue(type, out var earlier))
            inOrder.Remove(earlier);
        byType[type] = module;
        inOrder.Add(module);
        return module;
    }

    /// <summary>Calls every module of the kind in the order of creation, also those that join during the walk. A failure ends the walk.</summary>
    public void Each<T>(Action<T> call) where T : class
    {
        for (int i = 0; i < inOrder.Count; i++)
            if (inOrder[i] is T target)
                call(target);
    }

    /// <summary>Closes every module in the order of creation and forgets them. A module that fails is logged and the rest still closes.</summary>
    public void Close(Action<TModule> close)
    {
        foreach (var module in inOrder.ToArray())
            Guard.Run(module, close);
        byType.Clear();
        inOrder.Clear();
    }
}
