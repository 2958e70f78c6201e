namespace Engine;

/// <summary>One entry of a reference table, as its template stores it.</summary>
public sealed class ReferenceCollectorData
{
    public string key = "";
    public EngineObject? sceneObject;
}

/// <summary>
/// The table from a short key to an object, through which game code finds the widgets of a template.
/// Keys are compared letter by letter; of two entries with one key the first counts.
/// </summary>
[TemplateElement("References")]
public sealed class ReferenceCollector : Component
{
    public List<ReferenceCollectorData> data = [];
    public Dictionary<string, EngineObject?> dict = new(StringComparer.Ordinal);

    /// <summary>The object under the key, or null when the table lacks it.</summary>
    public EngineObject? GetObject(string key) => dict.GetValueOrDefault(key);

    /// <summary>The object under the key when it is of that type, else null.</summary>
    public T? Get<T>(string key) where T : EngineObject => GetObject(key) as T;

    /// <summary>Adds an entry at the end; an earlier one of the same key keeps its place.</summary>
    public void Add(string key, EngineObject? target)
    {
        data.Add(new ReferenceCollectorData { key = key, sceneObject = target });
        dict.TryAdd(key, target);
    }

    /// <summary>Rebuilds the look-up from the stored entries.</summary>
    public void Rebuild()
    {
        dict.Clear();
        foreach (var entry in data)
            dict.TryAdd(entry.key, entry.sceneObject);
    }

    protected internal override void CopyFrom(Component source, TreeCopy copy)
    {
        foreach (var entry in ((ReferenceCollector)source).data)
            Add(entry.key, (EngineObject?)copy.Translate(entry.sceneObject));
    }
}
