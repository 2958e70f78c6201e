using SkiaSharp;

namespace Engine;

/// <summary>
/// The system's fonts that the game writes with: a list of families in the order of preference, of which each letter takes the first
/// that has it. Families that are missing are skipped, and letters that none of them has are looked for in all fonts of the system.
/// </summary>
/// <param name="families">One that begins with "zh-Hant:" counts only for texts in that language.</param>
/// <param name="language">Decides about the forms of Chinese letters, which differ from place to place.</param>
public sealed class FontBook(IReadOnlyList<string> families, string language = FontBook.Simplified)
{
    public const string Simplified = "zh-Hans";
    public const string Traditional = "zh-Hant";

    private static FontBook? current;

    private readonly FontFamilyChain bold = new(Choose(families, language), SKFontStyle.Bold, language);
    private readonly FontFamilyChain regular = new(Choose(families, language), SKFontStyle.Normal, language);

    /// <summary>Wide, round and bold letters first, then those that bring Chinese, for Linux, Windows and macOS.</summary>
    public static IReadOnlyList<string> DefaultFamilies { get; } =
    [
        "DejaVu Sans", "Verdana", "Noto Sans", "Segoe UI", "Helvetica Neue", "Arial",
        "zh-Hant: Noto Sans CJK TC", "zh-Hant: Noto Sans TC", "zh-Hant: Microsoft JhengHei", "zh-Hant: PingFang TC",
        "Noto Sans CJK SC", "Noto Sans SC", "Source Han Sans SC", "Microsoft YaHei", "PingFang SC", "WenQuanYi Zen Hei",
    ];

    /// <summary>What all texts are drawn with. Setting it changes those that are laid out from then on.</summary>
    public static FontBook Current { get => current ??= new FontBook(DefaultFamilies); set => current = value; }

    /// <summary>Whether any font of this system has the letter. A Linux machine without fontconfig has none: nothing can be drawn there.</summary>
    public static bool CanWrite(int codepoint)
    {
        try
        {
            return SKFontManager.Default.MatchCharacter(codepoint) is not null;
        }
        catch (TypeInitializationException fault) when (fault.InnerException is DllNotFoundException)
        {
            return false;
        }
    }

    /// <summary>Reads a list of families, one a line; lines that begin with # are remarks.</summary>
    public static IReadOnlyList<string> Parse(string text) =>
        [.. text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries).Where(static line => line[0] != '#')];

    /// <summary>The families that count for a language, without its mark.</summary>
    public static IReadOnlyList<string> Choose(IEnumerable<string> families, string language) =>
        [.. families.Select(static family => family.Split(": ")).Where(parts => parts.Length == 1 || parts[0] == language).Select(static parts => parts[^1])];

    /// <summary>The same families for texts in a language.</summary>
    public FontBook For(string wanted) => wanted == language ? this : new FontBook(families, wanted);

    /// <summary>A book for the same language that prefers other families. Its own stay as a fallback.</summary>
    public FontBook With(IReadOnlyList<string> preferred) => new([.. preferred, .. families], language);

    internal FontFace Find(int codepoint, bool isBold, FontFace? previous) => (isBold ? bold : regular).Find(codepoint, previous);
}
