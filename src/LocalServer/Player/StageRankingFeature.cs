namespace LocalServer.Player;

/// <summary>Which day's reward a role took last.</summary>
public sealed class StageRanking : IRoleState
{
    public static string Name => "stage-ranking";

    /// <summary>The number of the day on which it was taken.</summary>
    public int RewardedOn;
}

/// <summary>Ranks the players of a world, real and invented, by their best stage. Each day pays the place of the day before.</summary>
public sealed class StageRankingFeature(RoleDirectory roles, Robots robots, Guilds guilds, GameTables tables, Rewards rewards, TimeProvider clock) : IFeature
{
    private const int RewardTable = 11;
    private const int ShownPlaces = 50;

    [Request(MessageID.MSG_STAGE_RANK_REQ)]
    public Msg_StageRankAck Show(Role role, Msg_Request request)
    {
        var people = PeopleOf(role.ServerId);
        int language = role.Get<Profile>().Language;
        var robotsShown = Enumerable.Range(1, ShownPlaces).Select(place => robots.At(place, role.ServerId, clock.Today, language) with
        {
            Guild = guilds.NameOfGuildOf(Neighbours.At(place), role.ServerId, language),
        });
        var shown = people.Select(other => Describe(other, language)).Concat(robotsShown).OrderByDescending(rival => rival.Best).Take(ShownPlaces)
            .Select((rival, index) => (Rival: rival, Place: index + 1)).ToList();
        int own = PlaceOf(role, people, clock.Today);
        // Whoever isn't among the first stands below them.
        if (own > ShownPlaces)
            shown.Add((Describe(role, language), own));
        return new Msg_StageRankAck
        {
            myrank = (uint)own,
            total = (uint)(Robots.Count + people.Count),
            current = (ulong)clock.Seconds,
            lists = [.. shown.Select(static entry => new StageRankInfo
            {
                rank = (uint)entry.Place, name = entry.Rival.Name, gang = entry.Rival.Guild, moststage = (ulong)entry.Rival.Best, sumsoul = entry.Rival.Souls,
                level = (uint)entry.Rival.Level, headid = entry.Rival.Head,
            })],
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
        var items = RankingRewards.For(tables, RewardTable, place, Robots.Count + people.Count);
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

    private Rival Describe(Role role, int language)
    {
        var profile = role.Get<Profile>();
        return new Rival(role.Name, guilds.NameOfGuildOf(role.Id, role.ServerId, language), profile.BestStage, role.Get<Wallet>().EarnedOf(EItemType.EIT_MONEY_SOUL), profile.Level, profile.Head);
    }
}
