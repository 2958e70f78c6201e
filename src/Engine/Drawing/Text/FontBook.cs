using SkiaSharp;

namespace Engine;

/// <summary>
/// The system's fonts that the game writes with: a list of families in the order of preference, of which each letter takes the first
/// that has it. Families that are missing are skipped, and letters that none of them has are looked for in all fonts of the system.
/// </summary>
public sealed class FontBook(IReadOnlyList<string> families)
{
    private static FontBook? current;

    private readonly FontFamilyChain bold = new(families, SKFontStyle.Bold);
    private readonly FontFamilyChain regular = new(families, SKFontStyle.Normal);

    /// <summary>Wide, round and bold letters first, then those that bring Chinese, for Linux, Windows and macOS.</summary>
    public static IReadOnlyList<string> DefaultFamilies { get; } =
    [
        "DejaVu Sans", "Verdana", "Noto Sans", "Segoe UI", "Helvetica Neue", "Arial",
        "Noto Sans CJK SC", "Noto Sans SC", "Source Han Sans SC", "Microsoft YaHei", "PingFang SC", "WenQuanYi Zen Hei",
    ];

    /// <summary>What all texts are drawn with. Setting it changes those that are laid out from then on.</summary>
    public static FontBook Current { get => current ??= new FontBook(DefaultFamilies); set => current = value; }

    /// <summary>Whether any font of this system has the letter.</summary>
    public static bool CanWrite(char letter) => SKFontManager.Default.MatchCharacter(letter) is not null;

    /// <summary>Reads a list of families, one a line; lines that begin with # are remarks. The default families stay as a fallback.</summary>
    public static FontBook Parse(string text)
    {
        var chosen = text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries).Where(static l => l[0] != '#');
        return new FontBook([.. chosen, .. DefaultFamilies]);
    }

    internal FontFace Find(int codepoint, bool isBold, FontFace? previous) => (isBold ? bold : regular).Find(codepoint, previous);
}
