namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>What is asked of the server, and what follows its answers.</summary>
public sealed partial class GuildModel
{
    private const uint Withdraw = 1;
    private const uint IsWaiting = 1;
    private const uint IsJoined = 2;

    /// <summary>What was changed about the guild, until the server has it: somebody wrote these words.</summary>
    private Msg_GuildSetReq? setting;

    /// <summary>The guild that the last application went to.</summary>
    private ulong appliedTo;

    /// <summary>The player has asked to leave, and no answer has come yet.</summary>
    private bool isLeaving;

    /// <summary>The line broke before that answer. The next news of the guild tell whether the request had arrived.</summary>
    private bool mayHaveLeft;

    public override void RegisterNetListen()
    {
        base.RegisterNetListen();
        NetworkManager.Notice<Msg_GuildDataAck>(MessageID.MSG_GUILD_DATA_ACK, TakeGuild);
        NetworkManager.Notice<Msg_GuildListAck>(MessageID.MSG_GUILD_LIST_ACK, answer =>
        {
            exp = answer.exp;
            ShowGuilds(offers.Choose(answer.lists));
        });
        NetworkManager.Answer<Msg_GuildSearchAck>(MessageID.MSG_GUILD_SEARCH_ACK, answer => ShowGuilds(answer.lists));
        NetworkManager.Answer<Msg_GuildMemberAck>(MessageID.MSG_GUILD_MEMBER_ACK, TakeMembers);
        NetworkManager.Answer<Msg_GuildRecordAck>(MessageID.MSG_GUILD_RECORD_ACK, TakeRecords);
        NetworkManager.Notice<Msg_GuildRankAck>(MessageID.MSG_GUILD_RANK_ACK, TakeRanking);
        NetworkManager.Answer<Msg_GuildCreateAck>(MessageID.MSG_GUILD_CREATE_ACK, _ => ChangeGuild(UINotifyEvent.CreateGuildSuccess));
        NetworkManager.Answer<Msg_GuildApplyAck>(MessageID.MSG_GUILD_APPLY_ACK, HearOfApplication);
        NetworkManager.Answer<Msg_GuildQuitAck>(MessageID.MSG_GUILD_QUIT_ACK, _ => HaveLeft(), _ => isLeaving = false);
        NetworkManager.Answer<Msg_GuildSignAck>(MessageID.MSG_GUILD_SIGN_ACK, _ =>
        {
            guildData.sign = 1;
            SendGuildData();
            SendMemberList(guildData.guildid);
            EXTool.TextTips("Guild_tips_7");
        }, _ => SendGuildData());
        NetworkManager.Answer<Msg_GuildExamineAck>(MessageID.MSG_GUILD_EXAMINE_ACK, _ =>
        {
            SendGuildRecord(guildData.guildid);
            SendGuildData();
        }, _ => SendGuildData());
        NetworkManager.Answer<Msg_GuildSetAck>(MessageID.MSG_GUILD_SET_ACK, _ =>
        {
            setting = null;
            SendGuildData();
        }, _ =>
        {
            setting = null;
            SendGuildData();
        });
        NetworkManager.Answer<Msg_GuildKickAck>(MessageID.MSG_GUILD_KICK_ACK, _ =>
        {
            SendGuildData();
            SendMemberList(guildData.guildid);
            EXTool.TextTips("Guild_tips_3");
        });
        NetworkManager.Answer<Msg_GuildPosAck>(MessageID.MSG_GUILD_POS_ACK, _ =>
        {
            SendMemberList(guildData.guildid);
            EXTool.TextTips("Guild_tips_1");
        });
        NetworkManager.AddListener(MessageID.MSG_GUILD_KICK_NTF, _ => ChangeGuild(UINotifyEvent.ByGuildKick));
        NetworkManager.AddListener(MessageID.MSG_GUILD_JOIN_NTF, _ => ChangeGuild(UINotifyEvent.GuildAgreeApply));
    }

    /// <summary>Asks for guilds to join. <see cref="UINotifyEvent.GuildListData"/> follows.</summary>
    public void SendGuildList() => HotFixMode.Network.Send(MessageID.MSG_GUILD_LIST_REQ, new Msg_GuildListAck());

    /// <summary>Looks for guilds by a part of their name. The same notification follows.</summary>
    public void SendGuildSearch(string _name) => HotFixMode.Network.Send(MessageID.MSG_GUILD_SEARCH_REQ, new Msg_GuildSearchReq { name = _name });

    public void SendGuildCreate(uint _icon, string _name, uint _hide, uint _autojoin) =>
        HotFixMode.Network.SendCovered(MessageID.MSG_GUILD_CREATE_REQ, new Msg_GuildCreateReq { name = _name, icon = _icon, hide = _hide, autojoin = _autojoin });

    /// <param name="_flag">0 applies, 1 takes the application back.</param>
    public void SendGuildAppLy(ulong _guildID, uint _flag)
    {
        appliedTo = _guildID;
        HotFixMode.Network.SendCovered(MessageID.MSG_GUILD_APPLY_REQ, new Msg_GuildApplyReq { guildid = _guildID, flag = _flag });
    }

    public void SendMemberList(ulong _guildid) => HotFixMode.Network.Send(MessageID.MSG_GUILD_MEMBER_REQ, new Msg_GuildMemberReq { guildid = _guildid });

    public void SendGuildRecord(ulong _guildID) => HotFixMode.Network.Send(MessageID.MSG_GUILD_RECORD_REQ, new Msg_GuildRecordReq { guildid = _guildID });

    public void SendGuildRank() => HotFixMode.Network.Send(MessageID.MSG_GUILD_RANK_REQ, new Msg_GuildRankAck());

    /// <param name="_roleId">Who wants to come in; 0 for all.</param>
    /// <param name="_flag">0 lets him in, 1 refuses him, 2 refuses all.</param>
    public void SendGuildExamine(ulong _roleId, uint _flag) =>
        HotFixMode.Network.Send(MessageID.MSG_GUILD_EXAMINE_REQ, new Msg_GuildExamineReq { roleid = _roleId, flag = _flag });

    public void SendGuildData() => HotFixMode.Network.Send(MessageID.MSG_GUILD_DATA_REQ, new Msg_GuildDataAck());

    public void SendGuildSet(uint _hide, uint _autojoin, string _intro, string _notice)
    {
        setting = new Msg_GuildSetReq { hide = _hide, autojoin = _autojoin, intro = _intro, notice = _notice };
        HotFixMode.Network.Send(MessageID.MSG_GUILD_SET_REQ, setting);
        // The next change sends all four again, and may come before the server has told of this one.
        (guildData.hide, guildData.autojoin, guildData.intro, guildData.notice) = (_hide, _autojoin, _intro, _notice);
    }

    public void SendGuildQuit()
    {
        isLeaving = true;
        HotFixMode.Network.SendCovered(MessageID.MSG_GUILD_QUIT_REQ, new Msg_GuildQuitAck());
    }

    public void SendGuildKick(ulong _roleId) => HotFixMode.Network.Send(MessageID.MSG_GUILD_KICK_REQ, new Msg_GuildKickReq { roleid = _roleId });

    /// <param name="_pos">An <see cref="EGuildPos"/>.</param>
    public void SendGuildPos(ulong _roleId, ulong _pos) => HotFixMode.Network.Send(MessageID.MSG_GUILD_POS_REQ, new Msg_GuildPosReq { roleid = _roleId, pos = _pos });

    /// <summary>Signs in, once a day.</summary>
    public void SendGuildSign() => HotFixMode.Network.SendCovered(MessageID.MSG_GUILD_SIGN_REQ, new Msg_GuildSignAck());

    /// <summary>The player has come into a guild or out of one.</summary>
    private void ChangeGuild(UINotifyEvent news)
    {
        SendGuildData();
        SendViewEvent(news);
    }

    private void HaveLeft()
    {
        isLeaving = false;
        ChangeGuild(UINotifyEvent.GuildQuit);
        EXTool.TextTips("Guild_tips_6");
    }

    private void HearOfApplication(Msg_GuildApplyAck answer)
    {
        applyAck = answer;
        if (answer.joined == IsJoined)
        {
            EXTool.TextTips("Guild_tips_5");
            ChangeGuild(UINotifyEvent.AutoJoinGuild);
            return;
        }
        if (answer.joined == IsWaiting)
            EXTool.TextTips("Guild_tips_4");
        foreach (var guild in GuildList.Where(guild => guild.guildid == appliedTo))
            guild.apply = answer.flag switch { 0 => 1, Withdraw => 0, _ => guild.apply };
        SendViewEvent(UINotifyEvent.GuildApply);
    }
}
