/*
 * Adds up the strength of the placed devils and shows the sum together with the signs of the
 * active bonuses. News leads through Refresh to UpdateFightValue, which stores the new sum, notes
 * the difference in untold and starts a count; OnUpdate then moves the displayed number and
 * reports the difference when it can be seen. The bonuses take their own way through ShowBonuses
 * or UpdateYokeData, which remembers their ids in order to notice a change.
 */
using System.Globalization;
using HotFix.Kestrav.Battle;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>How strong those in front are together, and the signs of the bonuses for their company.</summary>
public sealed class UIFightValue(UIView parentView) : UIComponent(parentView), IUpdate
{
    private const float changeTime = 1;

    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly CompoundModel compoundModel = HotFixMode.GameModel.GetModel<CompoundModel>();
    private readonly DevilModel devilModel = HotFixMode.GameModel.GetModel<DevilModel>();
    private readonly YokeModel yokeModel = HotFixMode.GameModel.GetModel<YokeModel>();
    private List<int> yokeIdList = [];

    /// <summary>The strength that holds in the special modes, where gold levels don't count.</summary>
    private bool isSoul;

    /// <summary>Until the first news the value is shown without a word about what changed.</summary>
    private bool isFresh;

    /// <summary>
    /// The true sum, which is ahead of the displayed number while that is still counting.
    /// </summary>
    private long fight;

    /// <summary>What the player hasn't been told yet.</summary>
    private long untold;

    private double shown;
    private double start;
    private float curTime;
    private bool isChange;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        isFresh = true;
        untold = 0;
        // Has to be known before UpdateFightValue runs, as it decides which strength of a devil is
        // summed.
        isSoul = parameters is [UIComponentEnum.SoulFightValue, ..];
        SetText("Text", HotFixMode.Localization.Get(isSoul ? "MainView_SoulCombat" : "MainView_Combat"));
        UpdateFightValue();
        EXTool.TrySetActive(EXTool.GetReferceKey(Find("yoke"), "UI_zhanli"), false);
        OnClick(EXTool.GetReferceKey(Find("yoke"), "bg"), static () => HotFixMode.UI.Open<YokeView>());
        ShowBonuses().Forget();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case UINotifyEvent.UpdataFightValue:
                Refresh();
                break;
            case UINotifyEvent.GuideChange or UINotifyEvent.UpdateLevel:
                ShowBonuses().Forget();
                break;
            // Outside of normal battles a change of bonuses is ignored here.
            case UINotifyEvent.UpdateYoke when HotFixMode.Battle.currentBattleType == BattleType.Normal:
                UpdateYokeData(isNews: true);
                Refresh();
                break;
        }
    }

    /// <summary>Counts from the value that is shown to the new one.</summary>
    public void OnUpdate()
    {
        TellChange();
        if (!isChange)
            return;
        curTime += GameEngine.Current.Clock.DeltaTime;
        isChange = curTime < changeTime;
        // Moves evenly and ends exactly on the sum: from 1000 to 1500, after a quarter of
        // changeTime, it writes 1125.
        Write(isChange ? start + (fight - start) * curTime / changeTime : fight);
    }

    /// <summary>Says beside the sum how much it changed, when the player can see both. What changes meanwhile is added up.</summary>
    private void TellChange()
    {
        // Waits while an earlier report is still open. Whether the sky is seen matters only in the
        // main view; elsewhere the report comes at once.
        if (untold == 0 || HotFixMode.UI.GetUIView<FightValChangeView>() is not null || parentView is MainView && !Sky.IsSeen)
            return;
        // On the low layer a window that opens meanwhile covers it.
        HotFixMode.UI.Push<FightValChangeView>(UILayer.Low, allowMulti: false, (float)untold).Forget();
        untold = 0;
    }

    private async Task ShowBonuses()
    {
        await EXTool.ShowFunctionLock(Find("yoke"), GameFunction.SoulPower, null, null);
        // If the view was left during the wait, its widgets are not touched any more.
        if (!Shown.IsCancellationRequested)
            UpdateYokeData(isNews: false);
    }

    private void Refresh()
    {
        // Must precede the update, which would otherwise write the sum at once, without a count or
        // a report.
        isFresh = false;
        UpdateFightValue();
    }

    private void UpdateFightValue()
    {
        long last = fight;
        // A hero whose devil isn't found counts as 0.
        fight = compoundModel.GetBattleHeros().Sum(hero => devilModel.GetDevil(hero.guid) is { } devil ? isSoul ? (long)devil.fightServer : (long)devil.fightvalue : 0);
        if (isFresh)
            Write(fight);
        else if (last != fight)
        {
            // Differences add up until they are told: 100 to 150 to 130 leaves 30. The count
            // starts from the displayed number, so one that is interrupted goes on without a jump.
            untold += fight - last;
            (start, curTime, isChange) = (shown, 0, true);
        }
        // Before the login answer there is no record to compare with, and an equal sum is no new
        // record.
        if (playerModel.serverRoleLoginAck is not { } role || fight <= role.maxfightval)
            return;
        // Raised locally before it is sent, so the same record isn't sent again at the next
        // update.
        role.maxfightval = fight;
        playerModel.SendMaxFightValue();
        SendViewEvent(UINotifyEvent.UpdateMaxFightValue);
    }

    private void Write(double value)
    {
        shown = value;
        SetText("fightValue", EXTool.GetBigLongNumber(Math.Floor(value)));
    }

    /// <summary>Shows the signs of up to three bonuses; without one there is nothing to see.</summary>
    private void UpdateYokeData(bool isNews)
    {
        var area = Find("yoke");
        List<YokeData> bonuses = [.. yokeModel.curEffectYokeList.OrderBy(static yoke => yoke.group_id)];
        List<int> ids = [.. bonuses.Select(static yoke => yoke.ID)];
        // The layouts are named by the number of bonuses, 0 to 3, and only the matching one is
        // active. With more than three, none is.
        for (int i = 0; i <= 3; i++)
            EXTool.TrySetActive(EXTool.GetReferceKey(area, Name(i)), i == bonuses.Count);
        EXTool.TrySetActive(EXTool.GetReferceKey(area, "bg"), bonuses.Count > 0);
        if (bonuses.Count is >= 1 and <= 3)
            ShowSigns(EXTool.GetReferceKey(area, Name(bonuses.Count)), bonuses);
        // Sorting by group makes the comparison independent of the order in which the model lists
        // the groups. The ids are stored even without news, so what is shown on entering is the
        // base for the next comparison.
        if (isNews && EXTool.GetReferceKey(area, "UI_zhanli") is { } highlight && (bonuses.Count == 0 || !ids.SequenceEqual(yokeIdList)))
        {
            // Switching it off first restarts the effect if it is still active; without bonuses it
            // stays off.
            highlight.SetActive(false);
            highlight.SetActive(bonuses.Count is >= 1 and <= 3);
        }
        yokeIdList = ids;
    }

    private static void ShowSigns(SceneObject? layout, List<YokeData> bonuses)
    {
        for (int i = 0; i < bonuses.Count; i++)
        {
            // One or two bonuses use style 1; three use 2, 2 and 3 in this order.
            int style = bonuses.Count < 3 ? 1 : i == 2 ? 3 : 2;
            SetSign(layout, i, bonuses[i], style);
            EXTool.SetText(layout, "id" + Name(i), Name(bonuses[i].configurationTotal));
        }
        // A single bonus fills both images of its layout, but its number is written only once.
        if (bonuses.Count == 1)
            SetSign(layout, 1, bonuses[0], style: 1);
    }

    private static void SetSign(SceneObject? layout, int index, YokeData bonus, int style)
    {
        // Group 4 in style 1 gives formation_icon_4_1; a layout without this image is passed over.
        if (EXTool.GetReferceKey<Image>(layout, "image" + Name(index)) is { } image)
            image.Sprite = AtlasLoader.LoadSprite(AtlasLoader.Common2Atlas, FormattableString.Invariant($"formation_icon_{bonus.group_id}_{style}"));
    }

    private static string Name(int number) => number.ToString(CultureInfo.InvariantCulture);
}
