/*
 * Shows the outcome of a castle fight and decides where the player goes next. OnEnter takes the
 * outcome from the model's currentFightData and the rewards from the server's answer, and after a
 * victory short of the master's room it asks for the next room at once. OnClickConfrim later
 * compares the room in castleData with the one fought for to see whether that request was granted.
 * After repeated defeats a smaller window offers a new run, which OnClickReset requests and
 * ChaosCastleFightView completes when the model's notice arrives.
 */
namespace HotFix.Kestrav;

using static JumpFunction;

/// <summary>How a fight for a room ended. Parameter: the server's answer to its report.</summary>
[UIView("ChaosCastle")]
public sealed class ChaosCastleResultView : UIView
{
    private readonly ChaosCastleModel castleModel = HotFixMode.GameModel.GetModel<ChaosCastleModel>();
    private readonly ArtifactModel artifactModel = HotFixMode.GameModel.GetModel<ArtifactModel>();
    private readonly SceneObject info;
    private readonly SceneObject littleWin;
    private bool isWin;

    public ChaosCastleResultView(SceneObject uiView) : base(uiView)
    {
        info = Find("info")!;
        littleWin = Find("littleWin")!;
        OnClick("ConfirmBtn", OnClickConfrim);
        OnClick("blackmask", OnClickConfrim);
        // In the small window ConfirmBtn begins the castle anew, while the button of the same name
        // in the large one just goes on.
        OnClick(EXTool.GetReferceKey(littleWin, "ConfirmBtn"), OnClickReset);
        OnClick(EXTool.GetReferceKey(littleWin, "Cancelbtn"), static () => Go(JumpTarget.ChaosCastleView));
        var ways = Find("loseinfo");
        OnClick(EXTool.GetReferceKey(ways, "cultivatebtn")?.Find("go"), static () => Go(JumpTarget.DevilGrowthView));
        OnClick(EXTool.GetReferceKey(ways, "forgingbtn")?.Find("go"), static () => Go(JumpTarget.ArtifactEquipDepotView));
        OnClick(EXTool.GetReferceKey(ways, "rebirthbtn")?.Find("go"), static () => Go(JumpTarget.RebornView));
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        var answer = (Msg_CastleEndAck)parameters[0]!;
        isWin = castleModel.currentFightData.win == 1;
        ShowTitle(Find("win"), "shengli");
        ShowTitle(Find("lose"), "shibai");
        ShowTitle(EXTool.GetReferceKey(littleWin, "title"), "shibai");
        Show("win", isWin);
        Show("winners", isWin);
        Show("lose", !isWin);
        Show("losers", !isWin);
        Show("info", isWin);
        Show("loseinfo", !isWin);
        EXTool.TrySetActive(EXTool.GetReferceKey(Find("loseinfo"), "autoOff"), BattleModel.AreSkillsWaiting);
        // The model has counted this fight before it raised the answer. A first defeat gives
        // loseCount 1 and the large window; a second in the same room gives 2 and the small one.
        // Room 1 resets the count, so its defeats lead to the large window.
        littleWin.SetActive(castleModel.IsSerieLose);
        Show("Win", !castleModel.IsSerieLose);
        ShowPeople();
        SetInfo(answer);
        // The master's room has none after it. The flag must be read before the request is
        // answered, because the answer sets it for the next room.
        if (isWin && !castleModel.curIsBossApartment)
        {
            var next = new Msg_CastleDataReq { castleid = castleModel.currentFightData.castleid, castleapart = castleModel.currentFightData.castleapart + 1 };
            // With entersAtOnce false the model notes that the player is just looking at what
            // comes next, not standing at the door.
            castleModel.SendCastleData(next, entersAtOnce: false);
        }
        HotFixMode.Audio.StopBakgroundMusic();
        HotFixMode.Audio.PlayUISound(isWin ? "win.wav" : "fail.wav");
        openWithAni(isWin ? OpenAnimationEnum.Scale : OpenAnimationEnum.Alpha);
        // Puts the mask behind the window's own depth, so that it doesn't cover the result.
        Find<Canvas>("blackmask").SortingOrder = depth - 2;
    }

    private static void Go(JumpTarget place) => ToTarget(place, 0).Forget();

    private static void ShowTitle(SceneObject? title, string sprite)
    {
        if (title?.GetComponent<Image>() is not { } image)
            return;
        // Without a sprite for the language the image keeps the one it has. The size is set
        // afterwards, because it follows from the sprite.
        image.Sprite = LocalizationSprite.LoadSprite(sprite) ?? image.Sprite;
        image.SetNativeSize();
    }

    /// <summary>Over the window stand the first of the player's devils, or the master who saw them fail twice.</summary>
    private void ShowPeople()
    {
        var fight = castleModel.currentFightData;
        var stage = Find(isWin ? "winners" : "losers");
        HeroItem[] team = [.. HotFixMode.GameModel.GetModel<CompoundModel>().GetBattleHeros().OrderBy(static hero => hero.pos)];
        // The scene decides how many places there are: the loop ends at the first number without a
        // child. With three devils and five places, 0 to 2 are filled and 3 and 4 are hidden;
        // devils beyond the last place aren't shown.
        for (int i = 0; EXTool.GetReferceKey(stage, FormattableString.Invariant($"{i}")) is { } place; i++)
        {
            place.SetActive(i < team.Length);
            if (i < team.Length)
                EXTool.LoadSkeletonIcon(place, FormattableString.Invariant($"{team[i].heroid}"));
        }
        // Filled in whatever the outcome, even if the small window is hidden. Castle n stands at n
        // - 1 in the list.
        EXTool.LoadSkeletonIcon(EXTool.GetReferceKey(littleWin, "master"), castleModel.chaosCastleConfigList[(int)fight.castleid - 1].icon);
        EXTool.SetText(littleWin, "lost", EXTool.Format("ChaosCastle_Desc35", fight.castleid, fight.castleapart));
        EXTool.SetText(littleWin, "first", EXTool.Format("ChaosCastle_Desc35", fight.castleid, 1));
    }

    private void SetInfo(Msg_CastleEndAck answer)
    {
        EXTool.SetText(info, "fighttime", EXTool.FormatTime2((int)castleModel.currentFightData.second));
        EXTool.SetText(info, "coinnumber", EXTool.GetBigLongNumber(answer.reward_10));
        EXTool.SetText(info, "coinadd", "+" + EXTool.GetBigLongNumber(answer.reward_ext));
        EXTool.TrySetActive(EXTool.GetReferceKey(info, "coinadd"), answer.reward_ext > 0);
        List<ObjectItem> items = [];
        // The answer names one more object outside its list; it is put at the end, and a number of
        // 0 means that there is no item.
        foreach (var item in answer.items.Append(new ItemData { ItemID = (int)answer.object_id, ItemNum = (int)answer.objectnum }).Where(static item => item.ItemID != 0))
        {
            var entry = new ObjectItem { objectId = item.ItemID, count = item.ItemNum };
            items.Add(entry);
            // The box is already in the list when Unpack receives both. The loop walks the
            // answer's items and not this list, so additions to it can't disturb the loop.
            if (EXTool.IsBox(item.ItemID))
                RewardShow.Unpack(entry, items);
        }
        var template = Find("item")!;
        template.SetActive(false);
        foreach (var (i, item) in items.Index())
            ShowItem(EXTool.Clone(template, i, show: false), new ItemData { ItemID = item.objectId, ItemNum = (int)item.count });
    }

    private void ShowItem(SceneObject cell, ItemData item)
    {
        EXTool.ShowActRewardItem(cell, item);
        // Null for whatever is no artifact, and the star is then hidden.
        var artifact = artifactModel.artifactDic.GetValueOrDefault(item.ItemID);
        var star = EXTool.GetReferceKey<Image>(cell, "star");
        EXTool.TrySetActive(star?.Owner, artifact is not null);
        if (artifact is not null)
            EXTool.ShowArtifactGrade(star, artifact);
        OnClick(cell, () => EXTool.PushItemExplainView(item.ItemID, isCurrencyShowView: false));
    }

    /// <summary>Goes on to the doors. After the master's fall there are none, nor when the server has refused the next ones.</summary>
    private void OnClickConfrim()
    {
        // After a victory in room 3, castleData names room 4 once the next room is granted, and
        // the doors open. If it still names 3, the way leads to the castles' view. A defeat goes
        // to the doors of the same room.
        if (isWin && castleModel.castleData?.castleapart == castleModel.currentFightData.castleapart)
            Go(JumpTarget.ChaosCastleView);
        else
            ChaosCastleFightView.ShowRooms();
    }

    private void OnClickReset()
    {
        // This has to come first: it sets UpdateTier, by which the model answers with
        // ChaosCastleLoseUpdate, the notice on which the fight's view shows the doors.
        castleModel.UpdateRecordLevel();
        castleModel.SendCastleData(new Msg_CastleDataReq { castleid = castleModel.currentFightData.castleid, castleapart = 1 });
    }
}
