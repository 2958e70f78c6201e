namespace ContentBuilder.Templates;

/// <summary>
/// What an element says of itself, with parameters filled in, and over it what the element says that uses its file as a shared
/// piece. Each attribute knows where it was written, because that is where its faults belong.
/// </summary>
internal sealed class ElementAttributes
{
    private static readonly (string Side, string Other, string Length)[] Sides =
        [("left", "right", "width"), ("right", "left", "width"), ("top", "bottom", "height"), ("bottom", "top", "height")];

    private readonly Dictionary<string, (string Value, SourceElement Origin)> values = new(StringComparer.Ordinal);

    public ElementAttributes(SourceElement source, TemplateScope scope, ElementAttributes? given)
    {
        foreach (var attribute in source.Element.Attributes())
            values[attribute.Name.LocalName] = (scope.Fill(attribute.Value, source), scope.FindOrigin(attribute.Value) ?? source);
        if (given is null)
            return;
        // Whoever gives a piece a size and a side moves it there: its own distance to the other side would stretch it.
        foreach (var (side, other, length) in Sides)
            if (given.Get(side) is not null && (given.Get("size") ?? given.Get(length)) is not null)
                values.Remove(other);
        foreach (var (name, value) in given.values)
            values[name] = value;
    }

    public IEnumerable<(string Name, string Value, SourceElement Origin)> All => values.Select(entry => (entry.Key, entry.Value.Value, entry.Value.Origin));

    /// <summary>Whether the conditions "if" and "unless" leave the element in. They are used up.</summary>
    public bool TakeConditions() => IsTrue(Take("if") ?? "true") && !IsTrue(Take("unless") ?? "");

    public string? Get(string name) => values.TryGetValue(name, out var entry) ? entry.Value : null;

    /// <summary>Where the attribute was written; null when nobody has.</summary>
    public SourceElement? FindOrigin(string name) => values.TryGetValue(name, out var entry) ? entry.Origin : null;

    /// <summary>Reads an attribute that is not to be passed on.</summary>
    public string? Take(string name) => values.Remove(name, out var entry) ? entry.Value : null;

    /// <summary>Adds an attribute unless it is there.</summary>
    public void Default(string name, string value, SourceElement origin) => values.TryAdd(name, (value, origin));

    private static bool IsTrue(string text) => text is not ("" or "false" or "0");
}
