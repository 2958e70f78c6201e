namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>Name and portrait, level rewards and the ranking of stages.</summary>
public sealed partial class PlayerModel
{
    private string changeName = "";
    private uint iconID;

    /// <summary>The stage ranking as it was last told; null until then.</summary>
    public Msg_StageRankAck? stageRankAck;

    /// <summary>Whether the player has reached a level whose gift isn't taken. The last levels have none.</summary>
    public bool IsLevelGiftWaiting => serverRoleLoginAck is { } role && role.rewardlevel < Math.Min(role.Level, awardConfigs.Count);

    /// <summary>What the player's level brings.</summary>
    public PlayerLevelAwardConfig? LevelAward => awardConfigs.GetValueOrDefault(PlayerLevelAwardConfig.RowOf(playerLevel, awardConfigs.Count));

    /// <summary>What it takes to reach a level that the level table lacks.</summary>
    public double GetUpgradeNeedGoldNum(int level) => PlayerLevelFormulas.ExperienceBeyondTable(level, defaultParam);

    /// <summary>What a rank is paid.</summary>
    /// <param name="type">The ranking: 1 to 4 the arena's levels, 10 the valley, 11 the stages.</param>
    /// <param name="percent">The rank's share of all ranks, from 0 to 1.</param>
    public List<ObjectItem> GetRankReward(int type, int rank, float percent) => RankingFormulas.GetReward(rankingConfigList, type, rank, percent);

    public void SendUpLevelReward() => HotFixMode.Network.Send(MessageID.MSG_LEVEL_REWARD_REQ, new Msg_Request());

    public void SendLevelRanking() => HotFixMode.Network.Send(MessageID.MSG_STAGE_RANK_REQ, new Msg_Request());

    public void SendGetLevelReward() => HotFixMode.Network.Send(MessageID.MSG_STAGE_RANK_REWARD_REQ, new Msg_Request());

    public void SendChangeName(string name, uint headID)
    {
        changeName = name;
        iconID = headID;
        HotFixMode.Network.SendCovered(MessageID.MSG_ROLE_CHG_NAME_REQ, new RoleChangeNameReq { NewName = name, HeadID = headID });
    }

    /// <summary>Lights the badge at the player's portrait while a level's or the ranking's reward waits.</summary>
    public void UpdateInformation()
    {
        if (stageRankAck is not { } ranking || serverRoleLoginAck is null)
            return;
        bool isWaiting = IsLevelGiftWaiting || ranking is { status: 0, myrank2: not 0 };
        HotFixMode.UI.RedPoint.SetInvoke(RedPointConst.Information, isWaiting ? 1 : 0);
    }

    private void RecieveUpLevelReward(MessageRecvData data)
    {
        if (data.Read<Msg_LevelRewardAck>().result != 0 || serverRoleLoginAck is not { } role)
            return;
        role.rewardlevel++;
        // A number needs no window, but a devil has a name and a face.
        if (awardConfigs.GetValueOrDefault((int)role.rewardlevel) is { } gift && HotFixMode.GameModel.GetModel<CharacterModel>().CheckIsDevil(gift.gift_id))
            EXTool.PopRewardView([new ItemData { ItemID = gift.gift_id, ItemNum = (int)gift.gift_number }]);
        UpdateInformation();
        SendViewEvent(UINotifyEvent.GetLevelReward);
    }

    private void RecieveChangeName(MessageRecvData data)
    {
        uint code = data.Read<RoleChangeNameAck>().RetCode;
        if (code != 0)
        {
            if (code == (uint)MessageRetCode.MRC_NOT_ENOUGH_ITEM)
                EXTool.TextTips("Information_202");
            else
                EXTool.ErrorCodeTips(code);
            return;
        }
        bool isNewName = roleName != changeName;
        if (serverRoleLoginAck is { } role)
            (role.Name, role.headid) = (changeName, iconID);
        roleName = changeName;
        if (HotFixMode.GameModel.GetModel<ChatModel>().selfRoleData is { } self)
            self.RoleName = changeName;
        ViewNews.ChangeRoleName.Raise(this, isNewName);
    }

    private void RecieveLevelRanking(MessageRecvData data)
    {
        stageRankAck = data.Read<Msg_StageRankAck>();
        UpdateInformation();
        ViewNews.RecieveLevelRanking.Raise(this, stageRankAck);
    }

    private void RecieveGetLevelReward(Msg_StageRankRewardAck answer)
    {
        EXTool.PopRewardView(answer.items);
        if (stageRankAck is { } ranking)
            ranking.status = 1;
        UpdateInformation();
        SendViewEvent(UINotifyEvent.RecieveLevelRankingReward);
    }
}
