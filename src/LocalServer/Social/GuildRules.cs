namespace LocalServer.Social;

/// <summary>How guilds grow, and who is above whom.</summary>
public static class GuildRules
{
    /// <summary>What signing in is worth, for the guild and its chest.</summary>
    public const int SignIn = 50;

    /// <summary>Invented players leave room for real ones.</summary>
    public const int PlacesForPlayers = 3;

    private const int LongestAbsence = 31 * GameTime.HoursOfDay;
    private const int RememberedMondays = 100;

    public static GuildLevelConfig LevelOf(long experience, IReadOnlyList<GuildLevelConfig> levels) =>
        levels[LevelProgress.Of((ulong)experience, [.. levels.Select(static level => level.exp)]).Step];

    public static GuildBoxConfig ChestOf(long experience, IReadOnlyList<GuildBoxConfig> chests) =>
        chests[LevelProgress.Of((ulong)experience, [.. chests.Select(static chest => chest.exp)]).Step];

    /// <summary>Higher ones manage lower ones.</summary>
    public static int RankOf(int position) => (EGuildPos)position switch
    {
        EGuildPos.EGP_LEADER => 3,
        EGuildPos.EGP_VICELEADER => 2,
        EGuildPos.EGP_ELITE => 1,
        _ => 0,
    };

    /// <summary>Whether he may change the guild and let others in.</summary>
    public static bool Manages(GuildMember member) => member.Is(EGuildPos.EGP_LEADER) || member.Is(EGuildPos.EGP_VICELEADER);

    public static EGuildRecord RecordOf(EGuildPos position) => position switch
    {
        EGuildPos.EGP_VICELEADER => EGuildRecord.EGR_POS1,
        EGuildPos.EGP_ELITE => EGuildRecord.EGR_POS2,
        EGuildPos.EGP_LEADER => EGuildRecord.EGR_POS4,
        _ => EGuildRecord.EGR_POS3,
    };

    public static void Give(Guild guild, GuildMember member)
    {
        member.Experience += SignIn;
        member.ChestExperience += SignIn;
        guild.Experience += SignIn;
        guild.ChestExperience += SignIn;
    }

    /// <summary>A guild whose leader has gone chooses the highest of those who are left, and of these the most generous.</summary>
    public static void ChooseLeader(Guild guild)
    {
        if (guild.Leader == 0 && guild.Members.Count > 0)
            guild.Members.Values.MaxBy(static member => (RankOf(member.Position), member.Experience))!.Position = (int)EGuildPos.EGP_LEADER;
    }

    /// <summary>
    /// Lives through the hours since the guild was last looked at: invented members sign in, and when Monday begins the chest is shared
    /// out and begins anew.
    /// </summary>
    public static void BringTo(Guild guild, int hour, IReadOnlyList<GuildBoxConfig> chests)
    {
        // After a month away a guild is as it was after a month. An hour to come is one of a clock that was set back.
        for (guild.Hour = Math.Clamp(guild.Hour, hour - LongestAbsence, hour); guild.Hour < hour; guild.Hour++)
        {
            var (day, ofDay) = Math.DivRem(guild.Hour, GameTime.HoursOfDay);
            foreach (var (role, member) in guild.Members)
                if (Neighbours.Has(role) && Neighbours.SignInHour(Neighbours.PlaceOf(role), day) == ofDay)
                    Give(guild, member);
            var (week, hourOfWeek) = Math.DivRem(guild.Hour + 1, GameTime.HoursOfDay * GameTime.DaysOfWeek);
            if (hourOfWeek == 0 && !guild.SharedMondays.Contains(week))
                ShareChest(guild, week, chests);
        }
    }

    private static void ShareChest(Guild guild, int monday, IReadOnlyList<GuildBoxConfig> chests)
    {
        guild.SharedMondays.Add(monday);
        guild.SharedMondays.RemoveRange(0, Math.Max(0, guild.SharedMondays.Count - RememberedMondays));
        int level = ChestOf(guild.ChestExperience, chests).Level;
        foreach (var (role, member) in guild.Members)
            (member.OwedChest, member.ChestExperience) = (Neighbours.Has(role) ? -1 : level, 0);
        guild.ChestExperience = 0;
    }
}
