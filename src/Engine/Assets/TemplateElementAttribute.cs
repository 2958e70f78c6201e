namespace Engine;

/// <summary>
/// Makes a component available in templates under an element name. Its public settable properties (and fields marked with
/// <see cref="TemplateSettingAttribute"/>) become attributes, written in camel case.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class TemplateElementAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}

/// <summary>Gives a property or field of a component another attribute name in templates, or opens a field to them.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Field)]
public sealed class TemplateSettingAttribute(string? name = null) : Attribute
{
    public string? Name { get; } = name;

    /// <summary>The value follows from other settings, so a copy of the component takes over only those.</summary>
    public bool Derived { get; init; }
}
