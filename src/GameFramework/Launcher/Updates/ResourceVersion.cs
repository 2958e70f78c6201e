using System.Globalization;

namespace GameFramework.Kestrav;

/// <summary>Versions such as "1.0.012", whose parts count as numbers.</summary>
public static class ResourceVersion
{
    /// <summary>The first three parts; what is missing or no number counts as 0.</summary>
    public static int[] GameVersionToInt(string gameVersion)
    {
        string[] parts = gameVersion.Split('.', StringSplitOptions.RemoveEmptyEntries);
        return [.. Enumerable.Range(0, 3).Select(i =>
            i < parts.Length && int.TryParse(parts[i], NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : 0)];
    }

    /// <summary>Whether the installed program is newer than the resources of earlier runs, under the same first part.</summary>
    public static bool CheckCoverInstallIsForceFix(string oldVersion, string curVersion)
    {
        int[] old = GameVersionToInt(oldVersion);
        int[] current = GameVersionToInt(curVersion);
        return old[0] == current[0] && (current[1] > old[1] || (current[1] == old[1] && current[2] > old[2]));
    }
}
