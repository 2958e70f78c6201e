using System.Globalization;
using System.Xml.Linq;

namespace ContentBuilder.Art;

/// <summary>
/// Writes a language's texts into drawings that carry words. A drawing names a text by its key, <c>data-text="Art_Victory"</c>, and
/// the width that it may take, <c>data-fit="420"</c>; longer words are written smaller.
/// </summary>
internal sealed class WordArt(IReadOnlyDictionary<string, string> texts, string font)
{
    private const char FirstIdeograph = '\u2E80';

    // How wide a bold letter is for its size, Latin ones on average.
    private const float LatinWidth = 0.7f;
    private const float IdeographWidth = 1.04f;

    public XElement Write(XElement drawing, string file)
    {
        var written = new XElement(drawing);
        foreach (var text in written.Descendants().Where(element => element.Attribute("data-text") is not null))
        {
            string key = (string)text.Attribute("data-text")!;
            text.Value = texts.TryGetValue(key, out string? words) ? words : throw new ContentException(file, 1, $"there is no text \"{key}\"");
            float size = Number(text, "font-size"), room = Number(text, "data-fit");
            float width = words.Sum(static letter => letter >= FirstIdeograph ? IdeographWidth : LatinWidth) * size;
            if (width > room)
                text.SetAttributeValue("font-size", (size * room / width).ToString("0.#", CultureInfo.InvariantCulture));
            text.SetAttributeValue("font-family", font);
            text.SetAttributeValue("font-weight", "bold");
        }
        return written;
    }

    private static float Number(XElement element, string name) =>
        float.Parse((string?)element.Attribute(name) ?? "0", CultureInfo.InvariantCulture);
}
