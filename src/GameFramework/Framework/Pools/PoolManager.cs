namespace GameFramework.Kestrav;

/// <summary>Plain objects for use again, one stack a class; the one returned last is handed out first.</summary>
public class PoolManager : GameFrameworkModule
{
    private readonly Dictionary<Type, Stack<object>> pools = [];

    /// <summary>A returned object of the class, or a new one.</summary>
    public T Spawn<T>() where T : class, new()
    {
        if (!pools.TryGetValue(typeof(T), out var pool))
            pools[typeof(T)] = pool = new Stack<object>();
        return pool.TryPop(out object? idle) ? (T)idle : new T();
    }

    /// <summary>Takes an object back. It is dropped when none of its class was ever asked for.</summary>
    public void Despawn<T>(T obj) where T : class, new()
    {
        if (pools.TryGetValue(typeof(T), out var pool))
            pool.Push(obj);
    }

    public void Clear<T>() => pools.Remove(typeof(T));

    public override void OnClose() => pools.Clear();
}
