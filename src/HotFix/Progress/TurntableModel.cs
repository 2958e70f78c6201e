namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>
/// The role's day at the lucky wheel. The server says where the wheel stops and what it pays. An open wheel window shares
/// <see cref="turnServerData"/>: it books a spin when it begins and its doublings when the wheel stands; without one the model does both.
/// </summary>
[GameModel]
public sealed partial class TurntableModel : GameModel, IUpdate
{
    /// <summary>What was asked and isn't answered yet, so that a second quick click doesn't ask again.</summary>
    private readonly HashSet<MessageID> pending = [];

    public List<TurntableConfig> turntableList = [];
    public List<TurntableSumConfig> turntableSumList = [];

    /// <summary>The angle at which the last spin ended.</summary>
    public float lastAngleZ;

    /// <summary>Null until the server has told it.</summary>
    public Msg_DialDataAck? turnServerData;

    public Msg_DialSumAck? sumAck;

    /// <summary>How many turns there are at most, and in the morning.</summary>
    public int defaultTurnCount => GetVipValue(VipProperty.WheelTurns);

    public int maxAdsRecoverCount => GetVipValue(VipProperty.WheelVideos);

    public int maxTimeRecoverCount => GetVipValue(VipProperty.WheelRefills);

    public int totalTimesOneDay => defaultTurnCount + maxAdsRecoverCount * eachAdsNum + maxTimeRecoverCount;

    /// <summary>A spin was asked for or is shown, and nobody should know yet what it brings.</summary>
    public bool IsTurning => pending.Contains(MessageID.MSG_DIAL_TURN_REQ) || HotFixMode.UI.GetUIView<TurntableView>() is { IsTurning: true };

    /// <summary>The day has had all its spins.</summary>
    public bool isRunOut => turnServerData?.times >= totalTimesOneDay;

    public override void OnInit()
    {
        base.OnInit();
        isLoadCompleted = false;
        LoadTurntableConfig();
        HotFixMode.Ads.RegisterClaim(GlobalVariable.TurntableView_AdsCacheKey, _ => SendTurntableAds());
        Destinations.Register<TurntableView>(JumpFunction.JumpTarget.TurntableView);
    }

    public override void RegisterNetListen()
    {
        NetworkManager.Answer<Msg_DialDataAck>(MessageID.MSG_DIAL_DATA_ACK, RecvTurntableData);
        Answer<Msg_DialTurnAck>(MessageID.MSG_DIAL_TURN_REQ, MessageID.MSG_DIAL_TURN_ACK, RecvTurntableClick);
        Answer<Msg_DialSumAck>(MessageID.MSG_DIAL_SUM_REQ, MessageID.MSG_DIAL_SUM_ACK, RecvTurntableSum);
        Answer<Msg_DialAdsAck>(MessageID.MSG_DIAL_ADS_REQ, MessageID.MSG_DIAL_ADS_ACK, RecvTurntableAds, static answer =>
        {
            // Too early, or one too many for today: this video has been paid, and only the answer was lost.
            if (answer.result is (uint)MessageRetCode.MRC_DAIL_ADS_CDTIME or (uint)MessageRetCode.MRC_DAIL_ADS_MAXTIMES)
                HotFixMode.Ads.DropClaim(GlobalVariable.TurntableView_AdsCacheKey);
        });
    }

    /// <summary>A login may come without a logout.</summary>
    public override void OnRoleLogin()
    {
        OnRoleLogout();
        mUpdate = true;
        SendTurntableData();
    }

    public override void OnRoleLogout()
    {
        StopClocks();
        pending.Clear();
        (turnServerData, sumAck, lastAngleZ) = (null, null, 0);
    }

    /// <summary>What was on its way is lost, and nobody knows on which side of the server.</summary>
    public override void OnReconnected(RoleLoginAck answer)
    {
        pending.Clear();
        SendTurntableData();
    }

    public void SendTurntableData() => HotFixMode.Network.Send(MessageID.MSG_DIAL_DATA_REQ, new Msg_Request { data = 1 });

    /// <summary>Spins once.</summary>
    public void SendTurntableClick() => Ask(MessageID.MSG_DIAL_TURN_REQ, new Msg_Request { data = 1 });

    /// <summary>Takes the extra reward for so many spins.</summary>
    public void SendTurntableSum(Msg_DialSumReq req) => Ask(MessageID.MSG_DIAL_SUM_REQ, req);

    /// <summary>Claims the turns for a video that was watched.</summary>
    public void SendTurntableAds()
    {
        HotFixMode.Ads.KeepClaim(GlobalVariable.TurntableView_AdsCacheKey);
        Ask(MessageID.MSG_DIAL_ADS_REQ, new Msg_Request { data = 1 });
    }

    /// <summary>Books a spin, as soon as it was answered.</summary>
    public void UpdateViewClickData()
    {
        if (turnServerData is not { } data)
            return;
        if (data.left > 0)
            data.left--;
        if (!isRunOut)
            data.times++;
        UpdateViewRecoverData();
        UpdateViewAdsData();
        HandleTurntableRed();
    }

    /// <summary>Takes the doublings that a spin has used up out of the day that it belongs to, and tells whether there were any.</summary>
    public static bool RemoveDoublings(Msg_DialDataAck day, Msg_DialTurnAck spin)
    {
        int announced = day.doubledatas.Count;
        foreach (uint times in spin.doubletimes)
        {
            int index = day.doubledatas.FindIndex(doubling => doubling.times == times);
            if (index >= 0)
                day.doubledatas.RemoveAt(index);
        }
        return day.doubledatas.Count < announced;
    }

    /// <summary>Something waits at the wheel: a turn, or an extra reward.</summary>
    public void HandleTurntableRed()
    {
        if (turnServerData is not { } data)
            return;
        bool waits = data.left != 0 && !isRunOut || turntableSumList.Exists(row => row.time <= data.times && !data.sumtimes.Contains((uint)row.time));
        HotFixMode.UI.RedPoint.SetInvoke(RedPointConst.Turntable, waits ? 1 : 0);
    }

    private static int GetVipValue(int property) => HotFixMode.GameModel.GetModel<VipModel>().GetVipPropertyValue(property);

    private void LoadTurntableConfig()
    {
        turntableList = [.. HotFixMode.DataTable.LoadRows<TurntableConfig>()];
        LoadTurntableTitalConfig();
    }

    private void LoadTurntableTitalConfig()
    {
        turntableSumList = [.. HotFixMode.DataTable.LoadRows<TurntableSumConfig>()];
        isLoadCompleted = true;
    }

    private void Ask<T>(MessageID id, T request) where T : class
    {
        if (pending.Add(id))
            HotFixMode.Network.Send(id, request);
    }

    private void Answer<T>(MessageID request, MessageID answer, Action<T> handle, Action<T>? refused = null) where T : class, new() => NetworkManager.Answer<T>(
        answer,
        message =>
        {
            if (pending.Remove(request))
                handle(message);
        },
        message =>
        {
            pending.Remove(request);
            refused?.Invoke(message);
        });

    private void RecvTurntableData(Msg_DialDataAck answer)
    {
        turnServerData = answer;
        UpdateViewResetData();
        UpdateViewRecoverData();
        UpdateViewAdsData();
        HandleTurntableRed();
        SendViewEvent(UINotifyEvent.TurntableData);
    }

    private void RecvTurntableClick(Msg_DialTurnAck answer)
    {
        if (HotFixMode.UI.GetUIView<TurntableView>() is { IsReady: true })
        {
            ViewNews.TurntableClick.Raise(this, answer);
            return;
        }
        UpdateViewClickData();
        if (turnServerData is { } day)
            RemoveDoublings(day, answer);
        EXTool.PopRewardView(answer.rewards);
    }

    private void RecvTurntableSum(Msg_DialSumAck answer)
    {
        EXTool.PopRewardView(answer.rewards);
        sumAck = answer;
        if (turnServerData is { } data)
            data.sumtimes = [.. data.sumtimes, answer.times];
        HandleTurntableRed();
        SendViewEvent(UINotifyEvent.TurntableSum);
    }

    private void RecvTurntableAds(Msg_DialAdsAck answer)
    {
        HotFixMode.Ads.DropClaim(GlobalVariable.TurntableView_AdsCacheKey);
        TakeVideoTurns();
        SendViewEvent(UINotifyEvent.TurntableAds);
    }
}
