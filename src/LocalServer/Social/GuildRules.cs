namespace LocalServer.Social;

/// <summary>How guilds grow.</summary>
public static class GuildRules
{
    /// <summary>What signing in is worth, for the guild and its chest.</summary>
    public const int SignIn = 10;

    private const int NewcomersOfDay = 2;

    /// <summary>Invented players leave room for real ones.</summary>
    private const int PlacesForPlayers = 3;

    public static int LevelOf(long experience, IReadOnlyList<GuildLevelConfig> levels) =>
        levels.Last(level => level.Level == 1 || level.exp <= (ulong)experience).Level;

    public static GuildBoxConfig ChestOf(long experience, IReadOnlyList<GuildBoxConfig> chests) => chests.Last(chest => chest.exp <= (ulong)experience);

    /// <summary>
    /// Lives through the days since the guild was last looked at: invented members sign in, new ones come, and on Mondays the chest
    /// is shared out and begins anew.
    /// </summary>
    /// <param name="newcomer">Finds an invented player who has no guild; 0 for none.</param>
    public static void BringTo(Guild guild, int today, IReadOnlyList<GuildLevelConfig> levels, IReadOnlyList<GuildBoxConfig> chests, Func<int> newcomer)
    {
        // After a month away a guild is as it was after a month. A day to come is one of a clock that was set back.
        for (guild.Day = Math.Clamp(guild.Day, today - 31, today); guild.Day < today; guild.Day++)
        {
            int gain = guild.Robots.Count * SignIn;
            guild.Experience += gain;
            guild.ChestExperience += gain;
            int free = levels[LevelOf(guild.Experience, levels) - 1].num - PlacesForPlayers - guild.Size;
            for (int i = 0; i < Math.Min(free, NewcomersOfDay) && guild.TakesEverybody && newcomer() is var robot and > 0; i++)
                guild.Robots.Add(robot);
            if ((guild.Day + 1) % GameTime.DaysOfWeek != 0)
                continue;
            int level = ChestOf(guild.ChestExperience, chests).Level;
            foreach (var member in guild.Members.Values)
                (member.OwedChest, member.ChestExperience) = (level, 0);
            guild.ChestExperience = 0;
        }
    }
}
