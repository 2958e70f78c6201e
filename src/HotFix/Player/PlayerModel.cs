namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>
/// The role that plays: who it is, what it owns, how far it came, and the server's clock. The answer to the role's login fills all
/// of it and then lets every other model begin. The other parts of this class hold the tables, the amounts, the flags that the
/// server keeps for us, the profile and what is asked or told once a day.
/// </summary>
[GameModel]
public sealed partial class PlayerModel : GameModel, IUpdate
{
    private AccountModel accountModel = null!;
    private MallModel? mallModel;

    /// <summary>The login screen that is open.</summary>
    public SceneObject? enterGame;

    /// <summary>The answer to the role's login, kept up to date while the role plays.</summary>
    public RoleLoginAck? serverRoleLoginAck;

    /// <summary>The stage that is fought.</summary>
    public int currentLevel;

    public int playerLevel = 1;
    public int vipLevel;
    public string roleName = "";

    /// <summary>0 until the first role logs in.</summary>
    public ulong roleId;

    /// <summary>The name was changed before, so that the next change costs something.</summary>
    public bool isRename;

    public int serverId;
    public string serverName = "";

    public override void OnInit()
    {
        isLoadCompleted = false;
        LoadTables();
        isLoadCompleted = true;
        HotFixMode.OfflineMask.OnInit(this);
        accountModel = HotFixMode.GameModel.GetModel<AccountModel>();
        mallModel = HotFixMode.GameModel.GetModel<MallModel>();
        Destinations.Register<PersonalInformationView>(JumpFunction.JumpTarget.PersonalInformation);
        Destinations.Register<ChangeNameView>(JumpFunction.JumpTarget.SetName);
        Destinations.Register<MainSetView>(JumpFunction.JumpTarget.SettingMainView);
        base.OnInit();
    }

    public override void RegisterNetListen()
    {
        base.RegisterNetListen();
        NetworkManager.Answer<RoleLoginAck>(MessageID.MSG_ROLE_LOGIN_ACK, ReceiveRoleLogin);
        NetworkManager.AddListener(MessageID.MSG_COIN_NTY, ReceiveCoinChangeNotify);
        NetworkManager.AddListener(MessageID.MSG_GOLD_NOTIFY, ReceiveGoldNotify);
        NetworkManager.AddListener(MessageID.MSG_SOUL_NOTIFY, ReceiveSoulNotify);
        NetworkManager.AddListener(MessageID.MSG_ROLE_EXP_NTY, RecvRoleExp);
        NetworkManager.AddListener(MessageID.MSG_CLIENT_DATA_ACK, RecvClientData);
        NetworkManager.AddListener(MessageID.MSG_LEVEL_REWARD_ACK, RecieveUpLevelReward);
        NetworkManager.AddListener(MessageID.MSG_ROLE_CHG_NAME_ACK, RecieveChangeName);
        NetworkManager.AddListener(MessageID.MSG_STAGE_RANK_ACK, RecieveLevelRanking);
        NetworkManager.Answer<Msg_StageRankRewardAck>(MessageID.MSG_STAGE_RANK_REWARD_ACK, RecieveGetLevelReward);
        NetworkManager.AddListener(MessageID.MSG_OFFLINE_REWARD_NTF, ReceiveOfflineReward);
        NetworkManager.AddListener(MessageID.MSG_BROAD_SVRTIME_NTY, RecvServerTimeNty);
        NetworkManager.AddListener(MessageID.MSG_BOXRAND_TIME_NTF, ReceiveBoxRandTimeNtf);
        NetworkManager.AddListener(MessageID.MSG_APP_COMMENT_DATA_ACK, ReceiveCommentData);
        NetworkManager.Answer<Msg_AppCommentAwardAck>(
            MessageID.MSG_APP_COMMENT_AWARD_ACK, ReceiveCommentAward, _ => SendViewEvent(UINotifyEvent.GradeRefused));
    }

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        offlineNtf = null;
        ForgetRole();
    }

    public override void OnReborn()
    {
        base.OnReborn();
        delayed = null;
    }

    /// <summary>The night may have ended while nobody was on the line.</summary>
    public override void OnReconnected(RoleLoginAck answer)
    {
        base.OnReconnected(answer);
        // The flags lead a role into the game. Whoever lost them with the line still waits for it.
        if (clientDataDic.Count == 0)
            SendClientData();
        SendLevelRanking();
        SendAppCommentDataReq();
    }

    public void OnUpdate() => TellDelayedChange();

    /// <summary>Starts the stage battle behind the main screen.</summary>
    public void StartBattle()
    {
        EXTool.TrySetActive(EXTool.GetBattleCollectorObj("map"), true);
        EXTool.TrySetActive(EXTool.GetBattleCollectorObj("BattleCutMask"), true);
        HotFixMode.Battle.StartBattle(Battle.BattleType.Normal).Forget();
    }

    /// <summary>Forgets what the last role's skills, artifacts and purchases added to its gains.</summary>
    public void ClearGlobalReward()
    {
        GlobalVariable.goldDropPassiveReward = GlobalVariable.goldDropArtifactReward = GlobalVariable.goldDropStoreReward = 0;
        GlobalVariable.soulDropPassiveReward = GlobalVariable.soulDropArtifactReward = 0;
        GlobalVariable.soulDropSubArtifactReward = GlobalVariable.soulDropShopReward = 0;
        GlobalVariable.rebirthPassiveSoulReward = GlobalVariable.rebirthArtifactSoulReward = GlobalVariable.rebirthShopSoulReward = 0;
        GlobalVariable.soulBuffReward = 0;
    }

    private void ReceiveRoleLogin(RoleLoginAck answer)
    {
        ForgetRole();
        serverRoleLoginAck = answer;
        currentLevel = (int)(uint)answer.curstageid + 1;
        ServerNowTime = answer.current;
        // Written first, so that nobody hears of a change.
        (gold, soul, lastDrop) = (answer.gold, answer.soul, answer.drops);
        roleId = answer.RoleID;
        TakeRole(answer);
        HotFixMode.GameModel.GetModel<TaskModel>().InitTaskData(answer.TaskData);
        HotFixMode.Network.SetRoleID(roleId);
        HotFixMode.GameModel.GetModel<GuideModel>().LoadLeftGuides(answer.gids);
        ClearGlobalReward();
        SendClientData();
        HotFixMode.GameModel.OnRoleLogin();
        SendClientJumpBtnToServer();
        serverId = answer.serverid;
        serverName = answer.servername;
        SubmitRoleData(accountModel.isCreateRole ? NewRole : EnterGame);
        accountModel.isCreateRole = false;
        SendAppCommentDataReq();
        DecideTime(init: true);
    }

    /// <summary>After a broken line the role is what a login would tell of it, and what was found meanwhile is brought to the server.</summary>
    public void TakeBack(RoleLoginAck answer)
    {
        if (serverRoleLoginAck is not { } role)
            return;
        bool isNewName = role.Name != answer.Name, hasNewFace = role.headid != answer.headid;
        role.Take(answer);
        SendDropsAgain(answer.drops);
        TakeRole(answer);
        if (isNewName || hasNewFace)
            ViewNews.ChangeRoleName.Raise(this, isNewName);
        SendViewEvent(UINotifyEvent.PlayerLevelChangeNotify);
    }

    private void TakeRole(RoleLoginAck answer)
    {
        (playerLevel, vipLevel, roleName, isRename) = (answer.Level, answer.VipLvl, answer.Name, answer.changename > 0);
        HotFixMode.GameModel.GetModel<BattleModel>().currentBestLevel = (int)(uint)answer.moststageid;
        TakeAmounts(answer);
    }

    /// <summary>A login tells only what the new role has, and may come without a logout; the rest must not be left over from the one before.</summary>
    private void ForgetRole()
    {
        Array.Clear(coins);
        magina = diamond = compoundAnima = 0;
        drops.Clear();
        delayed = null;
        clientDataDic.Clear();
        isFirstUnlock = 0;
        stageRankAck = null;
        acklist = null;
        isEgg = false;
        commentAward = 0;
        letterDraft = "";
        followViewJumpBtns.Clear();
        followShow = inviteShow = false;
    }

    private void RecvRoleExp(MessageRecvData data)
    {
        var news = data.Read<Msg_RoleExpNtf>();
        playerLevel = (int)news.level;
        if (serverRoleLoginAck is { } role)
            (role.Level, role.Exp) = (playerLevel, news.exp);
        UpdateInformation();
        SendViewEvent(UINotifyEvent.PlayerLevelChangeNotify);
        SubmitRoleData(LevelUp);
    }
}
