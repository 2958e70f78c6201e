using Engine;

namespace ContentBuilder.Templates;

/// <summary>The reference table of one object while its template is being put together, with the tables around it.</summary>
internal sealed class KeyTable(KeyTable? outer)
{
    private readonly List<(string Key, Func<string?> Value)> entries = [];
    private readonly Dictionary<string, TemplateNode> nodes = new(StringComparer.Ordinal);

    /// <summary>The object that carries the table.</summary>
    public TemplateNode? Owner { get; set; }

    public bool IsEmpty => entries.Count == 0;

    public void Add(string key, TemplateNode node, Func<TemplateNode, string> refer)
    {
        nodes.TryAdd(key, node);
        entries.Add((key, () => refer(node)));
    }

    /// <summary>Adds an entry whose value is only known when the whole tree stands; null then leaves it out.</summary>
    public void Add(string key, Func<string?> value) => entries.Add((key, value));

    /// <summary>The object under the key here, or in the nearest table around that has it.</summary>
    public TemplateNode? Find(string key)
    {
        for (var table = this; table is not null; table = table.Around)
            if (table.nodes.TryGetValue(key, out var node))
                return node;
        return null;
    }

    public TemplatePart ToPart()
    {
        var part = new TemplatePart("References");
        foreach (var (key, value) in entries)
            if (value() is { } text)
                part.Set(key, text);
        return part;
    }

    private KeyTable? Around { get; } = outer;
}
