namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The exchange's boxes: draws, the free ones among them, and the badges that call to them.</summary>
public sealed partial class MallModel
{
    private const int SummonBooks = 2;
    private const int Honour = 4;

    private readonly List<ExchangeMallRed> callRedList = [];
    private readonly List<ExchangeMallRed> honorRedList = [];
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

    /// <summary>A box that is free now and then.</summary>
    private sealed class ExchangeMallRed(ExchangeOfficeConfig box)
    {
        public int id => box.ID;

        public long lastFreeTime;

        public bool IsFree(long now) => lastFreeTime + box.cd_time < now;
    }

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
    public bool IsFree(ExchangeOfficeConfig box) => box.cd_time > 0
        && exchangeOfficeBoxTimeDic.TryGetValue(box.ID, out long last) && last + box.cd_time < playerModel.ServerNowTime;

    /// <summary>Counts the free boxes anew and lights the badges.</summary>
    public void HandleMallRed()
    {
        isCooling = false;
        callRedNum = CountFree(callRedList);
        honorRedNum = CountFree(honorRedList);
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

    private int CountFree(List<ExchangeMallRed> boxes)
    {
        long now = playerModel.ServerNowTime;
        int count = 0;
        foreach (var box in boxes)
        {
            if (box.IsFree(now))
            {
                count++;
                ExchangeUpdate();
            }
            else
                isCooling = true;
        }
        return count;
    }

    private void LoadExchangeOfficeConfig()
    {
        foreach (var group in HotFixMode.DataTable.LoadRows<ExchangeOfficeConfig>().GroupBy(static box => box.type))
            exchangeOfficeConfigDic[group.Key] = [.. group];
        AddFreeBoxes(callRedList, SummonBooks);
        AddFreeBoxes(honorRedList, Honour);
    }

    private void AddFreeBoxes(List<ExchangeMallRed> list, int group) =>
        list.AddRange(exchangeOfficeConfigDic.GetValueOrDefault(group, []).Where(static box => box.cd_time > 0).Select(static box => new ExchangeMallRed(box)));

    private void SetFreeTime(int id, long time)
    {
        exchangeOfficeBoxTimeDic[id] = time;
        foreach (var box in callRedList.Concat(honorRedList))
            if (box.id == id)
                box.lastFreeTime = time;
    }

    private void ForgetDraws()
    {
        exchangeOfficeBoxTimeDic.Clear();
        foreach (var box in callRedList.Concat(honorRedList))
            box.lastFreeTime = 0;
        callRedNum = honorRedNum = 0;
        isCooling = false;
    }

    private void RecvExchangeOfficeBoxTime(Msg_BoxDataAck answer)
    {
        foreach (var box in answer.boxdatas)
            SetFreeTime((int)box.boxid, (long)box.lasttime);
        HandleMallRed();
    }

    /// <summary>A paid draw lets the free one wait anew, too.</summary>
    private void RecvExchangeOfficeBox(Msg_LuckBoxAck answer)
    {
        draws.TryDequeue(out int _);
        if (exchangeOfficeBoxTimeDic.ContainsKey((int)answer.boxid))
        {
            SetFreeTime((int)answer.boxid, playerModel.ServerNowTime);
            HandleMallRed();
        }
        EXTool.PopRewardView(answer.items, exchangeOfficeConfigDic.Values.SelectMany(static group => group).FirstOrDefault(box => box.ID == answer.boxid));
        SendViewEvent(UINotifyEvent.ExchangeOfficeBox);
    }
}
