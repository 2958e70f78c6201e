using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Engine;

/// <summary>One font file's face: it shapes letters into glyphs and draws them in any size.</summary>
internal sealed class FontFace
{
    /// <summary>Shaped advances and offsets count in this many parts of the font size.</summary>
    public const int UnitsPerSize = 4096;

    private Font? shaper;

    public FontFace(SKTypeface typeface)
    {
        Typeface = typeface;
        // Glyphs must scale evenly: what is measured once holds for every size and zoom.
        Drawing = new SKFont(typeface) { Subpixel = true, LinearMetrics = true, Hinting = SKFontHinting.None, Edging = SKFontEdging.Antialias };
    }

    public SKTypeface Typeface { get; }

    /// <summary>The face as Skia draws it; whoever uses it sets the size first.</summary>
    public SKFont Drawing { get; }

    public bool Contains(int codepoint) => Drawing.ContainsGlyph(codepoint);

    public void Shape(HarfBuzzSharp.Buffer buffer) => (shaper ??= CreateShaper()).Shape(buffer);

    // Chinese fonts are large, and most faces of the list never write a letter.
    private Font CreateShaper()
    {
        using var blob = Typeface.OpenStream(out int index).ToHarfBuzzBlob();
        using var face = new Face(blob, index) { Index = index, UnitsPerEm = Typeface.UnitsPerEm };
        var created = new Font(face);
        created.SetScale(UnitsPerSize, UnitsPerSize);
        created.SetFunctionsOpenType();
        return created;
    }
}
