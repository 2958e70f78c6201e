/*
 * Wraps XML elements for reading content files. Load gives the root, Children passes the file name
 * on to each child, and the readers of attributes turn bad text into a ContentException through
 * Fault. An absent attribute is no fault unless it is asked for through Required.
 */
using System.Xml;
using System.Xml.Linq;

namespace ContentBuilder;

/// <summary>An element of a content file together with its file, so that every fault found in it can say where it stands.</summary>
public readonly record struct SourceElement(XElement Element, string File)
{
    public string Name => Element.Name.LocalName;

    /// <summary>
    /// Filled in only because Load asks for line info; without it this would be 0.
    /// </summary>
    public int Line => ((IXmlLineInfo)Element).LineNumber;

    public IEnumerable<SourceElement> Children
    {
        get
        {
            // A lambda in a struct cannot use the struct's own members, so the file name is copied
            // to a local first.
            string file = File;
            return Element.Elements().Select(child => new SourceElement(child, file));
        }
    }

    public static SourceElement Load(string file)
    {
        try
        {
            return new SourceElement(XDocument.Load(file, LoadOptions.SetLineInfo).Root!, file);
        }
        catch (XmlException fault)
        {
            // Broken XML has no element to ask for its line, so the parser's own line number is
            // used.
            throw new ContentException(file, fault.LineNumber, fault.Message, fault);
        }
    }

    public ContentException Fault(string message) => new(File, Line, message);

    /// <summary>Refuses an attribute that is not in the list, so that a slip of the pen is found and not ignored.</summary>
    public void Allow(params ReadOnlySpan<string> attributes)
    {
        foreach (var attribute in Element.Attributes())
            if (!attributes.Contains(attribute.Name.LocalName))
                throw Fault($"<{Name}> has no attribute \"{attribute.Name.LocalName}\"; it knows {string.Join(", ", attributes.ToArray())}");
    }

    public string? Text(string attribute) => (string?)Element.Attribute(attribute);

    /// <summary>
    /// An empty attribute counts as missing here, though Text would return it as an empty string.
    /// </summary>
    public string Required(string attribute) =>
        Text(attribute) is { Length: > 0 } text ? text : throw Fault($"<{Name}> needs the attribute \"{attribute}\"");

    public float Number(string attribute, float otherwise)
    {
        // Only an absent attribute gives the default; text that is there but unreadable is a
        // fault.
        if (Text(attribute) is not { } text)
            return otherwise;
        return float.TryParse(text, out float number) ? number : throw Fault($"\"{text}\" is no number ({attribute})");
    }

    public (float X, float Y) Pair(string attribute, (float X, float Y) otherwise = default)
    {
        if (Text(attribute) is not { } text)
            return otherwise;
        return TryPair(text) ?? throw Fault($"\"{text}\" is no pair of numbers ({attribute})");
    }

    /// <summary>
    /// Returns null instead of throwing, since it is static and knows no file or line to report. "3
    /// 4" gives (3, 4); one word or three give null.
    /// </summary>
    public static (float X, float Y)? TryPair(string text)
    {
        string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return words.Length == 2 && float.TryParse(words[0], out float x) && float.TryParse(words[1], out float y) ? (x, y) : null;
    }
}
