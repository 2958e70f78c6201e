/*
 * Settles a hall once: Guilds.Hall calls Settle at each look-up, and the hall's Edition turns
 * later calls into nothing. Guilds already there are converted first, then missing invented guilds
 * are founded from one queue of neighbours without a guild. New guilds start weeks in the past,
 * and GuildRules.BringTo, which Guilds.Hall runs next, plays the time up to now.
 */
namespace LocalServer.Social;

/// <summary>Fills a world with the guilds of the invented players, and brings worlds from before up to date.</summary>
public sealed class GuildSettlers(GameTables tables, TimeProvider clock) : IServerPart
{
    private const int Edition = 1;
    private const int FewestMembers = 9;
    private const int Variety = 6;
    private const int Elites = 2;

    /// <summary>So often at most somebody has signed in before the world's first day.</summary>
    private const int Diligence = 12;

    public void Settle(GuildHall hall)
    {
        if (hall.Edition == Edition)
            return;
        // Must come before FindLonely: it turns the places in guild.Robots into members, and only
        // members and applicants count as taken.
        foreach (var guild in hall.Guilds)
            BringUpToDate(guild);
        var strangers = new Queue<ulong>(FindLonely(hall));
        // The index counts skipped guilds too, so a player's guild holding one of the names
        // doesn't shift the icons and rolls of the rest.
        foreach (var (index, invented) in InventedGuilds.All.Index())
            if (!hall.Guilds.Exists(guild => InventedGuilds.Means(guild.Name, invented.Name[^1])))
                hall.Guilds.Add(Found(++hall.LastId, index, invented, strangers));
        hall.Edition = Edition;
    }

    /// <summary>The neighbours who have no guild and have asked for none, the best first.</summary>
    public static IEnumerable<ulong> FindLonely(GuildHall hall)
    {
        var taken = hall.Guilds.SelectMany(static guild => guild.Members.Keys.Concat(guild.Applications.Select(static application => application.roleid))).ToHashSet();
        return Enumerable.Range(1, Robots.Count).Select(Neighbours.At).Where(role => !taken.Contains(role));
    }

    private Guild Found(ulong id, int index, InventedGuild invented, Queue<ulong> strangers)
    {
        var icons = tables.Rows<GuildIconConfig>();
        int weeks = 1 + Robots.Roll(4, index);
        var guild = new Guild
        {
            Id = id, Icon = icons[index % icons.Count].icon, Hour = (clock.Today - (weeks * GameTime.DaysOfWeek)) * GameTime.HoursOfDay, Name = invented.Name[^1],
        };
        int size = FewestMembers + Robots.Roll(Variety, index, weeks);
        long day = clock.StartOf(guild.Hour / GameTime.HoursOfDay);
        // The size is tested first, so a full guild takes nobody out of the queue that the next
        // one needs. If the queue runs dry, the guild stays smaller.
        while (guild.Members.Count < size && strangers.TryDequeue(out ulong member))
        {
            int signIns = Robots.Roll(Diligence, index, guild.Members.Count);
            guild.Members[member] = new GuildMember { Experience = signIns * GuildRules.SignIn };
            guild.Experience += signIns * GuildRules.SignIn;
            // Joining times spread evenly from the founding day to now: with a size of 10 the
            // first member gets 0/10 of the span and the fifth 4/10, so records stand in order of
            // time.
            guild.Records.Add(new GuildRecord
            {
                operate = (uint)(guild.Members.Count == 1 ? EGuildRecord.EGR_CREATE : EGuildRecord.EGR_ADD), Actor = member,
                timestamp = (ulong)(day + ((clock.Seconds - day) * (guild.Members.Count - 1) / size)),
            });
        }
        Furnish(guild, invented);
        return guild;
    }

    private static void Furnish(Guild guild, InventedGuild invented)
    {
        (guild.Introduction, guild.Notice, guild.TakesEverybody) = (invented.Introduction[^1], invented.Notice[^1], !invented.Chooses);
        // Ordered by role number, so the lowest place leads, the next is vice leader and two more
        // are elites. For a new guild that leader is also the founder in its records.
        foreach (var (place, member) in guild.Members.OrderBy(static member => member.Key).Take(Elites + 2).Index())
            member.Value.Position = (int)(place switch { 0 => EGuildPos.EGP_LEADER, 1 => EGuildPos.EGP_VICELEADER, _ => EGuildPos.EGP_ELITE });
    }

    private static void BringUpToDate(Guild guild)
    {
        guild.Hour = guild.Day * GameTime.HoursOfDay;
        // The codes swap in pairs, 1 with 3 and 2 with 4, so a second run would undo the first.
        foreach (var record in guild.Records)
            record.operate = (EGuildRecord)record.operate switch
            {
                // They were counted in the order of the positions.
                EGuildRecord.EGR_POS1 => (uint)EGuildRecord.EGR_POS3,
                EGuildRecord.EGR_POS2 => (uint)EGuildRecord.EGR_POS4,
                EGuildRecord.EGR_POS3 => (uint)EGuildRecord.EGR_POS1,
                EGuildRecord.EGR_POS4 => (uint)EGuildRecord.EGR_POS2,
                _ => record.operate,
            };
        // Read before the neighbours move in: a guild that has a leader by now keeps its own texts
        // and positions.
        bool isPlayers = guild.Leader != 0;
        // Nobody wrote down who gave what, so everybody gave the same.
        long given = guild.Experience - guild.Members.Values.Sum(static member => member.Experience);
        // Experience that no member accounts for is split evenly: 1000 in the guild, 400 with
        // members and 6 neighbours make 100 each.
        foreach (int place in guild.Robots)
            guild.Members[Neighbours.At(place)] = new GuildMember { Experience = Math.Max(0, given) / guild.Robots.Count };
        guild.Robots = [];
        if (!isPlayers && InventedGuilds.All.FirstOrDefault(invented => invented.Name[^1] == guild.Name) is { } known)
            Furnish(guild, known);
        GuildRules.ChooseLeader(guild);
    }
}
