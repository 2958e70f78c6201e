namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The exchange's boxes: draws, the free ones among them, and the badges that call to them.</summary>
public sealed partial class MallModel
{
    private readonly Every updateInterval = new(60);

    /// <summary>The boxes whose draws wait for their answers, which come in the same order.</summary>
    private readonly Queue<int> draws = [];

    /// <summary>How many boxes are free in each of the two groups that have such.</summary>
    private int callRedNum;
    private int honorRedNum;

    /// <summary>Some box will be free later.</summary>
    private bool isCooling;

    /// <summary>The boxes by the group that shows them, in the order of their table.</summary>
    public readonly Dictionary<int, List<ExchangeOfficeConfig>> exchangeOfficeConfigDic = [];

    /// <summary>When each box was last drawn from for free, in seconds of the server clock.</summary>
    public readonly Dictionary<int, long> exchangeOfficeBoxTimeDic = [];

    /// <summary>Which boxes the player can pay.</summary>
    public MallRed mallRed { get; } = new();

    public void SendExchangeOfficeBoxTime() => HotFixMode.Network.Send(MessageID.MSG_BOX_DATA_REQ, new Msg_Request());

    /// <summary>Draws from a box. The next draw from it has to wait for the answer: an impatient click must not pay twice.</summary>
    public void SendExchangeOfficeBox(int id, int num)
    {
        if (draws.Contains(id))
            return;
        draws.Enqueue(id);
        HotFixMode.Network.Send(MessageID.MSG_LUCK_BOX_REQ, new Msg_LuckBoxReq { boxid = (uint)id, num = (uint)num });
    }

    /// <summary>Tells the pages that a box has become free.</summary>
    public void ExchangeUpdate() => SendViewEvent(UINotifyEvent.ExchangeOfficeRed);

    /// <summary>The next draw from the box costs nothing.</summary>
    public bool IsFree(ExchangeOfficeConfig box) => box.cd_time > 0 && exchangeOfficeBoxTimeDic.ContainsKey(box.ID) && HasWaited(box);

    /// <summary>Counts the free boxes anew and lights the badges.</summary>
    public void HandleMallRed()
    {
        isCooling = false;
        callRedNum = CountFree(ExchangeOfficeConfig.SummonBooks);
        honorRedNum = CountFree(ExchangeOfficeConfig.Honour);
        if (callRedNum + honorRedNum > 0)
            ExchangeUpdate();
        HandleMallRed2();
    }

    /// <summary>Lights the badges of the exchange for what is free and what the player can pay.</summary>
    public void HandleMallRed2()
    {
        var badges = HotFixMode.UI.RedPoint;
        badges.SetInvoke(RedPointConst.CallBook, callRedNum + mallRed.call);
        badges.SetInvoke(RedPointConst.HonorScore, honorRedNum + mallRed.honour);
        badges.SetInvoke(RedPointConst.Aritifact, mallRed.debris);
        badges.SetInvoke(RedPointConst.Essence, mallRed.soul);
    }

    /// <summary>While a box will be free later, they are counted each minute.</summary>
    public void OnUpdate()
    {
        if (isCooling && updateInterval.HasPassed())
            HandleMallRed();
    }

    /// <summary>A box that was never drawn from has waited long enough.</summary>
    private bool HasWaited(ExchangeOfficeConfig box) => exchangeOfficeBoxTimeDic.GetValueOrDefault(box.ID) + box.cd_time < playerModel.ServerNowTime;

    private int CountFree(int group)
    {
        var boxes = exchangeOfficeConfigDic.GetValueOrDefault(group, []).FindAll(static box => box.cd_time > 0);
        int free = boxes.Count(HasWaited);
        isCooling |= free < boxes.Count;
        return free;
    }

    private void LoadExchangeOfficeConfig()
    {
        foreach (var group in HotFixMode.DataTable.LoadRows<ExchangeOfficeConfig>().GroupBy(static box => box.type))
            exchangeOfficeConfigDic[group.Key] = [.. group];
    }

    private void ForgetDraws()
    {
        exchangeOfficeBoxTimeDic.Clear();
        callRedNum = honorRedNum = 0;
        isCooling = false;
    }

    private void RecvExchangeOfficeBoxTime(Msg_BoxDataAck answer)
    {
        foreach (var box in answer.boxdatas)
            exchangeOfficeBoxTimeDic[(int)box.boxid] = (long)box.lasttime;
        HandleMallRed();
    }

    /// <summary>A paid draw lets the free one wait anew, too.</summary>
    private void RecvExchangeOfficeBox(Msg_LuckBoxAck answer)
    {
        draws.TryDequeue(out int _);
        if (exchangeOfficeBoxTimeDic.ContainsKey((int)answer.boxid))
        {
            exchangeOfficeBoxTimeDic[(int)answer.boxid] = playerModel.ServerNowTime;
            HandleMallRed();
        }
        EXTool.PopRewardView(answer.items, exchangeOfficeConfigDic.Values.SelectMany(static group => group).FirstOrDefault(box => box.ID == answer.boxid));
        SendViewEvent(UINotifyEvent.ExchangeOfficeBox);
    }
}
