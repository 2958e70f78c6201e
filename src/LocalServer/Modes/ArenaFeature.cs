
/*
 * Runs a weekly arena in which the other members of a group are computed from place, day and week
 * instead of being stored. Requests that depend on the current day or week go through Today, which
 * refills tickets and lets EndWeek close a finished week. A fight goes from Open, which draws a
 * rival, to Start, which takes a ticket and issues a code, and to End, which checks the report
 * against that code, scores it and draws the next rival. ArenaRun holds the state these steps
 * share.
 */
namespace LocalServer.Modes;

/// <summary>Finds opponents, counts scores, and moves the best of a group up on Monday. The prize comes by mail.</summary>
public sealed class ArenaFeature(
    GameTables tables, VipProperties vip, Robots robots, RosterFeature units, Guilds guilds, Rewards rewards, MailFeature mail, Tasks tasks,
    TimeProvider clock, Random random) : IFeature, IRoleLoginPart, IRoleRoutine, IItemKeeper
{
    private const int WeekLetter = 2;
    private const int PromotionLetter = 12;
    private const int HighestGrade = 4;
    private const int KeptRecords = 20;
    private const uint OnlyGroup = 1;
    /// <summary>
    /// RivalAt multiplies the place by this, so place 3 asks for robot 27 and place 4 for robot 36.
    /// </summary>
    private const int Distance = 9;
    /// <summary>
    /// A target ID is this plus the rival's place: place 7 is 1,000,000,007. Start rebuilds the ID
    /// to make sure that the client means the current rival.
    /// </summary>
    private const ulong FirstRival = 1_000_000_000;

    /// <summary>Rivals stand at most so many places above or below the player.</summary>
    private const int Reach = 4;

    /// <summary>How much stronger the rival is who stands one place further up.</summary>
    private const double StrengthOfPlace = 0.01;

    /// <summary>What part of a fight's reward consoles the loser.</summary>
    private const int Consolation = 3;

    /// <summary>Who leaves the game in the middle of a fight has used his ticket.</summary>
    public void Begin(Role role) => role.Get<ArenaRun>().Code = 0;

    public void Fill(Role role, RoleLoginAck answer)
    {
        var run = role.Get<ArenaRun>();
        (answer.arenagrade, answer.arenarank) = ((uint)run.BestGrade, (uint)run.BestRank);
    }

    /// <summary>The letters of a week that is over also reach whoever doesn't come to the arena.</summary>
    public void Visit(Role role)
    {
        // The week itself waits for the next visit to the arena, which tells how it ended.
        var run = role.Get<ArenaRun>();
        // The returned week is dropped on purpose. EndWeek marks the old one as paid, so when
        // Today closes it later, no second letter goes out. Monday is 0 before the first visit.
        if (run.Week is { IsPaid: false, Monday: not 0 } && run.Week.Monday < clock.Monday)
            EndWeek(role, run, run.Week);
    }

    public bool Keeps(TypeObjectConfig item) => item.kind == (int)EItemType.EIT_ARENA_TIME;

    public void Keep(Role role, TypeObjectConfig item, double count) => Today(role).Tickets.Held += (int)count;

    [Request(MessageID.MSG_ARENA_OPENUI_REQ)]
    public Msg_ArenaOpenAck Open(Role role, Msg_Request request)
    {
        var run = Today(role);
        // An empty Rival means that one must be drawn; Today empties it when the day or week
        // changes.
        if (run.Rival.Count == 0)
            FindRival(role, run);
        // RivalPlace numbers only the others, so ranktarget makes room for the player: at rank 5,
        // place 4 stays 4 but place 5 is shown as 6.
        var (week, level, rank) = (run.Week, LevelOf(run.Week.Grade), RankOf(run.Week));
        return new Msg_ArenaOpenAck
        {
            times = (uint)run.Tickets.Held, buy = (uint)run.Tickets.Bought, timestamp = (ulong)run.Tickets.RefillingSince * 1000,
            recovertimes = (uint)run.Tickets.Refills, grade = (uint)week.Grade, rank = (uint)rank, score = (uint)week.Score,
            total = (uint)week.Fights, win = (uint)week.Victories, lastgrade = (uint)week.LastGrade, lastrank = (uint)week.LastRank,
            lastnum = week.LastRank == 0 ? 0 : (uint)LevelOf(week.LastGrade).people, num = OnlyGroup, soul = SoulsIn(TeamOf(role).Select(unit => unit.soullv)),
            gradenums = [.. tables.Rows<ArenaLevelConfig>().Select(row => (uint)row.people)],
            ranktarget = (uint)(run.RivalPlace < rank ? run.RivalPlace : run.RivalPlace + 1),
            targetid = FirstRival + (ulong)run.RivalPlace, playerdata = DescribeRival(role, run),
        };
    }

    [Request(MessageID.MSG_ARENA_CHANGE_REQ)]
    public Msg_ArenaChangeAck FindAnother(Role role, Msg_Request request)
    {
        Money.Spend(role, EItemType.EIT_MONEY_DIAMOND, tables.Parameters[GameParameter.OpponentPrice]);
        FindRival(role, Today(role));
        return new Msg_ArenaChangeAck();
    }

    [Request(MessageID.MSG_ARENA_BUY_REQ)]
    public Msg_ArenaBuyAck BuyTicket(Role role, Msg_Request request)
    {
        var tickets = Today(role).Tickets;
        Refusal.Unless(tickets.Bought < vip.Value(role, VipProperty.ArenaTicketsToBuy), MessageRetCode.MRC_SHOP_BUY_LIMIT);
        // The price is that of the next purchase: after 2 bought tickets, the row with times 3.
        // First throws without such a row, so the table must reach as far as the VIP limit.
        var price = tables.Rows<TimesPriceConfig>().First(row => row.ID == RisingPrice.ArenaTicket && row.times == tickets.Bought + 1);
        Money.Spend(role, (EItemType)price.object_id, price.object_num);
        tickets.Buy();
        return new Msg_ArenaBuyAck();
    }

    /// <summary>Takes a ticket. Whoever never heard that the fight began asks again and pays nothing.</summary>
    [Request(MessageID.MSG_ARENA_START_REQ)]
    public Msg_ArenaStartAck Start(Role role, Msg_ArenaStartReq request)
    {
        var run = Today(role);
        Refusal.Unless(run.Rival.Count > 0 && request.targetid == FirstRival + (ulong)run.RivalPlace, MessageRetCode.MRC_INVALID_TARGET_ID);
        // A code other than 0 stands for a ticket that is taken but whose fight isn't reported
        // yet. It is handed out again until End or Begin clears it.
        if (run.Code == 0)
        {
            Refusal.Unless(run.Tickets.TryTake(clock.Seconds), MessageRetCode.MRC_NOT_ENOUGH_TIMES);
            run.Code = Seal.NewCode(random);
        }
        return new Msg_ArenaStartAck { randcode = run.Code };
    }

    /// <summary>Counts a fight once, however often its report arrives.</summary>
    [Request(MessageID.MSG_ARENA_END_REQ)]
    public Msg_ArenaEndAck End(Role role, Msg_ArenaEndReq report)
    {
        var run = Today(role);
        // Taken before Fits gets the field by reference, because the same text is the key under
        // which the answer is kept.
        string seal = report.md5;
        // A repeated report must be caught before the seal is checked, since the first one has
        // already cleared the code.
        if (run.Reported.Find(seal) is { } known)
            return known;
        Refusal.Unless(Seal.Fits(report, ref report.md5, run.Code), MessageRetCode.MRC_BATTLE_INVALID_ID);
        run.Code = 0;

        bool wins = report.bwin != 0;
        var (week, level) = (run.Week, LevelOf(run.Week.Grade));
        int change = ArenaGroup.Change(wins, run.RivalPlace < RankOf(week), (int)Math.Min(report.second, int.MaxValue), tables.Rows<ArenaScoreConfig>());
        // The score can't fall below 0: with 5 points, a loss of 8 becomes a loss of 5, in the
        // record and the answer too.
        change = Math.Max(change, -week.Score);
        // Described now, because FindRival below replaces both the place and the team.
        var rival = DescribeRival(role, run);
        // The record keeps the score from before the fight, with the change beside it.
        run.Records.Add(new ArenaRecord
        {
            win = wins ? 1u : 0u, score = (uint)week.Score, add = change, timestamp = (ulong)clock.Seconds, name = rival.name, soul = rival.soul,
        });
        // New records go to the end, so the oldest are cut: the 21st pushes out the first.
        run.Records.RemoveRange(0, Math.Max(0, run.Records.Count - KeptRecords));
        week.Score += change;
        week.Fights++;
        week.Victories += wins ? 1 : 0;
        run.Challenge = ArenaRivals.Adapt(ChallengeOf(run), wins);
        // Comes after the score and the challenge have changed, as both decide who is drawn.
        FindRival(role, run);
        tasks.Note(role, new Deed(TaskCondition.FightInArena));

        // Integer division rounds the loser's share down: 10 gives 3, and 2 gives nothing. The
        // answer below names two rewards, so a level must list at least two.
        int[] pay = [.. level.fight_object_amounts.Select(amount => wins ? amount : amount / Consolation)];
        for (int i = 0; i < pay.Length; i++)
            rewards.Give(role, level.fight_object_ids[i], pay[i]);
        return run.Reported.Keep(seal, new Msg_ArenaEndAck
        {
            score = change, object1 = (uint)level.fight_object_ids[0], num1 = (uint)pay[0], object2 = (uint)level.fight_object_ids[1], num2 = (uint)pay[1],
        });
    }

    [Request(MessageID.MSG_ARENA_RANKLIST_REQ)]
    public Msg_ArenaRankListAck List(Role role, Msg_Request request)
    {
        var week = Today(role).Week;
        // The player is one of the level's people, so 50 people need only rivals 1 to 49. The sort
        // is stable, which keeps the prepended player ahead of equal scores.
        var level = LevelOf(week.Grade);
        // Of equal ones the player is the first.
        var group = Enumerable.Range(1, level.people - 1).Select(place =>
        {
            var (rival, score) = (RivalAt(role, week, place), ArenaGroup.ScoreOf(place, DayOf(week), level));
            var (fights, victories) = ArenaGroup.RecordOf(place, score);
            return new AreanRankData { name = rival.Name, gang = rival.Guild, score = (uint)score, total = (uint)fights, win = (uint)victories };
        }).Prepend(new AreanRankData
        {
            name = role.Name, gang = guilds.NameFor(role), score = (uint)week.Score, total = (uint)week.Fights, win = (uint)week.Victories,
        }).OrderByDescending(rival => rival.score).ToList();
        for (int i = 0; i < group.Count; i++)
            group[i].rank = (uint)i + 1;
        return new Msg_ArenaRankListAck { grade = (uint)week.Grade, num = OnlyGroup, lists = group };
    }

    [Request(MessageID.MSG_ARENA_RECORD_REQ)]
    public Msg_ArenaRecordAck ListRecords(Role role, Msg_Request request)
    {
        var records = role.Get<ArenaRun>().Records;
        return new Msg_ArenaRecordAck { count = (uint)records.Count, records = records };
    }

    /// <summary>The role's place through all divisions; 0 before its first visit.</summary>
    public int PlaceOfAll(Role role)
    {
        // Checked before Today is called, because Today may replace the week.
        if (role.Get<ArenaRun>().Week.Monday == 0)
            return 0;
        var week = Today(role).Week;
        return ArenaGroup.PlaceOfAll(week.Grade, RankOf(week), tables.Rows<ArenaLevelConfig>());
    }

    /// <summary>What it cost to raise devils to these soul levels.</summary>
    private double SoulsIn(IEnumerable<int> levels) => levels.Sum(level => GrowthFormulas.Cost(0, level, GrowthFormulas.Soul, tables.Parameters));

    /// <summary>
    /// First throws for an unknown grade, so each grade in use needs a row.
    /// </summary>
    private ArenaLevelConfig LevelOf(int grade) => tables.Rows<ArenaLevelConfig>().First(row => row.level == grade);

    /// <summary>
    /// Monday is day 0 and Sunday day 6. The rivals' scores are reckoned for this day.
    /// </summary>
    private int DayOf(ArenaWeek week) => clock.Today - week.Monday;

    private int RankOf(ArenaWeek week) => ArenaGroup.RankOf(week.Score, DayOf(week), LevelOf(week.Grade));

    /// <summary>
    /// A stored 0 means that no fight has adapted the challenge yet.
    /// </summary>
    private static double ChallengeOf(ArenaRun run) => run.Challenge == 0 ? ArenaRivals.FirstChallenge : run.Challenge;

    private HeroItem[] TeamOf(Role role) => [.. role.Get<Roster>().Units.Where(unit => unit.pos != 0 && units.IsDevil(unit)).OrderBy(unit => unit.pos)];

    /// <summary>People of all sorts: neighbours in the world's ranking share their guilds.</summary>
    private Rival RivalAt(Role role, ArenaWeek week, int place) => robots.At(place * Distance, role.ServerId + week.Grade, week.Monday, role.Get<Profile>().Language);

    private AreanPlayerData DescribeRival(Role role, ArenaRun run)
    {
        // Only the place and team are stored; score and record follow from the place and the day.
        int score = ArenaGroup.ScoreOf(run.RivalPlace, DayOf(run.Week), LevelOf(run.Week.Grade));
        var (fights, victories) = ArenaGroup.RecordOf(run.RivalPlace, score);
        return new AreanPlayerData
        {
            name = RivalAt(role, run.Week, run.RivalPlace).Name, score = (uint)score, total = (uint)fights, win = (uint)victories,
            heroes = run.Rival, soul = SoulsIn(run.Rival.Select(hero => (int)hero.soullv)),
        };
    }

    /// <summary>Somebody else who stands near the player. Whoever stands higher is a little stronger.</summary>
    private void FindRival(Role role, ArenaRun run)
    {
        int rank = RankOf(run.Week), people = LevelOf(run.Week.Grade).people - 1;
        // Keeps a window of nine places inside the group. With 50 people, rank 20 gives places 16
        // to 24, rank 2 gives 1 to 9 and rank 50 gives 41 to 49. Clamp throws if the upper bound
        // is below 1, so a level needs at least 10 people.
        int first = Math.Clamp(rank - Reach, 1, people - (2 * Reach));
        // Leaving out the present rival's place makes sure that a paid change brings another one.
        int[] places = [.. Enumerable.Range(first, (2 * Reach) + 1).Where(place => place != run.RivalPlace)];
        run.RivalPlace = places[random.Next(places.Length)];
        // From rank 20, the rival at place 16 is matched at 1.04 times the challenge and the one
        // at place 24 at 0.96.
        run.Rival = ArenaRivals.Match(
            TeamOf(role), ChallengeOf(run) * (1 + ((rank - run.RivalPlace) * StrengthOfPlace)), tables.Rows<CharacterConfig>(), random);
    }

    private ArenaRun Today(Role role)
    {
        var run = role.Get<ArenaRun>();
        // Read before Refill, so that the comparison below can notice a new day.
        int day = run.Tickets.Day;
        run.Tickets.Refill(clock.GetLocalNow(), () => vip.Value(role, VipProperty.ArenaTickets), [.. tables.Rows<TimeCDConfig>().Where(row => row.ID == WaitingTime.ArenaTicket)]);
        bool isNewWeek = Period.Change(ref run.Week, ref run.Before, clock.Monday, ended => EndWeek(role, run, ended));
        // Overnight the others have moved on. Who is in the middle of a fight finishes it.
        if (isNewWeek || (run.Tickets.Day != day && run.Code == 0))
            run.Rival = [];
        return run;
    }

    /// <summary>Pays a week and returns the next one.</summary>
    private ArenaWeek EndWeek(Role role, ArenaRun run, ArenaWeek week)
    {
        // A week without fights, or one that lies ahead of the clock, earns no letter and no
        // promotion. LastRank stays 0, which Open takes as no result.
        if (week.Fights == 0 || week.Monday > clock.Monday)
            return new ArenaWeek { Grade = week.Grade, LastGrade = week.Grade };
        var level = LevelOf(week.Grade);
        // Ranked as on the last day of the week, however late the role returns, because the
        // rivals' scores depend on the day.
        int rank = ArenaGroup.RankOf(week.Score, GameTime.DaysOfWeek - 1, level);
        // A higher grade beats any rank; within one grade the smaller rank is better.
        if (week.Grade > run.BestGrade || (week.Grade == run.BestGrade && rank < run.BestRank))
            (run.BestGrade, run.BestRank) = (week.Grade, rank);
        // With a promotion of 10, rank 10 moves up and rank 11 stays. Nobody moves down.
        bool isPromoted = rank <= level.promotion && week.Grade < HighestGrade;
        var next = new ArenaWeek { Grade = week.Grade + (isPromoted ? 1 : 0), LastGrade = week.Grade, LastRank = rank };
        // Visit may have paid already, but Today still needs the next week with its grade and last
        // rank.
        if (week.IsPaid)
            return next;
        week.IsPaid = true;
        mail.Send(role, WeekLetter, RankingRewards.For(tables, week.Grade, rank, level.people).Select(AsItem), week.Grade, rank);
        // Reward slots with item 0 are empty and are left out.
        if (isPromoted)
            mail.Send(role, PromotionLetter, level.promotion_object_ids.Zip(level.promotion_object_amounts).Where(item => item.First != 0).Select(AsItem), next.Grade);
        return next;
    }

    private static ItemData AsItem((int Item, int Count) item) => new() { ItemID = item.Item, ItemNum = item.Count };
}
