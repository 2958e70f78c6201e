/*
 * Shows the player's profile and keeps it current while it is open. OnEnter paints everything from
 * the models and asks the server for the stage ranking; the buttons send requests or open other
 * views. Answers go to PlayerModel, which updates its data and then raises an event, and
 * HandleEventNotify repaints just the parts concerned. The level gift and the ranking are drawn by
 * two helpers that work on this view's own scene object.
 */
using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>Who the player is and what it has done, with the gift of the next level and the ranking of stages.</summary>
[UIView("Information")]
public sealed class PersonalInformationView : UIView, IUpdate
{
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly LevelGift levelGift;
    private readonly StageRanking ranking;

    public PersonalInformationView(SceneObject sceneObject) : base(sceneObject)
    {
        levelGift = new LevelGift(sceneObject);
        ranking = new StageRanking(sceneObject);
        OnClickBeside("exitBtn");
        OnClick("changeBtn", static () => HotFixMode.UI.Open<ChangeNameView>());
        OnClick("copyBtn", CopyId);
        OnClick("AccountBtn", OpenAccountCenter);
        // Sends the request and changes nothing here; the panel moves on when GetLevelReward
        // arrives. The ranking's reward below works the same way.
        OnClick("getBtn", playerModel.SendUpLevelReward);
        OnClick("awardGetBtn", playerModel.SendGetLevelReward);
        OnClick("awardInforBtn", static () => HotFixMode.UI.Open<LevelRankRewardView>());
    }

    /// <summary>
    /// Read from the model on each use, so changes that the model writes into the answer, such as a
    /// new name, are seen. The view must not be entered before login.
    /// </summary>
    private RoleLoginAck Role => playerModel.serverRoleLoginAck!;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        SetText("roleUid", EXTool.Format("Information_47", playerModel.roleId));
        SetText("vipLevel", FormattableString.Invariant($"VIP{Role.VipLvl}"));
        SetText("levelText", FormattableString.Invariant($"{HotFixMode.GameModel.GetModel<BattleModel>().currentBestLevel}"));
        SetText("rebirthText", EXTool.GetBigLongNumber(Role.relivetimes));
        SetText("soulText", EXTool.GetBigLongNumber(Role.sumsoul));
        // Without valley data the damage counts as 0.
        SetText("damageText", EXTool.GetBigLongNumber(HotFixMode.GameModel.GetModel<MagicVallyModel>().magicServerData?.mostdmg ?? 0));
        SetText("fightValueText", EXTool.GetBigLongNumber(GetTeamStrength()));
        SetText("rankingText", GetArenaRank());
        SetText("creatDayText", GetAge());
        ShowFace();
        ShowLevel();
        levelGift.Show();
        // The answer comes later as RecieveLevelRanking, so the ranking isn't painted from fresh
        // data in this call.
        playerModel.SendLevelRanking();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            // A new level can make a gift available, so the gift's buttons are refreshed along
            // with the level.
            case UINotifyEvent.PlayerLevelChangeNotify:
                ShowLevel();
                levelGift.Show();
                break;
            case UINotifyEvent.GetLevelReward:
                // The model has raised rewardlevel before this event, so Show already displays the
                // following gift.
                levelGift.Show();
                EXTool.TextTips("Signin_11");
                break;
            // Comes for a new portrait alone too. The model has stored name and portrait by now,
            // so ShowFace reads the new ones.
            case UINotifyEvent.ChangeRoleName:
                EXTool.TextTips("Information_42");
                ShowFace();
                break;
            // An event whose content can't be read as a ranking matches no case and is ignored.
            case UINotifyEvent.RecieveLevelRanking when ViewNews.RecieveLevelRanking.TryRead(news, out var answer):
                ranking.Show(answer);
                break;
            case UINotifyEvent.RecieveLevelRankingReward:
                ranking.ShowTaken();
                break;
        }
    }

    public void OnUpdate() => ranking.OnUpdate();

    private static void OpenAccountCenter()
    {
        if (GlobalVariable.useSDK)
            Platform.Dispatch(Platform.SdkFuncID.OpenAccountCenter);
        else
            EXTool.TextTips("Information_46");
    }

    private void ShowFace()
    {
        SetText("nameText", Role.Name);
        PlayerWidgets.ShowHead(EXTool.GetReferceKey<Image>(sceneObject, "icon"), Role.headid);
    }

    private void ShowLevel()
    {
        PlayerWidgets.ShowFrame(EXTool.GetReferceKey<Image>(sceneObject, "iconBG"), playerModel);
        PlayerWidgets.ShowProgress(EXTool.GetReferceKey<UISlicedFilledImage>(sceneObject, "progressImage"), playerModel);
        SetText("gradeText", FormattableString.Invariant($"Lv.{playerModel.playerLevel}"));
        // Experience gained so far, then what is needed, both in the short form for big numbers.
        SetText("goldNum", $"{EXTool.GetBigLongNumber(Role.Exp)}/{EXTool.GetBigLongNumber(PlayerWidgets.GetNeededExperience(playerModel))}");
    }

    /// <summary>What the devils on the battle places are worth together. One that the roster doesn't know counts nothing.</summary>
    private static double GetTeamStrength()
    {
        var devils = HotFixMode.GameModel.GetModel<DevilModel>();
        float total = 0;
        // The battle places give just the ids; the strength is looked up in the devil model.
        foreach (var hero in HotFixMode.GameModel.GetModel<CompoundModel>().GetBattleHeros())
            total += devils.GetDevil(hero.guid)?.fightvalue ?? 0;
        return total;
    }

    private string GetArenaRank()
    {
        // Grade 0 stands for no rank and gets a fixed text, without division or number.
        if (Role.arenagrade == 0)
            return HotFixMode.Localization.Get("Information_38");
        // Grade 3 at rank 12 gives "A" and 12. A grade outside 1 to 4 leaves the division empty
        // but still shows the rank.
        string division = Role.arenagrade switch { 1 => "C", 2 => "B", 3 => "A", 4 => "S", _ => "" };
        return EXTool.Format("Information_34", division, Role.arenarank);
    }

    private string GetAge()
    {
        var born = EXTool.GetServerNowTime((long)Role.createtime);
        // Both times go through the same conversion, so their difference is sound. Days counts
        // full 24 hours, not calendar dates: from 23:00 on the 1st to 22:00 on the 3rd is 47
        // hours, which gives 1.
        int days = (EXTool.GetServerNowTime(playerModel.ServerNowTime) - born).Days;
        return EXTool.Format("Information_41", born.Year, born.Month, born.Day, days);
    }

    private void CopyId()
    {
        // Copies the bare number, without the text that surrounds it in "roleUid", so that it can
        // be pasted as an id.
        GameEngine.Current.TextInput.WriteClipboard(playerModel.roleId.ToString(CultureInfo.InvariantCulture));
        EXTool.TextTips("Explore_text8");
    }
}
