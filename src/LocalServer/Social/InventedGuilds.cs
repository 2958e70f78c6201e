using System.Text.Json;

namespace LocalServer.Social;

/// <summary>
/// What stands in InventedGuilds.json: the guilds of the invented players. Their words are kept in English, and everybody reads them in
/// the own language.
/// </summary>
public static class InventedGuilds
{
    /// <summary>In the order of the game's languages, English last.</summary>
    private static readonly Dictionary<string, string[]> Translations = [];

    static InventedGuilds()
    {
        using var file = typeof(InventedGuilds).Assembly.GetManifestResourceStream("InventedGuilds.json")!;
        All = JsonSerializer.Deserialize<InventedGuild[]>(file)!;
        foreach (string[] words in All.SelectMany(static guild => (string[][])[guild.Name, guild.Introduction, guild.Notice]))
            Translations.Add(words[^1], words);
    }

    public static IReadOnlyList<InventedGuild> All { get; }

    /// <summary>How a guild's words read in a language; what players wrote stays as it is.</summary>
    public static string Translate(string text, int language) =>
        Translations.TryGetValue(text, out string[]? words) ? words[Math.Clamp(language, 0, words.Length - 1)] : text;

    /// <summary>Whether a guild goes by that name in any language.</summary>
    public static bool Means(string name, string wanted) =>
        (Translations.GetValueOrDefault(name) ?? [name]).Contains(wanted, StringComparer.OrdinalIgnoreCase);
}

/// <param name="Name">Simplified Chinese, traditional Chinese, English, as are the others.</param>
/// <param name="Chooses">Whoever wants to come in is looked at first.</param>
public sealed record InventedGuild(string[] Name, string[] Introduction, string[] Notice, bool Chooses);
