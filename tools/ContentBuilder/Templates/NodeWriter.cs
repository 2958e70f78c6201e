/*
 * Turns an element's merged attributes into an object's active flag, placement, canvas and main
 * component, and adds the components that "With." elements name. Write goes in a fixed order: the
 * style fills gaps in the attributes, the common ones are read, and the rest become settings of
 * the main component through SettingWriter. WritePart follows when the object's content is built,
 * and extends what already stands there. Faults go to the shared ProblemList, so a failed step
 * doesn't keep the next from running.
 */
using Engine;

namespace ContentBuilder.Templates;

/// <summary>Writes what the elements say into the objects of the template: their place, their components and these' settings.</summary>
internal sealed class NodeWriter(StyleSheet styles, SettingWriter settings, ProblemList problems)
{
    /// <summary>
    /// WriteMainPart keeps these names out of the component's settings. A component setting that
    /// shares one of them can still be written through a "With." element, which doesn't filter.
    /// </summary>
    private static readonly HashSet<string> CommonAttributes =
        ["name", "key", "active", "layer", "order", "style", "references", "slot", .. PlacementReader.Attributes];

    public static bool IsPart(SourceElement element) => element.Name.StartsWith("With.", StringComparison.Ordinal);

    /// <summary>Fills a new object from its element: placement, canvas, main component.</summary>
    public void Write(SourceElement source, ElementAttributes attributes, TemplateNode node, KeyTable table)
    {
        problems.Try(source, () => ApplyStyle(source, attributes));
        problems.Try(source, () => WriteCommon(source, attributes, node));
        problems.Try(source, () => WriteMainPart(source, attributes, node, table));
    }

    /// <summary>Adds a further component, or more settings to one that the object has: a used piece may bring it already.</summary>
    public void WritePart(SourceElement source, TemplateScope scope, TemplateNode node)
    {
        string element = source.Name["With.".Length..];
        var type = FindComponent(element, source);
        // Matched by element name: "With.Text" inside a Text finds the component that
        // WriteMainPart made and replaces single settings in it, instead of adding a second one.
        var part = node.Parts.Find(existing => existing.Element == element);
        if (part is null)
            node.Parts.Add(part = new TemplatePart(element));
        foreach (var attribute in source.Element.Attributes())
        {
            // A value that came in through a parameter is faulted where that parameter was given,
            // not here.
            var origin = scope.FindOrigin(attribute.Value) ?? source;
            problems.Try(origin, () => settings.Write(part, type, attribute.Name.LocalName, scope.Fill(attribute.Value, source), origin, scope.Table));
        }
    }

    private void WriteMainPart(SourceElement source, ElementAttributes attributes, TemplateNode node, KeyTable table)
    {
        var own = attributes.All.Where(attribute => !CommonAttributes.Contains(attribute.Name)).ToList();
        if (source.Name is "Object" or "View")
        {
            // These two have no main component to take a setting, so a leftover attribute is a
            // fault.
            if (own.Count > 0)
                throw own[0].Origin.Fault($"<{source.Name}> has no attribute \"{own[0].Name}\"; it knows {string.Join(", ", CommonAttributes.Order())}");
            return;
        }
        var type = FindComponent(source.Name, source);
        var part = new TemplatePart(source.Name);
        node.Parts.Add(part);
        foreach (var (name, value, origin) in own)
        {
            // WriteText gets the object too, because a text key adds a second component beside
            // this one.
            if (type == typeof(Text) && name is "text" or "sample")
                problems.Try(origin, () => settings.WriteText(node, part, name, value, origin));
            else
                problems.Try(origin, () => settings.Write(part, type, name, value, origin, table, CommonAttributes));
        }
    }

    private void ApplyStyle(SourceElement source, ElementAttributes attributes)
    {
        if (attributes.Get("style") is not { Length: > 0 } style)
            return;
        var values = styles.Find(source.Name, style) ?? throw source.Fault($"there is no style \"{style}\" for <{source.Name}>");
        // Default skips names that are there, so the element and the user of its piece win over
        // the style.
        foreach (var (name, value) in values)
            attributes.Default(name, value, source);
    }

    private void WriteCommon(SourceElement source, ElementAttributes attributes, TemplateNode node)
    {
        if (attributes.Get("active") is { } active)
            node.Active = (bool)TemplateValues.Parse(typeof(bool), active);
        // A View gets a canvas in any case, with order 0 unless it names one; other elements get
        // one by naming an order.
        if (source.Name == "View" || attributes.Get("order") is not null)
        {
            var canvas = new TemplatePart("Canvas");
            canvas.Set("sortingOrder", attributes.Get("order") ?? "0");
            node.Parts.Add(canvas);
        }
        node.Placement = PlacementReader.Read(attributes.Get, settings.FindSize(attributes.Get("sprite")));
    }

    /// <summary>
    /// Names are case-sensitive. When one is unknown, Build reports it and goes on with the
    /// parent's layer.
    /// </summary>
    public static int ReadLayer(string text) => text switch
    {
        nameof(RenderLayers.Default) => RenderLayers.Default,
        nameof(RenderLayers.UI) => RenderLayers.UI,
        nameof(RenderLayers.Scene) => RenderLayers.Scene,
        nameof(RenderLayers.Battle) => RenderLayers.Battle,
        _ => throw new FormatException($"\"{text}\" is no layer; there are Default, UI, Scene, Battle"),
    };

    private static Type FindComponent(string element, SourceElement source) =>
        TemplateElements.Find(element) ?? throw source.Fault($"there is no element <{element}>; there are {string.Join(", ", TemplateElements.Names)}");
}
