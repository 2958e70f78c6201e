using System.Globalization;
using System.Text.RegularExpressions;

namespace GameFramework.Kestrav;

/// <summary>Versions such as "1.0.012", whose parts count as numbers.</summary>
public static partial class ResourceVersion
{
    /// <summary>Whether the text is three numbers with dots between them. Files are named after versions, so nothing else will do.</summary>
    public static bool IsVersion(string text) => ThreeNumbers().IsMatch(text);

    /// <summary>The first three parts; what is missing or no number counts as 0.</summary>
    public static int[] GameVersionToInt(string gameVersion)
    {
        string[] parts = gameVersion.Split('.', StringSplitOptions.RemoveEmptyEntries);
        return [.. Enumerable.Range(0, 3).Select(i =>
            i < parts.Length && int.TryParse(parts[i], NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : 0)];
    }

    /// <summary>Above 0 when the first version is the newer one, below 0 when the second is.</summary>
    public static int Compare(string a, string b) => GameVersionToInt(a).AsSpan().SequenceCompareTo(GameVersionToInt(b));

    /// <summary>Whether the installed program is newer than the resources of earlier runs, under the same first part.</summary>
    public static bool CheckCoverInstallIsForceFix(string oldVersion, string curVersion) =>
        GameVersionToInt(oldVersion)[0] == GameVersionToInt(curVersion)[0] && Compare(curVersion, oldVersion) > 0;

    [GeneratedRegex(@"^[0-9]{1,9}(\.[0-9]{1,9}){2}\z")]
    private static partial Regex ThreeNumbers();
}
