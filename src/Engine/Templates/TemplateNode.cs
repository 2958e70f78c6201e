using System.Numerics;

namespace Engine;

/// <summary>Where a template's object stands, in the words of <see cref="Transform"/>.</summary>
public readonly record struct TemplatePlacement(
    Vector2 AnchorMin, Vector2 AnchorMax, Vector2 Pivot, Vector2 Position, Vector2 SizeDelta, Vector2 Scale, float Rotation)
{
    public static readonly TemplatePlacement Default = new(new(0.5f), new(0.5f), new(0.5f), default, default, Vector2.One, 0);
}

/// <summary>A component of a template's object with its settings as text.</summary>
/// <param name="Element">The name that the component carries in templates.</param>
public sealed record TemplatePart(string Element, List<KeyValuePair<string, string>> Settings)
{
    public TemplatePart(string element) : this(element, []) { }

    public void Set(string name, string value) => Settings.Add(new(name, value));
}

/// <summary>
/// An object of a template, with everything spelled out: styles, shared pieces and parameters are already worked in. Settings
/// refer to another object of the template as "#" and its place in the tree, counted from 0 at the root, parents first.
/// </summary>
public sealed class TemplateNode(string name)
{
    public string Name { get; set; } = name;

    public int Layer { get; set; } = RenderLayers.UI;

    public bool Active { get; set; } = true;

    public TemplatePlacement Placement { get; set; } = TemplatePlacement.Default;

    public List<TemplatePart> Parts { get; } = [];

    public List<TemplateNode> Children { get; } = [];
}
