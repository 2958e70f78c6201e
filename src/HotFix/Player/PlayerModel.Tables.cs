namespace HotFix.Kestrav;

/// <summary>The tables of what a player can be, own and open. They are read once, at the start.</summary>
public sealed partial class PlayerModel
{
    /// <summary>Up to this id an object is a currency that the game explains by itself.</summary>
    private const int LastShownCurrency = 85;

    /// <summary>The numbers that the rules of every feature use, by their id.</summary>
    public Dictionary<int, int> defaultParam = [];

    public List<RandomNameConfig> nameConfigs = [];
    public Dictionary<int, TypeObjectConfig> typeObjectConfigDic = [];
    public List<TypeObjectConfig> currencyShowList = [];
    public List<GMCommandConfig> gMCommandList = [];
    public Dictionary<int, PieceAmountConfig> pieceAmountDic = [];
    public List<RankingConfig> rankingConfigList = [];
    public List<PlayerLevelConfig> playerLevelList = [];

    /// <summary>What each level pays, by the level.</summary>
    public Dictionary<int, PlayerLevelAwardConfig> awardConfigs = [];

    /// <summary>The portraits to choose from, in file order.</summary>
    public List<PlayerHeadIconConfig> headIconConfigs = [];

    public Dictionary<int, UnlockConfig> unlockDic = [];
    public List<TimesPriceConfig> timesPriceList = [];
    public Dictionary<int, GetWayConfig> getWayDic = [];
    public List<DropShowConfig> dropShowList = [];
    public List<TimeCDConfig> timeCDList = [];
    public Dictionary<int, FunctionConfig> functionDic = [];

    /// <summary>One row for each language, by its number, and one more.</summary>
    public Dictionary<int, PlayerNameConfig> playerName = [];

    /// <summary>The effect with which a box opens.</summary>
    public Dictionary<int, ObjectEffectsConfig> BoxEffects = [];

    /// <summary>The row of an item, currency or devil; null for an id that is none.</summary>
    public TypeObjectConfig? GetTypeObjectConfigByID(int id)
    {
        if (typeObjectConfigDic.TryGetValue(id, out var row))
            return row;
        EXDebug.Log($"type_object miss id ={id}");
        return null;
    }

    public TypeObjectConfig? GetTypeObjectConfigByID(uint id) => GetTypeObjectConfigByID((int)id);

    private void LoadTables()
    {
        var tables = HotFixMode.DataTable;
        foreach (var row in tables.LoadRows<DefaultConfig>())
            defaultParam[row.ID] = row.parameter;
        nameConfigs = [.. tables.LoadRows<RandomNameConfig>()];
        typeObjectConfigDic = tables.LoadRowsById<TypeObjectConfig>();
        currencyShowList = [.. typeObjectConfigDic.Values.Where(static item => item.ID <= LastShownCurrency)];
        gMCommandList = [.. tables.LoadRows<GMCommandConfig>()];
        pieceAmountDic = tables.LoadRowsById<PieceAmountConfig>();
        rankingConfigList = [.. tables.LoadRows<RankingConfig>()];
        playerLevelList = [.. tables.LoadRows<PlayerLevelConfig>()];
        foreach (var row in tables.LoadRows<PlayerLevelAwardConfig>())
            awardConfigs[row.level] = row;
        headIconConfigs = [.. tables.LoadRows<PlayerHeadIconConfig>()];
        unlockDic = tables.LoadRowsById<UnlockConfig>();
        timesPriceList = [.. tables.LoadRows<TimesPriceConfig>()];
        getWayDic = tables.LoadRowsById<GetWayConfig>();
        dropShowList = [.. tables.LoadRows<DropShowConfig>()];
        timeCDList = [.. tables.LoadRows<TimeCDConfig>()];
        functionDic = tables.LoadRowsById<FunctionConfig>();
        playerName = tables.LoadRowsById<PlayerNameConfig>();
        BoxEffects = tables.LoadRowsById<ObjectEffectsConfig>();
    }
}
