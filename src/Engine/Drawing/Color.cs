/*
 * Holds colours as float parts that can be blended and multiplied freely, since limits apply only
 * when ToSkia turns each part into a byte.
 */
using System.Globalization;
using SkiaSharp;

namespace Engine;

/// <summary>A colour with parts from 0 to 1, alpha not multiplied in.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    /// <summary>
    /// White with alpha 0, so a Lerp to White only fades: halfway is (1, 1, 1, 0.5), with no grey.
    /// </summary>
    public static readonly Color Clear = new(1, 1, 1, 0);

    public Color WithAlpha(float alpha) => this with { A = alpha };

    /// <summary>
    /// Does not clamp t, so values outside 0 to 1 overshoot both ends.
    /// </summary>
    public static Color Lerp(Color from, Color to, float t) =>
        new(from.R + (to.R - from.R) * t, from.G + (to.G - from.G) * t, from.B + (to.B - from.B) * t, from.A + (to.A - from.A) * t);

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public SKColor ToSkia() => new(ToByte(R), ToByte(G), ToByte(B), ToByte(A));

    /// <summary>Reads "#RRGGBB" or "#RRGGBBAA".</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        color = White;
        // The length test comes first, so empty text never reaches text[0].
        if (text.Length is not (7 or 9) || text[0] != '#')
            return false;
        if (!uint.TryParse(text[1..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint value))
            return false;
        // Makes room for a full alpha byte, so both forms unpack alike: FF8000 becomes FF8000FF.
        if (text.Length == 7)
            value = value << 8 | 0xFF;
        color = new Color((value >> 24) / 255f, (value >> 16 & 0xFF) / 255f, (value >> 8 & 0xFF) / 255f, (value & 0xFF) / 255f);
        return true;
    }

    public static Color Parse(string text) =>
        TryParse(text, out var color) ? color : throw new FormatException($"\"{text}\" is not a colour like #RRGGBB");

    /// <summary>
    /// Adding 0.5 before the cast cuts off decimals rounds to nearest: 0.5 gives 128.
    /// </summary>
    private static byte ToByte(float part) => (byte)Math.Clamp(part * 255 + 0.5f, 0, 255);
}
