/*
 * Answers the requests by which a role founds a guild, changes its texts and door, decides on
 * applications, removes members and gives positions. Handlers work on the live guild from the
 * hall, which Guilds has brought up to the current hour, and Refusal.Unless breaks off a request
 * that violates a rule. All but founding enter through ManagedBy, which admits leaders and vice
 * leaders, and end with cards.Tell.
 */
namespace LocalServer.Social;

/// <summary>What founders and leaders of guilds do.</summary>
public sealed class GuildOfficeFeature(GameTables tables, Guilds guilds, GuildCards cards, GuildLife life, RoleDirectory roles) : IFeature
{
    private const uint Accept = 0;
    private const uint RefuseAll = 2;

    [Request(MessageID.MSG_GUILD_CREATE_REQ)]
    public Msg_GuildCreateAck Found(Role role, Msg_GuildCreateReq request)
    {
        var hall = guilds.Hall(role.ServerId);
        Refusal.Unless(hall.Of(role.Id) is null, MessageRetCode.MRC_GUILD_JOINED);
        Refusal.Unless(RoleNames.IsSound(request.name), MessageRetCode.MRC_GUILD_NAME_FMT);
        // Means ignores case and knows an invented guild's name in each of its languages, so the
        // Chinese name is as taken as the English one.
        Refusal.Unless(!hall.Guilds.Exists(guild => InventedGuilds.Means(guild.Name, request.name)), MessageRetCode.MRC_GUILD_NAME_EXIST);
        Refusal.Unless(tables.Rows<GuildIconConfig>().Any(row => row.icon == request.icon), MessageRetCode.MRC_INVALID_ITEMID);
        // Paid after the checks above, so a request they refuse costs nothing.
        Money.Spend(role, EItemType.EIT_MONEY_MAGICKA, tables.Parameters[GameParameter.GuildFounding]);
        // Hour starts at now because BringTo lives through the hours between it and the present:
        // from 0 it would be clamped to 31 * 24 = 744 hours back and play a month the guild never
        // had.
        var guild = new Guild
        {
            Id = ++hall.LastId, Name = request.name, Icon = (int)request.icon, Hour = guilds.Hour,
        };
        SetDoor(guild, request.hide, request.autojoin);
        hall.Guilds.Add(guild);
        guilds.Join(guild, role, EGuildPos.EGP_LEADER);
        life.Expect(guild);
        return new Msg_GuildCreateAck();
    }

    [Request(MessageID.MSG_GUILD_SET_REQ)]
    public Msg_GuildSetAck Set(Role role, Msg_GuildSetReq request)
    {
        var (guild, _) = ManagedBy(role);
        // Both texts are checked before anything is written, so a refused notice leaves the door
        // and introduction as they were.
        Refusal.Unless(IsSound(request.intro), MessageRetCode.MRC_GUILD_INTRO_FMT);
        Refusal.Unless(IsSound(request.notice), MessageRetCode.MRC_GUILD_NOTICE_FMT);
        SetDoor(guild, request.hide, request.autojoin);
        (guild.Introduction, guild.Notice) = (Take(guild.Introduction, request.intro), Take(guild.Notice, request.notice));
        cards.Tell(guild);
        return new Msg_GuildSetAck();

        // What comes back as it was shown stays readable in every language.
        string Take(string old, string text) => text == InventedGuilds.Translate(old, role.Get<Profile>().Language) ? old : text;
    }

    [Request(MessageID.MSG_GUILD_EXAMINE_REQ)]
    public Msg_GuildExamineAck Examine(Role role, Msg_GuildExamineReq request)
    {
        var (guild, _) = ManagedBy(role);
        if (request.flag == RefuseAll)
            guild.Applications.Clear();
        else
        {
            // Taking the application out is also the check that there was one, so only applicants
            // get in. With a flag other than 0 and 2 nothing more follows, which turns this one
            // down.
            Refusal.Unless(guild.Applications.RemoveAll(application => application.roleid == request.roleid) > 0, MessageRetCode.MRC_GUILD_CANCLE);
            if (request.flag == Accept)
                LetIn(guild, request.roleid);
        }
        cards.Tell(guild);
        return new Msg_GuildExamineAck { roleid = request.roleid, flag = request.flag };
    }

    [Request(MessageID.MSG_GUILD_KICK_REQ)]
    public Msg_GuildKickAck Remove(Role role, Msg_GuildKickReq request)
    {
        var (guild, own) = ManagedBy(role);
        Refusal.Unless(guild.Members.TryGetValue(request.roleid, out var member), MessageRetCode.MRC_GUILD_NOT_FIND);
        // Strictly above: a vice leader (2) removes elites (1) and ordinary members (0), but no
        // other vice leader. Nobody can remove himself, so the leader stays.
        Refusal.Unless(GuildRules.RankOf(own.Position) > GuildRules.RankOf(member!.Position), MessageRetCode.MRC_GUILD_POS_ERROR);
        guilds.Note(guild, EGuildRecord.EGR_KICK, role.Id, request.roleid);
        guilds.Remove(guild, role.ServerId, request.roleid);
        if (!Neighbours.Has(request.roleid))
            roles.Find(request.roleid)?.Push(MessageID.MSG_GUILD_KICK_NTF, new Msg_Request());
        cards.Tell(guild);
        return new Msg_GuildKickAck();
    }

    /// <summary>Everybody gives positions below the own one. Whoever makes somebody else the leader is an ordinary member afterwards.</summary>
    [Request(MessageID.MSG_GUILD_POS_REQ)]
    public Msg_GuildPosAck Appoint(Role role, Msg_GuildPosReq request)
    {
        var (guild, own) = ManagedBy(role);
        int rank = GuildRules.RankOf(own.Position);
        bool isHandedOver = request.pos == (ulong)EGuildPos.EGP_LEADER;
        var member = guild.Members.GetValueOrDefault(request.roleid);
        Refusal.Unless(member is not null && request.pos <= (ulong)EGuildPos.EGP_ELITE, MessageRetCode.MRC_GUILD_POS_ERROR);
        // A leader may give any position. A vice leader (2) may give elite (1) or member (0);
        // making another vice leader fails on 2 < 2.
        Refusal.Unless(own.Is(EGuildPos.EGP_LEADER) || (!isHandedOver && GuildRules.RankOf((int)request.pos) < rank), MessageRetCode.MRC_GUILD_NOT_LEADER);
        // The one appointed must stand below as well. A leader who names himself fails on 3 < 3,
        // so a handover always has two people and leaves one leader.
        Refusal.Unless(GuildRules.RankOf(member!.Position) < rank, MessageRetCode.MRC_GUILD_POS_ERROR);
        member.Position = (int)request.pos;
        if (isHandedOver)
            own.Position = (int)EGuildPos.EGP_MEMBER;
        guilds.Note(guild, GuildRules.RecordOf((EGuildPos)request.pos), role.Id, request.roleid);
        cards.Tell(guild);
        return new Msg_GuildPosAck();
    }

    /// <summary>
    /// Line breaks pass; other control characters, such as tabs, don't.
    /// </summary>
    private static bool IsSound(string text) => GuildTexts.CountLeft(text) >= 0 && !text.Any(static character => char.IsControl(character) && character != '\n');

    /// <summary>Nobody can walk into a guild that he doesn't see.</summary>
    private static void SetDoor(Guild guild, uint hide, uint autojoin) =>
        (guild.IsHidden, guild.TakesEverybody) = (hide != 0, autojoin != 0 && hide == 0);

    /// <summary>
    /// Real roles go through Guilds.Join, which checks for room, withdraws their other applications
    /// and sends the welcome letter. A neighbour has no Role to hand over, so room, membership and
    /// record are seen to here.
    /// </summary>
    private void LetIn(Guild guild, ulong applicant)
    {
        if (!Neighbours.Has(applicant))
        {
            if (roles.Find(applicant) is not { } role)
                return;
            guilds.Join(guild, role, EGuildPos.EGP_MEMBER);
            role.Push(MessageID.MSG_GUILD_JOIN_NTF, new Msg_Request());
            return;
        }
        Refusal.Unless(guilds.CountFree(guild) > 0, MessageRetCode.MRC_GUILD_FULL);
        guild.Members[applicant] = new GuildMember();
        guilds.Note(guild, EGuildRecord.EGR_ADD, applicant);
    }

    private (Guild Guild, GuildMember Member) ManagedBy(Role role)
    {
        var (guild, member) = guilds.Of(role);
        Refusal.Unless(GuildRules.Manages(member), MessageRetCode.MRC_GUILD_NOT_MANAGER);
        return (guild, member);
    }
}
