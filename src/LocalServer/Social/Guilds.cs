
namespace LocalServer.Social;

/// <summary>Finds guilds as they are today, and lets roles in and out.</summary>
public sealed class Guilds(GameTables tables, Worlds worlds, RoleDirectory roles, Robots robots, MailFeature mail, TimeProvider clock) : IRoleRoutine
{
    public const ulong FirstRobot = 1_000_000_000;

    private const int WelcomeLetter = 6;
    private const int FarewellLetter = 7;
    private const int ChestLetter = 8;

    public int Today => clock.Today;

    public GuildHall Hall(int server)
    {
        var hall = worlds.Get<GuildHall>(server);
        if (hall.Guilds.Count == 0)
            Invent(hall, server);
        foreach (var guild in hall.Guilds.Where(guild => guild.Day != Today))
            GuildRules.BringTo(guild, Today, tables.Rows<GuildLevelConfig>(), tables.Rows<GuildBoxConfig>(), () => FindLonelyRobot(hall));
        return hall;
    }

    /// <exception cref="Refusal">The role has no guild.</exception>
    public (Guild Guild, GuildMember Member) Of(Role role) =>
        Hall(role.ServerId).Of(role.Id) is { } guild ? (guild, guild.Members[role.Id]) : throw new Refusal(MessageRetCode.MRC_GUILD_NOT_FIND);

    public int PlacesIn(Guild guild) => tables.Rows<GuildLevelConfig>()[GuildRules.LevelOf(guild.Experience, tables.Rows<GuildLevelConfig>()) - 1].num;

    /// <summary>Pays the share of last week's chest.</summary>
    public void Visit(Role role)
    {
        if (Hall(role.ServerId).Of(role.Id) is not { } guild || guild.Members[role.Id] is not { OwedChest: >= 0 } member)
            return;
        var chest = tables.Rows<GuildBoxConfig>().First(row => row.Level == member.OwedChest);
        member.OwedChest = -1;
        mail.Send(role, ChestLetter, chest.box_object_ids.Zip(chest.box_object_amounts).Where(item => item.First != 0)
            .Select(item => new ItemData { ItemID = item.First, ItemNum = item.Second }), chest.Level);
    }

    public void Join(Guild guild, Role role, EGuildPos position)
    {
        Refusal.Unless(guild.Size < PlacesIn(guild), MessageRetCode.MRC_GUILD_FULL);
        foreach (var other in Hall(role.ServerId).Guilds)
            other.Applications.RemoveAll(application => application.roleid == role.Id);
        guild.Members[role.Id] = new GuildMember { Position = (int)position };
        Note(guild, role.Name, position == EGuildPos.EGP_LEADER ? EGuildRecord.EGR_CREATE : EGuildRecord.EGR_ADD);
        if (position != EGuildPos.EGP_LEADER)
            mail.Send(role, WelcomeLetter, [], NameFor(role, guild));
    }

    /// <summary>A guild without its leader gets another one; one without anybody is gone.</summary>
    public void Leave(Guild guild, Role role)
    {
        guild.Members.Remove(role.Id);
        mail.Send(role, FarewellLetter, [], NameFor(role, guild));
        if (guild.Size == 0)
            Hall(role.ServerId).Guilds.Remove(guild);
        else if (guild.Robots.Count == 0 && guild.Leader is null)
            guild.Members.Values.MaxBy(member => member.Experience)!.Position = (int)EGuildPos.EGP_LEADER;
    }

    public void Note(Guild guild, string name, EGuildRecord what, string target = "")
    {
        guild.Records.Add(new GuildRecordData { name = name, operate = (uint)what, targetname = target, timestamp = (ulong)clock.Seconds });
        guild.Records.RemoveRange(0, Math.Max(0, guild.Records.Count - 50));
    }

    /// <summary>Where no player leads, the best of the invented members does.</summary>
    public (string Name, int Level) LeaderOf(Guild guild, int server, int language)
    {
        if (guild.Leader is { } leader && roles.Find(leader) is { } role)
            return (role.Name, role.Get<Profile>().Level);
        var robot = robots.At(guild.Robots.Min(), server, Today, language);
        return (robot.Name, robot.Level);
    }

    /// <summary>The guild's name as this player reads it.</summary>
    public static string NameFor(Role role, Guild guild) => InventedGuilds.Translate(guild.Name, role.Get<Profile>().Language);

    private static int FindLonelyRobot(GuildHall hall)
    {
        var taken = hall.Guilds.SelectMany(guild => guild.Robots).ToHashSet();
        return Enumerable.Range(1, Robots.Count).FirstOrDefault(place => !taken.Contains(place));
    }

    private void Invent(GuildHall hall, int server)
    {
        var icons = tables.Rows<GuildIconConfig>();
        for (int i = 0; i < InventedGuilds.Count; i++)
        {
            int first = (i * Robots.MembersOfGuild) + 1;
            hall.Guilds.Add(new Guild
            {
                Id = ++hall.LastId, Icon = icons[i % icons.Count].icon, Day = Today - 7 - (i % 3 * 7), Name = InventedGuilds.At(server, i),
                Robots = [.. Enumerable.Range(first, Robots.MembersOfGuild)],
            });
        }
    }
}
