using System.Globalization;

namespace Engine;

/// <summary>
/// Where a line may end: after a space or a hyphen, and between Chinese characters, but no line begins with a closing mark
/// or ends with an opening one. Short ends as in "speed-up" stay with their word, and numbers with what they count.
/// </summary>
internal static class LineBreaks
{
    private const string Closing = "，。、；：？！）］｝〉》」』】〕〗…‥—～·％‰℃’”%)]}>,.;:?!ー々ぁぃぅぇぉっゃゅょァィゥェォッャュョ";
    private const string Opening = "（［｛〈《「『【〔〖‘“([{<￥＄$#+";
    private const string Counted = "个個只隻次级級天关關名位件颗顆本种種条條段点點年月日小分秒折元";
    private const int ShortestEnd = 3;

    /// <summary>Whether a line may begin with the letter at that place.</summary>
    public static bool IsAllowedBefore(ReadOnlySpan<char> text, int index)
    {
        if (index <= 0 || index >= text.Length)
            return false;
        char before = text[index - 1], after = text[index];
        if (char.IsWhiteSpace(after))
            return false;
        if (char.IsWhiteSpace(before))
            return before != '\u00A0';
        if (char.IsLowSurrogate(after) || IsJoined(after) || before == '\u200D')
            return false;
        if (before == '-')
            return index > 1 && char.IsLetter(text[index - 2]) && CountLetters(text[index..]) >= ShortestEnd;
        if (char.IsAsciiDigit(before) && Counted.Contains(after))
            return false;
        if (!IsWide(before) && !IsWide(after))
            return false;
        return !Closing.Contains(after) && !Opening.Contains(before);
    }

    private static int CountLetters(ReadOnlySpan<char> text)
    {
        int count = 0;
        while (count < text.Length && char.IsLetter(text[count]))
            count++;
        return count;
    }

    /// <summary>Letters of scripts that are written without spaces. Emoji and rare characters come as surrogates.</summary>
    private static bool IsWide(char letter) => letter is >= '\u2E80' and <= '\uD7AF' or >= '\uF900' and <= '\uFAFF' or >= '\uFF00' and <= '\uFF60' || char.IsSurrogate(letter);

    private static bool IsJoined(char letter) =>
        letter == '\u200D' || CharUnicodeInfo.GetUnicodeCategory(letter) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark;
}
