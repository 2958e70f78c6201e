namespace Engine;

/// <summary>Chinese is written without spaces, and a line may end between any two characters. These words it had better leave whole.</summary>
public static class ChineseWords
{
    private static HashSet<(char Before, char After)> joined = [];

    /// <param name="list">Words with spaces between them; lines that begin with # are remarks.</param>
    public static void Learn(string list) =>
        joined = [.. FontBook.Parse(list).SelectMany(static line => line.Split(' ')).SelectMany(static word => word.Zip(word.Skip(1)))];

    internal static bool Join(char before, char after) => joined.Contains((before, after));
}
