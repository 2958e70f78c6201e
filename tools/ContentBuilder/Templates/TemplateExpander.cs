using System.Globalization;
using ContentBuilder.Building;
using Engine;

namespace ContentBuilder.Templates;

/// <summary>A template with everything worked in, the bundles that it needs, and what is wrong with it.</summary>
public sealed record ExpandedTemplate(TemplateNode Root, IReadOnlyCollection<string> Dependencies, IReadOnlyList<ContentProblem> Problems);

/// <summary>
/// Works shared pieces, parameters, slots, repetitions and styles into one template, and checks every name and value in it.
/// docs/templates.md describes the language.
/// </summary>
public sealed class TemplateExpander
{
    private const int DeepestUse = 20;
    private static readonly HashSet<string> CommonAttributes =
        ["name", "key", "active", "layer", "order", "style", "references", "if", "unless", "slot", .. PlacementReader.Attributes];

    private readonly TemplateLibrary library;
    private readonly StyleSheet styles;
    private readonly SettingWriter settings;
    private readonly List<ContentProblem> problems = [];
    private readonly Dictionary<TemplateNode, KeyTable> tables = [];
    private readonly Dictionary<TemplateNode, int> places = [];
    private readonly List<Action> later = [];

    private TemplateExpander(TemplateLibrary library, StyleSheet styles, ContentNames names)
    {
        this.library = library;
        this.styles = styles;
        settings = new SettingWriter(styles, names, node => "#" + places[node].ToString(CultureInfo.InvariantCulture), later.Add);
    }

    /// <param name="path">The template's place below content/Template, without its extension.</param>
    public static ExpandedTemplate Expand(string path, TemplateLibrary library, StyleSheet styles, ContentNames names) =>
        new TemplateExpander(library, styles, names).Expand(path);

    private ExpandedTemplate Expand(string path)
    {
        var root = new TemplateNode(path);
        try
        {
            var source = library.Find(path) ?? throw new ContentException(path, 1, "there is no such template");
            var table = new KeyTable(null);
            var scope = new TemplateScope(ReadParameters(source), table, [], null, 0);
            root = Build(source, scope, RenderLayers.UI, new Given([], source), table) ?? throw source.Fault("the root can't be left out");
            root.Name = source.Text("name") ?? path[(path.LastIndexOf('/') + 1)..];
            Number(root);
            foreach (var work in later) Try(source, work);
            foreach (var (node, keys) in tables)
                if (node == root || !keys.IsEmpty) Try(source, () => node.Parts.Insert(0, keys.ToPart()));
        }
        catch (ContentException fault)
        {
            problems.Add(new ContentProblem(fault.File, fault.Line, fault.Text));
        }
        string own = BundleNames.Of(TemplateLibrary.AssetPath(path));
        return new ExpandedTemplate(root, [.. settings.Bundles.Where(bundle => bundle != own).Order(StringComparer.Ordinal)], problems);
    }

    private static Dictionary<string, string> ReadParameters(SourceElement root) =>
        root.Children.FirstOrDefault(child => child.Name == "Parameters") is { Element: not null } list
            ? list.Element.Attributes().ToDictionary(a => a.Name.LocalName, a => a.Value)
            : [];

    private void Number(TemplateNode node)
    {
        places.Add(node, places.Count);
        foreach (var child in node.Children) Number(child);
    }

    private void Try(SourceElement source, Action work)
    {
        try
        {
            work();
        }
        catch (ContentException fault)
        {
            problems.Add(new ContentProblem(fault.File, fault.Line, fault.Text));
        }
        catch (FormatException fault)
        {
            problems.Add(new ContentProblem(source.File, source.Line, fault.Message));
        }
    }

    /// <summary>Makes the object of an element; null when its condition leaves it out.</summary>
    /// <param name="given">What the element that uses this file as a piece says; it counts more than the element's own attributes.</param>
    /// <param name="own">The table that the object carries as the root of its file.</param>
    private TemplateNode? Build(SourceElement source, TemplateScope scope, int layer, Given? given = null, KeyTable? own = null)
    {
        var attributes = source.Element.Attributes().ToDictionary(a => a.Name.LocalName, a => scope.Fill(a.Value, source));
        if (given != null)
            foreach (var (name, value) in given.Attributes) attributes[name] = value;
        if (attributes.TryGetValue("if", out string? wanted) && !IsTrue(wanted)) return null;
        if (attributes.TryGetValue("unless", out string? unwanted) && IsTrue(unwanted)) return null;
        if (source.Name == "Use") return BuildUse(source, attributes, scope, layer, own);

        ApplyStyle(source, attributes);
        var node = new TemplateNode(attributes.GetValueOrDefault("name") ?? attributes.GetValueOrDefault("key") ?? source.Name) { Layer = layer };
        Try(source, () => ReadCommon(source, attributes, node));
        if (attributes.TryGetValue("key", out string? key) && own == null) AddKey(scope.Table, key, node);
        var table = own ?? (attributes.GetValueOrDefault("references") == "true" ? new KeyTable(scope.Table) : null);
        if (table != null)
        {
            table.Owner = node;
            tables[node] = table;
            scope = scope with { Table = table };
        }
        Try(source, () => AddMainPart(source, attributes, node, scope, given));
        BuildContent(source.Children, scope, node);
        return node;
    }

    private TemplateNode? BuildUse(SourceElement source, Dictionary<string, string> attributes, TemplateScope scope, int layer, KeyTable? own)
    {
        if (scope.Depth >= DeepestUse) throw source.Fault("templates use each other without an end");
        if (!attributes.Remove("template", out string? path)) throw source.Fault("<Use> needs the attribute \"template\"");
        var root = library.Find(path) ?? throw source.Fault($"there is no template \"{path}\"");
        var parameters = ReadParameters(root);
        foreach (string name in parameters.Keys.ToArray())
            if (attributes.Remove(name, out string? value)) parameters[name] = value;

        bool takesKeys = attributes.Remove("references", out string? references) && references == "true";
        attributes.Remove("key", out string? key);
        attributes.Remove("if");
        attributes.Remove("unless");
        attributes.TryAdd("name", key ?? path[(path.LastIndexOf('/') + 1)..]);

        // Keys inside the used file belong to its root; keys written between the tags belong here, unless the element takes them.
        var table = own ?? new KeyTable(scope.Table);
        var contentScope = takesKeys || own != null ? scope with { Table = table } : scope;
        SourceElement[] content = [.. source.Children.Where(child => !IsPart(child))];
        var inner = new TemplateScope(parameters, table, content, contentScope, scope.Depth + 1);
        if (Build(root, inner, layer, new Given(attributes, source), table) is not { } node) return null;
        if (key != null) AddKey(scope.Table, key, node);
        if (!HasSlot(root)) BuildContent(content, contentScope, node);
        BuildContent(source.Children.Where(IsPart), contentScope, node);
        return node;
    }

    private void AddKey(KeyTable table, string key, TemplateNode node) => table.Add(key, node, settings.Refer);

    private static bool IsTrue(string text) => text is not ("" or "false" or "0");

    private static bool IsPart(SourceElement element) => element.Name == "Ref" || element.Name.StartsWith("With.", StringComparison.Ordinal);

    private static bool HasSlot(SourceElement root) => root.Element.Descendants("Slot").Any(slot => slot.Attribute("name") == null);

    private void BuildContent(IEnumerable<SourceElement> sources, TemplateScope scope, TemplateNode parent)
    {
        foreach (var source in sources) Try(source, () => BuildOne(source, scope, parent));
    }

    private void BuildOne(SourceElement source, TemplateScope scope, TemplateNode parent)
    {
        switch (source.Name)
        {
            case "Parameters":
                break;
            case "Slot":
                source.Allow("name");
                string? name = source.Text("name");
                if (scope.ContentScope != null) BuildContent(scope.Content.Where(element => element.Text("slot") == name), scope.ContentScope, parent);
                break;
            case "Repeat":
                source.Allow("count", "from");
                int from = int.Parse(scope.Fill(source.Text("from") ?? "0", source), CultureInfo.InvariantCulture);
                int count = int.Parse(scope.Fill(source.Required("count"), source), CultureInfo.InvariantCulture);
                for (int i = from; i < from + count; i++)
                    BuildContent(source.Children, scope.With("index", i.ToString(CultureInfo.InvariantCulture)), parent);
                break;
            case "Ref":
                AddReference(source, scope, parent);
                break;
            case var part when part.StartsWith("With.", StringComparison.Ordinal):
                AddPart(source, part["With.".Length..], scope, parent);
                break;
            default:
                if (Build(source, scope, parent.Layer) is { } node) parent.Children.Add(node);
                break;
        }
    }

    /// <summary>Adds an entry to the element's own table: another object by its key, the object that carries the table around, or a picture.</summary>
    private void AddReference(SourceElement source, TemplateScope scope, TemplateNode node)
    {
        source.Allow("key", "to", "sprite");
        string key = scope.Fill(source.Required("key"), source);
        if (!tables.TryGetValue(node, out var table)) tables[node] = table = new KeyTable(scope.Table) { Owner = node };
        if (source.Text("sprite") is { } sprite)
        {
            string picture = "sprite:" + settings.FindAsset(typeof(Sprite), scope.Fill(sprite, source), source);
            table.Add(key, () => picture);
            return;
        }
        var around = scope.Table;
        string? to = source.Text("to") is { } text ? scope.Fill(text, source) : null;
        table.Add(key, () => settings.Refer((to == null ? around.Owner : around.Find(to)) ?? throw source.Fault($"no object around has the key \"{to}\"")));
    }

    private void AddPart(SourceElement source, string element, TemplateScope scope, TemplateNode node)
    {
        var type = FindComponent(element, source);
        // A used piece may already have the component; then these settings count more than its own.
        var part = node.Parts.Find(existing => existing.Element == element);
        if (part == null) node.Parts.Add(part = new TemplatePart(element));
        foreach (var attribute in source.Element.Attributes())
            Try(source, () => settings.Write(part, type, attribute.Name.LocalName, scope.Fill(attribute.Value, source), source, scope.Table));
    }

    private void AddMainPart(SourceElement source, Dictionary<string, string> attributes, TemplateNode node, TemplateScope scope, Given? given)
    {
        var own = attributes.Where(attribute => !CommonAttributes.Contains(attribute.Key)).ToList();
        if (source.Name is "Object" or "View")
        {
            if (own.Count > 0) throw source.Fault($"<{source.Name}> has no attribute \"{own[0].Key}\"");
            return;
        }
        var type = FindComponent(source.Name, source);
        var part = new TemplatePart(source.Name);
        node.Parts.Add(part);
        foreach (var (name, value) in own)
        {
            // A fault is reported where the attribute was written.
            var origin = given?.Attributes.ContainsKey(name) == true ? given.Source : source;
            if (type == typeof(Text) && name is "text" or "sample") Try(origin, () => settings.WriteText(node, part, name, value, origin));
            else Try(origin, () => settings.Write(part, type, name, value, origin, scope.Table));
        }
    }

    /// <summary>The attributes that an element passes on to the piece it uses.</summary>
    private sealed record Given(Dictionary<string, string> Attributes, SourceElement Source);

    private static Type FindComponent(string element, SourceElement source) =>
        TemplateElements.Find(element) ?? throw source.Fault($"there is no element <{element}>; there are {string.Join(", ", TemplateElements.Names)}");

    private void ApplyStyle(SourceElement source, Dictionary<string, string> attributes)
    {
        if (!attributes.TryGetValue("style", out string? style) || style.Length == 0) return;
        var values = styles.Find(source.Name, style) ?? throw source.Fault($"there is no style \"{style}\" for <{source.Name}>");
        foreach (var (name, value) in values) attributes.TryAdd(name, value);
    }

    private void ReadCommon(SourceElement source, Dictionary<string, string> attributes, TemplateNode node)
    {
        if (attributes.TryGetValue("active", out string? active)) node.Active = (bool)TemplateValues.Parse(typeof(bool), active);
        if (attributes.TryGetValue("layer", out string? layer)) node.Layer = ReadLayer(layer);
        if (source.Name == "View" || attributes.ContainsKey("order"))
        {
            var canvas = new TemplatePart("Canvas");
            canvas.Set("sortingOrder", attributes.GetValueOrDefault("order", "0"));
            node.Parts.Add(canvas);
        }
        node.Placement = PlacementReader.Read(name => attributes.GetValueOrDefault(name), settings.FindSize(attributes.GetValueOrDefault("sprite")));
    }

    private static int ReadLayer(string text) => text switch
    {
        nameof(RenderLayers.Default) => RenderLayers.Default,
        nameof(RenderLayers.UI) => RenderLayers.UI,
        nameof(RenderLayers.Scene) => RenderLayers.Scene,
        nameof(RenderLayers.Battle) => RenderLayers.Battle,
        _ => throw new FormatException($"\"{text}\" is no layer; there are Default, UI, Scene, Battle"),
    };
}
