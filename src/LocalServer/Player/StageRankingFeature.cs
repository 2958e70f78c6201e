namespace LocalServer.Player;

/// <summary>Which day's reward a role took last, and what it had when the day began.</summary>
public sealed class StageRanking : IRoleState
{
    public static string Name => "stage-ranking";

    /// <summary>The number of the day on which it was taken.</summary>
    public int RewardedOn;

    /// <summary>The number of the last day on which it was played.</summary>
    public int Day;

    /// <summary>All souls that it had ever earned before that day.</summary>
    public double SoulsBefore;
}

/// <summary>Ranks the players of a world, real and invented, by their best stage. Each day pays the place of the day before.</summary>
public sealed class StageRankingFeature(RoleDirectory roles, Robots robots, Guilds guilds, GameTables tables, Rewards rewards, TimeProvider clock) : IFeature, IRoleRoutine
{
    private const int ShownPlaces = 50;

    /// <summary>Invented players are reborn fewer times a day.</summary>
    private const int MostRebirths = 4;

    public void Visit(Role role)
    {
        var ranking = role.Get<StageRanking>();
        if (ranking.Day != clock.Today)
            (ranking.Day, ranking.SoulsBefore) = (clock.Today, role.Get<Wallet>().EarnedOf(EItemType.EIT_MONEY_SOUL));
    }

    [Request(MessageID.MSG_STAGE_RANK_REQ)]
    public Msg_StageRankAck Show(Role role, Msg_Request request)
    {
        var people = PeopleOf(role.ServerId);
        int language = role.Get<Profile>().Language;
        var robotsShown = Enumerable.Range(1, ShownPlaces).Select(place => DescribeRobot(place, role.ServerId, language));
        var shown = people.Select(other => Describe(other, language)).Concat(robotsShown).OrderByDescending(static entry => entry.moststage).Take(ShownPlaces).ToList();
        foreach (var (index, entry) in shown.Index())
            entry.rank = (uint)index + 1;
        int own = PlaceOf(role, people, clock.Today);
        // Whoever isn't among the first stands below them.
        if (own > ShownPlaces)
        {
            shown.Add(Describe(role, language));
            shown[^1].rank = (uint)own;
        }
        return new Msg_StageRankAck
        {
            myrank = (uint)own,
            total = (uint)(Robots.Count + people.Count),
            current = (ulong)clock.Seconds,
            lists = [.. shown],
            myrank2 = (uint)PaidPlaceOf(role, people),
            total2 = (uint)(Robots.Count + people.Count),
            status = role.Get<StageRanking>().RewardedOn == clock.Today ? 1u : 0u,
        };
    }

    [Request(MessageID.MSG_STAGE_RANK_REWARD_REQ)]
    public Msg_StageRankRewardAck TakeReward(Role role, Msg_Request request)
    {
        var people = PeopleOf(role.ServerId);
        int place = PaidPlaceOf(role, people);
        Refusal.Unless(place > 0, MessageRetCode.MRC_STAGE_RANK_COND);
        var ranking = role.Get<StageRanking>();
        Refusal.Unless(ranking.RewardedOn != clock.Today, MessageRetCode.MRC_STAGE_RANK_GETED);

        ranking.RewardedOn = clock.Today;
        var items = RankingRewards.For(tables, RankingKind.Stages, place, Robots.Count + people.Count);
        return new Msg_StageRankRewardAck { items = [.. items.Select(item => rewards.Give(role, item.Item, item.Count))] };
    }

    /// <summary>A role's place among all players of its world.</summary>
    public int PlaceOf(Role role) => PlaceOf(role, PeopleOf(role.ServerId), clock.Today);

    /// <summary>An invented player's place; of equal ones he comes after the real.</summary>
    public int PlaceOfNeighbour(int place, int server)
    {
        int best = Robots.BestOf(place, clock.Today);
        return place + PeopleOf(server).Count(role => role.Get<Profile>().BestStage >= best);
    }

    private List<Role> PeopleOf(int server) => [.. roles.OfServer(server)];

    private static int PlaceOf(Role role, List<Role> people, int day)
    {
        int best = role.Get<Profile>().BestStage;
        return Robots.CountAhead(best, day) + people.Count(other => other.Get<Profile>().BestStage > best) + 1;
    }

    /// <summary>0 for whoever wasn't there yet.</summary>
    private int PaidPlaceOf(Role role, List<Role> people)
    {
        bool playedYesterday = clock.DayOf(role.Created) < clock.Today;
        return playedYesterday ? PlaceOf(role, people, clock.Today - 1) : 0;
    }

    private StageRankInfo Describe(Role role, int language)
    {
        var (profile, ranking) = (role.Get<Profile>(), role.Get<StageRanking>());
        return new StageRankInfo
        {
            name = role.Name, gang = guilds.NameOfGuildOf(role.Id, role.ServerId, language), moststage = (ulong)profile.BestStage, level = (uint)profile.Level, headid = profile.Head,
            sumsoul = ranking.Day == clock.Today ? role.Get<Wallet>().EarnedOf(EItemType.EIT_MONEY_SOUL) - ranking.SoulsBefore : 0,
        };
    }

    private StageRankInfo DescribeRobot(int place, int server, int language)
    {
        var robot = robots.At(place, server, clock.Today, language);
        int rebirths = Math.Min(Neighbours.CountRebirths(place, robot.Best, tables.Parameters), Robots.Roll(MostRebirths, place, clock.Today));
        return new StageRankInfo
        {
            name = robot.Name, gang = guilds.NameOfGuildOf(Neighbours.At(place), server, language), moststage = (ulong)robot.Best, level = (uint)robot.Level, headid = robot.Head,
            sumsoul = Neighbours.SumSouls(rebirths, robot.Best, tables.Parameters),
        };
    }
}
