using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>How amounts, attribute values and flags are written.</summary>
public static partial class EXTool
{
    // The twelfth letter is upper case, since a small one reads as a 1.
    private static readonly string[] Symbols =
    [
        .. "abcdefghijkLmnopqrstuvwxyz".Select(static c => c.ToString()),
        .. "abcdefghijklmnopqrstuvwxyz".Select(static c => "a" + c),
    ];

    /// <summary>
    /// A short text of an amount: whole below 10,000, then three digits, cut and not rounded, with a suffix for each power of
    /// 1000: 12345 reads "12.3a". Negative amounts read as their positive with a sign in front.
    /// </summary>
    public static string GetBigLongNumber(double num)
    {
        if (double.IsNaN(num))
            return "0";
        num = Math.Floor(num);
        if (num < 0)
            return "-" + GetBigLongNumber(-num);
        if (num < 10000)
            return num.ToString(CultureInfo.InvariantCulture);
        if (double.IsInfinity(num))
            num = double.MaxValue;
        // Fifteen digits are what a double holds; more of them would turn 10^81 into 999... of the size below.
        string[] parts = num.ToString("E14", CultureInfo.InvariantCulture).Split('E');
        string digits = parts[0].Replace(".", "", StringComparison.Ordinal);
        int power = ToInt(parts[1]);
        int suffix = Math.Min(power / 3, Symbols.Length);
        int whole = power + 1 - suffix * 3;
        string text = whole >= 3 ? digits.PadRight(whole, '0')[..whole] : $"{digits[..whole]}.{digits[whole..3]}";
        return text + Symbols[suffix - 1];
    }

    /// <summary>A value cut to so many decimals, without trailing zeros.</summary>
    public static string GetFloatValue(float value, int n)
    {
        // Never an exponent, which would lose its end in the cut.
        string text = value.ToString("0.#######", CultureInfo.InvariantCulture);
        int point = text.IndexOf('.', StringComparison.Ordinal);
        if (point < 0)
            return text;
        int cut = point + 1 + n;
        return text.Length < cut ? text : ClearingZero(text[..cut]);
    }

    public static string ClearingZero(string value)
    {
        string trimmed = value.TrimEnd('0');
        return trimmed.EndsWith('.') ? trimmed[..^1] : trimmed;
    }

    /// <summary>An attribute's value as a number: flat kinds as they are, all others as a fraction of 1.</summary>
    public static double GetTypeExplainValue(int typeid, double value) => IsFlat(typeid) ? value : value / 10000;

    /// <summary>An attribute's value as text: flat kinds with one decimal, all others as a percentage.</summary>
    public static string GetTypeExplainValueStr(int typeid, float value) =>
        IsFlat(typeid) ? GetFloatValue(value, 1) : GetFloatValue(value / 100, 1) + "%";

    /// <summary>One bit of a word, counted from the lowest; 2 for a bit that it doesn't have.</summary>
    public static uint GetbitValue(uint input, int index) => index < 32 ? input >> index & 1 : 2;

    /// <summary>A localized ordinal such as a Roman number.</summary>
    public static string GetRomanNumber(int index) =>
        HotFixMode.Localization.Get("text_call_199" + index.ToString("00", CultureInfo.InvariantCulture));

    public static string GetChineseNumber(int number) =>
        HotFixMode.Localization.Get("text_call_" + (19700 + number).ToString(CultureInfo.InvariantCulture));

    /// <summary>The localized texts of a list of call numbers joined by "+"; 0 stands for an empty one.</summary>
    public static List<string> GetCallText(string call) =>
        [.. call.Split('+').Select(static part => part == "0" ? "" : HotFixMode.Localization.Get("text_call_" + part))];

    // Health, mana, attack, defence and speed are numbers of their own; all other attributes are parts of 10,000.
    private static bool IsFlat(int typeid) => typeid is 0 or 2 or 4 or 6 or 10;
}
