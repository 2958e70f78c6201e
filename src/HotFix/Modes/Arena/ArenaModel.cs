using HotFix.Kestrav.Battle;

namespace HotFix.Kestrav;

using static JumpFunction;
using static UINotifyEventArg;

/// <summary>The arena: four divisions, and a fight against another player's devils for each ticket.</summary>
[GameModel]
public sealed class ArenaModel : GameModel
{
    /// <summary>The form that devils have after their second fusion.</summary>
    private const int GrownUp = 2;

    /// <summary>Whatever a server says, nobody else finds a place.</summary>
    private const int MostDevils = 6;

    private readonly SureRequest<Msg_ArenaStartReq> start = new(MessageID.MSG_ARENA_START_REQ);
    private readonly FightReport<Msg_ArenaEndReq> report = new(MessageID.MSG_ARENA_END_REQ);

    /// <summary>Seals the report of the fight that was begun last.</summary>
    private uint randCode;

    /// <summary>The divisions with what they pay, C first.</summary>
    public List<ArenaLevelConfig> arenaLevelList = [];

    /// <summary>What a fight does to the score.</summary>
    public List<ArenaScoreConfig> arenaScoreLit = [];

    /// <summary>What makes a long fight shorter, in the table's order.</summary>
    public List<ArenaBuffConfig> arenaBuffList = [];

    /// <summary>How the player stands, and who waits for him; null before the first visit. The lobby counts on in it.</summary>
    public Msg_ArenaOpenAck? arenaOpenData { get; private set; }

    /// <summary>The next answer only brings another rival.</summary>
    public bool sendChangePack;

    /// <summary>Seconds of battle that the fight has lasted.</summary>
    public float arenaBattleTime;

    /// <summary>The real time at which the fight was asked for.</summary>
    public float actualBattleTime { get; private set; }

    public override void OnInit()
    {
        isLoadCompleted = false;
        var tables = HotFixMode.DataTable;
        arenaLevelList = [.. tables.LoadRows<ArenaLevelConfig>()];
        arenaScoreLit = [.. tables.LoadRows<ArenaScoreConfig>()];
        arenaBuffList = [.. tables.LoadRows<ArenaBuffConfig>()];
        isLoadCompleted = true;
        Destinations.Register(JumpTarget.ArenaView, EnterLobby);
        base.OnInit();
    }

    public override void RegisterNetListen()
    {
        base.RegisterNetListen();
        NetworkManager.Answer<Msg_ArenaOpenAck>(MessageID.MSG_ARENA_OPENUI_ACK, RecvArenaOpenUI);
        NetworkManager.Answer<Msg_ArenaBuyAck>(MessageID.MSG_ARENA_BUY_ACK, _ => SendViewEvent(UINotifyEvent.ArenaBuy));
        NetworkManager.Answer<Msg_ArenaChangeAck>(MessageID.MSG_ARENA_CHANGE_ACK, RecvArenaChange);
        NetworkManager.Notice<Msg_ArenaRankListAck>(MessageID.MSG_ARENA_RANKLIST_ACK, answer => ViewNews.ArenaRanking.Raise(this, answer));
        NetworkManager.Notice<Msg_ArenaRecordAck>(MessageID.MSG_ARENA_RECORD_ACK, answer => ViewNews.ArenaRecord.Raise(this, answer));
        // The lobby may know less than the server: somebody else waits there now, or a ticket is gone.
        start.Listen<Msg_ArenaStartAck>(RecvArenaStart, SendArenaOpenUI);
        report.Listen<Msg_ArenaEndAck>(RecvArenaEnd, JumpTarget.ArenaView, EXTool.CloseInterim);
    }

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        start.Forget();
        report.Forget();
        (arenaOpenData, sendChangePack, randCode) = (null, false, 0);
    }

    public override void OnReconnected(RoleLoginAck answer)
    {
        base.OnReconnected(answer);
        report.SendAgain();
        if (HotFixMode.UI.GetUIView<ArenaRankingView>() is not null)
            SendArenaRanking();
        if (HotFixMode.UI.GetUIView<ArenaRecentrecordView>() is not null)
            SendArenaRecord();
        // Whatever the lobby had asked for is lost, unless it was a fight, which begins now.
        if (start.SendAgain() || HotFixMode.UI.GetUIView<ArenaView>() is null)
            return;
        sendChangePack = false;
        SendArenaOpenUI();
    }

    /// <summary>Asks how the player stands.</summary>
    public void SendArenaOpenUI() => Ask(MessageID.MSG_ARENA_OPENUI_REQ);

    /// <summary>Buys a ticket.</summary>
    public void SendArenaBuy() => HotFixMode.Network.SendCovered(MessageID.MSG_ARENA_BUY_REQ, new Msg_Request { data = 1 });

    /// <summary>Pays for another rival.</summary>
    public void SendArenaChange() => HotFixMode.Network.SendCovered(MessageID.MSG_ARENA_CHANGE_REQ, new Msg_Request { data = 1 });

    public void SendArenaRanking() => Ask(MessageID.MSG_ARENA_RANKLIST_REQ);

    public void SendArenaRecord() => Ask(MessageID.MSG_ARENA_RECORD_REQ);

    /// <summary>Begins a fight against the rival who waits.</summary>
    public void SendArenaStart()
    {
        actualBattleTime = (float)GameEngine.Current.Clock.RealTime;
        start.Send(new Msg_ArenaStartReq
        {
            data = 1, targetid = arenaOpenData?.targetid ?? 0, soul = arenaOpenData is { robot: 1, robotdata: { } robot } ? robot.soul : 0,
        });
    }

    /// <summary>Reports how a fight ended.</summary>
    public void SendArenaEnd(Msg_ArenaEndReq req)
    {
        report.Send(req, ref req.md5, randCode);
        EXTool.OpenInterim(InterimTyep.general);
    }

    /// <summary>The rival's devils, ready to fight. On a battle position they would wear the player's artifacts, so they have none.</summary>
    public static List<DevilData> MakeTeam(Msg_ArenaOpenAck data)
    {
        var heroes = data.robot == 1
            ? data.robotdata?.heroes.Select(static hero => new HeroItem { heroid = (int)hero.heroid, awakelv = (int)hero.awaken, soullv = (int)hero.lv })
            : data.playerdata?.heroes.OrderBy(static hero => hero.pos).Select(static hero => new HeroItem
            {
                heroid = (int)hero.heroid, goldlv = (int)hero.goldlv, soullv = (int)hero.soullv, awakelv = (int)hero.awakelv, skilllv = (int)hero.skilllv,
            });
        var characters = HotFixMode.GameModel.GetModel<CharacterModel>();
        List<DevilData> team = [];
        foreach (var hero in heroes?.Take(MostDevils) ?? [])
        {
            hero.evolv = characters.GetCharcterConfig(hero.heroid)?.advance == 1 ? GrownUp : 0;
            var devil = new DevilData { item = hero };
            devil.Init();
            team.Add(devil);
        }
        return team;
    }

    /// <summary>Changes to the arena and opens its lobby. The main screen waits behind it.</summary>
    public static Task<bool> EnterLobby()
    {
        var entered = new TaskCompletionSource<bool>();
        HotFixMode.Battle.ChangeBattle(BattleType.Arena, () => OpenLobby(entered).Forget());
        return entered.Task;
    }

    private static async Task OpenLobby(TaskCompletionSource<bool> entered)
    {
        HotFixMode.UI.PopAll(isDestory: true, isExcludeMainView: true, isExcludeGuideView: false);
        HotFixMode.UI.RemoveUI<MainView>(isDestroy: false);
        await HotFixMode.UI.Push<ArenaView>(UILayer.Low, allowMulti: false);
        entered.SetResult(true);
    }

    private static void Ask(MessageID request) => HotFixMode.Network.Send(request, new Msg_Request { data = 1 });

    private void RecvArenaOpenUI(Msg_ArenaOpenAck answer)
    {
        answer.timestamp /= 1000;
        arenaOpenData = answer;
        NoteBest(answer.lastgrade, answer.lastrank);
        SendViewEvent(UINotifyEvent.ArenaOpenUIData);
    }

    /// <summary>The login told the best week until then. One that has ended since may have been better.</summary>
    private static void NoteBest(uint grade, uint rank)
    {
        if (rank != 0 && HotFixMode.GameModel.GetModel<PlayerModel>().serverRoleLoginAck is { } role
            && (grade > role.arenagrade || (grade == role.arenagrade && rank < role.arenarank)))
            (role.arenagrade, role.arenarank) = (grade, rank);
    }

    private void RecvArenaStart(Msg_ArenaStartAck answer)
    {
        randCode = answer.randcode;
        SendViewEvent(UINotifyEvent.ArenaStart);
    }

    private void RecvArenaChange(Msg_ArenaChangeAck answer)
    {
        sendChangePack = true;
        SendArenaOpenUI();
    }

    private void RecvArenaEnd(Msg_ArenaEndAck answer)
    {
        EXTool.CloseInterim();
        ViewNews.ArenaEnd.Raise(this, answer);
    }
}
