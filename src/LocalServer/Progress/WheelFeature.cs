namespace LocalServer.Progress;

/// <summary>A role's day at the lucky wheel.</summary>
public sealed class WheelDay : IRoleState
{
    public static string Name => "wheel";

    public RefillingStock Turns = new();
    public int Day;
    public int Spins;

    /// <summary>The numbers of spins whose extra reward was taken.</summary>
    public HashSet<int> Claimed = [];
}

/// <summary>Turns the lucky wheel.</summary>
public sealed class WheelFeature(
    GameTables tables, VipProperties vip, Rewards rewards, Tasks tasks, TimeProvider clock, Random random) : IFeature, IItemKeeper
{
    private const int RefillTimes = 2;
    private const int VideoTimes = 7;

    public bool Keeps(TypeObjectConfig item) => item.kind == (int)EItemType.EIT_WXTZ_TIME;

    public void Keep(Role role, TypeObjectConfig item, double count) => Today(role).Turns.Held += (int)count;

    [Request(MessageID.MSG_DIAL_DATA_REQ)]
    public Msg_DialDataAck Show(Role role, Msg_Request request)
    {
        var wheel = Today(role);
        return new Msg_DialDataAck
        {
            left = (uint)wheel.Turns.Held, times = (uint)wheel.Spins, recover = (uint)wheel.Turns.Refills, lasttime = (ulong)wheel.Turns.RefillingSince,
            ads = (uint)wheel.Turns.Videos, adslasttime = (ulong)wheel.Turns.LastVideo, sumtimes = [.. wheel.Claimed.Select(times => (uint)times)],
        };
    }

    [Request(MessageID.MSG_DIAL_TURN_REQ)]
    public Msg_DialTurnAck Spin(Role role, Msg_Request request)
    {
        var wheel = Today(role);
        Refusal.Unless(wheel.Turns.TryTake(), MessageRetCode.MRC_NOT_ENOUGH_TIMES);
        wheel.Spins++;

        // A day with more spins than the table has goes on with its last one.
        int shown = Math.Min(wheel.Spins, tables.Rows<TurntableConfig>().Max(sector => sector.time));
        var hit = random.Draw(tables.Rows<TurntableConfig>().Where(sector => sector.time == shown).ToArray(), sector => sector.weight);
        tasks.Note(role, new Deed(TaskCondition.SpinWheel));
        return new Msg_DialTurnAck
        {
            location = (uint)hit.location, rewards = [rewards.Give(role, hit.object_id, random.Next(hit.number_min, hit.number_max + 1))],
        };
    }

    [Request(MessageID.MSG_DIAL_SUM_REQ)]
    public Msg_DialSumAck ClaimTotal(Role role, Msg_DialSumReq request)
    {
        var wheel = Today(role);
        var row = tables.Rows<TurntableSumConfig>().FirstOrDefault(row => row.time == request.times);
        Refusal.Unless(row is not null && wheel.Spins >= row.time, MessageRetCode.MRC_NOT_ENOUGH_TIMES);
        Refusal.Unless(wheel.Claimed.Add(row!.time), MessageRetCode.MRC_DAIL_GETED);
        return new Msg_DialSumAck { times = request.times, rewards = [rewards.Give(role, row.object_id, row.object_number)] };
    }

    [Request(MessageID.MSG_DIAL_ADS_REQ)]
    public Msg_DialAdsAck ThankForVideo(Role role, Msg_Request request)
    {
        var turns = Today(role).Turns;
        var steps = StepsOf(VideoTimes, vip.Value(role, VipProperties.WheelVideos));
        long now = clock.Seconds;
        Refusal.Unless(turns.Videos < steps.Count, MessageRetCode.MRC_DAIL_ADS_MAXTIMES);
        Refusal.Unless(turns.LastVideo == 0 || now - turns.LastVideo >= steps[turns.Videos].cd_time, MessageRetCode.MRC_DAIL_ADS_CDTIME);
        turns.ThankForVideo(steps[turns.Videos].time_num, vip.Value(role, VipProperties.WheelTurns), now);
        tasks.Note(role, new Deed(TaskCondition.WatchVideo));
        return new Msg_DialAdsAck();
    }

    private WheelDay Today(Role role)
    {
        var wheel = role.Get<WheelDay>();
        wheel.Turns.Refill(clock.GetLocalNow(), vip.Value(role, VipProperties.WheelTurns), StepsOf(RefillTimes, vip.Value(role, VipProperties.WheelRefills)));
        if (wheel.Day != wheel.Turns.Day)
            (wheel.Day, wheel.Spins, wheel.Claimed) = (wheel.Turns.Day, 0, []);
        return wheel;
    }

    private List<TimeCDConfig> StepsOf(int kind, int most) => [.. tables.Rows<TimeCDConfig>().Where(row => row.ID == kind && row.time <= most)];
}
