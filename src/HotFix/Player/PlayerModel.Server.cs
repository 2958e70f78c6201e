namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The server's clock, the flags that it keeps for this client, and what it tells unasked.</summary>
public sealed partial class PlayerModel
{
    private const int AwayReward = 2;
    private const int ShortestAbsence = 180;

    private long mServerNowTime;
    private double mLocalRealTime;

    /// <summary>What the role earned while it was away; null when there is nothing to tell.</summary>
    public Msg_OfflineRewardNtf? offlineNtf;

    /// <summary>Flags by their id. Those of functions say how far their opening was announced: 0 not yet, 1 its effect waits, 2 done.</summary>
    public Dictionary<int, int> clientDataDic = [];

    /// <summary>The hint at the first rebirth: 0 none, 1 showing, 2 done.</summary>
    public int isFirstUnlock;

    /// <summary>What was in random boxes that the reward popup hasn't opened yet.</summary>
    public List<Msg_BoxRandTimeNtf>? acklist;

    /// <summary>The reward of a found egg is shown, which explains no items.</summary>
    public bool isEgg;

    /// <summary>The server's clock in Unix seconds, going on between two of its messages.</summary>
    public long ServerNowTime
    {
        get => mServerNowTime + (long)Math.Floor(GameEngine.Current.Clock.RealTime - mLocalRealTime);
        set
        {
            mServerNowTime = value;
            mLocalRealTime = GameEngine.Current.Clock.RealTime;
        }
    }

    /// <summary>Asks for the flags of every function that opens with a word or an effect.</summary>
    public void SendClientData()
    {
        var announced = unlockDic.Values.Where(static row => row.isAuto != 0 || row.isShow != 0).Select(static row => (uint)row.ID);
        HotFixMode.Network.Send(MessageID.MSG_CLIENT_DATA_REQ, new Msg_ClientDataReq { ids = [.. announced, HandbookModel.Flag] });
    }

    /// <summary>Keeps the present value of a flag on the server.</summary>
    public void SendClientSet(int id)
    {
        if (id == GameFunction.MergeBoard)
            HotFixMode.GameModel.GetModel<CompoundModel>().SendCompoundUnlock();
        HotFixMode.Network.Send(MessageID.MSG_CLIENT_SET_REQ, new Msg_ClientSetReq { id = (uint)id, value = (uint)clientDataDic[id] });
    }

    /// <summary>Tells the server the best fighting strength; only its lower half travels.</summary>
    public void SendMaxFightValue() => HotFixMode.Network.Send(
        MessageID.MSG_HERO_FIGHTUPDATA_NTF, new Msg_Request { data = (uint)(serverRoleLoginAck?.maxfightval ?? 0) });

    /// <summary>Tells what the role earned while it was away, if it was away long enough.</summary>
    public void ShowOfflineReward()
    {
        if (offlineNtf?.time >= ShortestAbsence)
            HotFixMode.UI.Open<OfflineView>(offlineNtf);
    }

    private void RecvClientData(MessageRecvData data)
    {
        clientDataDic.Clear();
        foreach (var flag in data.Read<Msg_ClientDataAck>().lists)
            clientDataDic[(int)flag.id] = (int)flag.value;
        SendViewEvent(UINotifyEvent.LoginRoleSuccess);
    }

    private void RecvServerTimeNty(MessageRecvData data) => ServerNowTime = (long)data.Read<Msg_ServerTimeNtf>().servertime;

    private void ReceiveBoxRandTimeNtf(MessageRecvData data) => (acklist ??= []).Add(data.Read<Msg_BoxRandTimeNtf>());

    private void ReceiveOfflineReward(MessageRecvData data)
    {
        var news = data.Read<Msg_OfflineRewardNtf>();
        offlineNtf = news;
        if (news.stageend != currentLevel)
        {
            currentLevel = (int)news.stageend;
            HotFixMode.Event.Trigger(this, new BattleEventArg { notifyEvnet = BattleEventArg.BattleNotifyEvent.RestartLevel, param = this });
        }
        if (news.type == AwayReward)
            ShowOfflineReward();
    }
}
