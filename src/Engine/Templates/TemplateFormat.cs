/*
 * Turns a template tree into bytes and back. The bytes hold the mark, the number of texts, the
 * texts, and then the root node with its descendants. Nodes refer to texts by their number in that
 * list, so a repeated name or value costs only a small number. WriteNode and ReadNode must handle
 * the same fields in the same order, since nothing in the data says which field comes next.
 */
using System.Runtime.InteropServices;
using System.Text;

namespace Engine;

/// <summary>A template as bytes: every text stands once in front, then the objects, parents first.</summary>
public static class TemplateFormat
{
    /// <summary>The end of every template's asset name.</summary>
    public const string Extension = ".template";

    /// <summary>
    /// BinaryWriter puts the lowest byte first, so the data begins with 4B 54 50 31, which are
    /// those four letters.
    /// </summary>
    private const uint Mark = 0x3150544B; // "KTP1"

    public static byte[] Write(TemplateNode root)
    {
        var texts = new List<string>();
        var places = new Dictionary<string, int>(StringComparer.Ordinal);
        // The nodes go to a stream of their own, because the list of texts is complete only after
        // the whole tree has been walked, yet has to stand in front of it.
        using var body = new MemoryStream();
        using (var writer = new BinaryWriter(body, Encoding.UTF8, leaveOpen: true))
            WriteNode(root, writer, Place);

        using var stream = new MemoryStream();
        using var head = new BinaryWriter(stream, Encoding.UTF8);
        head.Write(Mark);
        head.Write7BitEncodedInt(texts.Count);
        foreach (string text in texts)
            head.Write(text);
        head.Write(body.ToArray());
        head.Flush();
        return stream.ToArray();

        // Gives a text its number, adding it on first sight: "a", "b", "a" get 0, 1, 0.
        int Place(string text)
        {
            if (places.TryAdd(text, texts.Count))
                texts.Add(text);
            return places[text];
        }
    }

    public static TemplateNode Read(ReadOnlyMemory<byte> data)
    {
        using var reader = new BinaryReader(new MemoryStream(data.ToArray(), writable: false), Encoding.UTF8);
        // The length is tested first, so that data shorter than the mark also ends in
        // InvalidDataException and not in an end-of-stream error.
        if (data.Length < sizeof(uint) || reader.ReadUInt32() != Mark)
            throw new InvalidDataException("it doesn't begin like a template");
        string[] texts = new string[reader.Read7BitEncodedInt()];
        for (int i = 0; i < texts.Length; i++)
            texts[i] = reader.ReadString();
        return ReadNode(reader, texts);
    }

    private static void WriteNode(TemplateNode node, BinaryWriter writer, Func<string, int> place)
    {
        writer.Write7BitEncodedInt(place(node.Name));
        // The layer gets a single byte, so it has to lie within 0 to 255.
        writer.Write((byte)node.Layer);
        writer.Write(node.Active);
        var placement = node.Placement;
        // The struct's memory is written as it is: six vectors of two floats and one float, 52
        // bytes. Adding or reordering its fields therefore changes the format.
        writer.Write(MemoryMarshal.AsBytes(new ReadOnlySpan<TemplatePlacement>(in placement)));
        writer.Write7BitEncodedInt(node.Parts.Count);
        foreach (var part in node.Parts)
        {
            writer.Write7BitEncodedInt(place(part.Element));
            writer.Write7BitEncodedInt(part.Settings.Count);
            foreach (var (name, value) in part.Settings)
            {
                writer.Write7BitEncodedInt(place(name));
                writer.Write7BitEncodedInt(place(value));
            }
        }
        writer.Write7BitEncodedInt(node.Children.Count);
        foreach (var child in node.Children)
            WriteNode(child, writer, place);
    }

    private static TemplateNode ReadNode(BinaryReader reader, string[] texts)
    {
        var node = new TemplateNode(texts[reader.Read7BitEncodedInt()]) { Layer = reader.ReadByte(), Active = reader.ReadBoolean() };
        TemplatePlacement placement = default;
        reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(new Span<TemplatePlacement>(ref placement)));
        node.Placement = placement;
        for (int parts = reader.Read7BitEncodedInt(); parts > 0; parts--)
        {
            var part = new TemplatePart(texts[reader.Read7BitEncodedInt()]);
            // C# evaluates arguments from left to right, so the name is read before the value, as
            // WriteNode wrote them.
            for (int settings = reader.Read7BitEncodedInt(); settings > 0; settings--)
                part.Set(texts[reader.Read7BitEncodedInt()], texts[reader.Read7BitEncodedInt()]);
            node.Parts.Add(part);
        }
        for (int children = reader.Read7BitEncodedInt(); children > 0; children--)
            node.Children.Add(ReadNode(reader, texts));
        return node;
    }
}
