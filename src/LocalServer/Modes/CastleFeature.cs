/*
 * Leads a role through the castles room by room and pays its victories. Show enters a room and
 * draws its offers, Start accepts one of them and draws a code, and End checks the sealed report
 * against that fight, takes a key, marks the room as won and enters the next one. All of this is
 * kept in the role's CastleRun, which holds one begun fight at a time. The handlers get the run
 * through Refill, so that the keys are brought up to date before they are shown, spent or added
 * to.
 */
namespace LocalServer.Modes;

/// <summary>How far a role has come in the castles.</summary>
public sealed class CastleRun : IRoleState
{
    public static string Name => "castles";

    public RefillingStock Keys = new();

    /// <summary>One for each room that was entered, with what it offers.</summary>
    public List<CastleItem> Rooms = [];

    /// <summary>
    /// Start overwrites these four together, so beginning another fight drops the one before. End
    /// accepts only a report that names the same three numbers.
    /// </summary>
    public uint Code;
    public int Castle;
    public int Room;
    public int Apartment;

    public ReportedFight<Msg_CastleEndAck> Last = new();
}

/// <summary>Opens the castles room by room. A room offers three fights with their rewards, the last one only its lord.</summary>
public sealed class CastleFeature(
    GameTables tables, Rewards rewards, ArtifactFeature artifacts, Tasks tasks, TimeProvider clock, Random random) : IFeature, IRoleLoginPart, IItemKeeper
{
    private const int ChaosCoins = 10;

    public void Fill(Role role, RoleLoginAck answer) => answer.castlelists = role.Get<CastleRun>().Rooms;

    public bool Keeps(TypeObjectConfig item) => item.kind == (int)EItemType.EIT_CASTLE_TIME;

    public void Keep(Role role, TypeObjectConfig item, double count)
    {
        Refill(role).Keys.Held += (int)count;
        role.Push(MessageID.MSG_MODULE_TIMES_NTF, new Msg_ModuleTimesNtf { type = (uint)item.kind, addtimes = (uint)count });
    }

    /// <summary>Castle 0 only asks for the keys.</summary>
    [Request(MessageID.MSG_CASTLE_DATA_REQ)]
    public Msg_CastleDataAck Show(Role role, Msg_CastleDataReq request)
    {
        var run = Refill(role);
        var answer = new Msg_CastleDataAck
        {
            castleid = request.castleid, castleapart = request.castleapart, times = (ulong)run.Keys.Held, timestamp = (ulong)run.Keys.RefillingSince * 1000,
            current = (ulong)clock.GetUtcNow().ToUnixTimeMilliseconds(), buytimes = (ulong)run.Keys.Bought, ads = (ulong)run.Keys.Videos,
            adslasttime = (ulong)run.Keys.LastVideo, recovertimes = (ulong)run.Keys.Refills,
        };
        if (request.castleid == 0 || request.castleapart == 0)
            return answer;

        // Asking can change the run: a new room, or one already won, gets fresh offers here. One
        // still to be fought keeps its offers, so asking twice doesn't draw twice.
        var room = Enter(role, (int)request.castleid, (int)request.castleapart);
        answer.ids = [room.castlerand1, room.castlerand2, room.castlerand3];
        answer.combats = [room.combat1, room.combat2, room.combat3];
        return answer;
    }

    [Request(MessageID.MSG_CASTLE_START_REQ)]
    public Msg_CastleStartAck Start(Role role, Msg_CastleStartReq request)
    {
        var run = Refill(role);
        var room = run.Rooms.Find(room => room.castleid == request.castleid && room.castleapart == request.castleapart);
        // The offers of a room that is won are gone; whoever enters it again finds others.
        bool isOffered = room is { finish: 0 } && request.id != 0 && (request.id == room.castlerand1 || request.id == room.castlerand2 || request.id == room.castlerand3);
        Refusal.Unless(isOffered, MessageRetCode.MRC_CASTLE_ID_ERROR);
        // The key is only looked for here; End takes it, and only for a victory.
        Refusal.Unless(run.Keys.Held > 0, MessageRetCode.MRC_NOT_ENOUGH_TIMES);
        (run.Castle, run.Room, run.Apartment, run.Code) = ((int)request.castleid, (int)request.castleapart, (int)request.id, Seal.NewCode(random));
        if (run.Room == 1)
            CastleProgress.BeginAnew(run.Rooms, request.castleid);
        return new Msg_CastleStartAck { randcode = run.Code };
    }

    /// <summary>A victory costs a key, a defeat nothing.</summary>
    [Request(MessageID.MSG_CASTLE_END_REQ)]
    public Msg_CastleEndAck End(Role role, Msg_CastleEndReq report)
    {
        var run = Refill(role);
        // Set aside because Seal.Fits gets md5 by reference, while Find and Keep need the text as
        // it came. Find has to run before the check, since the code of a repeated report is
        // already 0.
        string seal = report.md5;
        if (run.Last.Find(seal) is { } told)
            return told;
        bool isHonest = Seal.Fits(report, ref report.md5, run.Code) && report.castleid == run.Castle && report.castleapart == run.Room && report.id == run.Apartment;
        Refusal.Unless(isHonest, MessageRetCode.MRC_BATTLE_CASTLEERROR);
        run.Code = 0;
        // The order matters: for a defeat TryTake isn't called at all. A victory without a key
        // left is answered like a defeat.
        if (report.win == 0 || !run.Keys.TryTake(clock.Seconds))
            return run.Last.Keep(seal, new Msg_CastleEndAck());

        // Start has made sure that the ID isn't 0, so castlebattle can serve IsWon as the mark of
        // a victory. It outlasts finish, which Enter sets back to 0.
        var room = run.Rooms.First(room => room.castleid == report.castleid && room.castleapart == report.castleapart);
        (room.finish, room.castlebattle) = (1, report.id);
        // At once, and not when somebody asks: whoever closes the game now finds the next door open tomorrow.
        if (run.Room < ModeRules.LastRoom)
            Enter(role, run.Castle, run.Room + 1);
        tasks.Note(role, new Deed(TaskCondition.WinCastleRoom));
        var row = tables.Find<ChaosCastleApartmentConfig>(run.Apartment)!;
        int extra = run.Room == ModeRules.LastRoom ? tables.Find<ChaosCastleConfig>(run.Castle)!.reward_10 : 0;
        rewards.Give(role, ChaosCoins, row.reward_10 + extra);
        // An object_id of 0 brings no item. Next leaves out its upper bound, hence the 1 added:
        // with 1 and 3 the count is 1, 2 or 3.
        return run.Last.Keep(seal, new Msg_CastleEndAck
        {
            reward_10 = (uint)row.reward_10, reward_ext = (uint)extra,
            items = row.object_id == 0 ? [] : [rewards.Give(role, artifacts.Choose(row.object_id), random.Next(row.object_min, row.object_max + 1))],
        });
    }

    [Request(MessageID.MSG_CASTLE_BUY_REQ)]
    public Msg_CastleBuyAck BuyKey(Role role, Msg_CastleBuyReq request)
    {
        var keys = Refill(role).Keys;
        // After two keys bought, row 3 has the next price. A missing row counts as NotForSale.
        double price = tables.Find<PieceAmountConfig>(keys.Bought + 1)?.castle_diamond ?? ModeRules.NotForSale;
        Refusal.Unless(price != ModeRules.NotForSale, MessageRetCode.MRC_SHOP_BUY_LIMIT);
        Money.Spend(role, EItemType.EIT_MONEY_DIAMOND, price);
        keys.Buy();
        return new Msg_CastleBuyAck { times = (uint)keys.Held };
    }

    [Request(MessageID.MSG_CASTLE_ADS_REQ)]
    public Msg_CastleAdsAck ThankForVideo(Role role, Msg_Request request)
    {
        var keys = Refill(role).Keys;
        var steps = StepsOf(WaitingTime.CastleVideo);
        long now = clock.Seconds;
        Refusal.Unless(keys.Videos < steps.Count, MessageRetCode.MRC_CASTLE_ADV_TIMES);
        // The last step sets the wait and the next one the gift: after two videos, cd_time of
        // steps[1] and time_num of steps[2]. The check above keeps that index inside the list.
        Refusal.Unless(keys.Videos == 0 || now - keys.LastVideo >= steps[keys.Videos - 1].cd_time, MessageRetCode.MRC_CASTLE_ADV_CD);
        keys.ThankForVideo(steps[keys.Videos].time_num, CapacityOf(keys), now);
        tasks.Note(role, new Deed(TaskCondition.WatchVideo));
        return new Msg_CastleAdsAck();
    }

    private CastleItem Enter(Role role, int castle, int room)
    {
        var run = role.Get<CastleRun>();
        // A battle is remembered for as long as the run, and that of a master for ever.
        bool IsWon(int castle, int room) => run.Rooms.Exists(item => item.castleid == castle && item.castleapart == room && item.castlebattle != 0);
        var row = tables.Find<ChaosCastleConfig>(castle);
        Refusal.Unless(row is not null && room is > 0 and <= ModeRules.LastRoom, MessageRetCode.MRC_CASTLE_ID_ERROR);
        Refusal.Unless(role.Get<Profile>().BestStage >= row!.best_stage, MessageRetCode.MRC_NOT_ENOUGH_STAGE);
        var known = run.Rooms.Find(item => item.castleid == castle && item.castleapart == room);
        // Room 3 needs room 2 won, room 1 of castle 2 needs the last room of castle 1, and room 1
        // of castle 1 is free. A later room that is known and unfinished stays open by itself.
        bool isOpen = room > 1 ? known is { finish: 0 } || IsWon(castle, room - 1) : castle == 1 || IsWon(castle - 1, ModeRules.LastRoom);
        Refusal.Unless(isOpen, MessageRetCode.MRC_CASTLE_DATA_ERROR);

        if (known is null)
            run.Rooms.Add(known = new CastleItem { roleid = role.Id, castleid = (uint)castle, castleapart = (uint)room });
        else if (known.finish == 0)
            return known;

        // Whoever comes again to a room that is won finds other offers.
        known.finish = 0;
        var offers = Draw(castle, room == ModeRules.LastRoom ? ModeRules.LastRoom : 0, room == ModeRules.LastRoom ? 1 : 3);
        (known.castlerand1, known.castlerand2, known.castlerand3) = (offers[0], offers.ElementAtOrDefault(1), offers.ElementAtOrDefault(2));
        // Castle 2, room 3 gives 10230, and its offers 10231 to 10233. A slot without an offer
        // gets 0.
        uint combat = (uint)(10_000 + (100 * castle) + (10 * room));
        (known.combat1, known.combat2, known.combat3) = (combat + 1, offers.Count > 1 ? combat + 2 : 0, offers.Count > 2 ? combat + 3 : 0);
        return known;
    }

    /// <summary>Different apartments, the heavier ones more often.</summary>
    private List<uint> Draw(int castle, int room, int count)
    {
        var choice = tables.Rows<ChaosCastleApartmentConfig>().Where(row => row.castle_id == castle && row.apartment == room).ToList();
        var drawn = new List<uint>();
        // What is drawn leaves the choice, so no apartment comes twice. A short table gives a
        // shorter list, but Enter needs at least one entry.
        while (drawn.Count < count && choice.Count > 0)
        {
            var next = random.Draw(choice, row => row.weight);
            choice.Remove(next);
            drawn.Add((uint)next.ID);
        }
        return drawn;
    }

    private CastleRun Refill(Role role)
    {
        var run = role.Get<CastleRun>();
        run.Keys.Refill(clock.GetLocalNow(), () => CapacityOf(run.Keys), StepsOf(WaitingTime.CastleKey));
        return run;
    }

    /// <summary>
    /// A key bought also widens the stock: 5 from the parameters and 2 bought make room for 7.
    /// </summary>
    private int CapacityOf(RefillingStock keys) => tables.Parameters[GameParameter.CastleKeys] + keys.Bought;

    private List<TimeCDConfig> StepsOf(int kind) => [.. tables.Rows<TimeCDConfig>().Where(row => row.ID == kind)];
}
