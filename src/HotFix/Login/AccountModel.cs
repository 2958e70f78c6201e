using System.Runtime.InteropServices;
using System.Text.Json.Nodes;

namespace HotFix.Kestrav;

/// <summary>
/// The road from the account to a role in the game: version, account, server, role. Every answer sends the next request; the
/// login screens choose the server and show how far it is. What happens to the line on the way, and how the player leaves again,
/// stands in the other parts of this class.
/// </summary>
[GameModel]
public sealed partial class AccountModel : GameModel, IOnApplicationFocus
{
    private const string DeviceKey = "deviceId";

    private PlayerModel playerModel = null!;

    /// <summary>A login has begun and its overlay isn't there yet to hold back a second click.</summary>
    private bool isBeginning;

    /// <summary>How many roles have come into the game. One may come and be lost again while the screen is black.</summary>
    private int logins;

    public string clientVerion = "1.0.001";
    public int channel = 1;
    public ulong accountID;

    /// <summary>Where the account played last when it logged in; 0 when nowhere.</summary>
    public int lastLoginSerID;

    /// <summary>Proves the account to the chosen game server.</summary>
    public int loginCode;

    public ulong roleId;

    /// <summary>The server that is played on.</summary>
    public int serverId;

    /// <summary>The player's age by the platform's word; 0 when unknown.</summary>
    public int age;

    public List<ClientServerNode> serverList = [];
    public string accountName = "";
    public string accountPwd = "";

    /// <summary>The account had no role and is making one.</summary>
    public bool isCreateRole;

    public bool isLoginAccount;

    /// <summary>A role is in the game.</summary>
    public bool isLogin;

    public bool isRebackToLogin;

    public override void OnInit()
    {
        base.OnInit();
        playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
        HotFixMode.Event.AddListener<SDKEventArg>(HandleSDKEvnetNotify);
        HotFixMode.Event.AddListener<UINotifyEventArg>(OpenMainScreenAfterMove);
        channel = GameMode.Instance.Channel;
        clientVerion = GameMode.Instance.gameVersion;
    }

    public override void RegisterNetListen()
    {
        base.RegisterNetListen();
        BeforePlay(MessageID.MSG_CHECK_VERSION_ACK, ReceiveVersion);
        BeforePlay(MessageID.MSG_ACCOUNT_REG_ACK, ReceiveRegAccount);
        BeforePlay(MessageID.MSG_ACCOUNT_LOGIN_ACK, ReceiveAccountLogin);
        BeforePlay(MessageID.MSG_SERVER_LIST_ACK, ReceiveServerList);
        NetworkManager.AddListener(MessageID.MSG_RE_SERVER_LIST_ACK, ReceiveReServerList);
        BeforePlay(MessageID.MSG_SELECT_SERVER_ACK, ReceiveSelectServer);
        NetworkManager.AddListener(MessageID.MSG_RE_SELECT_SERVER_ACK, ReceiveReSelectServer);
        BeforePlay(MessageID.MSG_ROLE_LIST_ACK, ReceiveRoleList);
        NetworkManager.Answer<RoleCreateAck>(MessageID.MSG_ROLE_CREATE_ACK, ReceiveRoleCreate);
        NetworkManager.AddListener(MessageID.MSG_ROLE_LOGOUT_ACK, ReceiveRoleLogout);
        NetworkManager.AddListener(MessageID.MSG_NETWORK_STATUS_NTY, ReceiveNetworkStatus);
        NetworkManager.AddListener(MessageID.MSG_ROLE_RECONNECT_ACK, ReceiveRoleReconnect);
        NetworkManager.AddListener(MessageID.MSG_ROLE_OTHER_LOGIN_NTY, ReceiveOtherLogin);
        NetworkManager.AddListener(MessageID.MSG_SWITCH_FRONT_ACK, ReceiveSwitchFront);
        NetworkManager.AddListener(MessageID.MSG_SERVER_STATUS_NTY, ReceiveServerStatus);
    }

    public override void OnRoleLogin()
    {
        base.OnRoleLogin();
        isLogin = true;
        logins++;
    }

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        isCreateRole = false;
        isLogin = false;
        // It may have stood still for a message that closes with the screens.
        PauseGame(false);
        SendViewEvent(UINotifyEventArg.UINotifyEvent.OfflineMaskTimeStop);
    }

    /// <summary>Takes the whole road with an account that exists.</summary>
    public void LoginAccount(string strAccount, string strPassword) => BeginLogin(strAccount, strPassword, SendCheckVersion).Forget();

    /// <summary>Makes the account and goes on as <see cref="LoginAccount"/> does. When the name is taken the player reads it and stays.</summary>
    public void SendRegAccount(AccountRegReq req) =>
        BeginLogin(req.AccountName, req.Password, () => HotFixMode.Network.Send(MessageID.MSG_ACCOUNT_REG_REQ, req)).Forget();

    /// <summary>What the servers note about the machine that an account plays on.</summary>
    public AccountLog GetDeviceAccountLog()
    {
        var settings = GameEngine.Current.Settings;
        if (!settings.Has(DeviceKey))
            settings.SetString(DeviceKey, Guid.NewGuid().ToString("N"));
        string device = settings.GetString(DeviceKey);
        return new AccountLog
        {
            Channel = channel, Version = clientVerion, Uuid = device, Idfa = device, Imodel = RuntimeInformation.RuntimeIdentifier, Imei = "0",
        };
    }

    public void SendServerList() => HotFixMode.Network.Send(MessageID.MSG_SERVER_LIST_REQ, GetServerListRequest());

    /// <summary>The same from the game server, for a player who wants to move.</summary>
    public void SendReServerList() => HotFixMode.Network.Send(MessageID.MSG_RE_SERVER_LIST_REQ, GetServerListRequest());

    /// <summary>Goes on to a server; 0 leaves the choice to the login server.</summary>
    public void SendSelectedServerList(int serverId) =>
        HotFixMode.Network.Send(MessageID.MSG_SELECT_SERVER_REQ, new SelectServerReq { AccountID = accountID, ServerID = serverId });

    /// <summary>Moves the player to another server while a role plays.</summary>
    public void SendReSelectedServerList(int serverId) =>
        HotFixMode.Network.Send(MessageID.MSG_RE_SELECT_SERVER_REQ, new SelectServerReq { AccountID = accountID, ServerID = serverId });

    public void SendRoleCreate(string name, int headIconID) => HotFixMode.Network.Send(
        MessageID.MSG_ROLE_CREATE_REQ, new RoleCreateReq { AccountID = accountID, Name = name, Channel = channel, HeadID = headIconID });

    public void SendRoleLogin(ulong roleId, int LangID)
    {
        this.roleId = roleId;
        HotFixMode.Network.Send(
            MessageID.MSG_ROLE_LOGIN_REQ, new RoleLoginReq { AccountID = accountID, RoleID = roleId, LangID = LangID, LoginCode = loginCode });
    }

    /// <summary>These answers lead to a role. While one plays they mean nothing, and a refused one must not end the game.</summary>
    private void BeforePlay(MessageID answer, Action<MessageRecvData> handle) => NetworkManager.AddListener(answer, data =>
    {
        if (!isLogin)
            handle(data);
    });

    private async Task BeginLogin(string name, string password, Action firstRequest)
    {
        if (isBeginning)
            return;
        isBeginning = true;
        isLoginAccount = false;
        accountName = name;
        accountPwd = password;
        try
        {
            await LoadAnime.Show(LoadAnime.Account);
        }
        finally
        {
            isBeginning = false;
        }
        HotFixMode.Network.ConnectServer(
            global::GameFramework.Kestrav.GlobalVariable.ServerIp, global::GameFramework.Kestrav.GlobalVariable.loginPort, firstRequest);
    }

    private void SendCheckVersion() =>
        HotFixMode.Network.Send(MessageID.MSG_CHECK_VERSION_REQ, new CheckVersionReq { ClientVerion = clientVerion, Channel = channel });

    private ClientServerListReq GetServerListRequest() => new() { AccountID = accountID, Channel = channel, Version = clientVerion };

    private void ReceiveRegAccount(MessageRecvData data)
    {
        if (data.TryRead(out AccountRegAck _))
            SendCheckVersion();
        else
            GiveUpLogin();
    }

    private void ReceiveVersion(MessageRecvData data)
    {
        if (data.Read<CheckVersionAck>().RetCode != 0)
            return;
        HotFixMode.Network.Send(MessageID.MSG_ACCOUNT_LOGIN_REQ, new AccountLoginReq
        {
            AccountName = accountName, Password = accountPwd, Channel = channel, FromChannel = true, LoginLog = GetDeviceAccountLog(),
        });
    }

    private void ReceiveAccountLogin(MessageRecvData data)
    {
        if (!data.TryRead(out AccountLoginAck answer))
        {
            GiveUpLogin();
            return;
        }
        isLoginAccount = true;
        accountID = answer.AccountID;
        lastLoginSerID = answer.LastSvrID;
        SendViewEvent(UINotifyEventArg.UINotifyEvent.LoginSuccess);
    }

    private void GiveUpLogin()
    {
        HotFixMode.Network.Close();
        SendViewEvent(UINotifyEventArg.UINotifyEvent.LoginRolefail);
    }

    private void ReceiveServerList(MessageRecvData data)
    {
        if (!TakeServerList(data))
            SendViewEvent(UINotifyEventArg.UINotifyEvent.LoginRolefail);
    }

    private void ReceiveReServerList(MessageRecvData data) => TakeServerList(data);

    private bool TakeServerList(MessageRecvData data)
    {
        if (!data.TryRead(out ClientServerListAck answer))
            return false;
        answer.SvrNodes.Sort(static (a, b) => a.SvrID.CompareTo(b.SvrID));
        serverList = answer.SvrNodes;
        ViewNews.ServerList.Raise(this, answer);
        return true;
    }

    private void ReceiveSelectServer(MessageRecvData data)
    {
        if (data.TryRead(out SelectServerAck answer))
            EnterServer(answer);
        else
            SendViewEvent(UINotifyEventArg.UINotifyEvent.LoginRolefail);
    }

    private void EnterServer(SelectServerAck answer)
    {
        serverId = answer.ServerID;
        loginCode = answer.LoginCode;
        HotFixMode.Network.ConnectServer(answer.ServerAddr, answer.ServerPort, () => HotFixMode.Network.Send(
            MessageID.MSG_ROLE_LIST_REQ, new RoleListReq { AccountID = accountID, LoginCode = loginCode, ServerID = (uint)serverId }));
    }

    private void ReceiveRoleList(MessageRecvData data)
    {
        var answer = data.Read<RoleListAck>();
        if (answer.RetCode != 0)
            return;
        isCreateRole = answer.RoleLists.Count == 0;
        if (!isCreateRole)
        {
            SendRoleLogin(answer.RoleLists[0].RoleID, (int)HotFixMode.Localization.Language);
            return;
        }
        HotFixMode.UI.RemoveUI<LoadAnime>(isDestroy: true);
        HotFixMode.UI.Open<CreateRoleView>();
    }

    private void ReceiveRoleCreate(RoleCreateAck answer)
    {
        SendRoleLogin(answer.RoleID, (int)HotFixMode.Localization.Language);
        SendViewEvent(UINotifyEventArg.UINotifyEvent.CreateRoleSuccess);
    }

    /// <summary>What the platform's SDK tells of the player. Nothing of it is logged.</summary>
    private void HandleSDKEvnetNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not SDKEventArg sdk)
            return;
        if (sdk.notify == SDKEventArg.SDKNotifyEvent.SDKLogOut && isLogin)
            SendRoleLogout();
        if (sdk.notify == SDKEventArg.SDKNotifyEvent.SDKRealNameData)
            age = sdk.param is [JsonObject message, ..] && int.TryParse(message["param0"]?.ToString(), out int years) ? years : 0;
    }
}
