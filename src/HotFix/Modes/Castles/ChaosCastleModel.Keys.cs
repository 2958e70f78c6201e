namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The keys: each victory takes one. They are full in the morning, come back one by one, and can be bought or earned with a video.</summary>
public sealed partial class ChaosCastleModel : IUpdate
{
    /// <summary>No castle: the answer tells of keys only.</summary>
    private static readonly Msg_CastleDataReq KeysOnly = new();

    private readonly Every jishiTime = new(1);
    private bool isClaimRepeated;

    /// <summary>When the next key comes back.</summary>
    public RefillClock KeyClock { get; } = new(WaitingTime.CastleKey);

    /// <summary>When the next video may earn one.</summary>
    public RefillClock VideoClock { get; } = new(WaitingTime.CastleVideo);

    /// <summary>How many keys the role can hold.</summary>
    public int castleKeyMaxNumber => playerModel.defaultParam[GameParameter.CastleKeys] + (int)(castleData?.buytimes ?? 0);

    /// <summary>Whether the day still has a video for a key, now or later.</summary>
    public bool HasVideos => (castleData?.ads ?? 0) < (ulong)playerModel.timeCDList.Count(static row => row.ID == WaitingTime.CastleVideo);

    /// <summary>Asks how many keys there are. Nothing else changes by the answer.</summary>
    public void AskForKeys() => HotFixMode.Network.Send(MessageID.MSG_CASTLE_DATA_REQ, KeysOnly);

    public void SendCastleBuy() => HotFixMode.Network.SendCovered(MessageID.MSG_CASTLE_BUY_REQ, new Msg_CastleBuyReq { data = 1 });

    /// <summary>Claims the key for a video that was watched.</summary>
    public void SendCastleAds()
    {
        HotFixMode.Ads.KeepClaim(GlobalVariable.CastleKeyPlugin_AdsCacheKey);
        ClaimVideoKey(isRepeated: false);
    }

    public void OnUpdate()
    {
        if (castleData is not { } data || !jishiTime.HasPassed())
            return;
        if (KeyClock is { IsRunning: true, SecondsLeft: < 0 })
        {
            data.times += (ulong)KeyClock.Coming;
            data.recovertimes++;
            data.timestamp = HasRoom(data) ? (ulong)playerModel.ServerNowTime : 0;
            CountKeys();
            SendViewEvent(UINotifyEvent.ChaosCastleKeyTimeData);
        }
        if (VideoClock is { IsRunning: true, SecondsLeft: < 0 })
        {
            VideoClock.Stop();
            SendViewEvent(UINotifyEvent.ChaosCastleAdsTimeData);
        }
    }

    /// <summary>Takes the key of a won fight.</summary>
    public void BattleWinExpendTime()
    {
        if (castleData is not { } data)
            return;
        data.times -= Math.Min(1, data.times);
        if (HasRoom(data) && data.timestamp == 0)
            data.timestamp = (ulong)playerModel.ServerNowTime;
        CountKeys();
    }

    private void ListenForKeys()
    {
        NetworkManager.Answer<Msg_CastleBuyAck>(MessageID.MSG_CASTLE_BUY_ACK, RecvCastleBuy);
        NetworkManager.AddListener(MessageID.MSG_CASTLE_ADS_ACK, RecvCastleAds);
        NetworkManager.Notice<Msg_ModuleTimesNtf>(MessageID.MSG_MODULE_TIMES_NTF, news =>
        {
            if (news.type != (uint)EItemType.EIT_CASTLE_TIME || castleData is not { } data)
                return;
            data.times += news.addtimes;
            CountKeys();
        });
    }

    private void ForgetKeys()
    {
        KeyClock.Stop();
        VideoClock.Stop();
    }

    /// <summary>Takes the keys out of an answer that tells of no room.</summary>
    private void TakeKeys(Msg_CastleDataAck answer)
    {
        castleData ??= answer;
        (castleData.times, castleData.timestamp, castleData.recovertimes) = (answer.times, answer.timestamp, answer.recovertimes);
        (castleData.buytimes, castleData.ads, castleData.adslasttime) = (answer.buytimes, answer.ads, answer.adslasttime);
        CountKeys();
        SendViewEvent(UINotifyEvent.ChaosCastleKeyTimeData);
        SendViewEvent(UINotifyEvent.ChaosCastleAdsTimeData);
    }

    private bool HasRoom(Msg_CastleDataAck data) => data.times < (ulong)castleKeyMaxNumber;

    /// <summary>Sets both clocks after a change. A video is offered only to whoever has no key.</summary>
    private void CountKeys()
    {
        if (castleData is not { } data)
            return;
        KeyClock.Set((long)data.times, castleKeyMaxNumber, (long)data.recovertimes, (long)data.timestamp);
        VideoClock.Set(Math.Min(1, (long)data.times), 1, (long)data.ads - 1, (long)data.adslasttime);
        if (VideoClock.SecondsLeft < 0)
            VideoClock.Stop();
    }

    private void RecvCastleBuy(Msg_CastleBuyAck answer)
    {
        if (castleData is not { } data)
            return;
        data.buytimes++;
        data.times++;
        CountKeys();
        SendViewEvent(UINotifyEvent.ChaosCastleBuyKey);
    }

    private void ClaimVideoKey(bool isRepeated)
    {
        isClaimRepeated = isRepeated;
        HotFixMode.Network.Send(MessageID.MSG_CASTLE_ADS_REQ, new Msg_Request { data = 1 });
    }

    private void RecvCastleAds(MessageRecvData message)
    {
        var answer = message.Read<Msg_CastleAdsAck>();
        if (answer.result != 0)
        {
            // A claim for which there is nothing left today would be refused for ever, and a repeated one that comes too early was paid.
            if (answer.result == (uint)MessageRetCode.MRC_CASTLE_ADV_TIMES || isClaimRepeated && answer.result == (uint)MessageRetCode.MRC_CASTLE_ADV_CD)
                HotFixMode.Ads.DropClaim(GlobalVariable.CastleKeyPlugin_AdsCacheKey);
            if (!isClaimRepeated)
                EXTool.ErrorCodeTips(answer.result);
            return;
        }
        HotFixMode.Ads.DropClaim(GlobalVariable.CastleKeyPlugin_AdsCacheKey);
        if (castleData is not { } data)
            return;
        ulong earned = (ulong)(playerModel.timeCDList.Where(static row => row.ID == WaitingTime.CastleVideo).ElementAtOrDefault((int)data.ads)?.time_num ?? 0);
        data.times = Math.Max(data.times, Math.Min(data.times + earned, (ulong)castleKeyMaxNumber));
        data.ads++;
        data.adslasttime = (ulong)playerModel.ServerNowTime;
        CountKeys();
        SendViewEvent(UINotifyEvent.ChaosCastleKeyAds);
    }
}
