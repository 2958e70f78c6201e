namespace Engine;

/// <summary>Everything that decides how a text is laid out. <paramref name="Side"/> is 0 for the left, 0.5 for the middle, 1 for the right.</summary>
internal readonly record struct TextSettings(
    string Source, float Size, bool Rich = true, bool Bold = true, float LetterSpacing = 0, float LineSpacing = 1,
    bool Wrap = true, bool EvenLines = true, bool Fit = false, float SmallestSize = 24, float Side = 0.5f, int VisibleLetters = -1)
{
    public static readonly TextSettings Default = new("", 32);

    /// <summary>Whether the letters have the same glyphs and widths with both settings.</summary>
    public bool IsShapedAs(in TextSettings other) =>
        Source == other.Source && Size == other.Size && Rich == other.Rich && Bold == other.Bold && LetterSpacing == other.LetterSpacing;
}
