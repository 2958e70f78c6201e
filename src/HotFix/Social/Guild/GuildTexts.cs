using System.Text;

namespace HotFix.Kestrav;

/// <summary>How long a guild's introduction and notice may be. The game's fields and its server hold the same rule.</summary>
public static class GuildTexts
{
    /// <summary>In bytes of UTF-8.</summary>
    public const int MaxLimit = 144;

    /// <summary>The bytes that can still be written; below 0 for a text that is too long.</summary>
    public static int CountLeft(string text) => MaxLimit - Encoding.UTF8.GetByteCount(text);

    /// <summary>Whether a character still fits behind a text. One of two halves arrives half by half, but only as a whole; the first alone counts as three bytes.</summary>
    public static bool HasRoomFor(string text, char added) =>
        CountLeft(text) >= (char.IsHighSurrogate(added) ? 4 : char.IsLowSurrogate(added) ? 1 : Encoding.UTF8.GetByteCount([added]));
}
