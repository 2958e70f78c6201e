using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// A text laid out in a box. It does its work again only when a setting changed, or when the box did and the text depends on it.
/// Places are counted from the top of the text, at the side that it is aligned to, with y downwards.
/// </summary>
internal sealed class TextLayout : IDisposable
{
    private const int MostBalancedLines = 4;

    private readonly ShapedText text = new();
    private readonly TextLines lines;
    private readonly TextBlobs blobs = new();
    private TextSettings settings;
    private FontBook? fonts;
    private Vector2 box;
    private bool isBuilt;

    public TextLayout() => lines = new TextLines(text);

    public ReadOnlySpan<char> Letters => text.Letters;

    public float PreferredWidth { get; private set; }

    public float PreferredHeight { get; private set; }

    /// <summary>How much the text was shrunk to fit its box.</summary>
    public float Scale { get; private set; } = 1;

    public float Width => lines.Width * Scale;

    public float Height => lines.Height * Scale;

    public int LineCount => lines.Lines.Count;

    /// <summary>Whether a part of the text lies outside of the box. The room between lines may.</summary>
    public bool IsOverflowing => box is { X: > 0, Y: > 0 } && !IsInside(Scale);

    public List<(Color? Color, SKTextBlob Blob)> Parts
    {
        get
        {
            if (isBuilt)
                return blobs.Parts;
            isBuilt = true;
            blobs.Build(text, lines, Scale, settings.Side, settings.VisibleLetters < 0 ? int.MaxValue : settings.VisibleLetters);
            return blobs.Parts;
        }
    }

    public void Update(in TextSettings wanted, Vector2 size)
    {
        bool isSame = settings == wanted && fonts == FontBook.Current;
        if (isSame && (size == box || !DependsOn(size)))
            return;
        bool isShaped = fonts == FontBook.Current && settings.IsShapedAs(wanted);
        settings = wanted;
        fonts = FontBook.Current;
        box = size;
        isBuilt = false;
        if (!isShaped)
            text.Shape(settings.Source, settings.Rich, fonts, settings.Size, settings.Bold, settings.LetterSpacing);
        Arrange();
    }

    /// <summary>Where a caret before the letter stands: X, the top and the height of its line.</summary>
    public Rect GetCaret(int letter)
    {
        letter = Math.Clamp(letter, 0, Letters.Length);
        int number = lines.Lines.Count - 1;
        while (number > 0 && lines.Lines[number].Start > letter)
            number--;
        var line = lines.Lines[number];
        float x = 0;
        for (int i = line.Start; i < letter; i++)
            x += text.GetWidth(i, x);
        float height = line.Size * TextLines.LineHeight;
        return new Rect((x - line.Width * settings.Side) * Scale, (line.Middle - height / 2) * Scale, 0, height * Scale);
    }

    public int GetLetterAt(float x, float y)
    {
        int number = 0;
        while (number < lines.Lines.Count - 1 && y / Scale > lines.Lines[number].Middle + lines.Lines[number].Size * TextLines.LineHeight / 2)
            number++;
        var line = lines.Lines[number];
        float wanted = x / Scale + line.Width * settings.Side, before = 0;
        int last = number == lines.Lines.Count - 1 || Letters[line.End..].StartsWith("\n") ? line.End : line.End - 1;
        for (int i = line.Start; i < last; i++)
        {
            float width = text.GetWidth(i, before);
            if (text.IsSeparable(i) && wanted < before + width / 2)
                return i;
            before += width;
        }
        return last;
    }

    public void Dispose() => blobs.Dispose();

    // A text that fits on its own lines looks the same in every box that is wide enough.
    private bool DependsOn(Vector2 size)
    {
        if (settings.Fit)
            return true;
        return settings.Wrap && (IsTooWide(size.X) || IsTooWide(box.X));
    }

    private bool IsTooWide(float width) => width > 0 && PreferredWidth > width;

    private void Arrange()
    {
        Scale = 1;
        lines.KeepsWords = false;
        Break(float.PositiveInfinity);
        PreferredWidth = lines.Width;
        if (settings.Wrap && IsTooWide(box.X))
            Break(box.X);
        PreferredHeight = lines.Height;
        if (settings.Fit && box is { X: > 0, Y: > 0 } && !Fits(1))
            Shrink();
        // What players write stays as it falls, or it would jump at every letter.
        if (settings is not { Wrap: true, Rich: true } || lines.Lines.Count < 2 || lines.CutsWord || box.X <= 0)
            return;
        KeepWords(box.X / Scale);
        if (settings.EvenLines)
            Balance(box.X / Scale);
    }

    /// <summary>Leaves Chinese words whole where that takes no further line.</summary>
    private void KeepWords(float widest)
    {
        int count = lines.Lines.Count;
        lines.KeepsWords = true;
        Break(widest);
        if (lines.Lines.Count == count && !lines.CutsWord)
            return;
        lines.KeepsWords = false;
        Break(widest);
    }

    /// <summary>Gives the lines of each short paragraph much the same width, so that the last one doesn't hold a single word.</summary>
    private void Balance(float widest)
    {
        var wanted = lines.Paragraphs.ConvertAll(static paragraph => paragraph.Lines);
        if (!wanted.Exists(static count => count is > 1 and <= MostBalancedLines))
            return;
        float[] narrowest = [.. wanted.Select(_ => widest)];
        float[] tooNarrow = [.. wanted.Select(count => count is > 1 and <= MostBalancedLines ? widest / 2 : widest)];
        float[] middle = new float[wanted.Count];
        for (int step = 0; step < 6; step++)
        {
            for (int i = 0; i < middle.Length; i++)
                middle[i] = (tooNarrow[i] + narrowest[i]) / 2;
            Break(middle);
            for (int i = 0; i < middle.Length; i++)
                (lines.Paragraphs[i] == (wanted[i], false) ? narrowest : tooNarrow)[i] = middle[i];
        }
        Break(narrowest);
    }

    private void Shrink()
    {
        float fitting = Math.Min(1, settings.SmallestSize / settings.Size), tooLarge = 1;
        for (int step = 0; step < 7; step++)
        {
            float middle = (fitting + tooLarge) / 2;
            if (Fits(middle))
                fitting = middle;
            else
                tooLarge = middle;
        }
        Fits(fitting);
        Scale = fitting;
    }

    private bool Fits(float scale)
    {
        if (settings.Wrap)
            Break(box.X / scale);
        return IsInside(scale);
    }

    private bool IsInside(float scale)
    {
        // The room between lines may reach out of the box.
        float gap = text.BaseSize * (TextLines.LineHeight - 1);
        return !lines.CutsWord && lines.Width * scale <= box.X + 0.1f && (lines.Height - gap) * scale <= box.Y + 0.1f;
    }

    private void Break(params ReadOnlySpan<float> widths) => lines.Break(widths, settings.LineSpacing, settings.LetterSpacing);
}
