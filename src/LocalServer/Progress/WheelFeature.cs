/*
 * Keeps each role's wheel state for one day and answers the requests to see the wheel, spin it,
 * claim rewards for totals and gain turns by videos. Every one of them, and the item that adds
 * turns, goes through Today, which refills the stock and starts a fresh day before anything is
 * read or changed. Spins ties the rest together: it picks the sector rows of the next spin, says
 * which doublings are due and which totals may be claimed.
 */
namespace LocalServer.Progress;

/// <summary>A role's day at the lucky wheel.</summary>
public sealed class WheelDay : IRoleState
{
    public static string Name => "wheel";

    public RefillingStock Turns = new();
    /// <summary>
    /// The day to which Spins, Claimed and Doublings belong; Today resets the three when the
    /// stock's day differs.
    /// </summary>
    public int Day;
    public int Spins;

    /// <summary>The numbers of spins whose extra reward was taken.</summary>
    public HashSet<int> Claimed = [];

    /// <summary>After so many spins a sector pays double, until it is hit: the spins, and the sector.</summary>
    public Dictionary<int, int> Doublings = [];

    /// <summary>The doublings of a sector that are due.</summary>
    public int[] FindDoublings(int location) => [.. Doublings.Where(doubling => doubling.Value == location && doubling.Key <= Spins).Select(doubling => doubling.Key)];
}

/// <summary>Turns the lucky wheel.</summary>
public sealed class WheelFeature(
    GameTables tables, VipProperties vip, Rewards rewards, Tasks tasks, TimeProvider clock, Random random) : IFeature, IItemKeeper
{
    /// <summary>The first doubling comes after two spins, and another after every three more.</summary>
    private const int FirstDoubling = 2;
    private const int SpinsToDoubling = 3;

    public bool Keeps(TypeObjectConfig item) => item.kind == (int)EItemType.EIT_WXTZ_TIME;

    /// <summary>
    /// Nothing here holds the sum to the capacity, and the cast drops fractions: 2.9 adds 2.
    /// </summary>
    public void Keep(Role role, TypeObjectConfig item, double count) => Today(role).Turns.Held += (int)count;

    [Request(MessageID.MSG_DIAL_DATA_REQ)]
    public Msg_DialDataAck Show(Role role, Msg_Request request)
    {
        var wheel = Today(role);
        // A doubling after n spins can first be hit by spin n + 1, so those at or above the day's
        // total are left out: with 8 spins, 2 and 5 are shown but not 8.
        int spins = SpinsOfDay(role);
        return new Msg_DialDataAck
        {
            left = (uint)wheel.Turns.Held, times = (uint)wheel.Spins, recover = (uint)wheel.Turns.Refills, lasttime = (ulong)wheel.Turns.RefillingSince,
            ads = (uint)wheel.Turns.Videos, adslasttime = (ulong)wheel.Turns.LastVideo, sumtimes = [.. wheel.Claimed.Select(times => (uint)times)],
            doubledatas = [.. wheel.Doublings.Where(doubling => doubling.Key < spins).OrderBy(doubling => doubling.Key)
                .Select(doubling => new DoubleData { times = (uint)doubling.Key, location = (uint)doubling.Value })],
        };
    }

    [Request(MessageID.MSG_DIAL_TURN_REQ)]
    public Msg_DialTurnAck Spin(Role role, Msg_Request request)
    {
        var wheel = Today(role);
        // The day's limit is tested first, so that no turn is taken from the stock once it is
        // reached.
        Refusal.Unless(wheel.Spins < SpinsOfDay(role) && wheel.Turns.TryTake(clock.Seconds), MessageRetCode.MRC_NOT_ENOUGH_TIMES);
        // Each spin of the day has its own rows: after 3 spins, those with time 4 are drawn by
        // weight.
        var hit = random.Draw(tables.Rows<TurntableConfig>().Where(sector => sector.time == wheel.Spins + 1).ToArray(), sector => sector.weight);
        // This must come before Spins goes up: the doubling keyed 2 then counts from the third
        // spin, not the second.
        int[] doublings = wheel.FindDoublings(hit.location);
        foreach (int doubling in doublings)
            wheel.Doublings.Remove(doubling);
        wheel.Spins++;
        tasks.Note(role, new Deed(TaskCondition.SpinWheel));
        // The upper bound of Next is exclusive, hence the + 1. Each doubling shifts by one bit, so
        // an amount of 10 with two doublings due on the same sector becomes 40.
        int amount = random.Next(hit.number_min, hit.number_max + 1) << doublings.Length;
        return new Msg_DialTurnAck
        {
            location = (uint)hit.location, rewards = [rewards.Give(role, hit.object_id, amount)], doubletimes = [.. doublings.Select(times => (uint)times)],
        };
    }

    [Request(MessageID.MSG_DIAL_SUM_REQ)]
    public Msg_DialSumAck ClaimTotal(Role role, Msg_DialSumReq request)
    {
        var wheel = Today(role);
        var row = tables.Rows<TurntableSumConfig>().FirstOrDefault(row => row.time == request.times);
        Refusal.Unless(row is not null && wheel.Spins >= row.time, MessageRetCode.MRC_NOT_ENOUGH_TIMES);
        // Add is both test and mark: it returns false for a total that was already claimed.
        Refusal.Unless(wheel.Claimed.Add(row!.time), MessageRetCode.MRC_DAIL_GETED);
        return new Msg_DialSumAck { times = request.times, rewards = [rewards.Give(role, row.object_id, row.object_number)] };
    }

    [Request(MessageID.MSG_DIAL_ADS_REQ)]
    public Msg_DialAdsAck ThankForVideo(Role role, Msg_Request request)
    {
        var turns = Today(role).Turns;
        var steps = StepsOf(WaitingTime.WheelVideo, vip.Value(role, VipProperty.WheelVideos));
        long now = clock.Seconds;
        // Besides limiting the videos, this keeps the index steps[turns.Videos] in range below.
        Refusal.Unless(turns.Videos < steps.Count, MessageRetCode.MRC_DAIL_ADS_MAXTIMES);
        // A LastVideo of 0 means that none was watched, so there is nothing to wait for.
        Refusal.Unless(turns.LastVideo == 0 || now - turns.LastVideo >= steps[turns.Videos].cd_time, MessageRetCode.MRC_DAIL_ADS_CDTIME);
        int capacity = vip.Value(role, VipProperty.WheelTurns);
        Refusal.Unless(turns.Held < capacity, MessageRetCode.MRC_DAIL_ADS_LEFT);
        turns.ThankForVideo(steps[turns.Videos].time_num, capacity, now);
        tasks.Note(role, new Deed(TaskCondition.WatchVideo));
        return new Msg_DialAdsAck();
    }

    private WheelDay Today(Role role)
    {
        var wheel = role.Get<WheelDay>();
        // Refill goes first, because the comparison below takes the day from the stock and not
        // from the clock.
        wheel.Turns.Refill(clock.GetLocalNow(), () => vip.Value(role, VipProperty.WheelTurns), StepsOf(WaitingTime.WheelTurn, vip.Value(role, VipProperty.WheelRefills)));
        if (wheel.Day != wheel.Turns.Day)
            (wheel.Day, wheel.Spins, wheel.Claimed, wheel.Doublings) = (wheel.Turns.Day, 0, [], DrawDoublings());
        return wheel;
    }

    /// <summary>
    /// The most spins a day can bring: with 5 turns, 3 refills and 2 videos of 1 turn each, 10. The
    /// video's worth is read from the first step, so the table needs one with time 1 or less, even
    /// for a role without videos.
    /// </summary>
    private int SpinsOfDay(Role role) => vip.Value(role, VipProperty.WheelTurns) + vip.Value(role, VipProperty.WheelRefills)
        + (vip.Value(role, VipProperty.WheelVideos) * StepsOf(WaitingTime.WheelVideo, 1)[0].time_num);

    /// <summary>Those of the longest day there is; a shorter one doesn't come to the last.</summary>
    private Dictionary<int, int> DrawDoublings()
    {
        var doublings = new Dictionary<int, int>();
        int spins = tables.Rows<TurntableConfig>().Max(sector => sector.time);
        // If the highest time is 10, the keys are 2, 5 and 8. Sectors are drawn independently, so
        // one may get several doublings.
        for (int times = FirstDoubling; times < spins; times += SpinsToDoubling)
            doublings[times] = random.Next(1, TurntableConfig.Sectors + 1);
        return doublings;
    }

    /// <summary>
    /// The rows stay in table order, and callers use the count of videos so far as an index, so
    /// that order matters.
    /// </summary>
    private List<TimeCDConfig> StepsOf(int kind, int most) => [.. tables.Rows<TimeCDConfig>().Where(row => row.ID == kind && row.time <= most)];
}
