/*
 * Expands one template into a tree of objects, with a fresh expander for each run. Build and
 * BuildContent call each other down the elements; a Use switches to another file's root under a
 * new scope, and a Slot switches back to the user's scope. References can point to objects that
 * aren't built yet, so they wait in "later" and in the key tables. Once the tree stands, Number
 * gives the objects their places, the waiting work runs, and the tables become parts. Faults
 * collect in one ProblemList along the way.
 */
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
    /// <summary>
    /// The template itself has depth 0 and each used file adds one, so a template that uses itself
    /// ends in a fault instead of a stack overflow.
    /// </summary>
    private const int DeepestUse = 20;

    private readonly TemplateLibrary library;
    private readonly SettingWriter settings;
    private readonly NodeWriter writer;
    private readonly ProblemList problems = new();
    private readonly Dictionary<TemplateNode, KeyTable> tables = [];
    /// <summary>
    /// Filled by Number when the tree is complete. Referring to an object before that fails on the
    /// missing key, with an exception that ProblemList doesn't catch.
    /// </summary>
    private readonly Dictionary<TemplateNode, int> places = [];
    private readonly List<Action> later = [];

    private TemplateExpander(TemplateLibrary library, StyleSheet styles, ContentNames names)
    {
        this.library = library;
        settings = new SettingWriter(styles, names, node => "#" + places[node].ToString(CultureInfo.InvariantCulture), later.Add);
        writer = new NodeWriter(styles, settings, problems);
    }

    /// <param name="path">The template's place below content/Template, without its extension.</param>
    public static ExpandedTemplate Expand(string path, TemplateLibrary library, StyleSheet styles, ContentNames names) =>
        new TemplateExpander(library, styles, names).Expand(path);

    private ExpandedTemplate Expand(string path)
    {
        // Stands in for the result when a fault ends the work early, so the caller gets a root
        // together with the problems.
        var root = new TemplateNode(path);
        try
        {
            var source = library.Find(path) ?? throw new ContentException(path, 1, "there is no such template");
            var table = new KeyTable(null);
            var scope = new TemplateScope(ReadParameters(source), table, [], null, 0);
            root = Build(source, scope, RenderLayers.UI, null, table) ?? throw source.Fault("the root can't be left out");
            root.Name = source.Text("name") ?? path[(path.LastIndexOf('/') + 1)..];
            // Must come before the waiting work and the tables, which both write objects as "#"
            // and their number.
            Number(root);
            foreach (var work in later)
                problems.Try(source, work);
            // The root carries its table even when that is empty; other objects only when there
            // are entries.
            foreach (var (node, keys) in tables)
                if (node == root || !keys.IsEmpty)
                    problems.Try(source, () => node.Parts.Insert(0, keys.ToPart()));
        }
        catch (ContentException fault)
        {
            problems.Add(fault);
        }
        // Bundles are gathered last, because the waiting work above may still add some. The
        // template's own bundle is no dependency.
        string own = BundleNames.Of(TemplateLibrary.AssetPath(path));
        return new ExpandedTemplate(root, [.. settings.Bundles.Where(bundle => bundle != own).Order(StringComparer.Ordinal)], problems.Found);
    }

    /// <summary>
    /// The values are defaults: BuildUse overwrites them with what the user gives, while a template
    /// expanded by itself keeps them.
    /// </summary>
    private static Dictionary<string, string> ReadParameters(SourceElement root) =>
        root.Children.FirstOrDefault(child => child.Name == "Parameters") is { Element: not null } list
            ? list.Element.Attributes().ToDictionary(a => a.Name.LocalName, a => a.Value)
            : [];

    /// <summary>
    /// Counts an object before its children: the root is 0, its first child 1, and that child's
    /// children come before the second child.
    /// </summary>
    private void Number(TemplateNode node)
    {
        places.Add(node, places.Count);
        foreach (var child in node.Children)
            Number(child);
    }

    /// <summary>Makes the object of an element; null when its condition leaves it out.</summary>
    /// <param name="given">What the element says that uses this one's file as a shared piece.</param>
    /// <param name="own">The table that the object carries as the root of its file.</param>
    private TemplateNode? Build(SourceElement source, TemplateScope scope, int layer, ElementAttributes? given = null, KeyTable? own = null)
    {
        var attributes = new ElementAttributes(source, scope, given);
        // Used up here, so the conditions of a Use don't replace those that the root of the used
        // file has itself.
        if (!attributes.TakeConditions())
            return null;
        if (attributes.Get("layer") is { } name)
            problems.Try(source, () => layer = NodeWriter.ReadLayer(name));
        if (source.Name == "Use")
            return BuildUse(source, attributes, scope, layer, own);

        var node = new TemplateNode(attributes.Get("name") ?? attributes.Get("key") ?? source.Name) { Layer = layer };
        // The object's key goes into the table around it, before a table of its own takes over
        // below. A root that is handed its table skips this; for a used piece, BuildUse adds the
        // key of the Use.
        if (own is null && attributes.Get("key") is { } key)
            AddKey(source, key, node, scope);
        var table = own ?? (attributes.Get("references") == "true" ? new KeyTable(scope.Table) : null);
        if (table is not null)
        {
            table.Owner = node;
            tables[node] = table;
            scope = scope with { Table = table };
        }
        // The main component has to stand before the content is built, because a "With." child may
        // add settings to it.
        writer.Write(source, attributes, node, scope.Table);
        BuildContent(source.Children, scope, node);
        return node;
    }

    /// <summary>A key belongs to the file that it is written in; one that the user of a shared piece has named is the user's as well.</summary>
    private void AddKey(SourceElement source, string key, TemplateNode node, TemplateScope scope)
    {
        scope.Table.Add(key, node, settings.Refer);
        // Only BuildUse gives a scope its given parameters, and it sets the content scope with
        // them, so that scope is there.
        if (scope.IsGiven(source.Text("key")))
            scope.ContentScope!.Table.Add(key, node, settings.Refer);
    }

    private TemplateNode? BuildUse(SourceElement source, ElementAttributes attributes, TemplateScope scope, int layer, KeyTable? own)
    {
        if (scope.Depth >= DeepestUse)
            throw source.Fault("templates use each other without an end");
        string path = attributes.Take("template") ?? throw source.Fault("<Use> needs the attribute \"template\"");
        var root = library.Find(path) ?? throw source.Fault($"there is no template \"{path}\"");
        var parameters = ReadParameters(root);
        var given = new Dictionary<string, SourceElement>(StringComparer.Ordinal);
        foreach (string name in parameters.Keys.ToArray())
        {
            // The origin has to be read before Take removes the attribute. What is no parameter
            // stays and overrides the attributes of the used root.
            if (attributes.FindOrigin(name) is { } origin)
                given[name] = origin;
            parameters[name] = attributes.Take(name) ?? parameters[name];
        }
        bool takesKeys = attributes.Take("references") == "true";
        bool isZone = attributes.Take("zone") == "true";
        string? key = attributes.Take("key");
        // This also beats a name that the used root has: without name and key, a Use of
        // "Common/Button" makes an object called "Button".
        attributes.Default("name", key ?? path[(path.LastIndexOf('/') + 1)..], source);

        // Keys inside the used file belong to its root, or here when it is a zone of this one; keys written between the tags belong
        // here, unless the element takes them.
        var table = own ?? (isZone ? scope.Table : new KeyTable(scope.Table));
        var contentScope = takesKeys || own is not null ? scope with { Table = table } : scope;
        // Components and references apply to the finished object and wait for it; the other
        // children are handed in as content for the slots.
        var content = source.Children.ToLookup(child => NodeWriter.IsPart(child) || child.Name == "Ref");
        var inner = new TemplateScope(parameters, table, [.. content[false]], contentScope, scope.Depth + 1) { Given = given, KeepsKeys = isZone };
        // A zone shares a table that has its owner already. Handing it on as the root's own would
        // make this object the owner.
        if (Build(root, inner, layer, attributes, isZone ? own : table) is not { } node)
            return null;
        if (key is not null)
            AddKey(source, key, node, scope);
        // A piece without an unnamed slot gets the loose children at the end of its root. Those
        // that name a slot appear only where a Slot of that name stands.
        if (!root.Element.Descendants("Slot").Any(slot => slot.Attribute("name") is null))
            BuildContent(content[false].Where(child => child.Text("slot") is null), contentScope, node);
        // Comes after the piece's own content, so the user's settings replace those that the piece
        // made.
        BuildContent(content[true], contentScope, node);
        return node;
    }

    private void BuildContent(IEnumerable<SourceElement> sources, TemplateScope scope, TemplateNode parent)
    {
        // A fault costs only the child it arises in; its siblings are still built and checked.
        foreach (var source in sources)
            problems.Try(source, () => BuildOne(source, scope, parent));
    }

    private void BuildOne(SourceElement source, TemplateScope scope, TemplateNode parent)
    {
        switch (source.Name)
        {
            case "Parameters":
                break;
            case "Slot":
                source.Allow("name");
                // There is no content scope when the template is expanded by itself, and the slot
                // stays empty. Otherwise the content is built with its user's parameters and keys,
                // but under this parent. An unnamed slot takes the children without a "slot"
                // attribute, as both texts are null.
                if (scope.ContentScope is not null)
                    BuildContent(scope.Content.Where(element => element.Text("slot") == source.Text("name")), scope.ContentScope, parent);
                break;
            case "Repeat":
                Repeat(source, scope, parent);
                break;
            case "Ref":
                AddReference(source, scope, parent);
                break;
            default:
                if (NodeWriter.IsPart(source))
                    writer.WritePart(source, scope, parent);
                else if (Build(source, scope, parent.Layer) is { } node)
                    parent.Children.Add(node);
                break;
        }
    }

    private void Repeat(SourceElement source, TemplateScope scope, TemplateNode parent)
    {
        source.Allow("count", "from");
        int from = (int)TemplateValues.Parse(typeof(int), scope.Fill(source.Text("from") ?? "0", source));
        int count = (int)TemplateValues.Parse(typeof(int), scope.Fill(source.Required("count"), source));
        // The copies go straight into the parent. From 2 with count 3 gives the indices 2, 3 and
        // 4; a count of 0 gives nothing.
        for (int i = from; i < from + count; i++)
            BuildContent(source.Children, scope.With("index", i.ToString(CultureInfo.InvariantCulture)), parent);
    }

    /// <summary>Adds an entry to the element's own table: another object by its key, the object that carries the table around, or a picture.</summary>
    private void AddReference(SourceElement source, TemplateScope scope, TemplateNode node)
    {
        source.Allow("key", "to", "sprite");
        string key = scope.Fill(source.Required("key"), source);
        // An object without a table gets one on its first reference. Keys of its children still go
        // to the table around.
        if (!tables.TryGetValue(node, out var table))
            tables[node] = table = new KeyTable(scope.Table) { Owner = node };
        if (source.Text("sprite") is { } sprite)
        {
            // Looked up at once, since a picture doesn't depend on the tree; this also records its
            // bundle.
            string picture = "sprite:" + settings.FindAsset(typeof(Sprite), scope.Fill(sprite, source), source);
            table.Add(key, () => picture);
            return;
        }
        var around = scope.Table;
        string? to = source.Text("to") is { } text ? scope.Fill(text, source) : null;
        // Evaluated when the table is written out, so "to" may name an object further down.
        // Without "to" the entry means the owner of the surrounding table.
        table.Add(key, () => settings.Refer((to is null ? around.Owner : around.Find(to)) ?? throw source.Fault($"no object around has the key \"{to}\"")));
    }
}
