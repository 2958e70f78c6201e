
namespace LocalServer.Modes;

/// <summary>A role's fights in the valley.</summary>
public sealed class ValleyRun : IRoleState
{
    public static string Name => "valley";

    public RefillingStock Keys = new();

    /// <summary>The boss that stands there now; 0 before the first fight.</summary>
    public int Level;
    public double Health;
    public double Best;

    public int Day;
    public double DamageToday;
    public double DamageYesterday;
    public bool IsRewarded;
    public uint Code;

    /// <summary>When the last video for magina was watched.</summary>
    public long LastMaginaVideo;
}

/// <summary>Lets a role strike at the valley for a while, and ranks the damage of the day.</summary>
public sealed class ValleyFeature(
    GameTables tables, RoleDirectory roles, Robots robots, Guilds guilds, Rewards rewards, Tasks tasks, TimeProvider clock, Random random) : IFeature, IItemKeeper
{
    private const int RefillTimes = 9;
    private const int NoMore = 911;
    private const int KeyVideo = 1;
    private const int SecondsBetweenKeyVideos = 1800;
    private const int SecondsBetweenMaginaVideos = 3600;
    private const int RewardTable = 10;
    private const int ShownPlaces = 50;
    private const uint Waiting = 2;
    private const uint Taken = 1;

    public bool Keeps(TypeObjectConfig item) => item.kind == (int)EItemType.EIT_MAGIC_TIME;

    public void Keep(Role role, TypeObjectConfig item, double count) => Today(role).Keys.Held += (int)count;

    [Request(MessageID.MSG_MAGICKA_DATA_REQ)]
    public Msg_MagickaDataAck Show(Role role, Msg_MagickaDataReq request)
    {
        var run = Today(role);
        return new Msg_MagickaDataAck
        {
            level = (uint)run.Level, hp = run.Health, mostdmg = run.Best, totaldmg = run.DamageToday, times = (ulong)run.Keys.Held,
            timestamp = (ulong)run.Keys.RefillingSince * 1000, current = (ulong)clock.GetUtcNow().ToUnixTimeMilliseconds(),
            buytimes = (ulong)run.Keys.Bought, recovertimes = (ulong)run.Keys.Refills, magickastatus = StatusOf(run),
            ads =
            [
                new Msg_MagickaAds { type = KeyVideo, adtimes = (uint)run.Keys.Videos, adlasttime = (ulong)run.Keys.LastVideo },
                new Msg_MagickaAds { type = KeyVideo + 1, adlasttime = (ulong)run.LastMaginaVideo },
            ],
        };
    }

    [Request(MessageID.MSG_MAGICKA_START_REQ)]
    public Msg_MagickaStartAck Start(Role role, Msg_MagickaStartReq request)
    {
        var run = Today(role);
        Refusal.Unless(run.Keys.TryTake(clock.Seconds), MessageRetCode.MRC_NOT_ENOUGH_TIMES);
        run.Code = Seal.NewCode(random);
        return new Msg_MagickaStartAck { randcode = run.Code };
    }

    /// <summary>The damage is believed; where it leads is reckoned here.</summary>
    [Request(MessageID.MSG_MAGICKA_FINISH_REQ)]
    public Msg_MagickaFinishAck Finish(Role role, Msg_MagickaFinishReq report)
    {
        var run = Today(role);
        Refusal.Unless(Seal.Fits(report, ref report.md5, run.Code) && report.damage >= 0 && double.IsFinite(report.damage), MessageRetCode.MRC_BATTLE_MAGICKAERROR);
        run.Code = 0;

        var bosses = tables.Rows<MagicDataConfig>();
        if (run.Level == 0)
            (run.Level, run.Health) = (1, bosses[0].bossHp);
        int before = run.Level;
        (run.Level, run.Health) = ValleyRules.Strike(run.Level, run.Health, report.damage, bosses);
        run.Best = Math.Max(run.Best, report.damage);
        run.DamageToday += report.damage;

        double magina = ValleyRules.Pay(before, run.Level, report.damage, bosses, tables.Rows<MagicDamageConfig>());
        Money.Earn(role, EItemType.EIT_MONEY_MAGICKA, magina);
        tasks.Note(role, new Deed(TaskCondition.FightInValley));
        return new Msg_MagickaFinishAck { reward = (ulong)magina, reward2 = (ulong)magina };
    }

    [Request(MessageID.MSG_MAGICKA_BUY_REQ)]
    public Msg_MagickaBuyAck BuyKey(Role role, Msg_MagickaBuyReq request)
    {
        var keys = Today(role).Keys;
        double price = tables.Find<PieceAmountConfig>(keys.Bought + 1)?.magicka_diamond ?? NoMore;
        Refusal.Unless(price != NoMore, MessageRetCode.MRC_SHOP_BUY_LIMIT);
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
        bool isForKey = request.type == KeyVideo;
        Refusal.Unless(isForKey ? now - run.Keys.LastVideo >= SecondsBetweenKeyVideos : now - run.LastMaginaVideo >= SecondsBetweenMaginaVideos,
            MessageRetCode.MRC_MAGICKA_ADV_CD);
        tasks.Note(role, new Deed(TaskCondition.WatchVideo));
        if (isForKey)
        {
            run.Keys.ThankForVideo(1, int.MaxValue, now);
            return new Msg_MagickaAdsAck();
        }
        run.LastMaginaVideo = now;
        var levels = tables.Rows<PlayerLevelAwardConfig>();
        var level = levels[Math.Min(role.Get<Profile>().Level, levels.Count) - 1];
        return new Msg_MagickaAdsAck { rewards = [rewards.Give(role, (int)EItemType.EIT_MONEY_MAGICKA, level.magicka)] };
    }

    [Request(MessageID.MSG_MAGICKA_RANK_REQ)]
    public Msg_MagcikaRankAck Rank(Role role, Msg_MagcikaRankReq request)
    {
        var run = Today(role);
        int language = role.Get<Profile>().Language;
        var people = roles.OfServer(role.ServerId).Where(other => Today(other).DamageToday > 0).ToArray();
        var shown = people.Select(other => new MagickaRankInfo
            {
                name = other.Name, mostdamage = (ulong)Today(other).DamageToday, level = (uint)other.Get<Profile>().Level, headid = other.Get<Profile>().Head,
            })
            .Concat(Enumerable.Range(1, ShownPlaces).Select(place => DescribeRobot(place, role.ServerId, run.Day, language)))
            .OrderByDescending(rival => rival.mostdamage).Take(ShownPlaces).ToList();
        for (int i = 0; i < shown.Count; i++)
            shown[i].rank = (uint)i + 1;
        return new Msg_MagcikaRankAck
        {
            lists = shown, total = (uint)(Robots.Count + people.Length), total2 = Robots.Count, status = StatusOf(run),
            myrank = (uint)PlaceOf(run.DamageToday, run.Day, people.Count(other => Today(other).DamageToday > run.DamageToday)),
            myrank2 = (uint)PlaceOf(run.DamageYesterday, run.Day - 1, 0),
        };
    }

    [Request(MessageID.MSG_MAGICKA_GETREWARD_REQ)]
    public Msg_MagcikaGetRewardAck TakeReward(Role role, Msg_MagcikaGetRewardReq request)
    {
        var run = Today(role);
        Refusal.Unless(run.DamageYesterday > 0, MessageRetCode.MRC_MAGICKA_RANK_COND);
        Refusal.Unless(!run.IsRewarded, MessageRetCode.MRC_MAGICKA_RANK_GETED);
        run.IsRewarded = true;
        int place = PlaceOf(run.DamageYesterday, run.Day - 1, 0);
        return new Msg_MagcikaGetRewardAck { items = [.. RankingRewards.For(tables, RewardTable, place, Robots.Count).Select(item => rewards.Give(role, item.Item, item.Count))] };
    }

    private static uint StatusOf(ValleyRun run) => run.DamageYesterday <= 0 ? 0 : run.IsRewarded ? Taken : Waiting;

    private int PlaceOf(double damage, int day, int peopleAhead) =>
        damage <= 0 ? 0 : Robots.CountAhead(place => DamageOfRobot(place, day), damage) + peopleAhead + 1;

    /// <summary>Somewhere between the first mark and the last one, the best robots at the top.</summary>
    private double DamageOfRobot(int place, int day)
    {
        var marks = tables.Rows<MagicDamageConfig>();
        double share = Math.Pow(1 - ((place - 1) / (double)Robots.Count), 3);
        return marks[0].damgeAmount * Math.Pow((double)marks[^1].damgeAmount / marks[0].damgeAmount, share) * (1 + (day % 30 * 0.01));
    }

    private MagickaRankInfo DescribeRobot(int place, int server, int day, int language)
    {
        var robot = robots.At(place, server, day, language);
        return new MagickaRankInfo { name = robot.Name, gang = guilds.NameOfGuildOf(Neighbours.At(place), server, language), mostdamage = (ulong)DamageOfRobot(place, day), level = (uint)robot.Level, headid = robot.Head };
    }

    private ValleyRun Today(Role role)
    {
        var run = role.Get<ValleyRun>();
        run.Keys.Refill(clock.GetLocalNow(), tables.Parameters[GameParameter.ValleyKeys] + run.Keys.Bought, [.. tables.Rows<TimeCDConfig>().Where(row => row.ID == RefillTimes)]);
        run.LastMaginaVideo = Math.Min(run.LastMaginaVideo, clock.Seconds);
        if (run.Day != run.Keys.Day)
            (run.DamageYesterday, run.DamageToday, run.IsRewarded, run.Day) = (run.Day == run.Keys.Day - 1 ? run.DamageToday : 0, 0, false, run.Keys.Day);
        return run;
    }
}
