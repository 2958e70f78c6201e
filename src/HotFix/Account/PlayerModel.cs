using HotFix.Kestrav.PBMessage;

namespace HotFix.Kestrav;

/// <summary>What belongs to the player's role, and the tables of things that it can own.</summary>
[GameModel]
public sealed class PlayerModel : GameModel
{
    private const int LastCoin = 86;
    private const int LastShownCoin = 85;

    private long mServerNowTime;
    private double mLocalRealTime;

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

    /// <summary>The root of the login screen that is open.</summary>
    public SceneObject? enterGame;

    /// <summary>The answer to the role's login, kept up to date while the role plays.</summary>
    public RoleLoginAck? serverRoleLoginAck;

    /// <summary>What the role earned while it was away; null when there is nothing to tell.</summary>
    public Msg_OfflineRewardNtf? offlineNtf;

    /// <summary>The portraits to choose from, in file order.</summary>
    public List<PlayerHeadIconConfig> headIconConfigs = [];

    /// <summary>One row for each language, by its number.</summary>
    public Dictionary<int, PlayerNameConfig> playerName = [];

    /// <summary>The server's clock in Unix seconds, going on between two of its messages.</summary>
    public long ServerNowTime
    {
        get => mServerNowTime + (long)(GameEngine.Current.Clock.RealTime - mLocalRealTime);
        set
        {
            mServerNowTime = value;
            mLocalRealTime = GameEngine.Current.Clock.RealTime;
        }
    }

    public override void OnInit()
    {
        base.OnInit();
        var tables = HotFixMode.DataTable;
        typeObjectConfigDic = tables.LoadRowsById<TypeObjectConfig>();
        currencyShowList = [.. typeObjectConfigDic.Values.Where(static item => item.ID <= LastShownCoin)];
        getWayDic = tables.LoadRowsById<GetWayConfig>();
        functionDic = tables.LoadRowsById<FunctionConfig>();
        BoxEffects = tables.LoadRowsById<ObjectEffectsConfig>();
        headIconConfigs = [.. tables.LoadRowsById<PlayerHeadIconConfig>().Values];
        playerName = tables.LoadRowsById<PlayerNameConfig>();
    }

    public override void RegisterNetListen()
    {
        base.RegisterNetListen();
        NetworkManager.AddListener(MessageID.MSG_ROLE_LOGIN_ACK, ReceiveRoleLogin);
        NetworkManager.AddListener(MessageID.MSG_CLIENT_DATA_ACK, RecvClientData);
    }

    /// <summary>Starts the stage battle behind the main screen.</summary>
    public void StartBattle() => EXTool.TrySetActive(EXTool.GetBattleCollectorObj("map"), true);

    /// <summary>What the player has of a currency or material; -1 for anything else.</summary>
    public double GetCoinNumber(int id) => id is >= 1 and <= LastCoin ? coins[id] : -1;

    public TypeObjectConfig? GetTypeObjectConfigByID(int id) => typeObjectConfigDic.GetValueOrDefault(id);

    private void ReceiveRoleLogin(MessageRecvData data)
    {
        if (!data.TryRead(out RoleLoginAck answer)) return;
        serverRoleLoginAck = answer;
        ServerNowTime = answer.current;
        roleId = answer.RoleID;
        roleName = answer.Name;
        HotFixMode.Network.SetRoleID(roleId);
        HotFixMode.Network.Send(MessageID.MSG_CLIENT_DATA_REQ, new Msg_ClientDataReq());
        HotFixMode.GameModel.OnRoleLogin();
    }

    private void RecvClientData(MessageRecvData data) => SendViewEvent(UINotifyEventArg.UINotifyEvent.LoginRoleSuccess);
}
