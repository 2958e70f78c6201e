using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>
/// The player's guild as the server last told it, the guilds that can be joined, and what was asked about any of them. Its views
/// read the fields and ask with the requests; every answer is followed by a notification.
/// </summary>
[GameModel]
public sealed partial class GuildModel : GameModel
{
    /// <summary>The setting under which the chat keeps the day of its first word to the guild.</summary>
    public readonly string firstTimeChat = "firstTimeChat";

    private const int MostRecords = 31;

    private readonly GuildOffers offers = new();
    private PlayerModel playerModel = null!;
    private ChatModel chatModel = null!;
    private ulong[] guildThresholds = [];
    private ulong[] boxThresholds = [];

    /// <summary>The chest's levels, from 0.</summary>
    public Dictionary<int, GuildBoxConfig> boxConfigs { get; private set; } = [];

    /// <summary>The guilds' levels, from 1.</summary>
    public Dictionary<int, GuildLevelConfig> guildLevelConfigs { get; private set; } = [];

    /// <summary>The emblems that a founder can choose.</summary>
    public List<int> guildIconConfigs { get; private set; } = [];

    /// <summary>The player's guild; its number is 0 while there is none.</summary>
    public Msg_GuildDataAck guildData { get; private set; } = new();

    public EGuildPos rolePos { get; private set; }

    /// <summary>The guild that the window shows: a listed one that the player looks into, or the own one whenever news of it come.</summary>
    public ulong curGuildId { get; set; }

    /// <summary>The guilds that are offered for joining, or what a search has found.</summary>
    public List<GuildListData> GuildList { get; private set; } = [];

    /// <summary>What the player has given to guilds so far.</summary>
    public ulong exp { get; private set; }

    public List<GuildMemeberData> members { get; private set; } = [];

    /// <summary>The same members by their role's number.</summary>
    public Dictionary<ulong, GuildMemeberData> memberdic { get; private set; } = [];

    /// <summary>What happened in the guild, the latest first.</summary>
    public List<GuildRecordData> guildRecordDatas { get; private set; } = [];

    public List<GuildRankData> rankdatas { get; private set; } = [];

    /// <summary>The own guild's place in the ranking.</summary>
    public uint GuildRank { get; private set; }

    /// <summary>The last application or withdrawal that the server took.</summary>
    public Msg_GuildApplyAck applyAck { get; private set; } = new();

    public int BoxLevel { get; private set; }

    /// <summary>How far the chest is on its way to the next level.</summary>
    public LevelProgress BoxProgress { get; private set; }

    public bool HasGuild => guildData.guildid != 0;

    /// <summary>Whether the player may change the guild and let others in.</summary>
    public bool IsManager => HasGuild && rolePos is EGuildPos.EGP_LEADER or EGuildPos.EGP_VICELEADER;

    public bool HasSignedIn => guildData.sign != 0;

    /// <summary>Whether the player may give this member another position or throw him out.</summary>
    public bool CanManage(GuildMemeberData member) => memberdic.ContainsKey(playerModel.roleId) && IsManager && GetWeight(member.pos) < GetWeight((uint)rolePos);

    public override void OnInit()
    {
        isLoadCompleted = false;
        base.OnInit();
        Destinations.Register(JumpFunction.JumpTarget.GuildView, OpenWindow);
        playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
        chatModel = HotFixMode.GameModel.GetModel<ChatModel>();
        var boxes = HotFixMode.DataTable.LoadRows<GuildBoxConfig>();
        boxConfigs = boxes.DistinctBy(static row => row.Level).ToDictionary(static row => row.Level);
        boxThresholds = [.. boxes.Select(static row => row.exp)];
        var levels = HotFixMode.DataTable.LoadRows<GuildLevelConfig>();
        guildLevelConfigs = levels.DistinctBy(static row => row.Level).ToDictionary(static row => row.Level);
        guildThresholds = [.. levels.Select(static row => row.exp)];
        guildIconConfigs = [.. HotFixMode.DataTable.LoadRows<GuildIconConfig>().Select(static row => row.icon).Distinct()];
        isLoadCompleted = true;
    }

    public override void OnRoleLogin() => SendGuildData();

    public override void OnRoleLogout()
    {
        offers.Clear();
        (guildData, rolePos, curGuildId) = (new Msg_GuildDataAck(), EGuildPos.EGP_MEMBER, 0);
        (GuildList, members, memberdic, guildRecordDatas, rankdatas) = ([], [], [], [], []);
        (exp, GuildRank, BoxLevel, BoxProgress) = (0, 0, 0, default);
        (applyAck, setting, isLeaving, mayHaveLeft) = (new Msg_GuildApplyAck(), null, false, false);
    }

    /// <summary>Somebody may have opened the door meanwhile, in either direction.</summary>
    public override void OnReconnected(RoleLoginAck answer)
    {
        if (setting is not null)
            HotFixMode.Network.Send(MessageID.MSG_GUILD_SET_REQ, setting);
        mayHaveLeft |= isLeaving;
        isLeaving = false;
        SendGuildData();
    }

    /// <summary>Some guilds have a name in each language.</summary>
    public override void OnLanguageChanged() => SendGuildData();

    /// <summary>The level that experience has brought any guild to.</summary>
    public int GetGuildLevel(ulong exp) => LevelProgress.Of(exp, guildThresholds).Step + 1;

    /// <summary>How far any guild is on its way to the next level.</summary>
    public LevelProgress ExpCompute(ulong exp) => LevelProgress.Of(exp, guildThresholds);

    /// <summary>How many members a guild has and may have, as in "18/30".</summary>
    public string DescribeSize(uint members, ulong exp) =>
        FormattableString.Invariant($"{members}/{guildLevelConfigs[GetGuildLevel(exp)].num}");

    /// <summary>The role and the day: as long as it stays the same, the guild has been greeted today.</summary>
    public string GetFirstTimeChat()
    {
        var now = EXTool.GetServerNowTime(playerModel.ServerNowTime);
        return string.Create(CultureInfo.InvariantCulture, $"{playerModel.roleId}{now.Year}{now.Month}{now.Day}");
    }

    /// <summary>The highest first, then the most generous, then who was there last.</summary>
    private static void Sort(List<GuildMemeberData> members) => members.Sort(static (one, other) =>
        (other.sort, other.exp, one.offline).CompareTo((one.sort, one.exp, other.offline)));

    /// <summary>Opens the player's guild, or the list of those that he could join.</summary>
    private async Task<bool> OpenWindow()
    {
        await (HasGuild ? HotFixMode.UI.Push<GuildView>(UILayer.Low, allowMulti: false) : HotFixMode.UI.Push<GuildListView>(UILayer.Low, allowMulti: false));
        return true;
    }

    private static uint GetWeight(uint position) => (EGuildPos)position switch
    {
        EGuildPos.EGP_LEADER => 3,
        EGuildPos.EGP_VICELEADER => 2,
        EGuildPos.EGP_ELITE => 1,
        _ => 0,
    };

    private void TakeGuild(Msg_GuildDataAck answer)
    {
        // Also when the news of it got lost with a broken line.
        if (answer.guildid != guildData.guildid)
            chatModel.resetGuildKey = true;
        guildData = answer;
        BoxProgress = LevelProgress.Of(answer.boxexp, boxThresholds);
        BoxLevel = BoxProgress.Step;
        if (HasGuild)
        {
            curGuildId = answer.guildid;
            rolePos = (EGuildPos)answer.pos;
        }
        if ((isLeaving || mayHaveLeft) && !HasGuild)
            HaveLeft();
        mayHaveLeft = false;
        ShowBadges();
        SendViewEvent(UINotifyEvent.GuildData);
    }

    private void ShowBadges()
    {
        var badges = HotFixMode.UI.RedPoint;
        badges.SetInvoke(RedPointConst.InfoPutIn, guildData.lists.Count);
        foreach (string sign in (string[])[RedPointConst.InfoSign, RedPointConst.MemberSign, RedPointConst.RankingSign, RedPointConst.ContentSign])
            badges.SetInvoke(sign, HasGuild && !HasSignedIn ? 1 : 0);
    }

    private void TakeMembers(Msg_GuildMemberAck answer)
    {
        members = answer.lists;
        foreach (var member in members)
            member.sort = GetWeight(member.pos);
        Sort(members);
        memberdic = members.DistinctBy(static member => member.roleid).ToDictionary(static member => member.roleid);
        SendViewEvent(UINotifyEvent.GuildMemberList);
    }

    private void TakeRecords(Msg_GuildRecordAck answer)
    {
        guildRecordDatas = [.. answer.lists.TakeLast(MostRecords).Reverse()];
        SendViewEvent(UINotifyEvent.GuildRecordData);
    }

    private void TakeRanking(Msg_GuildRankAck answer)
    {
        (rankdatas, GuildRank) = (answer.lists, answer.myrank);
        SendViewEvent(UINotifyEvent.GuildRankList);
    }

    private void ShowGuilds(List<GuildListData> guilds)
    {
        GuildList = guilds;
        SendViewEvent(UINotifyEvent.GuildListData);
    }
}
