using Engine;

namespace ContentBuilder.Templates;

/// <summary>The named colours and the named styles of elements, from content/Styles.xml.</summary>
public sealed class StyleSheet
{
    private readonly Dictionary<string, string> colors = new(StringComparer.Ordinal);
    private readonly Dictionary<(string Element, string Name), Dictionary<string, string>> styles = [];

    public StyleSheet(SourceElement root)
    {
        foreach (var entry in root.Children)
        {
            string name = entry.Required("name");
            bool isNew = entry.Name == "Color" ? AddColor(entry, name) : AddStyle(entry, name);
            if (!isNew)
                throw entry.Fault($"<{entry.Name}> \"{name}\" stands there twice");
        }
    }

    /// <summary>The value of a colour's name; "#RRGGBB" and the like stay as they are.</summary>
    public string ResolveColor(string text) => colors.GetValueOrDefault(text, text);

    /// <summary>The attributes that a style gives to elements of that kind, or null when there is no such style.</summary>
    public IReadOnlyDictionary<string, string>? Find(string element, string name) => styles.GetValueOrDefault((element, name));

    private bool AddColor(SourceElement entry, string name)
    {
        entry.Allow("name", "value");
        string value = entry.Required("value");
        return Color.TryParse(value, out _) ? colors.TryAdd(name, value) : throw entry.Fault($"\"{value}\" is not a colour like #RRGGBB");
    }

    private bool AddStyle(SourceElement entry, string name)
    {
        var attributes = new Dictionary<string, string>(StringComparer.Ordinal);
        if (entry.Text("base") is { } parent)
        {
            var inherited = Find(entry.Name, parent) ?? throw entry.Fault($"no style \"{parent}\" of <{entry.Name}> stands above");
            foreach (var (key, value) in inherited)
                attributes[key] = value;
        }
        foreach (var attribute in entry.Element.Attributes())
            if (attribute.Name.LocalName is not ("name" or "base"))
                attributes[attribute.Name.LocalName] = attribute.Value;
        return styles.TryAdd((entry.Name, name), attributes);
    }
}
