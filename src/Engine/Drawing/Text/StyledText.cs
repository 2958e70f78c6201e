using System.Globalization;

namespace Engine;

/// <summary>How letters look from one place of a text on. What is null is as the text component says.</summary>
internal readonly record struct LetterStyle(int Start, Color? Color, float? Size, bool Bold);

/// <summary>
/// A text taken apart into its letters and their styles. It knows the tags &lt;color=#RRGGBB&gt;, &lt;size=30&gt; and &lt;b&gt;;
/// anything else in angle brackets is text.
/// </summary>
internal sealed class StyledText
{
    private readonly List<LetterStyle> styles = [];
    private readonly Stack<(string Tag, LetterStyle Before)> open = new();
    private char[] letters = new char[64];

    public int Length { get; private set; }

    public ReadOnlySpan<char> Letters => letters.AsSpan(0, Length);

    public List<LetterStyle> Styles => styles;

    public void Read(string source, bool readsTags)
    {
        Length = 0;
        styles.Clear();
        open.Clear();
        styles.Add(default);
        if (letters.Length < source.Length)
            letters = new char[source.Length * 2];
        for (int i = 0; i < source.Length; i++)
        {
            char letter = source[i];
            if (letter == '<' && readsTags && ReadTag(source.AsSpan(i)) is > 0 and var length)
                i += length - 1;
            else if (letter != '\r')
                letters[Length++] = letter;
        }
    }

    /// <summary>Returns the length of the tag that the text begins with, or 0 when it is none.</summary>
    private int ReadTag(ReadOnlySpan<char> text)
    {
        int end = text.IndexOf('>');
        if (end < 2)
            return 0;
        var tag = text[1..end];
        var current = styles[^1] with { Start = Length };
        if (tag[0] == '/')
            return Close(tag[1..]) ? end + 1 : 0;
        if (tag is "b")
            Open("b", current with { Bold = true });
        else if (tag.StartsWith("color=") && Color.TryParse(tag[6..].Trim('"'), out var color))
            Open("color", current with { Color = color });
        else if (tag.StartsWith("size=") && float.TryParse(tag[5..], NumberStyles.Float, CultureInfo.InvariantCulture, out float size) && size is > 0 and < 1000)
            Open("size", current with { Size = size });
        else
            return 0;
        return end + 1;
    }

    private void Open(string tag, LetterStyle style)
    {
        open.Push((tag, styles[^1]));
        Change(style);
    }

    private bool Close(ReadOnlySpan<char> tag)
    {
        if (tag is not ("b" or "color" or "size"))
            return false;
        // An end without a beginning is a slip in a table: it shows nothing and changes nothing.
        if (!open.TryPeek(out var innermost) || !tag.SequenceEqual(innermost.Tag))
            return true;
        Change(open.Pop().Before with { Start = Length });
        return true;
    }

    private void Change(LetterStyle style)
    {
        if (styles[^1].Start == style.Start)
            styles[^1] = style;
        else
            styles.Add(style);
    }
}
