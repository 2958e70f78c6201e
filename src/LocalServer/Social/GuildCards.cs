/*
 * Turns guilds, members, records and applications into the messages that a particular reader gets.
 * The public descriptions take the reader because names and texts depend on his language, and
 * DescribeOwn also on his position. Neighbours.Has decides where a person's details come from:
 * neighbours are worked out from their number by guilds.DescribeNeighbour, while players are
 * looked up in the role directory or keep what was stored with an application or record. Tell
 * builds a separate view for each member present, so it belongs after a change to the guild.
 */
namespace LocalServer.Social;

/// <summary>Describes guilds and their people to a player, in his language.</summary>
public sealed class GuildCards(Guilds guilds, RoleDirectory roles, TimeProvider clock) : IServerPart
{
    private const int Minute = 60;

    /// <summary>The player's own guild. Only who can answer applications hears of them.</summary>
    public Msg_GuildDataAck DescribeOwn(Role reader)
    {
        // Who is in no guild gets a blank message and no refusal.
        if (guilds.Hall(reader.ServerId).Of(reader.Id) is not { } guild)
            return new Msg_GuildDataAck();
        var member = guild.Members[reader.Id];
        var (leader, level) = NameLeader(guild, reader);
        int language = reader.Get<Profile>().Language;
        // The sign field compares day numbers, so it falls back to 0 by itself when a new day
        // begins; nothing has to reset it.
        return new Msg_GuildDataAck
        {
            guildid = guild.Id, icon = guild.Icon, name = Guilds.NameFor(reader, guild), leadname = leader, leadlevel = (uint)level, num = (uint)guild.Members.Count,
            hide = guild.IsHidden ? 1u : 0u, autojoin = guild.TakesEverybody ? 1u : 0u, exp = (ulong)guild.Experience, boxexp = (ulong)guild.ChestExperience,
            intro = InventedGuilds.Translate(guild.Introduction, language), notice = InventedGuilds.Translate(guild.Notice, language), pos = member.Position,
            sign = reader.Get<GuildSignIn>().LastDay == clock.Today ? 1 : 0, signexp = GuildRules.SignIn,
            lists = GuildRules.Manages(member) ? [.. guild.Applications.Select(application => DescribeApplicant(application, reader))] : [],
        };
    }

    /// <summary>Tells every player of the guild who is there how it stands now.</summary>
    public void Tell(Guild guild)
    {
        // The list is copied before the first push, so the loop doesn't walk roles.Present while
        // it might change. Who has already been taken out of Members is not told.
        foreach (var role in roles.Present.Where(role => guild.Members.ContainsKey(role.Id)).ToArray())
            role.Push(MessageID.MSG_GUILD_DATA_ACK, DescribeOwn(role));
    }

    public GuildListData DescribeListed(Guild guild, Role reader)
    {
        var (leader, level) = NameLeader(guild, reader);
        return new GuildListData
        {
            guildid = guild.Id, icon = guild.Icon, name = Guilds.NameFor(reader, guild), leadname = leader, leadlevel = (uint)level, num = (uint)guild.Members.Count,
            autojoin = guild.TakesEverybody ? 1u : 0u, exp = (ulong)guild.Experience, intro = InventedGuilds.Translate(guild.Introduction, reader.Get<Profile>().Language),
            apply = guild.Applications.Exists(application => application.roleid == reader.Id) ? 1u : 0u,
        };
    }

    public GuildRankData DescribeRanked(Guild guild, int place, Role reader)
    {
        var (leader, level) = NameLeader(guild, reader);
        // Experience has only 32 bits in this message. Uncapped, 4294967296 would be cut down to
        // 0; capped, such a guild shows 4294967295.
        return new GuildRankData
        {
            rank = (uint)place, icon = guild.Icon, name = Guilds.NameFor(reader, guild), leadname = leader, leadlevel = (uint)level, num = (uint)guild.Members.Count,
            exp = (uint)Math.Min(guild.Experience, uint.MaxValue),
        };
    }

    public GuildMemeberData DescribeMember(ulong id, GuildMember member, Role reader)
    {
        var card = new GuildMemeberData { roleid = id, pos = (uint)member.Position, exp = (ulong)member.Experience, boxexp = (ulong)member.ChestExperience };
        if (Neighbours.Has(id))
        {
            var neighbour = guilds.DescribeNeighbour(id, reader.ServerId, reader.Get<Profile>().Language);
            (card.name, card.level, card.headid) = (neighbour.Name, (uint)neighbour.Level, neighbour.Head);
            card.fightvalue = (ulong)Robots.StrengthAt(neighbour.Best);
            // guilds.Hour counts whole hours only, so the minutes of the running hour are handed
            // over as seconds: 25 past gives 25 * 60 = 1500.
            card.offline = Neighbours.GetTimeAway(Neighbours.PlaceOf(id), guilds.Hour, clock.GetLocalNow().Minute * Minute);
            return card;
        }
        // A member who isn't a neighbour must have a role in the directory, as the result is used
        // without a check.
        var role = roles.Find(id)!;
        var profile = role.Get<Profile>();
        (card.name, card.level, card.headid, card.fightvalue) = (role.Name, (uint)profile.Level, profile.Head, (ulong)profile.GetStrength());
        // 0 stands for somebody connected, so absence starts at 1: gone for 0.4 seconds gives 0 +
        // 1, gone for 90 gives 91. A LastActive ahead of the clock is held at 0 and gives 1 too.
        card.offline = role.Connection is null ? (uint)Math.Max(0, (clock.GetUtcNow() - role.LastActive).TotalSeconds) + 1 : 0;
        return card;
    }

    public GuildRecordData DescribeRecord(GuildRecord record, Role reader) => new()
    {
        operate = record.operate, timestamp = record.timestamp, name = NameInRecord(record.Actor, record.name, reader), targetname = NameInRecord(record.Target, record.targetname, reader),
    };

    private GuildApplyList DescribeApplicant(GuildApplyList application, Role reader)
    {
        // A player's application already holds the name and level he had when he applied. A
        // neighbour's holds just number and time, so a new object is filled in the reader's
        // language and the stored one stays as it is for other readers.
        if (!Neighbours.Has(application.roleid))
            return application;
        var neighbour = guilds.DescribeNeighbour(application.roleid, reader.ServerId, reader.Get<Profile>().Language);
        return new GuildApplyList { roleid = application.roleid, time = application.time, name = neighbour.Name, level = (uint)neighbour.Level };
    }

    private string NameInRecord(ulong member, string name, Role reader) =>
        Neighbours.Has(member) ? guilds.DescribeNeighbour(member, reader.ServerId, reader.Get<Profile>().Language).Name : name;

    private (string Name, int Level) NameLeader(Guild guild, Role reader)
    {
        if (!Neighbours.Has(guild.Leader) && roles.Find(guild.Leader) is { } role)
            return (role.Name, role.Get<Profile>().Level);
        var neighbour = guilds.DescribeNeighbour(guild.Leader, reader.ServerId, reader.Get<Profile>().Language);
        return (neighbour.Name, neighbour.Level);
    }
}
