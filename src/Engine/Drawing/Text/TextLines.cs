namespace Engine;

/// <summary>
/// A line of a text: its letters without the line feed, the width up to the last visible one, its largest letter size,
/// and how far its middle is from the top of the text.
/// </summary>
internal readonly record struct TextLine(int Start, int End, float Width, float Size, float Middle = 0)
{
    /// <summary>How far the letters' feet are from the top of the text.</summary>
    public float Baseline => Middle + Size * TextLines.BaselineDrop;
}

/// <summary>Shaped letters broken into lines of a greatest width. Everything is measured at the text's full size.</summary>
internal sealed class TextLines(ShapedText text)
{
    /// <summary>A line is this much higher than its letters, in every font, so that a layout looks alike on every system.</summary>
    public const float LineHeight = 1.25f;

    /// <summary>How far below a line's middle its letters stand: capitals and Chinese characters are centred by it.</summary>
    public const float BaselineDrop = 0.37f;

    // Sums of the same widths may differ in the last digits.
    private const float Tolerance = 0.05f;

    private readonly List<TextLine> lines = [];
    private readonly List<(int Lines, bool CutsWord)> paragraphs = [];

    public List<TextLine> Lines => lines;

    /// <summary>How many lines each part up to a line feed takes, and whether it cuts a word that was too long for one.</summary>
    public List<(int Lines, bool CutsWord)> Paragraphs => paragraphs;

    public float Width { get; private set; }

    public float Height { get; private set; }

    public bool CutsWord => paragraphs.Exists(static paragraph => paragraph.CutsWord);

    /// <summary>Whether <see cref="ChineseWords"/> count as words, too.</summary>
    public bool KeepsWords { get; set; }

    /// <param name="widths">how wide the lines of each paragraph may be; those for which it says nothing get the last width</param>
    public void Break(ReadOnlySpan<float> widths, float lineSpacing, float letterSpacing)
    {
        lines.Clear();
        paragraphs.Clear();
        float widest = widths[0];
        bool cutsWord = false;
        int first = 0;
        var letters = text.Letters;
        int start = 0, possible = 0;
        float x = 0, visible = 0, visibleAtPossible = 0;
        for (int i = 0; i < letters.Length; i++)
        {
            if (letters[i] == '\n')
            {
                Add(start, i, visible);
                EndParagraph();
                widest = widths[Math.Min(paragraphs.Count, widths.Length - 1)];
                start = possible = i + 1;
                x = visible = 0;
                continue;
            }
            if (i > start && text.IsSeparable(i) && LineBreaks.IsAllowedBefore(letters, i) && !(KeepsWords && ChineseWords.Join(letters[i - 1], letters[i])))
                (possible, visibleAtPossible) = (i, visible);
            x += text.GetWidth(i, x);
            if (char.IsWhiteSpace(letters[i]))
                continue;
            if (x - letterSpacing > widest + Tolerance && i > start)
            {
                bool cuts = possible <= start;
                if (cuts && text.IsSeparable(i))
                    (possible, visibleAtPossible) = (i, visible);
                if (possible > start)
                {
                    cutsWord |= cuts;
                    Add(start, possible, visibleAtPossible);
                    start = possible;
                    // What was measured behind the break belongs to the next line, where tabulators fall elsewhere.
                    i = start - 1;
                    x = visible = 0;
                    continue;
                }
            }
            visible = x - letterSpacing;
        }
        Add(start, letters.Length, visible);
        EndParagraph();
        Measure(lineSpacing);

        void EndParagraph()
        {
            paragraphs.Add((lines.Count - first, cutsWord));
            (first, cutsWord) = (lines.Count, false);
        }
    }

    private void Add(int start, int end, float width) => lines.Add(new TextLine(start, end, width, FindSize(start, end)));

    private float FindSize(int start, int end)
    {
        float size = 0;
        foreach (var run in text.Runs)
            if (run.Start < end && run.End > start)
                size = Math.Max(size, run.Size);
        return size > 0 ? size : text.BaseSize;
    }

    private void Measure(float lineSpacing)
    {
        Width = Height = 0;
        for (int i = 0; i < lines.Count; i++)
        {
            var line = lines[i];
            Width = Math.Max(Width, line.Width);
            Height += line.Size * LineHeight * (i == 0 ? 1 : lineSpacing);
            lines[i] = line with { Middle = Height - line.Size * LineHeight / 2 };
        }
    }
}
