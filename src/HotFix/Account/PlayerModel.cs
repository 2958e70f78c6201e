namespace HotFix.Kestrav;

/// <summary>What belongs to the player's role, and the tables of things that it can own.</summary>
[GameModel]
public sealed class PlayerModel : GameModel
{
    private const int LastCoin = 86;
    private const int LastShownCoin = 85;

    public ulong roleId;
    public string roleName = "";
    public int playerLevel = 1;

    /// <summary>The amount of each currency and material by its id.</summary>
    public double[] coins = new double[LastCoin + 1];

    /// <summary>True while the reward of a found egg is shown, which explains nothing.</summary>
    public bool isEgg;

    /// <summary>What was in boxes that the player hasn't seen yet.</summary>
    public List<Msg_BoxRandTimeNtf>? acklist;

    public Dictionary<int, TypeObjectConfig> typeObjectConfigDic = [];
    public List<TypeObjectConfig> currencyShowList = [];
    public Dictionary<int, GetWayConfig> getWayDic = [];
    public Dictionary<int, FunctionConfig> functionDic = [];
    public Dictionary<int, ObjectEffectsConfig> BoxEffects = [];

    public override void OnInit()
    {
        base.OnInit();
        var tables = HotFixMode.DataTable;
        typeObjectConfigDic = tables.LoadRowsById<TypeObjectConfig>();
        currencyShowList = [.. typeObjectConfigDic.Values.Where(static item => item.ID <= LastShownCoin)];
        getWayDic = tables.LoadRowsById<GetWayConfig>();
        functionDic = tables.LoadRowsById<FunctionConfig>();
        BoxEffects = tables.LoadRowsById<ObjectEffectsConfig>();
    }

    /// <summary>What the player has of a currency or material; -1 for anything else.</summary>
    public double GetCoinNumber(int id) => id is >= 1 and <= LastCoin ? coins[id] : -1;

    public TypeObjectConfig? GetTypeObjectConfigByID(int id) => typeObjectConfigDic.GetValueOrDefault(id);
}
