using System.Text.RegularExpressions;

namespace LocalServer.Roles;

/// <summary>What a role may be called. Names are shown among styled texts, to everybody.</summary>
public static partial class RoleNames
{
    /// <exception cref="Refusal">Nobody may be called that.</exception>
    public static void Check(string name)
    {
        Refusal.Unless(!name.Contains('\uFFFD'), MessageRetCode.MRC_NAME_MUST_UTF8);
        Refusal.Unless(IsSound(name), MessageRetCode.MRC_NAME_ERROR_FMT);
    }

    /// <summary>Guilds are named by the same rules.</summary>
    public static bool IsSound(string name) => name.Length > 0 && name.Trim() == name && NameLength.Of(name) <= NameLength.Most && !Forbidden().IsMatch(name);

    /// <summary>Control and format characters, line ends, what begins a tag, what stands between names in a letter, and what marks a reference in the chat.</summary>
    [GeneratedRegex(@"[\p{Cc}\p{Cf}\p{Co}\p{Cn}\p{Zl}\p{Zp}<>|@#]")]
    private static partial Regex Forbidden();
}
