namespace HotFix.Kestrav;

using static JumpFunction;
using static UINotifyEventArg;

/// <summary>What the server is asked about the valley, and what follows from its answers.</summary>
public sealed partial class MagicVallyModel
{
    /// <summary>The kinds of videos; the markers of their claims hold the same numbers.</summary>
    public const int KeyVideo = 1;
    public const int MaginaVideo = 2;

    /// <summary>The kinds of the claims that the server hasn't answered yet. It answers in their order, and doesn't name them.</summary>
    private readonly Queue<int> claims = [];

    public override void RegisterNetListen()
    {
        base.RegisterNetListen();
        NetworkManager.AddListener(MessageID.MSG_MAGICKA_DATA_ACK, data => ReceiveMagicVallyMainData(data.Read<Msg_MagickaDataAck>()));
        NetworkManager.AddListener(MessageID.MSG_MAGICKA_RANK_ACK, data => ViewNews.ReceiveMagicRankingData.Raise(this, data.Read<Msg_MagcikaRankAck>()));
        NetworkManager.Answer<Msg_MagcikaGetRewardAck>(MessageID.MSG_MAGICKA_GETREWARD_ACK, ReceiveMagicGetReward);
        start.Listen<Msg_MagickaStartAck>(ReceiveMagicStartAck, SendMagicData);
        NetworkManager.AddListener(MessageID.MSG_MAGICKA_ADS_ACK, data => ReceiveMagicAds(data.Read<Msg_MagickaAdsAck>()));
        NetworkManager.AddListener(MessageID.MSG_MAGICKA_BUY_ACK, data => ReceiveMagicVallyBuy(data.Read<Msg_MagickaBuyAck>()));
        report.Listen<Msg_MagickaFinishAck>(
            answer => ViewNews.MagicBattleFinished.Raise(this, (answer.reward, answer.reward2)), JumpTarget.MagicVallyView);
    }

    /// <summary>Asks how the role stands there.</summary>
    public void SendMagicData() => HotFixMode.Network.Send(MessageID.MSG_MAGICKA_DATA_REQ, new Msg_MagickaDataReq());

    public void SendMagicRank() => HotFixMode.Network.Send(MessageID.MSG_MAGICKA_RANK_REQ, new Msg_MagcikaRankReq());

    public void SendMagicGetReward() => HotFixMode.Network.SendCovered(MessageID.MSG_MAGICKA_GETREWARD_REQ, new Msg_MagcikaGetRewardReq());

    public void SendMagicBuy() => HotFixMode.Network.SendCovered(MessageID.MSG_MAGICKA_BUY_REQ, new Msg_MagickaBuyReq());

    /// <summary>Claims what a video brings.</summary>
    public void SendMagicAdsReq(int type)
    {
        if (MarkerOf(type) is { } marker)
            HotFixMode.Ads.KeepClaim(marker, type);
        claims.Enqueue(type);
        HotFixMode.Network.Send(MessageID.MSG_MAGICKA_ADS_REQ, new Msg_MagickaAdsReq { type = (uint)type });
    }

    public void SendMagicStartReq()
    {
        actualBattleTime = GameEngine.Current.Clock.RealTime;
        start.Send(new Msg_MagickaStartReq { level = magicServerData?.level ?? 0, hp = magicServerData?.hp ?? 0 });
    }

    /// <summary>Reports a fight; its reward comes with the answer.</summary>
    public void SendMagicVallyFinished(Msg_MagickaFinishReq req) => report.Send(req, ref req.md5, randCode);

    private static string? MarkerOf(int video) => video switch
    {
        KeyVideo => GlobalVariable.MagicVallyView_AdsCacheKey1,
        MaginaVideo => GlobalVariable.MagicVallyView_AdsCacheKey2,
        _ => null,
    };

    private void ReceiveMagicVallyMainData(Msg_MagickaDataAck answer)
    {
        magicServerData = answer;
        // The server hears of a fight only when it is over.
        if (!IsFighting)
        {
            (currentLevel, boosLeftHp) = answer.level == 0 ? (1, HealthOf(1)) : ((int)answer.level, answer.hp);
            startLevel = currentLevel;
        }
        mUpdate = true;
        rankRewardState = (int)answer.magickastatus;
        HandleKeyTimeData();
        SendViewEvent(UINotifyEvent.ReceiveMagicMainData);
    }

    private void ReceiveMagicGetReward(Msg_MagcikaGetRewardAck answer)
    {
        rankRewardState = Taken;
        SendViewEvent(UINotifyEvent.ReceiveMagicRankingReward);
        EXTool.PopRewardView(answer.items);
    }

    private void ReceiveMagicStartAck(Msg_MagickaStartAck answer)
    {
        SendViewEvent(UINotifyEvent.MagicStartBattleAck);
        randCode = answer.randcode;
    }

    private void ReceiveMagicVallyBuy(Msg_MagickaBuyAck answer)
    {
        if (answer.result == (uint)MessageRetCode.MRC_NOT_ENOUGH_MONEY)
            EXTool.TextTips("Magic_Vally_53");
        else if (answer.result != 0)
            EXTool.ErrorCodeTips(answer.result);
        if (answer.result != 0 || magicServerData is not { } data)
            return;
        data.buytimes++;
        data.times++;
        SendViewEvent(UINotifyEvent.MagicBuyKeySuccess);
    }

    /// <summary>A refusal stays unsaid: the player may have asked for nothing just now.</summary>
    private void ReceiveMagicAds(Msg_MagickaAdsAck answer)
    {
        if (!claims.TryDequeue(out int type))
            return;
        // Too early means that this video has been paid, and only the answer was lost.
        bool wasPaid = answer.result == (uint)MessageRetCode.MRC_MAGICKA_ADV_CD;
        if ((answer.result == 0 || wasPaid) && MarkerOf(type) is { } marker)
            HotFixMode.Ads.DropClaim(marker);
        if (wasPaid)
            SendMagicData();
        if (answer.result != 0)
            return;
        if (magicServerData is { } data)
        {
            data.times += type == KeyVideo ? 1u : 0;
            data.ads.RemoveAll(video => video.type == type);
            data.ads.Add(new Msg_MagickaAds { type = (uint)type, adlasttime = (ulong)playerModel.ServerNowTime });
        }
        SendViewEvent(UINotifyEvent.MagicAdsSuccess);
        if (answer.rewards.Count > 0)
            EXTool.PopRewardView(answer.rewards);
    }
}
