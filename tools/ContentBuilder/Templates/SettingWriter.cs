using ContentBuilder.Building;
using Engine;

namespace ContentBuilder.Templates;

/// <summary>Checks the settings of a template's components and writes them the way the game reads them.</summary>
internal sealed class SettingWriter(StyleSheet styles, ContentNames names, Func<TemplateNode, string> refer, Action<Action> whenComplete)
{
    /// <summary>The component that shows a text of the player's language.</summary>
    private const string LocalizedText = "LocalizedText";

    /// <summary>The bundles of all assets that were referred to.</summary>
    public HashSet<string> Bundles { get; } = new(StringComparer.Ordinal);

    /// <summary>How a setting names an object of the template. The tree must be complete.</summary>
    public string Refer(TemplateNode node) => refer(node);

    public (float, float)? FindSize(string? sprite) => string.IsNullOrEmpty(sprite) ? null : names.FindSprite(sprite);

    /// <summary>"text" is a key of the text table; "sample" is shown as it stands until the game writes something else.</summary>
    public void WriteText(TemplateNode node, TemplatePart text, string name, string value, SourceElement source)
    {
        if (value.Length == 0)
            return;
        if (name == "sample")
        {
            text.Set("text", value);
            return;
        }
        if (!names.TextKeys.Contains(value))
            throw source.Fault($"there is no text \"{value}\"; what the game fills in is written as sample=\"...\"");
        var localized = new TemplatePart(LocalizedText);
        localized.Set("text", value);
        node.Parts.Add(localized);
    }

    /// <param name="others">What the element may say besides; only a fault's text names it.</param>
    public void Write(TemplatePart part, Type component, string name, string value, SourceElement source, KeyTable table, IEnumerable<string>? others = null)
    {
        var known = ComponentSettings.Of(component);
        var setting = known.Find(name)
            ?? throw source.Fault($"<{part.Element}> has no attribute \"{name}\"; it knows {string.Join(", ", known.All.Select(s => s.Name).Concat(others ?? []).Order())}");
        part.Settings.RemoveAll(earlier => earlier.Key == name);
        var type = setting.Type;
        var referred = TemplateValues.IsReferenceList(type) ? type.GetGenericArguments()[0] : type;
        if (TemplateValues.IsObject(referred))
            WriteReferences(part, name, value, source, table);
        else if (!TemplateValues.IsReference(referred))
            part.Set(name, Checked(type, type == typeof(Color) || type == typeof(Color?) ? styles.ResolveColor(value) : value, source));
        else if (value.Length > 0)
            part.Set(name, string.Join(';', value.Split(';').Select(one => FindAsset(referred, one, source))));
    }

    public string FindAsset(Type type, string name, SourceElement source)
    {
        string reference = names.FindReference(type, name) ?? throw source.Fault($"there is no {type.Name.ToLowerInvariant()} \"{name}\"");
        Bundles.Add(reference[..reference.LastIndexOf('/')]);
        return reference;
    }

    private static string Checked(Type type, string value, SourceElement source)
    {
        try
        {
            TemplateValues.Parse(type, value);
            return value;
        }
        catch (FormatException fault)
        {
            throw source.Fault(fault.Message);
        }
    }

    /// <summary>Keys, or the paths of other templates. Objects further down aren't there yet, so this is done at the end.</summary>
    private void WriteReferences(TemplatePart part, string name, string value, SourceElement source, KeyTable table)
    {
        if (value.Length == 0)
            return;
        whenComplete(() => part.Set(name, string.Join(';', value.Split(';').Select(key =>
            table.Find(key) is { } node ? refer(node)
            : names.FindReference(typeof(SceneObject), key + TemplateFormat.Extension) is not null ? FindAsset(typeof(SceneObject), key + TemplateFormat.Extension, source)
            : throw source.Fault($"no object around has the key \"{key}\"")))));
    }
}
