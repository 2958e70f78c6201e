using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>Texts that are put together from words and numbers.</summary>
public static partial class EXTool
{
    /// <summary>The localized text of a key with its placeholders filled.</summary>
    public static string Format(string textKey, params object?[] values) => Fill(HotFixMode.Localization.Get(textKey), values);

    /// <summary>
    /// A text of a table or a server with its placeholders filled; "{0:time|times}" takes the word that fits the number. One with a wrong
    /// placeholder stays as it is.
    /// </summary>
    public static string Fill(string text, params object?[] values)
    {
        try
        {
            return string.Format(CountedWords.Instance, text, values);
        }
        catch (FormatException)
        {
            return text;
        }
    }

    /// <summary>What a player wrote, to stand in a text with tags of ours: his own stay letters.</summary>
    public static string AsTyped(string text) => text.Replace("<", "<\u2060", StringComparison.Ordinal);

    /// <summary>A share of 1 as a whole percentage, as in "61%".</summary>
    public static string ToPercent(float share) =>
        Math.Round(share * 100.0, MidpointRounding.AwayFromZero).ToString(CultureInfo.InvariantCulture) + "%";
}
