/*
 * Answers the client's requests about a role's own profile and copies that profile into the login
 * answer. All handlers read and change the one Profile state of the role. A refused check ends a
 * request by exception, so in each handler the order of checks and changes decides what has
 * happened by then.
 */
namespace LocalServer.Player;

/// <summary>Name, head, language and level rewards.</summary>
public sealed class ProfileFeature(RoleDirectory roles, GameTables tables, Rewards rewards) : IFeature, IRoleLoginPart
{
    private const int RenamePrice = 300;

    public void Fill(Role role, RoleLoginAck answer)
    {
        var profile = role.Get<Profile>();
        answer.Level = profile.Level;
        answer.VipLvl = profile.VipLevel;
        answer.Exp = profile.Experience;
        answer.rewardlevel = (uint)profile.RewardedLevel;
        answer.headid = profile.Head;
        answer.langid = profile.Language;
        answer.changename = profile.Renamed;
        // Stage counts from 1 and the client is sent one less: a new role at stage 1 sends 0.
        answer.curstageid = (ulong)(profile.Stage - 1);
        answer.moststageid = (ulong)profile.BestStage;
        answer.stagenum = (uint)profile.StagesCleared;
        answer.relivetimes = (uint)profile.Rebirths;
        answer.maxfightval = profile.BestFightValue;
    }

    /// <summary>Another head alone is free, and so is the first change of the name.</summary>
    [Request(MessageID.MSG_ROLE_CHG_NAME_REQ)]
    public RoleChangeNameAck Rename(Role role, RoleChangeNameReq request)
    {
        var profile = role.Get<Profile>();
        if (request.HeadID != profile.Head)
        {
            // Two conditions guard a new head: the best stage here, then the head's own level in
            // Heads.Choose. An unchanged head skips both, so a role below that stage can still
            // change its name.
            Refusal.Unless(profile.BestStage >= tables.Parameters[GameParameter.HeadStage], MessageRetCode.MRC_HEADID_UNLOCK);
            Heads.Choose(role, request.HeadID, tables);
        }
        if (request.NewName == role.Name)
            return new RoleChangeNameAck();

        RoleNames.Check(request.NewName);
        roles.Rename(role, request.NewName);
        // The counter is compared before it grows: the first change sees 0 and is free, the second
        // sees 1 and costs 300 diamonds.
        if (profile.Renamed++ > 0)
            Money.Spend(role, EItemType.EIT_MONEY_DIAMOND, RenamePrice);
        return new RoleChangeNameAck();
    }

    [Request(MessageID.MSG_ROLE_SWITCH_LANG_REQ)]
    public RoleSwitchLangAck SwitchLanguage(Role role, RoleSwitchLangReq request)
    {
        role.Get<Profile>().Language = (int)request.LangID;
        return new RoleSwitchLangAck();
    }

    /// <summary>Pays the level after the last paid one.</summary>
    [Request(MessageID.MSG_LEVEL_REWARD_REQ)]
    public Msg_LevelRewardAck TakeLevelReward(Role role, Msg_Request request)
    {
        var profile = role.Get<Profile>();
        Refusal.Unless(profile.RewardedLevel < profile.Level, MessageRetCode.MRC_LEVEL_REWARDED);
        // One level is paid per request. At level 5 with level 2 paid last, this finds the row of
        // level 3, and two more requests are needed for 4 and 5.
        var reward = tables.Rows<PlayerLevelAwardConfig>().FirstOrDefault(row => row.level == profile.RewardedLevel + 1);
        Refusal.Unless(reward is not null, MessageRetCode.MRC_LEVEL_REWARDED);

        profile.RewardedLevel++;
        rewards.Give(role, reward!.gift_id, reward.gift_number);
        return new Msg_LevelRewardAck();
    }

    [Request(MessageID.MSG_HERO_FIGHTUPDATA_NTF)]
    public void NoteFightValue(Role role, Msg_Request request)
    {
        var profile = role.Get<Profile>();
        profile.BestFightValue = Math.Max(profile.BestFightValue, request.data);
    }
}
