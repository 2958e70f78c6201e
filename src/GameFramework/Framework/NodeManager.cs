namespace GameFramework.Kestrav;

/// <summary>
/// A shared store of named values, apart for each type: any part of the framework may leave a value under a key and another
/// read it later. Nothing is saved.
/// </summary>
public sealed class NodeManager : GameFrameworkModule
{
    private readonly Dictionary<(Type Type, string Key), object?> values = [];

    public void Set<T>(string key, T value) => values[(typeof(T), key)] = value;

    public T Get<T>(string key, T defaultValue) => values.TryGetValue((typeof(T), key), out object? value) ? (T)value! : defaultValue;

    public bool Has<T>(string key) => values.ContainsKey((typeof(T), key));

    public void Remove<T>(string key) => values.Remove((typeof(T), key));

    /// <summary>Drops every value of one type.</summary>
    public void Clear<T>()
    {
        foreach (var entry in values.Keys.Where(static k => k.Type == typeof(T)).ToArray())
            values.Remove(entry);
    }

    public override void OnClose() => values.Clear();
}
