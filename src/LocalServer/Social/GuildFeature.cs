
namespace LocalServer.Social;

/// <summary>Shows guilds and lets players join, sign in and leave.</summary>
public sealed class GuildFeature(Guilds guilds, RoleDirectory roles, Robots robots, Tasks tasks, TimeProvider clock) : IFeature
{
    /// <summary>The greatest ones; an answer has to fit into a frame however many there are.</summary>
    private const int ShownGuilds = 50;

    private const uint Withdraw = 1;
    private const uint Waiting = 1;
    private const uint Joined = 2;

    [Request(MessageID.MSG_GUILD_DATA_REQ)]
    public Msg_GuildDataAck Show(Role role, Msg_GuildDataAck request)
    {
        if (guilds.Hall(role.ServerId).Of(role.Id) is not { } guild)
            return new Msg_GuildDataAck();
        var member = guild.Members[role.Id];
        var (leader, level) = guilds.LeaderOf(guild, role.ServerId, role.Get<Profile>().Language);
        return new Msg_GuildDataAck
        {
            guildid = guild.Id, icon = guild.Icon, name = Guilds.NameFor(role, guild), leadname = leader, leadlevel = (uint)level, num = (uint)guild.Size,
            hide = guild.IsHidden ? 1u : 0u, autojoin = guild.TakesEverybody ? 1u : 0u, exp = (ulong)guild.Experience, boxexp = (ulong)guild.ChestExperience,
            intro = guild.Introduction, notice = guild.Notice, pos = member.Position, sign = role.Get<GuildSignIn>().LastDay == guilds.Today ? 1 : 0,
            signexp = GuildRules.SignIn, lists = guild.Applications,
        };
    }

    [Request(MessageID.MSG_GUILD_LIST_REQ)]
    public Msg_GuildListAck List(Role role, Msg_GuildListAck request) => new()
    {
        lists = DescribeGreatest(guilds.Hall(role.ServerId).Guilds.Where(guild => !guild.IsHidden), role),
    };

    [Request(MessageID.MSG_GUILD_SEARCH_REQ)]
    public Msg_GuildSearchAck Search(Role role, Msg_GuildSearchReq request)
    {
        var found = guilds.Hall(role.ServerId).Guilds.Where(guild => Guilds.NameFor(role, guild).Contains(request.name, StringComparison.OrdinalIgnoreCase)).ToArray();
        Refusal.Unless(found.Length > 0, MessageRetCode.MRC_GUILD_NOT_FIND);
        return new Msg_GuildSearchAck { lists = DescribeGreatest(found, role) };
    }

    [Request(MessageID.MSG_GUILD_APPLY_REQ)]
    public Msg_GuildApplyAck Apply(Role role, Msg_GuildApplyReq request)
    {
        var hall = guilds.Hall(role.ServerId);
        var guild = Find(role, request.guildid);
        Refusal.Unless(hall.Of(role.Id) is null, MessageRetCode.MRC_GUILD_JOINED);
        guild.Applications.RemoveAll(application => application.roleid == role.Id);
        if (request.flag == Withdraw)
            return new Msg_GuildApplyAck { flag = request.flag };
        if (guild.TakesEverybody)
        {
            guilds.Join(guild, role, EGuildPos.EGP_MEMBER);
            return new Msg_GuildApplyAck { flag = request.flag, joined = Joined };
        }
        guild.Applications.Add(new GuildApplyList
        {
            roleid = role.Id, name = role.Name, level = (uint)role.Get<Profile>().Level, time = (ulong)clock.Seconds,
        });
        return new Msg_GuildApplyAck { flag = request.flag, joined = Waiting };
    }

    [Request(MessageID.MSG_GUILD_MEMBER_REQ)]
    public Msg_GuildMemberAck ListMembers(Role role, Msg_GuildMemberReq request)
    {
        var guild = Find(role, request.guildid);
        var people = guild.Members.Select(member => (Role: roles.Find(member.Key)!, Member: member.Value)).Select(member => new GuildMemeberData
        {
            roleid = member.Role.Id, name = member.Role.Name, level = (uint)member.Role.Get<Profile>().Level, headid = member.Role.Get<Profile>().Head,
            pos = (uint)member.Member.Position, exp = (ulong)member.Member.Experience, boxexp = (ulong)member.Member.ChestExperience,
            fightvalue = (ulong)member.Role.Get<Profile>().GetStrength(),
            offline = member.Role.Connection is null ? (uint)(clock.GetUtcNow() - member.Role.LastActive).TotalSeconds + 1 : 0,
        });
        int leader = guild.Leader is null ? guild.Robots.Min() : 0;
        return new Msg_GuildMemberAck { lists = [.. people, .. guild.Robots.Select(place => DescribeRobot(place, role, place == leader))] };
    }

    [Request(MessageID.MSG_GUILD_RECORD_REQ)]
    public Msg_GuildRecordAck ListRecords(Role role, Msg_GuildRecordReq request) => new() { lists = Find(role, request.guildid).Records };

    [Request(MessageID.MSG_GUILD_RANK_REQ)]
    public Msg_GuildRankAck Rank(Role role, Msg_GuildRankAck request)
    {
        var ranked = guilds.Hall(role.ServerId).Guilds.OrderByDescending(guild => guild.Experience).ToList();
        return new Msg_GuildRankAck
        {
            count = (uint)ranked.Count, myrank = (uint)ranked.FindIndex(guild => guild.Members.ContainsKey(role.Id)) + 1,
            lists = [.. ranked.Take(ShownGuilds).Select((guild, index) =>
            {
                var (leader, level) = guilds.LeaderOf(guild, role.ServerId, role.Get<Profile>().Language);
                return new GuildRankData
                {
                    rank = (uint)index + 1, icon = guild.Icon, name = Guilds.NameFor(role, guild), leadname = leader, leadlevel = (uint)level,
                    num = (uint)guild.Size, exp = (uint)guild.Experience,
                };
            })],
        };
    }

    [Request(MessageID.MSG_GUILD_SIGN_REQ)]
    public Msg_GuildSignAck SignIn(Role role, Msg_GuildSignAck request)
    {
        var (guild, member) = guilds.Of(role);
        Refusal.Unless(role.Get<GuildSignIn>().LastDay != guilds.Today, MessageRetCode.MRC_GUILD_SIGN_LIMIT);
        role.Get<GuildSignIn>().LastDay = guilds.Today;
        member.Experience += GuildRules.SignIn;
        member.ChestExperience += GuildRules.SignIn;
        guild.Experience += GuildRules.SignIn;
        guild.ChestExperience += GuildRules.SignIn;
        tasks.Note(role, new Deed(TaskCondition.SignInAtGuild));
        return new Msg_GuildSignAck();
    }

    [Request(MessageID.MSG_GUILD_QUIT_REQ)]
    public Msg_GuildQuitAck Quit(Role role, Msg_GuildQuitAck request)
    {
        var (guild, _) = guilds.Of(role);
        guilds.Note(guild, role.Name, EGuildRecord.EGR_QUIT);
        guilds.Leave(guild, role);
        return new Msg_GuildQuitAck();
    }

    private Guild Find(Role role, ulong id) =>
        guilds.Hall(role.ServerId).Guilds.Find(guild => guild.Id == id) ?? throw new Refusal(MessageRetCode.MRC_GUILD_NOT_FIND);

    private List<GuildListData> DescribeGreatest(IEnumerable<Guild> found, Role role) =>
        [.. found.OrderByDescending(guild => guild.Experience).Take(ShownGuilds).Select(guild => Describe(guild, role))];

    private GuildListData Describe(Guild guild, Role role)
    {
        var (leader, level) = guilds.LeaderOf(guild, role.ServerId, role.Get<Profile>().Language);
        return new GuildListData
        {
            guildid = guild.Id, icon = guild.Icon, name = Guilds.NameFor(role, guild), leadname = leader, leadlevel = (uint)level, num = (uint)guild.Size,
            autojoin = guild.TakesEverybody ? 1u : 0u, exp = (ulong)guild.Experience, intro = guild.Introduction,
            apply = guild.Applications.Exists(application => application.roleid == role.Id) ? 1u : 0u,
        };
    }

    private GuildMemeberData DescribeRobot(int place, Role asker, bool leads)
    {
        var robot = robots.At(place, asker.ServerId, guilds.Today, asker.Get<Profile>().Language);
        return new GuildMemeberData
        {
            roleid = Guilds.FirstRobot + (ulong)place, name = robot.Name, level = (uint)robot.Level, headid = robot.Head, pos = leads ? (uint)EGuildPos.EGP_LEADER : 0,
            exp = (ulong)(robot.Best * GuildRules.SignIn), boxexp = (ulong)((guilds.Today % 7) + 1) * GuildRules.SignIn,
            fightvalue = (ulong)Robots.StrengthAt(robot.Best), offline = (uint)(place * 397 % 40_000),
        };
    }
}
