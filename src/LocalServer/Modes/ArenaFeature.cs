
namespace LocalServer.Modes;

/// <summary>Finds opponents, counts scores, and moves the best of a group up on Monday. The prize comes by mail.</summary>
public sealed class ArenaFeature(
    GameTables tables, VipProperties vip, Robots robots, RosterFeature units, Rewards rewards, MailFeature mail, Tasks tasks,
    TimeProvider clock, Random random) : IFeature, IRoleLoginPart, IItemKeeper
{
    private const int TicketTimes = 1;
    private const int TicketPrices = 1;
    private const int WeekLetter = 2;
    private const int PromotionLetter = 12;
    private const int HighestGrade = 4;
    private const int KeptRecords = 20;
    private const ulong FirstRobot = 1_000_000_000;

    public void Fill(Role role, RoleLoginAck answer)
    {
        var run = role.Get<ArenaRun>();
        (answer.arenagrade, answer.arenarank) = ((uint)run.BestGrade, (uint)run.BestRank);
    }

    public bool Keeps(TypeObjectConfig item) => item.kind == (int)EItemType.EIT_ARENA_TIME;

    public void Keep(Role role, TypeObjectConfig item, double count) => ThisWeek(role).Tickets.Held += (int)count;

    [Request(MessageID.MSG_ARENA_OPENUI_REQ)]
    public Msg_ArenaOpenAck Open(Role role, Msg_Request request)
    {
        var run = ThisWeek(role);
        if (run.OpponentHeroes.Count == 0)
            FindOpponent(role, run);
        var level = LevelOf(run.Grade);
        return new Msg_ArenaOpenAck
        {
            times = (uint)run.Tickets.Held, buy = (uint)run.Tickets.Bought, timestamp = (ulong)run.Tickets.RefillingSince * 1000,
            recovertimes = (uint)run.Tickets.Refills, grade = (uint)run.Grade, rank = (uint)RankOf(run), score = (uint)run.Score,
            total = (uint)run.Fights, win = (uint)run.Victories, lastgrade = (uint)run.LastGrade, lastrank = (uint)run.LastRank,
            lastnum = run.LastRank == 0 ? 0 : (uint)LevelOf(run.LastGrade).people, num = 1, soul = SoulsIn(role.Get<Roster>().Units.Where(unit => unit.pos != 0).Select(unit => unit.soullv)),
            gradenums = [.. tables.Rows<ArenaLevelConfig>().Select(row => (uint)row.people)], ranktarget = (uint)run.OpponentPlace,
            targetid = FirstRobot + (ulong)run.OpponentPlace, robot = 1,
            robotdata = new AreanRobotData
            {
                name = robots.At(run.OpponentPlace, role.ServerId + level.level, run.Monday, role.Get<Profile>().Language).Name,
                heroes = run.OpponentHeroes, equips = [0, 0, 0, 0], soul = SoulsIn(run.OpponentHeroes.Select(hero => (int)hero.lv)),
            },
        };
    }

    [Request(MessageID.MSG_ARENA_CHANGE_REQ)]
    public Msg_ArenaChangeAck FindAnother(Role role, Msg_Request request)
    {
        Money.Spend(role, EItemType.EIT_MONEY_DIAMOND, tables.Parameters[GameParameter.OpponentPrice]);
        FindOpponent(role, ThisWeek(role));
        return new Msg_ArenaChangeAck();
    }

    [Request(MessageID.MSG_ARENA_BUY_REQ)]
    public Msg_ArenaBuyAck BuyTicket(Role role, Msg_Request request)
    {
        var tickets = ThisWeek(role).Tickets;
        Refusal.Unless(tickets.Bought < vip.Value(role, VipProperties.ArenaTicketsToBuy), MessageRetCode.MRC_SHOP_BUY_LIMIT);
        var price = tables.Rows<TimesPriceConfig>().First(row => row.ID == TicketPrices && row.times == tickets.Bought + 1);
        Money.Spend(role, (EItemType)price.object_id, price.object_num);
        tickets.Buy();
        return new Msg_ArenaBuyAck();
    }

    [Request(MessageID.MSG_ARENA_START_REQ)]
    public Msg_ArenaStartAck Start(Role role, Msg_ArenaStartReq request)
    {
        var run = ThisWeek(role);
        Refusal.Unless(run.OpponentHeroes.Count > 0 && request.targetid == FirstRobot + (ulong)run.OpponentPlace, MessageRetCode.MRC_INVALID_TARGET_ID);
        Refusal.Unless(run.Tickets.TryTake(clock.Seconds), MessageRetCode.MRC_ARENA_TIME_LEFT);
        run.Code = Seal.NewCode(random);
        return new Msg_ArenaStartAck { randcode = run.Code };
    }

    [Request(MessageID.MSG_ARENA_END_REQ)]
    public Msg_ArenaEndAck End(Role role, Msg_ArenaEndReq report)
    {
        var run = ThisWeek(role);
        Refusal.Unless(Seal.Fits(report, ref report.md5, run.Code), MessageRetCode.MRC_STAGE_DATA_ERROR);
        run.Code = 0;

        var level = LevelOf(run.Grade);
        bool wins = report.bwin != 0;
        int change = ArenaGroup.Change(wins, run.OpponentPlace < RankOf(run), (int)Math.Min(report.second, int.MaxValue), tables.Rows<ArenaScoreConfig>());
        run.Records.Add(new ArenaRecord
        {
            win = wins ? 1u : 0u, score = (uint)run.Score, add = (uint)Math.Max(0, change), timestamp = (ulong)clock.Seconds,
            name = robots.At(run.OpponentPlace, role.ServerId + level.level, run.Monday, role.Get<Profile>().Language).Name,
            soul = SoulsIn(run.OpponentHeroes.Select(hero => (int)hero.lv)),
        });
        run.Records.RemoveRange(0, Math.Max(0, run.Records.Count - KeptRecords));
        run.Score = Math.Max(0, run.Score + change);
        run.Fights++;
        run.Victories += wins ? 1 : 0;
        FindOpponent(role, run);
        tasks.Note(role, new Deed(TaskCondition.FightInArena));

        for (int i = 0; i < level.fight_object_ids.Length; i++)
            rewards.Give(role, level.fight_object_ids[i], level.fight_object_amounts[i]);
        return new Msg_ArenaEndAck
        {
            score = (uint)Math.Max(0, change), object1 = (uint)level.fight_object_ids[0], num1 = (uint)level.fight_object_amounts[0],
            object2 = (uint)level.fight_object_ids[1], num2 = (uint)level.fight_object_amounts[1],
        };
    }

    [Request(MessageID.MSG_ARENA_RANKLIST_REQ)]
    public Msg_ArenaRankListAck List(Role role, Msg_Request request)
    {
        var run = ThisWeek(role);
        var level = LevelOf(run.Grade);
        var group = Enumerable.Range(1, level.people - 1).Select(place =>
        {
            var robot = robots.At(place, role.ServerId + level.level, run.Monday, role.Get<Profile>().Language);
            int score = ArenaGroup.ScoreOf(place, clock.Today - run.Monday, level);
            return new AreanRankData { name = robot.Name, gang = robot.Guild, score = (uint)score, total = (uint)(score / 15) + 1, win = (uint)(score / 30) };
        }).Append(new AreanRankData { name = role.Name, score = (uint)run.Score, total = (uint)run.Fights, win = (uint)run.Victories })
            .OrderByDescending(rival => rival.score).ToList();
        for (int i = 0; i < group.Count; i++)
            group[i].rank = (uint)i + 1;
        return new Msg_ArenaRankListAck { grade = (uint)run.Grade, num = 1, lists = group };
    }

    [Request(MessageID.MSG_ARENA_RECORD_REQ)]
    public Msg_ArenaRecordAck ListRecords(Role role, Msg_Request request)
    {
        var records = role.Get<ArenaRun>().Records;
        return new Msg_ArenaRecordAck { count = (uint)records.Count, records = records };
    }

    /// <summary>What it cost to raise devils to these soul levels.</summary>
    private double SoulsIn(IEnumerable<int> levels) => levels.Sum(level => GrowthFormulas.Cost(0, level, GrowthFormulas.Soul, tables.Parameters));

    private ArenaLevelConfig LevelOf(int grade) => tables.Rows<ArenaLevelConfig>().First(row => row.level == grade);

    private int RankOf(ArenaRun run) => ArenaGroup.RankOf(run.Score, clock.Today - run.Monday, LevelOf(run.Grade));

    /// <summary>Somebody near the player in the list, with as many devils as the player sends and about as strong.</summary>
    private void FindOpponent(Role role, ArenaRun run)
    {
        int people = LevelOf(run.Grade).people - 1;
        run.OpponentPlace = Math.Clamp(RankOf(run) + random.Next(-5, 4), 1, people);
        var own = role.Get<Roster>().Units.Where(unit => unit.pos != 0 && units.IsDevil(unit)).ToArray();
        var devils = tables.Rows<CharacterConfig>().Where(row => row is { kind: 1, advance: 0 } && row.quality <= run.Grade + 1).ToArray();
        double strength = 0.75 + (0.1 * run.Grade);
        run.OpponentHeroes = [.. random.GetItems(devils, Math.Max(1, own.Length)).Select(row => new ArenaRobotHero
        {
            heroid = (uint)row.ID,
            lv = (uint)(own.Select(unit => unit.soullv).DefaultIfEmpty().Average() * strength * (0.8 + (0.4 * random.NextDouble()))),
            awaken = (uint)(own.Select(unit => unit.awakelv).DefaultIfEmpty().Average() * strength),
        })];
    }

    private ArenaRun ThisWeek(Role role)
    {
        var run = role.Get<ArenaRun>();
        int capacity = vip.Value(role, VipProperties.ArenaTickets) + run.Tickets.Bought;
        run.Tickets.Refill(clock.GetLocalNow(), capacity, [.. tables.Rows<TimeCDConfig>().Where(row => row.ID == TicketTimes)]);
        int monday = clock.Monday;
        if (run.Monday == monday)
            return run;
        if (run.Monday != 0 && run.Fights > 0)
            EndWeek(role, run);
        (run.Monday, run.Score, run.Fights, run.Victories, run.OpponentHeroes) = (monday, 0, 0, 0, []);
        return run;
    }

    private void EndWeek(Role role, ArenaRun run)
    {
        var level = LevelOf(run.Grade);
        int rank = ArenaGroup.RankOf(run.Score, GameTime.DaysOfWeek - 1, level);
        (run.LastGrade, run.LastRank) = (run.Grade, rank);
        if (run.Grade > run.BestGrade || (run.Grade == run.BestGrade && rank < run.BestRank))
            (run.BestGrade, run.BestRank) = (run.Grade, rank);
        mail.Send(role, WeekLetter, RankingRewards.For(tables, run.Grade, rank, level.people).Select(AsItem), run.Grade, rank);
        if (rank > level.promotion || run.Grade == HighestGrade)
            return;
        run.Grade++;
        mail.Send(role, PromotionLetter, level.promotion_object_ids.Zip(level.promotion_object_amounts).Where(item => item.First != 0).Select(AsItem), run.Grade);
    }

    private static ItemData AsItem((int Item, int Count) item) => new() { ItemID = item.Item, ItemNum = item.Count };
}
