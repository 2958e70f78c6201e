using System.Numerics;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The castles: how far the role came, what the room offers that it entered, and the fight for one. Keys have a file of their own.</summary>
[GameModel]
public sealed partial class ChaosCastleModel : GameModel
{
    private readonly FightReport<Msg_CastleEndReq> report = new(MessageID.MSG_CASTLE_END_REQ);

    /// <summary>The door at which the role knocked, until the server has opened it or refused.</summary>
    private Msg_CastleDataReq? knocked;

    /// <summary>Whether the player stands at that door, and doesn't just look what comes after a victory.</summary>
    public bool EntersAtOnce { get; private set; }

    /// <summary>Castle n stands at n - 1.</summary>
    public List<ChaosCastleConfig> chaosCastleConfigList = [];

    /// <summary>What rooms can hold, by the number that the server offers.</summary>
    public Dictionary<int, ChaosCastleApartmentConfig> chaosCastleApartmentConfigDic = [];

    /// <summary>The room that was entered last, and the keys; null until the server has told it.</summary>
    public Msg_CastleDataAck? castleData { get; set; }

    /// <summary>The room is the master's own.</summary>
    public bool curIsBossApartment { get; set; }

    /// <summary>Who waits in the room: a row of the battles' table.</summary>
    public uint currentCombat;

    /// <summary>The fight that runs, or the last one; it becomes its report.</summary>
    public Msg_CastleEndReq currentFightData { get; set; } = new();

    /// <summary>Seconds of battle that the room gives, and those that are left.</summary>
    public float curCastleBattleTotalTime { get; set; }
    public float curCastleBattleLeftTime { get; set; }

    /// <summary>When the fight began, in real seconds since the start of the game.</summary>
    public float actualBattleTime { get; set; }

    /// <summary>Where the master let go of his chest.</summary>
    public Vector2 dropBoxPoint;

    /// <summary>Seals the report of the fight that the server named last.</summary>
    public uint randCode;

    /// <summary>The room that was lost last, and how often without a victory between.</summary>
    public uint tier;
    public uint room;
    public int loseCount;

    /// <summary>The player begins the castle anew after his defeats: the next room opens over the lost fight.</summary>
    public bool UpdateTier;

    public bool IsSerieLose => loseCount > 1;

    private PlayerModel playerModel => HotFixMode.GameModel.GetModel<PlayerModel>();

    /// <summary>What the role remembers of each room that it entered.</summary>
    private List<CastleItem> Rooms => playerModel.serverRoleLoginAck?.castlelists ?? [];

    public override void OnInit()
    {
        isLoadCompleted = false;
        chaosCastleConfigList = [.. HotFixMode.DataTable.LoadRows<ChaosCastleConfig>()];
        chaosCastleApartmentConfigDic = HotFixMode.DataTable.LoadRowsById<ChaosCastleApartmentConfig>();
        isLoadCompleted = true;
        Destinations.Register<ChaosCastleView>(JumpFunction.JumpTarget.ChaosCastleView);
        Destinations.Register<ChaosCastleShopBaseView>(JumpFunction.JumpTarget.ChaosCastleShopBaseView);
        HotFixMode.Ads.RegisterClaim(GlobalVariable.CastleKeyPlugin_AdsCacheKey, _ => ClaimVideoKey(isRepeated: true));
        base.OnInit();
    }

    public override void RegisterNetListen()
    {
        base.RegisterNetListen();
        NetworkManager.Answer<Msg_CastleDataAck>(MessageID.MSG_CASTLE_DATA_ACK, RecvCastleData, _ => ForgetKnocking());
        NetworkManager.Answer<Msg_CastleStartAck>(MessageID.MSG_CASTLE_START_ACK, RecvCastleStart);
        report.Listen<Msg_CastleEndAck>(RecvCastleEnd, JumpFunction.JumpTarget.ChaosCastleView);
        ListenForKeys();
    }

    public override void OnRoleLogin()
    {
        base.OnRoleLogin();
        currentFightData = new Msg_CastleEndReq();
        AskForKeys();
    }

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        report.Forget();
        ForgetKnocking();
        ForgetKeys();
        (castleData, curIsBossApartment) = (null, false);
        (tier, room, loseCount) = (0, 0, 0);
    }

    public override void OnReconnected(RoleLoginAck answer)
    {
        base.OnReconnected(answer);
        report.SendAgain();
        if (knocked is not null)
            SendCastleData(knocked, EntersAtOnce);
        AskForKeys();
    }

    /// <summary>How far the role is in a castle.</summary>
    public CastleProgress GetProgress(int castle) => CastleProgress.Of(castle, Rooms);

    /// <summary>What is remembered of a room; null before it was entered.</summary>
    public CastleItem? FindRoom(uint castle, uint room) => Rooms.Find(item => item.castleid == castle && item.castleapart == room);

    /// <summary>Enters a room, which then offers its fights.</summary>
    public void SendCastleData(Msg_CastleDataReq req, bool entersAtOnce = true)
    {
        EntersAtOnce = entersAtOnce;
        knocked = req;
        HotFixMode.Network.SendCovered(MessageID.MSG_CASTLE_DATA_REQ, req);
    }

    public void SendCastleStart(Msg_CastleStartReq req)
    {
        actualBattleTime = (float)GameEngine.Current.Clock.RealTime;
        HotFixMode.Network.SendCovered(MessageID.MSG_CASTLE_START_REQ, req);
        currentFightData = new Msg_CastleEndReq { castleid = req.castleid, castleapart = req.castleapart, id = req.id };
    }

    /// <summary>Reports how the fight ended. Only what the server accepts counts.</summary>
    public void SendCastleEnd()
    {
        currentFightData.MyHeros = [.. BattleModel.ListWinners()];
        report.Send(currentFightData, ref currentFightData.md5, randCode);
    }

    /// <summary>Notes a victory or a defeat for the number of defeats in a row. In the first room nobody could begin anew.</summary>
    public void RecordLevel(bool _win)
    {
        var fight = currentFightData;
        if (_win || fight.castleapart == 1)
            (tier, room, loseCount) = (0, 0, 0);
        else if (tier == fight.castleid && room == fight.castleapart)
            loseCount++;
        else
            (tier, room, loseCount) = (fight.castleid, fight.castleapart, 1);
    }

    /// <summary>Forgets the defeats, because the castle begins anew.</summary>
    public void UpdateRecordLevel()
    {
        (tier, room, loseCount) = (0, 0, 0);
        UpdateTier = true;
    }

    private void RecvCastleData(Msg_CastleDataAck answer)
    {
        playerModel.ServerNowTime = (long)(answer.current / 1000);
        answer.timestamp /= 1000;
        if (answer.castleid == 0 || answer.castleapart == 0)
        {
            TakeKeys(answer);
            return;
        }
        castleData = answer;
        curIsBossApartment = answer.ids.Count(static id => id != 0) == 1;
        NoteEntered(answer);
        CountKeys();
        bool isAnew = UpdateTier;
        ForgetKnocking();
        SendViewEvent(isAnew ? UINotifyEvent.ChaosCastleLoseUpdate : UINotifyEvent.ChaosCastleData);
    }

    /// <summary>A room that was won is open again once it is entered again.</summary>
    private void NoteEntered(Msg_CastleDataAck answer)
    {
        if (FindRoom(answer.castleid, answer.castleapart) is { } known)
            known.finish = 0;
        else
            Rooms.Add(new CastleItem
            {
                roleid = playerModel.roleId, castleid = answer.castleid, castleapart = answer.castleapart, castlerand1 = answer.ids.ElementAtOrDefault(0),
                castlerand2 = answer.ids.ElementAtOrDefault(1), castlerand3 = answer.ids.ElementAtOrDefault(2),
            });
    }

    private void ForgetKnocking() => (knocked, UpdateTier) = (null, false);

    private void RecvCastleStart(Msg_CastleStartAck answer)
    {
        randCode = answer.randcode;
        if (castleData is { castleapart: 1 } data)
            CastleProgress.BeginAnew(Rooms, data.castleid);
        SendViewEvent(UINotifyEvent.ChaosCastleStart);
    }

    private void RecvCastleEnd(Msg_CastleEndAck answer)
    {
        bool isWin = currentFightData.win == 1;
        RecordLevel(isWin);
        if (isWin)
        {
            if (FindRoom(currentFightData.castleid, currentFightData.castleapart) is { } won)
                (won.finish, won.castlebattle) = (1, currentFightData.id);
            if (FindRoom(currentFightData.castleid, currentFightData.castleapart + 1) is { } next)
                next.finish = 0;
            BattleWinExpendTime();
        }
        ViewNews.ChaosCastleEnd.Raise(this, answer);
    }
}
