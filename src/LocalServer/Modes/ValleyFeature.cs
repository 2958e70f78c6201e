/*
 * Lets a role spend keys on fights against a row of bosses, pays magina for them and ranks the
 * damage of each day. Start takes a key and draws a code; Finish checks the sealed report, moves
 * the boss on, adds the damage and pays. Rank sets that damage against the robots and the roles of
 * the same server, and TakeReward pays the place of the day before. The handlers reach their
 * ValleyRun through Today, which refills the keys and, when the day has changed, carries the old
 * damage over or mails what wasn't fetched.
 */
namespace LocalServer.Modes;

/// <summary>A role's fights in the valley.</summary>
public sealed class ValleyRun : IRoleState
{
    public static string Name => "valley";

    public RefillingStock Keys = new();

    /// <summary>The boss that stands there now; 0 before the first fight.</summary>
    public int Level;
    /// <summary>
    /// What the last fight left of that boss; the next fight goes on from there.
    /// </summary>
    public double Health;
    public double Best;

    /// <summary>The day that ended when the present one began; see <see cref="Period"/>.</summary>
    public ValleyDay? Before;

    /// <summary>
    /// A field, because Period.Change takes it by reference and puts another object in its place.
    /// The properties below read through it and so follow the change.
    /// </summary>
    internal ValleyDay Present = new();

    // Stored one by one, as they were before there were two days: worlds from then stay readable.
    public int Day { get => Present.Day; set => Present.Day = value; }
    public double DamageToday { get => Present.Damage; set => Present.Damage = value; }
    public double DamageYesterday { get => Present.DamageYesterday; set => Present.DamageYesterday = value; }
    public bool IsRewarded { get => Present.IsRewarded; set => Present.IsRewarded = value; }

    /// <summary>
    /// Anything but 0 means that a key is paid and the fight not yet reported.
    /// </summary>
    public uint Code;
    public ReportedFight<Msg_MagickaFinishAck> Reported = new();

    /// <summary>When the last video for magina was watched.</summary>
    public long LastMaginaVideo;
}

/// <summary>A day of the ranking, which ends before midnight: later damage counts for the next one.</summary>
public sealed class ValleyDay : IPeriod
{
    public int Day;
    public double Damage;

    /// <summary>That of the day before, and whether it is rewarded.</summary>
    public double DamageYesterday;
    public bool IsRewarded;

    int IPeriod.FirstDay { get => Day; set => Day = value; }
}

/// <summary>Lets a role strike at the valley for a while, and ranks the damage of the day.</summary>
public sealed class ValleyFeature(
    GameTables tables, RoleDirectory roles, Robots robots, Guilds guilds, Rewards rewards, MailFeature mail, Tasks tasks, TimeProvider clock, Random random) : IFeature, IItemKeeper
{
    /// <summary>
    /// Also how many robots are described for the list. The best have the lowest places, so no
    /// robot beyond this one could be among those shown.
    /// </summary>
    private const int ShownPlaces = 50;
    private const int RankingLetter = 3;

    /// <summary>How many fights a robot's damage of a day is made of.</summary>
    private const int FightsOfRobot = 4;
    private const uint Waiting = 2;
    private const uint Taken = 1;

    public bool Keeps(TypeObjectConfig item) => item.kind == (int)EItemType.EIT_MAGIC_TIME;

    public void Keep(Role role, TypeObjectConfig item, double count) => Today(role).Keys.Held += (int)count;

    [Request(MessageID.MSG_MAGICKA_DATA_REQ)]
    public Msg_MagickaDataAck Show(Role role, Msg_MagickaDataReq request)
    {
        var run = Today(role);
        // A fight that was begun and never reported can be begun again: its key isn't gone.
        int keys = run.Keys.Held + (run.Code == 0 ? 0 : 1);
        // Timestamp and current are in milliseconds, hence the factor of 1000; the times of the
        // videos go out in seconds.
        return new Msg_MagickaDataAck
        {
            level = (uint)run.Level, hp = run.Health, mostdmg = run.Best, totaldmg = run.DamageToday, times = (ulong)keys,
            timestamp = (ulong)run.Keys.RefillingSince * 1000, current = (ulong)clock.GetUtcNow().ToUnixTimeMilliseconds(),
            buytimes = (ulong)run.Keys.Bought, recovertimes = (ulong)run.Keys.Refills, magickastatus = StatusOf(run),
            ads =
            [
                new Msg_MagickaAds { type = MagicVallyModel.KeyVideo, adtimes = (uint)run.Keys.Videos, adlasttime = (ulong)run.Keys.LastVideo },
                new Msg_MagickaAds { type = MagicVallyModel.MaginaVideo, adlasttime = (ulong)run.LastMaginaVideo },
            ],
        };
    }

    /// <summary>Takes a key. Whoever never heard that the fight began, or never saw its end, asks again and pays nothing.</summary>
    [Request(MessageID.MSG_MAGICKA_START_REQ)]
    public Msg_MagickaStartAck Start(Role role, Msg_MagickaStartReq request)
    {
        var run = Today(role);
        if (run.Code == 0)
        {
            // Comes before the code is drawn, so a role without keys is refused with no fight left
            // open.
            Refusal.Unless(run.Keys.TryTake(clock.Seconds), MessageRetCode.MRC_NOT_ENOUGH_TIMES);
            run.Code = Seal.NewCode(random);
        }
        return new Msg_MagickaStartAck { randcode = run.Code };
    }

    /// <summary>Pays a fight, and remembers which boss stands there now. A report that comes again gets the same answer.</summary>
    [Request(MessageID.MSG_MAGICKA_FINISH_REQ)]
    public Msg_MagickaFinishAck Finish(Role role, Msg_MagickaFinishReq report)
    {
        var run = Today(role);
        string seal = report.md5;
        if (run.Reported.Find(seal) is { } answer)
            return answer;
        // NaN fails the comparison with 0. Let through, it would pass Math.Min and turn
        // DamageToday into NaN, and every later sum with it.
        Refusal.Unless(Seal.Fits(report, ref report.md5, run.Code) && report.damage >= 0 && double.IsFinite(report.damage), MessageRetCode.MRC_BATTLE_MAGICKAERROR);
        run.Code = 0;

        // Boss n stands in row n - 1. The count also limits the reported level before it is cast
        // to int, where a huge one would turn negative.
        var bosses = tables.Rows<MagicDataConfig>();
        if (run.Level == 0)
            (run.Level, run.Health) = (1, bosses[0].bossHp);
        // Pay needs the level from before the fight: going from 3 to 5 pays bosses 3 and 4, as 5
        // still stands.
        int before = run.Level;
        // Limits both the damage that counts and how far Follow believes the report. Stages below
        // 50 count as 50, which gives about 3.28 million. More than that is cut down, not refused.
        double most = ValleyRules.MostDamage(role.Get<Profile>().BestStage);
        double damage = Math.Min(report.damage, most);
        (run.Level, run.Health) = ValleyRules.Follow((run.Level, run.Health), ((int)Math.Min(report.level, (uint)bosses.Count), report.hp), most, bosses);
        run.Best = Math.Max(run.Best, damage);
        run.DamageToday += damage;

        double magina = Math.Floor(ValleyRules.Pay(before, run.Level, damage, bosses, tables.Rows<MagicDamageConfig>()));
        // The bonus is reckoned from the rounded amount and rounded down again. Only this sum is
        // earned; the answer names both.
        double withBonus = Math.Floor(magina * (1 + (LevelOf(role).ratio / 10_000)));
        Money.Earn(role, EItemType.EIT_MONEY_MAGICKA, withBonus);
        tasks.Note(role, new Deed(TaskCondition.FightInValley));
        return run.Reported.Keep(seal, new Msg_MagickaFinishAck { reward = (ulong)magina, reward2 = (ulong)withBonus });
    }

    [Request(MessageID.MSG_MAGICKA_BUY_REQ)]
    public Msg_MagickaBuyAck BuyKey(Role role, Msg_MagickaBuyReq request)
    {
        var keys = Today(role).Keys;
        double price = tables.Find<PieceAmountConfig>(keys.Bought + 1)?.magicka_diamond ?? ModeRules.NotForSale;
        Refusal.Unless(price != ModeRules.NotForSale, MessageRetCode.MRC_SHOP_BUY_LIMIT);
        Refusal.Unless(role.Get<Wallet>().Has(EItemType.EIT_MONEY_DIAMOND) >= price, MessageRetCode.MRC_NOT_ENOUGH_MONEY);
        Money.Spend(role, EItemType.EIT_MONEY_DIAMOND, price);
        keys.Buy();
        return new Msg_MagickaBuyAck { times = (uint)keys.Held };
    }

    /// <summary>One kind of video brings a key, the other one magina.</summary>
    [Request(MessageID.MSG_MAGICKA_ADS_REQ)]
    public Msg_MagickaAdsAck ThankForVideo(Role role, Msg_MagickaAdsReq request)
    {
        var run = Today(role);
        long now = clock.Seconds;
        // Any other type counts as a video for magina.
        bool isForKey = request.type == MagicVallyModel.KeyVideo;
        Refusal.Unless(isForKey ? now - run.Keys.LastVideo >= ModeRules.ValleyKeyVideoPause : now - run.LastMaginaVideo >= ModeRules.ValleyMaginaVideoPause,
            MessageRetCode.MRC_MAGICKA_ADV_CD);
        tasks.Note(role, new Deed(TaskCondition.WatchVideo));
        if (isForKey)
        {
            // Where the castles pass their capacity, this passes int.MaxValue, so a full stock
            // doesn't hold the key back.
            run.Keys.ThankForVideo(1, int.MaxValue, now);
            return new Msg_MagickaAdsAck();
        }
        run.LastMaginaVideo = now;
        return new Msg_MagickaAdsAck { rewards = [rewards.Give(role, (int)EItemType.EIT_MONEY_MAGICKA, LevelOf(role).magicka)] };
    }

    [Request(MessageID.MSG_MAGICKA_RANK_REQ)]
    public Msg_MagcikaRankAck Rank(Role role, Msg_MagcikaRankReq request)
    {
        var run = Today(role);
        int language = role.Get<Profile>().Language;
        var people = PeopleOf(role);
        // Today(other) begins the new day for the others too, so that yesterday's damage isn't
        // listed as today's; it may send their letters as well. The sort is stable and roles come
        // before robots, so a role stands first when both have the same damage.
        var shown = people.Where(other => Today(other).DamageToday > 0).Select(other => Describe(other, language))
            .Concat(Enumerable.Range(1, ShownPlaces).Select(place => DescribeRobot(place, role.ServerId, run.Day, language)))
            .OrderByDescending(rival => rival.totaldamage).Take(ShownPlaces).ToList();
        for (int i = 0; i < shown.Count; i++)
            shown[i].rank = (uint)i + 1;
        // Counts whoever has more, plus 1: with two robots and one role ahead the place is 4, and
        // equals share a place. It is 0 without damage, and then nothing is added below.
        int own = PlaceOf(run.DamageToday, run.Day, people, static other => other.DamageToday);
        // Whoever isn't among the first stands below them.
        if (own > ShownPlaces)
        {
            shown.Add(Describe(role, language));
            shown[^1].rank = (uint)own;
        }
        uint total = (uint)(Robots.Count + people.Count);
        return new Msg_MagcikaRankAck { lists = shown, total = total, total2 = total, status = StatusOf(run), myrank = (uint)own, myrank2 = (uint)YesterdaysPlaceOf(run, people) };
    }

    [Request(MessageID.MSG_MAGICKA_GETREWARD_REQ)]
    public Msg_MagcikaGetRewardAck TakeReward(Role role, Msg_MagcikaGetRewardReq request)
    {
        var run = Today(role);
        Refusal.Unless(run.DamageYesterday > 0, MessageRetCode.MRC_MAGICKA_RANK_COND);
        Refusal.Unless(!run.IsRewarded, MessageRetCode.MRC_MAGICKA_RANK_GETED);
        // Set before anything is given, so that asking again is refused.
        run.IsRewarded = true;
        var people = PeopleOf(role);
        var items = RankingRewards.For(tables, RankingKind.Valley, YesterdaysPlaceOf(run, people), Robots.Count + people.Count);
        return new Msg_MagcikaGetRewardAck { items = [.. items.Select(item => rewards.Give(role, item.Item, item.Count))] };
    }

    private static uint StatusOf(ValleyRun run) => run.DamageYesterday <= 0 ? 0 : run.IsRewarded ? Taken : Waiting;

    private List<Role> PeopleOf(Role role) => [.. roles.OfServer(role.ServerId)];

    /// <summary>
    /// The robots are asked for the day before as well, since their damage depends on the day.
    /// </summary>
    private int YesterdaysPlaceOf(ValleyRun run, List<Role> people) =>
        PlaceOf(run.DamageYesterday, run.Day - 1, people, static other => other.DamageYesterday);

    /// <summary>0 for whoever did nothing.</summary>
    private int PlaceOf(double damage, int day, List<Role> people, Func<ValleyRun, double> damageOf) => damage <= 0 ? 0
        : Robots.CountAhead(place => DamageOfRobot(place, day), damage) + people.Count(other => damageOf(Today(other)) > damage) + 1;

    /// <summary>Somewhere between the first mark and the last one, the best robots at the top.</summary>
    private double DamageOfRobot(int place, int day)
    {
        var marks = tables.Rows<MagicDamageConfig>();
        // Place 1 has a share of 1 and reaches the last mark. Halfway down the share is 0.125:
        // between marks of 100 and 10,000 that makes about 178, before the day's progress is
        // multiplied in.
        double share = Math.Pow(1 - ((place - 1) / (double)Robots.Count), 3);
        return marks[0].damgeAmount * Math.Pow((double)marks[^1].damgeAmount / marks[0].damgeAmount, share) * Robots.ProgressAt(day);
    }

    private MagickaRankInfo DescribeRobot(int place, int server, int day, int language)
    {
        var robot = robots.At(place, server, day, language);
        // The same reckoning as in PlaceOf, so the list and a role's own place agree.
        double damage = DamageOfRobot(place, day);
        return new MagickaRankInfo
        {
            name = robot.Name, gang = guilds.NameOfGuildOf(Neighbours.At(place), server, language), totaldamage = (ulong)damage, mostdamage = (ulong)(damage / FightsOfRobot), level = (uint)robot.Level, headid = robot.Head,
        };
    }

    private MagickaRankInfo Describe(Role role, int language)
    {
        var (profile, run) = (role.Get<Profile>(), Today(role));
        return new MagickaRankInfo
        {
            name = role.Name, gang = guilds.NameOfGuildOf(role.Id, role.ServerId, language),
            totaldamage = (ulong)run.DamageToday, mostdamage = (ulong)run.Best, level = (uint)profile.Level, headid = profile.Head,
        };
    }

    private PlayerLevelAwardConfig LevelOf(Role role)
    {
        // RowOf counts rows from 1, the list from 0.
        var levels = tables.Rows<PlayerLevelAwardConfig>();
        return levels[PlayerLevelAwardConfig.RowOf(role.Get<Profile>().Level, levels.Count) - 1];
    }

    private ValleyRun Today(Role role)
    {
        var run = role.Get<ValleyRun>();
        var now = clock.GetLocalNow();
        run.Keys.Refill(now, () => tables.Parameters[GameParameter.ValleyKeys] + run.Keys.Bought, [.. tables.Rows<TimeCDConfig>().Where(row => row.ID == WaitingTime.ValleyKey)]);
        // If the clock was ahead and is put back, the time would lie in the future and the pause
        // would last too long.
        run.LastMaginaVideo = Math.Min(run.LastMaginaVideo, clock.Seconds);
        // Shifts the clock so that the date changes at Reckoning: were that 23:00, an hour would
        // be added, and 23:30 on Monday would count as Tuesday.
        int day = DateOnly.FromDateTime(now.DateTime + (TimeSpan.FromDays(1) - MagicVallyModel.Reckoning)).DayNumber;
        // Held on to, because Change replaces run.Present and what ended must still be settled.
        var ended = run.Present;
        if (!Period.Change(ref run.Present, ref run.Before, day, static _ => new ValleyDay()))
            return run;
        // If day 10 ended and it is day 11, its damage can still be fetched with TakeReward. On
        // day 13 it is too late, and it goes by mail. If the clock went back, neither happens.
        if (ended.Day == day - 1)
            run.DamageYesterday = ended.Damage;
        else if (ended.Day < day)
            SendReward(role, ref ended.Damage, ended.Day);
        // The day before the ended one can't be fetched any more either. Without damage its place
        // is 0, and no letter is sent.
        if (ended.Day < day && !ended.IsRewarded)
            SendReward(role, ref ended.DamageYesterday, ended.Day - 1);
        return run;
    }

    /// <summary>Whoever didn't fetch a day's reward in time finds it in his mail. What is paid is forgotten, should the clock have been wrong.</summary>
    private void SendReward(Role role, ref double damage, int day)
    {
        // Ranks against the robots alone. With no other roles passed, PlaceOf doesn't call Today
        // for them, which could send letters in turn. The damage is passed by reference, so
        // clearing it reaches the day kept in Before.
        int place = PlaceOf(damage, day, [], static _ => 0);
        damage = 0;
        if (place != 0)
            mail.Send(role, RankingLetter, RankingRewards.For(tables, RankingKind.Valley, place, Robots.Count + 1)
                .Select(static item => new ItemData { ItemID = item.Item, ItemNum = item.Count }), place);
    }
}
