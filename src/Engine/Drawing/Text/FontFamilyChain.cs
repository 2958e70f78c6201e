using System.Text;
using SkiaSharp;

namespace Engine;

/// <summary>Finds the face for each letter: the first of some families that has it, else any font of the system.</summary>
internal sealed class FontFamilyChain(IReadOnlyList<string> families, SKFontStyle style, string language)
{
    private readonly Dictionary<int, FontFace> found = [];
    private List<FontFace>? faces;

    private List<FontFace> Faces => faces ??= Open();

    public FontFace Find(int codepoint, FontFace? previous)
    {
        // Spaces and punctuation stay with the letters before them, or a Chinese line would mix two hands.
        if (previous is not null && !Rune.IsLetterOrDigit(new Rune(codepoint)) && Faces.Contains(previous) && previous.Contains(codepoint))
            return previous;
        if (found.TryGetValue(codepoint, out var face))
            return face;
        return found[codepoint] = Search(codepoint);
    }

    private FontFace Search(int codepoint)
    {
        foreach (var face in Faces)
            if (face.Contains(codepoint))
                return face;
        if (SKFontManager.Default.MatchCharacter(null, style, [language], codepoint) is not { } typeface)
            return Faces[0];
        var other = Faces.Find(f => f.Typeface.Equals(typeface)) ?? new FontFace(typeface);
        if (!Faces.Contains(other))
            Faces.Add(other);
        return other;
    }

    private List<FontFace> Open()
    {
        var opened = new List<FontFace>();
        foreach (string family in families)
            if (SKFontManager.Default.MatchFamily(family, style) is { } typeface)
                opened.Add(new FontFace(typeface));
        if (opened.Count > 0)
            return opened;
        Log.Warning($"None of the fonts {string.Join(", ", families)} is installed");
        opened.Add(new FontFace(SKTypeface.Default));
        return opened;
    }
}
