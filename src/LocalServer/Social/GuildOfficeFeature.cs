namespace LocalServer.Social;

/// <summary>What founders and leaders of guilds do.</summary>
public sealed class GuildOfficeFeature(GameTables tables, Guilds guilds, RoleDirectory roles) : IFeature
{
    private const int LongestText = 200;
    private const uint Accept = 0;
    private const uint RefuseAll = 2;

    [Request(MessageID.MSG_GUILD_CREATE_REQ)]
    public Msg_GuildCreateAck Found(Role role, Msg_GuildCreateReq request)
    {
        var hall = guilds.Hall(role.ServerId);
        Refusal.Unless(hall.Of(role.Id) is null, MessageRetCode.MRC_GUILD_JOINED);
        Refusal.Unless(RoleNames.IsSound(request.name), MessageRetCode.MRC_GUILD_NAME_FMT);
        Refusal.Unless(!hall.Guilds.Exists(guild => InventedGuilds.Means(guild.Name, request.name)), MessageRetCode.MRC_GUILD_NAME_EXIST);
        Refusal.Unless(tables.Rows<GuildIconConfig>().Any(row => row.icon == request.icon), MessageRetCode.MRC_INVALID_ITEMID);
        var guild = new Guild
        {
            Id = ++hall.LastId, Name = request.name, Icon = (int)request.icon, IsHidden = request.hide != 0, TakesEverybody = request.autojoin != 0, Day = guilds.Today,
        };
        hall.Guilds.Add(guild);
        guilds.Join(guild, role, EGuildPos.EGP_LEADER);
        return new Msg_GuildCreateAck();
    }

    [Request(MessageID.MSG_GUILD_SET_REQ)]
    public Msg_GuildSetAck Set(Role role, Msg_GuildSetReq request)
    {
        var guild = ManagedBy(role);
        Refusal.Unless(IsSoundText(request.intro), MessageRetCode.MRC_GUILD_INTRO_FMT);
        Refusal.Unless(IsSoundText(request.notice), MessageRetCode.MRC_GUILD_NOTICE_FMT);
        (guild.IsHidden, guild.TakesEverybody, guild.Introduction, guild.Notice) = (request.hide != 0, request.autojoin != 0, request.intro, request.notice);
        return new Msg_GuildSetAck();
    }

    [Request(MessageID.MSG_GUILD_EXAMINE_REQ)]
    public Msg_GuildExamineAck Examine(Role role, Msg_GuildExamineReq request)
    {
        var guild = ManagedBy(role);
        if (request.flag == RefuseAll)
            guild.Applications.Clear();
        else
        {
            Refusal.Unless(guild.Applications.RemoveAll(application => application.roleid == request.roleid) > 0, MessageRetCode.MRC_GUILD_CANCLE);
            if (request.flag == Accept && roles.Find(request.roleid) is { } applicant)
            {
                guilds.Join(guild, applicant, EGuildPos.EGP_MEMBER);
                applicant.Push(MessageID.MSG_GUILD_JOIN_NTF, new Msg_Request());
            }
        }
        return new Msg_GuildExamineAck { roleid = request.roleid, flag = request.flag };
    }

    [Request(MessageID.MSG_GUILD_KICK_REQ)]
    public Msg_GuildKickAck Remove(Role role, Msg_GuildKickReq request)
    {
        var guild = ManagedBy(role);
        Refusal.Unless(request.roleid != role.Id && request.roleid != guild.Leader, MessageRetCode.MRC_GUILD_POS_ERROR);
        if (guild.Robots.Remove((int)(long)(request.roleid - Guilds.FirstRobot)))
            return new Msg_GuildKickAck();
        Refusal.Unless(guild.Members.ContainsKey(request.roleid), MessageRetCode.MRC_GUILD_NOT_FIND);
        var member = roles.Find(request.roleid)!;
        guilds.Note(guild, role.Name, EGuildRecord.EGR_KICK, member.Name);
        guilds.Leave(guild, member);
        member.Push(MessageID.MSG_GUILD_KICK_NTF, new Msg_Request());
        return new Msg_GuildKickAck();
    }

    /// <summary>Whoever makes somebody else the leader is an ordinary member afterwards.</summary>
    [Request(MessageID.MSG_GUILD_POS_REQ)]
    public Msg_GuildPosAck Appoint(Role role, Msg_GuildPosReq request)
    {
        var (guild, leader) = guilds.Of(role);
        Refusal.Unless(leader.Position == (int)EGuildPos.EGP_LEADER, MessageRetCode.MRC_GUILD_NOT_LEADER);
        bool isPossible = request.roleid != role.Id && guild.Members.ContainsKey(request.roleid) && request.pos <= (ulong)EGuildPos.EGP_ELITE;
        Refusal.Unless(isPossible, MessageRetCode.MRC_GUILD_POS_ERROR);
        guild.Members[request.roleid].Position = (int)request.pos;
        if (request.pos == (ulong)EGuildPos.EGP_LEADER)
            leader.Position = (int)EGuildPos.EGP_MEMBER;
        guilds.Note(guild, role.Name, EGuildRecord.EGR_POS1 + (int)request.pos, roles.Find(request.roleid)!.Name);
        return new Msg_GuildPosAck();
    }

    private static bool IsSoundText(string text) => text.Length <= LongestText && !text.Any(character => char.IsControl(character) && character != '\n');

    private Guild ManagedBy(Role role)
    {
        var (guild, member) = guilds.Of(role);
        Refusal.Unless((EGuildPos)member.Position is EGuildPos.EGP_LEADER or EGuildPos.EGP_VICELEADER, MessageRetCode.MRC_GUILD_NOT_MANAGER);
        return guild;
    }
}
