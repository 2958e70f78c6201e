using System.Text.RegularExpressions;

namespace LocalServer.Roles;

/// <summary>What a role may be called. Names are shown among styled texts, to everybody.</summary>
public static partial class RoleNames
{
    /// <summary>A Latin letter counts 1, any other character 2, as the name field counts them.</summary>
    public const int LongestName = 14;

    /// <exception cref="Refusal">Nobody may be called that.</exception>
    public static void Check(string name)
    {
        Refusal.Unless(!name.Contains('\uFFFD'), MessageRetCode.MRC_NAME_MUST_UTF8);
        Refusal.Unless(IsSound(name), MessageRetCode.MRC_NAME_ERROR_FMT);
    }

    /// <summary>Guilds are named by the same rules.</summary>
    public static bool IsSound(string name) => name.Length > 0 && name.Trim() == name && Width(name) <= LongestName && !Forbidden().IsMatch(name);

    private static int Width(string name) => name.Sum(character => character < 0x80 ? 1 : 2);

    /// <summary>Control and format characters, line ends, what begins a tag, and what stands between the names in a letter.</summary>
    [GeneratedRegex(@"[\p{Cc}\p{Cf}\p{Co}\p{Cn}\p{Zl}\p{Zp}<>|]")]
    private static partial Regex Forbidden();
}
