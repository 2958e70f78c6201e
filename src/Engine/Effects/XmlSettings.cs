/*
 * Load parses a text and checks its root, Read fills a new object from an element's attributes,
 * and Get fetches a single attribute; the latter two convert values through Parse.
 */
using System.Reflection;
using System.Xml;
using System.Xml.Linq;

namespace Engine;

/// <summary>Reads small XML files whose attributes are the properties of a class, written in camel case. Every fault names its line.</summary>
internal static class XmlSettings
{
    public static XElement Load(string text, string rootName)
    {
        try
        {
            var root = XDocument.Parse(text, LoadOptions.SetLineInfo).Root!;
            return root.Name == rootName ? root : throw Fault(root, $"the file should begin with {rootName}");
        }
        catch (XmlException fault)
        {
            throw new XmlFaultException(fault.LineNumber, fault.Message, fault);
        }
    }

    public static T Read<T>(XElement element, string name) where T : new()
    {
        if (element.Name != name)
            throw Fault(element, $"\"{element.Name}\" should be {name}");
        // Properties that no attribute names keep the values that the constructor gave them.
        var target = new T();
        foreach (var attribute in element.Attributes())
        {
            // Only the first letter changes, so "startSize" finds StartSize but "startsize"
            // doesn't.
            string member = char.ToUpperInvariant(attribute.Name.LocalName[0]) + attribute.Name.LocalName[1..];
            // DeclaredOnly passes over inherited properties, so an attribute naming one is refused
            // as unknown.
            var property = typeof(T).GetProperty(member, BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly);
            if (property is not { CanWrite: true })
                throw Fault(attribute, $"{name} has no \"{attribute.Name}\"");
            property.SetValue(target, Parse(attribute, property.PropertyType));
        }
        return target;
    }

    /// <summary>
    /// The standard covers only a missing attribute; a malformed one still throws.
    /// </summary>
    public static T Get<T>(XElement element, string name, T standard) where T : notnull =>
        element.Attribute(name) is { } attribute ? (T)Parse(attribute, typeof(T)) : standard;

    public static XmlFaultException Fault(XObject place, string text) => new(((IXmlLineInfo)place).LineNumber, text);

    private static object Parse(XAttribute attribute, Type type)
    {
        try
        {
            return TemplateValues.Parse(type, attribute.Value);
        }
        catch (FormatException fault)
        {
            // The converter knows only the value, so line and attribute name are added here.
            throw Fault(attribute, $"{attribute.Name}: {fault.Message}");
        }
    }
}
