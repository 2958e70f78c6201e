using System.Text.RegularExpressions;

namespace HotFix.Kestrav;

/// <summary>How long a text that goes by itself stays: long enough to be read, and no longer.</summary>
public static partial class ReadingTime
{
    private const float Start = 1.2f;
    private const float Letter = 0.05f;
    private const float Character = 0.15f;
    private const float Least = 2;
    private const float Most = 5;

    /// <summary>Seconds for the text; marks of colour and size don't count.</summary>
    public static float Of(string text) =>
        Math.Clamp(Start + Mark().Replace(text, "").Sum(static letter => letter is >= '\u3400' and <= '\u9fff' ? Character : Letter), Least, Most);

    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Mark();
}
