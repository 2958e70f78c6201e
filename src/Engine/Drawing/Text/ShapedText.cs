using System.Text;

namespace Engine;

/// <summary>A text's letters as glyphs, with the width of each letter; where lines end is not decided yet.</summary>
internal sealed class ShapedText
{
    /// <summary>The width of a letter that is drawn as a part of the one before it.</summary>
    private const float Joined = -1;

    private static readonly HarfBuzzSharp.Buffer buffer = new();

    private readonly StyledText text = new();
    private readonly List<GlyphRun> runs = [];
    private readonly List<Glyph> glyphs = [];
    private float[] widths = new float[64];
    private float letterSpacing;

    public ReadOnlySpan<char> Letters => text.Letters;

    public List<GlyphRun> Runs => runs;

    public List<Glyph> Glyphs => glyphs;

    /// <summary>The size that an empty line has at the end of the text, and tabulators count in.</summary>
    public float BaseSize { get; private set; }

    /// <summary>Whether a caret or a line end may stand before the letter.</summary>
    public bool IsSeparable(int letter) => letter >= Letters.Length || widths[letter] != Joined;

    /// <summary>The letter's width when it stands that far from the line's beginning.</summary>
    public float GetWidth(int letter, float x)
    {
        if (Letters[letter] != '\t')
            return Math.Max(0, widths[letter]);
        float stop = BaseSize * 2;
        return (MathF.Floor(x / stop + 0.01f) + 1) * stop - x;
    }

    public void Shape(string source, bool readsTags, FontBook fonts, float size, bool bold, float spacing)
    {
        BaseSize = size;
        letterSpacing = spacing;
        text.Read(source, readsTags);
        runs.Clear();
        glyphs.Clear();
        if (widths.Length < text.Length)
            widths = new float[text.Length * 2];
        widths.AsSpan(0, text.Length).Fill(Joined);
        for (int i = 0; i < text.Styles.Count; i++)
        {
            int end = i + 1 < text.Styles.Count ? text.Styles[i + 1].Start : text.Length;
            Split(text.Styles[i], end, fonts, size, bold);
        }
    }

    /// <summary>Splits letters of one style where the face changes and at line ends and tabulators, which have no glyphs.</summary>
    private void Split(LetterStyle style, int end, FontBook fonts, float size, bool bold)
    {
        FontFace? face = null;
        int start = style.Start, next;
        for (int i = start; i < end; i = next)
        {
            Rune.DecodeFromUtf16(Letters[i..end], out var rune, out int length);
            next = i + length;
            if (rune.Value is '\n' or '\t')
            {
                Add(face, start, i);
                widths[i] = 0;
                start = next;
                continue;
            }
            var wanted = fonts.Find(rune.Value, bold || style.Bold, face);
            if (wanted == face)
                continue;
            Add(face, start, i);
            face = wanted;
            start = i;
        }
        Add(face, start, end);

        void Add(FontFace? shaping, int from, int to)
        {
            if (to > from && shaping is not null)
                ShapeRun(shaping, style.Size ?? size, style.Color, from, to);
        }
    }

    private void ShapeRun(FontFace face, float size, Color? color, int start, int end)
    {
        buffer.ClearContents();
        buffer.AddUtf16(Letters, start, end - start);
        buffer.GuessSegmentProperties();
        face.Shape(buffer);
        var infos = buffer.GetGlyphInfoSpan();
        var places = buffer.GetGlyphPositionSpan();
        int first = glyphs.Count;
        float unit = size / FontFace.UnitsPerSize;
        for (int i = 0; i < infos.Length; i++)
        {
            int letter = (int)infos[i].Cluster;
            // No font of this system has the glyph. For a letter the reader sees a box, for an emoji nothing.
            if (infos[i].Codepoint == 0 && !IsLetter(letter))
            {
                widths[letter] = Math.Max(0, widths[letter]);
                continue;
            }
            float advance = places[i].XAdvance * unit;
            // One letter may take several glyphs; only the last of them carries the gap.
            if (i + 1 == infos.Length || infos[i + 1].Cluster != letter)
                advance += letterSpacing;
            glyphs.Add(new Glyph((ushort)infos[i].Codepoint, letter, advance, places[i].XOffset * unit, places[i].YOffset * unit));
            widths[letter] = Math.Max(0, widths[letter]) + advance;
        }
        runs.Add(new GlyphRun(face, size, color, start, end, first, glyphs.Count - first));
    }

    private bool IsLetter(int place)
    {
        Rune.DecodeFromUtf16(Letters[place..], out var rune, out _);
        return Rune.IsLetterOrDigit(rune);
    }
}
