using System.Globalization;

namespace ContentBuilder.Sound;

/// <summary>Pitches are counted in semitones; "c4" is 60 and "a4" sounds at 440 Hz.</summary>
public static class Pitch
{
    private const string Letters = "c d ef g a b";

    public static double Frequency(double pitch) => 440 * Math.Pow(2, (pitch - 69) / 12);

    /// <summary>Reads a name like "bb3" or "f#5".</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out int pitch)
    {
        pitch = 0;
        if (!TryParseClass(text, out int within, out int used))
            return false;
        if (!int.TryParse(text[used..], NumberStyles.None, CultureInfo.InvariantCulture, out int octave) || octave > 9)
            return false;
        pitch = 12 * (octave + 1) + within;
        return true;
    }

    /// <summary>Reads a letter with its sharp or flat, without an octave; "cb" gives -1 so that "cb4" lies below "c4".</summary>
    public static bool TryParseClass(ReadOnlySpan<char> text, out int within, out int used)
    {
        used = 0;
        within = text.IsEmpty ? -1 : Letters.IndexOf(char.ToLowerInvariant(text[0]));
        if (within < 0 || text[0] == ' ')
            return false;
        used = 1;
        if (text.Length > 1 && text[1] is ('#' or 'b'))
        {
            within += text[1] == '#' ? 1 : -1;
            used = 2;
        }
        return true;
    }
}
