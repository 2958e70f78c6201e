namespace Engine;

/// <summary>Neighbouring letters of one face and one style, with their glyphs in the order in which they are drawn.</summary>
internal readonly record struct GlyphRun(FontFace Face, float Size, Color? Color, int Start, int End, int FirstGlyph, int GlyphCount);

/// <summary>A shaped glyph; <paramref name="Letter"/> is the first of the letters that it stands for.</summary>
internal readonly record struct Glyph(ushort Id, int Letter, float Advance, float OffsetX, float OffsetY);
