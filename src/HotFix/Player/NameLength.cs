namespace HotFix.Kestrav;

/// <summary>How long the name of a role or a guild may be. The game's fields and its server hold the same rule.</summary>
public static class NameLength
{
    public const int Most = 14;

    public static int Of(string name) => name.Sum(Of);

    /// <summary>A basic Latin character counts 1, any other 2. A character of two halves is two of them.</summary>
    public static int Of(char character) => character < 0x80 ? 1 : 2;
}
