namespace HotFix.Kestrav;

/// <summary>
/// The amounts of every currency and material. An amount can be read at once; what a box brings is told to the views a moment
/// later, when its contents have flown out.
/// </summary>
public sealed partial class PlayerModel
{
    private const float BoxDelay = 1.5f;

    /// <summary>More than can lie between two answers of the server.</summary>
    private const int MostDrops = 1000;

    /// <summary>What was found and hasn't surely reached the server. Nobody answers these messages, so each has a number.</summary>
    private readonly Queue<Msg_BattleReward> drops = [];

    private uint lastDrop;
    private DelayedChange? delayed;

    public double gold;
    public double soul;
    public double magina;
    public double diamond;
    public double compoundAnima;

    /// <summary>The amount of each kind by its number.</summary>
    public double[] coins = new double[(int)CoinEnum.Count];

    /// <summary>What the player has of a kind; -1 for an id that isn't counted here.</summary>
    public double GetCoinNumber(CoinEnum type) => GetCoinNumber((int)type);

    public double GetCoinNumber(int id) => id > 0 && id < coins.Length ? coins[id] : -1;

    /// <summary>Sets an amount and tells the views how much it changed by. A negative amount is no amount and changes nothing.</summary>
    public void SetCoinNumber(CoinEnum kind, double count, DropOriType oriType)
    {
        if (count < 0 || kind < 0 || kind >= CoinEnum.Count)
            return;
        mallModel?.mallRed.CurrencyEnough(kind, count);
        double old = Store(kind, count);
        if (oriType == DropOriType.Box)
        {
            delayed = new DelayedChange(kind, old, count - old);
            return;
        }
        if (delayed is { } waiting && waiting.Kind == kind)
        {
            waiting.Change = count - waiting.Before;
            return;
        }
        ViewNews.CoinChangeNotify.Raise(this, (kind, count - old));
    }

    /// <summary>Adds what the game found by itself, and tells the server.</summary>
    public void ChangeCoinNmber(CoinEnum kind, double count, DropOriType oriType)
    {
        SetCoinNumber(kind, GetCoinNumber(kind) + count, oriType);
        if (count > 0)
            SendSingleBattleRewardData((int)kind, count, (int)oriType);
        else
            EXDebug.Log($"ChangeCoinNmber  count:{count}");
    }

    public void SendSingleBattleRewardData(int kind, double count, int oriType)
    {
        var drop = new Msg_BattleReward { RewardType = oriType, ItemID = kind, ItemNum = count };
        // A server that doesn't count them can't say which ones are missing.
        if (lastDrop != 0)
        {
            drop.Number = ++lastDrop;
            drops.Enqueue(drop);
            if (drops.Count > MostDrops)
                drops.Dequeue();
        }
        HotFixMode.Network.Send(MessageID.MSG_BATTLE_REWARD, drop);
    }

    /// <summary>
    /// The server has counted the drops up to this number. What a broken line or a full disk has swallowed is sent again before anything
    /// else: the next stage's start ends its chest.
    /// </summary>
    public void SendDropsAgain(uint counted)
    {
        // Whoever played the role elsewhere meanwhile has used the next numbers up.
        lastDrop = Math.Max(lastDrop, counted);
        while (drops.TryPeek(out var drop) && drop.Number <= counted)
            drops.Dequeue();
        foreach (var drop in drops)
            HotFixMode.Network.Send(MessageID.MSG_BATTLE_REWARD, drop);
    }

    /// <summary>Stores an amount and returns the old one. The first five kinds have a field of their own, which counts.</summary>
    private double Store(CoinEnum kind, double count)
    {
        double old = kind switch
        {
            CoinEnum.Gold => Replace(ref gold, count),
            CoinEnum.Soul => Replace(ref soul, count),
            CoinEnum.Magina => Replace(ref magina, count),
            CoinEnum.Diamond => Replace(ref diamond, count),
            CoinEnum.CompoundAnima => Replace(ref compoundAnima, count),
            _ => coins[(int)kind],
        };
        coins[(int)kind] = count;
        return old;
    }

    private static double Replace(ref double field, double value)
    {
        double old = field;
        field = value;
        return old;
    }

    private void TellDelayedChange()
    {
        if (delayed is not { } change)
            return;
        change.Waited += GameEngine.Current.Clock.DeltaTime;
        if (change.Waited < BoxDelay)
            return;
        delayed = null;
        ViewNews.CoinChangeNotify.Raise(this, (change.Kind, change.Change));
    }

    private void TakeAmounts(RoleLoginAck answer)
    {
        Take(CoinEnum.Gold, answer.gold);
        Take(CoinEnum.Soul, answer.soul);
        foreach (var coin in answer.coinlists)
            Take((CoinEnum)coin.kind, coin.count);
        RefreshMall();

        // The server will hear in a moment of the drops that are on their way.
        void Take(CoinEnum kind, double count) =>
            SetCoinNumber(kind, count + drops.Where(drop => drop.ItemID == (int)kind).Sum(static drop => drop.ItemNum), DropOriType.None);
    }

    private void ReceiveCoinChangeNotify(MessageRecvData data)
    {
        var news = data.Read<CoinChangeNty>();
        SetCoinNumber((CoinEnum)news.cointype, news.coinvalue, DropOriType.None);
        RefreshMall();
    }

    // The field is written first, so that these two tell a change of 0: the drops have flown to their bar already.
    private void ReceiveGoldNotify(MessageRecvData data)
    {
        var news = data.Read<GoldNotify>();
        gold = news.gold;
        if (serverRoleLoginAck is { } role)
            role.sumgold = news.sumgold;
        SetCoinNumber(CoinEnum.Gold, gold, DropOriType.None);
    }

    private void ReceiveSoulNotify(MessageRecvData data)
    {
        var news = data.Read<SoulNotify>();
        soul = news.soul;
        if (serverRoleLoginAck is { } role)
            role.sumsoul = news.sumsoul;
        SetCoinNumber(CoinEnum.Soul, soul, DropOriType.None);
    }

    private void RefreshMall()
    {
        if (EXTool.FunctionUnlockState(GameFunction.Mall) == FunctionUnlockEnum.Unlocked)
            mallModel?.HandleMallRed2();
    }

    /// <summary>What the views will be told of a box: later changes of the same kind count from the amount before it.</summary>
    private sealed class DelayedChange(CoinEnum kind, double before, double change)
    {
        public CoinEnum Kind => kind;

        public double Before => before;

        public double Change = change;
        public float Waited;
    }
}
