namespace LocalServer.Social;

/// <summary>Finds guilds as they are now, and lets people in and out.</summary>
public sealed class Guilds(GameTables tables, Worlds worlds, RoleDirectory roles, Robots robots, GuildSettlers settlers, MailFeature mail, TimeProvider clock) : IServerPart
{
    private const int WelcomeLetter = 6;
    private const int FarewellLetter = 7;
    private const int ChestLetter = 8;
    private const int KeptRecords = 50;

    /// <summary>Counts on from day to day, 24 each.</summary>
    public int Hour => (clock.Today * GameTime.HoursOfDay) + clock.GetLocalNow().Hour;

    public GuildHall Hall(int server)
    {
        var hall = worlds.Get<GuildHall>(server);
        settlers.Settle(hall);
        foreach (var guild in hall.Guilds.Where(guild => guild.Hour != Hour))
            GuildRules.BringTo(guild, Hour, tables.Rows<GuildBoxConfig>());
        return hall;
    }

    /// <exception cref="Refusal">The role has no guild.</exception>
    public (Guild Guild, GuildMember Member) Of(Role role) =>
        Hall(role.ServerId).Of(role.Id) is { } guild ? (guild, guild.Members[role.Id]) : throw new Refusal(MessageRetCode.MRC_GUILD_NOT_FIND);

    /// <exception cref="Refusal">There is no such guild.</exception>
    public Guild Find(Role role, ulong id) => Hall(role.ServerId).Guilds.Find(guild => guild.Id == id) ?? throw new Refusal(MessageRetCode.MRC_GUILD_NOT_FIND);

    /// <summary>How many more members a guild can have.</summary>
    public int CountFree(Guild guild) => GuildRules.LevelOf(guild.Experience, tables.Rows<GuildLevelConfig>()).num - guild.Members.Count;

    /// <exception cref="Refusal">The guild is full.</exception>
    public void Join(Guild guild, Role role, EGuildPos position)
    {
        Refusal.Unless(CountFree(guild) > 0, MessageRetCode.MRC_GUILD_FULL);
        foreach (var other in Hall(role.ServerId).Guilds)
            other.Applications.RemoveAll(application => application.roleid == role.Id);
        guild.Members[role.Id] = new GuildMember { Position = (int)position };
        Note(guild, position == EGuildPos.EGP_LEADER ? EGuildRecord.EGR_CREATE : EGuildRecord.EGR_ADD, role.Id);
        if (position != EGuildPos.EGP_LEADER)
            mail.Send(role, WelcomeLetter, [], NameFor(role, guild));
    }

    /// <summary>Sends his share of the last full week's chest, if he hasn't got it.</summary>
    public void PayChest(Role role, GuildMember member)
    {
        if (member.OwedChest < 0)
            return;
        var chest = tables.Rows<GuildBoxConfig>().First(row => row.Level == member.OwedChest);
        member.OwedChest = -1;
        mail.Send(role, ChestLetter, chest.box_object_ids.Zip(chest.box_object_amounts).Where(static item => item.First != 0)
            .Select(static item => new ItemData { ItemID = item.First, ItemNum = item.Second }), chest.Level);
    }

    /// <summary>A guild without its leader gets another one; one without anybody is gone.</summary>
    public void Remove(Guild guild, int server, ulong member)
    {
        if (guild.Members.Remove(member, out var leaver) && !Neighbours.Has(member) && roles.Find(member) is { } role)
        {
            PayChest(role, leaver);
            mail.Send(role, FarewellLetter, [], NameFor(role, guild));
        }
        if (guild.Members.Count == 0)
            Hall(server).Guilds.Remove(guild);
        GuildRules.ChooseLeader(guild);
    }

    /// <param name="when">The second at which it happened; now unless it is told.</param>
    public void Note(Guild guild, EGuildRecord what, ulong actor, ulong target = 0, long? when = null)
    {
        guild.Records.Add(new GuildRecord
        {
            operate = (uint)what, timestamp = (ulong)(when ?? clock.Seconds), Actor = actor, Target = target, name = FindName(actor), targetname = FindName(target),
        });
        guild.Records.RemoveRange(0, Math.Max(0, guild.Records.Count - KeptRecords));
    }

    /// <summary>The guild of a neighbour as a player reads it; empty for none.</summary>
    public string NameOfGuildOf(ulong member, int server, int language) =>
        InventedGuilds.Translate(Hall(server).Of(member)?.Name ?? "", language);

    public Rival DescribeNeighbour(ulong member, int server, int language) => robots.At(Neighbours.PlaceOf(member), server, clock.Today, language);

    /// <summary>The guild's name as this player reads it.</summary>
    public static string NameFor(Role role, Guild guild) => InventedGuilds.Translate(guild.Name, role.Get<Profile>().Language);

    /// <summary>The name of the player's own guild; empty without one.</summary>
    public string NameFor(Role role) => Hall(role.ServerId).Of(role.Id) is { } guild ? NameFor(role, guild) : "";

    private string FindName(ulong member) => member == 0 || Neighbours.Has(member) ? "" : roles.Find(member)?.Name ?? "";
}
