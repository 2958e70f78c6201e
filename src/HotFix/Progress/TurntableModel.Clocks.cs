namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>What time brings: a new day, turns that come back by themselves, and the next video.</summary>
public sealed partial class TurntableModel
{
    private readonly PlayerModel mPlayerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly Every jishiTime = new(1);

    /// <summary>True while a role plays.</summary>
    private bool mUpdate;

    private DateTime resetDateTime;

    /// <summary>In seconds of the server's clock: the device's jumps by an hour twice a year.</summary>
    private long nextRecoverTime;
    private long nextAdsTime;

    /// <summary>The turns that a video brings.</summary>
    public int eachAdsNum => FindTimes(WaitingTime.WheelVideo, 1).FirstOrDefault()?.time_num ?? 0;

    /// <summary>Whether that moment is being waited for, and how far off it is.</summary>
    public bool resetTimeRun { get; private set; }
    public bool recoverTimeRun { get; private set; }
    public bool adsTimeRun { get; private set; }
    public TimeSpan span { get; private set; }
    public TimeSpan span1 { get; private set; }
    public TimeSpan span2 { get; private set; }

    /// <summary>The waits for turns and for videos that the player's VIP level has now, in their order.</summary>
    public List<TimeCDConfig> timeRecoverCDList => FindTimes(WaitingTime.WheelTurn, maxTimeRecoverCount);

    public List<TimeCDConfig> adsCDList => FindTimes(WaitingTime.WheelVideo, maxAdsRecoverCount);

    private DateTime Now => EXTool.GetServerNowTime(mPlayerModel.ServerNowTime);

    public void OnUpdate()
    {
        if (!mUpdate || !jishiTime.HasPassed())
            return;
        // It is more than a day off when somebody has set the clock back.
        if (resetTimeRun && (IsDue(span = resetDateTime - Now) || span > TimeSpan.FromDays(1)))
        {
            resetTimeRun = false;
            SendViewEvent(UINotifyEvent.UpdateTurnResetData);
            SendTurntableData();
        }
        if (turnServerData is not { } data || isRunOut)
            return;
        if (recoverTimeRun && IsDue(span1 = GetTimeTo(nextRecoverTime)))
            Recover(data);
        if (adsTimeRun && IsDue(span2 = GetTimeTo(nextAdsTime)))
        {
            (adsTimeRun, data.adslasttime) = (false, 0);
            UpdateViewAdsData();
            SendViewEvent(UINotifyEvent.UpdateTurnAdsData);
            HandleTurntableRed();
        }
    }

    /// <summary>The wheel begins anew at the next midnight.</summary>
    public void UpdateViewResetData()
    {
        resetDateTime = Now.Date.AddDays(1);
        span = resetDateTime - Now;
        resetTimeRun = true;
    }

    /// <summary>Waits for the next turn, if one will come.</summary>
    public void UpdateViewRecoverData()
    {
        recoverTimeRun = false;
        if (turnServerData is not { } data || isRunOut || data.left >= defaultTurnCount || FindNext(timeRecoverCDList, data.recover) is not { } next)
            return;
        if (data.lasttime == 0)
            data.lasttime = (ulong)mPlayerModel.ServerNowTime;
        nextRecoverTime = EndOf(data.lasttime, next);
        span1 = GetTimeTo(nextRecoverTime);
        recoverTimeRun = true;
    }

    /// <summary>Waits until the next video can be watched.</summary>
    public void UpdateViewAdsData()
    {
        adsTimeRun = false;
        if (turnServerData is not { adslasttime: not 0 } data || isRunOut || FindNext(adsCDList, data.ads) is not { } next)
            return;
        if (mPlayerModel.ServerNowTime - (long)data.adslasttime > next.cd_time)
        {
            data.adslasttime = 0;
            return;
        }
        nextAdsTime = EndOf(data.adslasttime, next);
        span2 = GetTimeTo(nextAdsTime);
        adsTimeRun = true;
    }

    /// <summary>A moment counts from the second after it on: the countdown has shown its zero by then.</summary>
    private static bool IsDue(TimeSpan left) => left <= TimeSpan.FromSeconds(-1);

    /// <summary>A second early, because <see cref="IsDue"/> waits for one more.</summary>
    private static long EndOf(ulong start, TimeCDConfig wait) => (long)start + wait.cd_time - 1;

    private TimeSpan GetTimeTo(long time) => TimeSpan.FromSeconds(time - mPlayerModel.ServerNowTime);

    /// <summary>What follows when so many of its kind are over; null when the day has no more.</summary>
    private static TimeCDConfig? FindNext(List<TimeCDConfig> times, uint done) => done < times.Count ? times[(int)done] : null;

    private void StopClocks()
    {
        (mUpdate, resetTimeRun, recoverTimeRun, adsTimeRun) = (false, false, false, false);
        (resetDateTime, nextRecoverTime, nextAdsTime) = (default, 0, 0);
        span = span1 = span2 = default;
    }

    private List<TimeCDConfig> FindTimes(int kind, int most) => mPlayerModel.timeCDList.FindAll(row => row.ID == kind && row.time <= most);

    private void Recover(Msg_DialDataAck data)
    {
        if (FindNext(timeRecoverCDList, data.recover) is { } done)
        {
            AddTurns(data, done.time_num);
            data.recover++;
        }
        data.lasttime = 0;
        UpdateViewRecoverData();
        UpdateViewAdsData();
        SendViewEvent(UINotifyEvent.UpdateTurnRecoverData);
        HandleTurntableRed();
    }

    private void TakeVideoTurns()
    {
        if (turnServerData is not { } data)
            return;
        if (FindNext(adsCDList, data.ads) is { } done)
        {
            AddTurns(data, done.time_num);
            data.ads++;
        }
        if (data.left >= defaultTurnCount)
            data.lasttime = 0;
        data.adslasttime = (ulong)mPlayerModel.ServerNowTime;
        UpdateViewRecoverData();
        UpdateViewAdsData();
        HandleTurntableRed();
    }

    /// <summary>No more than there is room for; turns that were given beyond that stay.</summary>
    private void AddTurns(Msg_DialDataAck data, int count) =>
        data.left = Math.Max(data.left, (uint)Math.Min(defaultTurnCount, data.left + count));
}
