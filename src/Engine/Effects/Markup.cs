/*
 * Holds a tree of named elements with text attributes and turns those into typed values on
 * request. Parse builds the tree from XML, Pack writes it as bytes and Unpack restores it, line
 * numbers included, so faults can still name the line afterwards. Consumers check names with
 * Expect, fetch single values with Get or fill a whole object with Read. Values stay text until
 * then, so a badly written one is noticed only when it is asked for.
 */
using System.Reflection;
using System.Text;
using System.Xml;
using System.Xml.Linq;

namespace Engine;

/// <summary>
/// An element of a small XML file whose attributes are settings. The content build reads the files and ships the elements as bytes: a
/// game that reads XML itself would have to bring one of the largest libraries there are. Every fault names its line.
/// </summary>
public sealed class Markup
{
    private readonly int line;

    private Markup(string name, int line, (string, string)[] attributes, Markup[] children) =>
        (Name, this.line, Attributes, Children) = (name, line, attributes, children);

    public string Name { get; }

    public IReadOnlyList<(string Name, string Value)> Attributes { get; }

    public IReadOnlyList<Markup> Children { get; }

    /// <exception cref="XmlFaultException">it is no XML</exception>
    public static Markup Parse(string text)
    {
        try
        {
            return Convert(XDocument.Parse(text, LoadOptions.SetLineInfo).Root!);
        }
        catch (XmlException fault)
        {
            throw new XmlFaultException(fault.LineNumber, fault.Message, fault);
        }

        static Markup Convert(XElement element) => new(
            element.Name.LocalName, ((IXmlLineInfo)element).LineNumber,
            [.. element.Attributes().Select(static attribute => (attribute.Name.LocalName, attribute.Value))], [.. element.Elements().Select(Convert)]);
    }

    /// <summary>Reads what <see cref="Pack"/> wrote.</summary>
    public static Markup Unpack(ReadOnlyMemory<byte> data)
    {
        using var reader = new BinaryReader(new MemoryStream(data.ToArray(), writable: false), Encoding.UTF8);
        return Read(reader);
    }

    public byte[] Pack()
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream, Encoding.UTF8);
        Write(writer);
        writer.Flush();
        return stream.ToArray();
    }

    /// <summary>
    /// Returns the exception for the caller to throw, which lets it stand in expressions too.
    /// </summary>
    internal XmlFaultException Fault(string text) => new(line, text);

    internal void Expect(string name)
    {
        if (Name != name)
            throw Fault($"\"{Name}\" should be {name}");
    }

    /// <summary>Makes an object whose properties are the attributes, written in camel case.</summary>
    internal T Read<T>(string name) where T : new()
    {
        Expect(name);
        var target = new T();
        foreach (var (attribute, value) in Attributes)
        {
            // The attribute sizeOverLife finds the property SizeOverLife. Inherited properties
            // don't count, and a read-only one is refused like an unknown one.
            string member = char.ToUpperInvariant(attribute[0]) + attribute[1..];
            var property = typeof(T).GetProperty(member, BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly);
            if (property is not { CanWrite: true })
                throw Fault($"{name} has no \"{attribute}\"");
            property.SetValue(target, Parse(attribute, value, property.PropertyType));
        }
        return target;
    }

    /// <summary>
    /// The type of the standard decides how the text is parsed. The standard stands in only for a
    /// missing attribute; one that can't be parsed throws.
    /// </summary>
    internal T Get<T>(string name, T standard) where T : notnull
    {
        foreach (var (attribute, value) in Attributes)
            if (attribute == name)
                return (T)Parse(attribute, value, typeof(T));
        return standard;
    }

    /// <summary>
    /// Must take the fields in exactly the order and widths that Write uses, since the bytes hold
    /// no marks to find the way back by.
    /// </summary>
    private static Markup Read(BinaryReader reader)
    {
        string name = reader.ReadString();
        int line = reader.Read7BitEncodedInt();
        var attributes = new (string, string)[reader.ReadByte()];
        for (int i = 0; i < attributes.Length; i++)
            attributes[i] = (reader.ReadString(), reader.ReadString());
        var children = new Markup[reader.ReadUInt16()];
        for (int i = 0; i < children.Length; i++)
            children[i] = Read(reader);
        return new Markup(name, line, attributes, children);
    }

    private void Write(BinaryWriter writer)
    {
        writer.Write(Name);
        writer.Write7BitEncodedInt(line);
        // Counts take one byte here and two for the children. Checked makes 256 attributes throw,
        // where a plain cast would write 0 and make the reader take the first name for the child
        // count.
        writer.Write(checked((byte)Attributes.Count));
        foreach (var (name, value) in Attributes)
        {
            writer.Write(name);
            writer.Write(value);
        }
        writer.Write(checked((ushort)Children.Count));
        foreach (var child in Children)
            child.Write(writer);
    }

    private object Parse(string attribute, string value, Type type)
    {
        try
        {
            return TemplateValues.Parse(type, value);
        }
        catch (FormatException fault)
        {
            // Adds the attribute and the line, which the value parser doesn't get to know.
            throw Fault($"{attribute}: {fault.Message}");
        }
    }
}
