/*
 * Answers players' requests to look at guilds, apply to them, sign in and leave. Guilds finds a
 * guild and changes who is in it, GuildCards words the descriptions, and Refusal.Unless ends a
 * request whose condition fails. Apply, SignIn and Quit call cards.Tell after their changes, which
 * is how members who are present learn of them. What a role has given stands both in its
 * GuildSignIn and in its guild's member entry, and CountGiven reconciles the two.
 */
namespace LocalServer.Social;

/// <summary>Shows guilds and lets players join, sign in and leave.</summary>
public sealed class GuildFeature(Guilds guilds, GuildCards cards, Tasks tasks, TimeProvider clock) : IFeature
{
    /// <summary>The greatest ones; an answer has to fit into a frame however many there are.</summary>
    private const int ShownGuilds = 50;

    /// <summary>
    /// Read from the request's flag, while the two below are written to the answer's joined field;
    /// the equal numbers don't mean the same.
    /// </summary>
    private const uint Withdraw = 1;
    private const uint Waiting = 1;
    private const uint Joined = 2;

    [Request(MessageID.MSG_GUILD_DATA_REQ)]
    public Msg_GuildDataAck Show(Role role, Msg_GuildDataAck request) => cards.DescribeOwn(role);

    [Request(MessageID.MSG_GUILD_LIST_REQ)]
    public Msg_GuildListAck List(Role role, Msg_GuildListAck request) => new()
    {
        exp = (ulong)CountGiven(role), lists = DescribeGreatest(guilds.Hall(role.ServerId).Guilds.Where(static guild => !guild.IsHidden), role),
    };

    [Request(MessageID.MSG_GUILD_SEARCH_REQ)]
    public Msg_GuildSearchAck Search(Role role, Msg_GuildSearchReq request)
    {
        // Names are compared as this player sees them, so the same words can find different guilds
        // in another language. Hidden guilds are found too, unlike in List.
        var found = guilds.Hall(role.ServerId).Guilds.Where(guild => Guilds.NameFor(role, guild).Contains(request.name, StringComparison.OrdinalIgnoreCase)).ToArray();
        Refusal.Unless(found.Length > 0, MessageRetCode.MRC_GUILD_NOT_FIND);
        return new Msg_GuildSearchAck { lists = DescribeGreatest(found, role) };
    }

    [Request(MessageID.MSG_GUILD_APPLY_REQ)]
    public Msg_GuildApplyAck Apply(Role role, Msg_GuildApplyReq request)
    {
        var guild = guilds.Find(role, request.guildid);
        // A role is in one guild at most; GuildHall.Of returns the first that has it and would
        // overlook a second.
        Refusal.Unless(guilds.Hall(role.ServerId).Of(role.Id) is null, MessageRetCode.MRC_GUILD_JOINED);
        // Dropping the earlier application first serves both cases: a withdrawal is then complete,
        // and a new application replaces the old one instead of standing beside it. Withdrawing
        // comes before the check for free places, so it works at a full guild as well.
        guild.Applications.RemoveAll(application => application.roleid == role.Id);
        if (request.flag == Withdraw)
        {
            cards.Tell(guild);
            return new Msg_GuildApplyAck { flag = request.flag };
        }
        Refusal.Unless(guilds.CountFree(guild) > 0, MessageRetCode.MRC_GUILD_FULL);
        if (guild.TakesEverybody)
            guilds.Join(guild, role, EGuildPos.EGP_MEMBER);
        else
            guild.Applications.Add(new GuildApplyList
            {
                roleid = role.Id, name = role.Name, level = (uint)role.Get<Profile>().Level, time = (ulong)clock.Seconds,
            });
        cards.Tell(guild);
        return new Msg_GuildApplyAck { flag = request.flag, joined = guild.TakesEverybody ? Joined : Waiting };
    }

    [Request(MessageID.MSG_GUILD_MEMBER_REQ)]
    public Msg_GuildMemberAck ListMembers(Role role, Msg_GuildMemberReq request) => new()
    {
        lists = [.. guilds.Find(role, request.guildid).Members.Select(member => cards.DescribeMember(member.Key, member.Value, role))],
    };

    /// <summary>What happened in a guild is its members' business. Who has just left it finds an empty page, and needn't hear why.</summary>
    [Request(MessageID.MSG_GUILD_RECORD_REQ)]
    public Msg_GuildRecordAck ListRecords(Role role, Msg_GuildRecordReq request)
    {
        var guild = guilds.Find(role, request.guildid);
        return new Msg_GuildRecordAck { lists = guild.Members.ContainsKey(role.Id) ? [.. guild.Records.Select(record => cards.DescribeRecord(record, role))] : [] };
    }

    [Request(MessageID.MSG_GUILD_RANK_REQ)]
    public Msg_GuildRankAck Rank(Role role, Msg_GuildRankAck request)
    {
        var ranked = guilds.Hall(role.ServerId).Guilds.OrderByDescending(static guild => guild.Experience).ToList();
        // Count and own rank cover the whole world, though the list stops at ShownGuilds: a guild
        // in place 73 gets 73 without being listed. For a role in no guild FindIndex gives -1,
        // which as uint is 4294967295, and adding 1 wraps round to 0.
        return new Msg_GuildRankAck
        {
            count = (uint)ranked.Count, myrank = (uint)ranked.FindIndex(guild => guild.Members.ContainsKey(role.Id)) + 1,
            lists = [.. ranked.Take(ShownGuilds).Select((guild, index) => cards.DescribeRanked(guild, index + 1, role))],
        };
    }

    [Request(MessageID.MSG_GUILD_SIGN_REQ)]
    public Msg_GuildSignAck SignIn(Role role, Msg_GuildSignAck request)
    {
        var (guild, member) = guilds.Of(role);
        var signIn = role.Get<GuildSignIn>();
        Refusal.Unless(signIn.LastDay != clock.Today, MessageRetCode.MRC_GUILD_SIGN_LIMIT);
        // The total is taken before GuildRules.Give touches the member's entry. CountGiven reads
        // that entry, so in the other order a gain booked there could be counted twice.
        signIn.Given = CountGiven(role) + GuildRules.SignIn;
        signIn.LastDay = clock.Today;
        GuildRules.Give(guild, member);
        tasks.Note(role, new Deed(TaskCondition.SignInAtGuild));
        cards.Tell(guild);
        return new Msg_GuildSignAck();
    }

    [Request(MessageID.MSG_GUILD_QUIT_REQ)]
    public Msg_GuildQuitAck Quit(Role role, Msg_GuildQuitAck request)
    {
        var (guild, _) = guilds.Of(role);
        // It leaves with the guild's books otherwise.
        role.Get<GuildSignIn>().Given = CountGiven(role);
        guilds.Note(guild, EGuildRecord.EGR_QUIT, role.Id);
        guilds.Remove(guild, role.ServerId, role.Id);
        // Tell goes by Members, so after the removal it reaches those who stay and not the one who
        // left.
        cards.Tell(guild);
        return new Msg_GuildQuitAck();
    }

    /// <summary>What a role has given to guilds so far. Before that was written down, only its present guild knew.</summary>
    private long CountGiven(Role role)
    {
        long given = role.Get<GuildSignIn>().Given;
        // The larger number counts, not the sum, because Given already includes the present guild.
        // With 300 given in all and 100 of it here the result is 300; with nothing written down
        // and 80 here it is 80.
        return guilds.Hall(role.ServerId).Of(role.Id) is { } guild ? Math.Max(given, guild.Members[role.Id].Experience) : given;
    }

    /// <summary>
    /// Sorting comes before the cut, so the guilds with the least experience are left out, and only
    /// those kept are described.
    /// </summary>
    private List<GuildListData> DescribeGreatest(IEnumerable<Guild> found, Role role) =>
        [.. found.OrderByDescending(static guild => guild.Experience).Take(ShownGuilds).Select(guild => cards.DescribeListed(guild, role))];
}
