/*
 * Offers a rebirth and sends the request for it through RebornModel. ShowOffer computes rewards
 * and price afresh on entering, on each UpdateLevel event and before the double offer is put. Both
 * buttons pass CheckFillCondition first. The view doesn't close when it sends; it waits for the
 * OnReborn event, clears the windows and opens RebornShowView with the souls paid.
 */
using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>What a rebirth pays, and the two ways to have it: for nothing, or twice as much for diamonds.</summary>
[UIView("Reborn")]
public sealed class RebornView : UIView
{
    private readonly RebornModel rebornModel = HotFixMode.GameModel.GetModel<RebornModel>();
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    /// <summary>
    /// The souls of the stages before any bonus. ShowOffer sets it; ShowBonus and the help window
    /// read it.
    /// </summary>
    private double baseReward;

    public RebornView(SceneObject sceneObject) : base(sceneObject)
    {
        OnClick("rebirthBtn", OnClickReborn);
        OnClick("doubleBtn", OnClickDoubleReborn);
        // Reads baseReward at the click, so the help window gets the latest value.
        OnClick("explainBtn", () => HotFixMode.UI.Open<RebornHelpView>(baseReward));
    }

    /// <summary>
    /// Worked out at each read, so it moves with the level. Whole division makes levels 100 and 101
    /// both cost 50.
    /// </summary>
    private int DoublePrice => playerModel.currentLevel / 2;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        ShowOffer();
        InitRoleStandView();
        GuideManager.SendTirggerEvent(GuideTriggerConst.OPEN_REBIRTH);
        GuideManager.SendGuideStepEvent(GuideStepConst.CLICK_REBORN);
    }

    /// <summary>The fight goes on behind the window, and with each stage the rebirth pays and costs more.</summary>
    private void ShowOffer()
    {
        // Must come before the ShowBonus calls, which multiply this value.
        baseReward = rebornModel.GetStageReward();
        SetText("stageNum", EXTool.GetBigLongNumber(baseReward));
        SetText("FinalSoulNum", EXTool.GetBigLongNumber(rebornModel.GetTotalSoulReward()));
        SetText("DoubleDiamondCost", DoublePrice.ToString(CultureInfo.InvariantCulture));
        // These three parts are the ones GetTotalSoulReward adds up. With a base of 1000 and parts
        // of 2000, 1000 and 500 the rows show 200, 100 and 50, and the total is 1350.
        ShowBonus("drop", GlobalVariable.soulDropReward);
        ShowBonus("add", GlobalVariable.rebirthSoulReward);
        ShowBonus("buff", GlobalVariable.soulBuffReward);
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEventArg.UINotifyEvent.UpdateLevel })
            ShowOffer();
        if (arg is not UINotifyEventArg { notifyEvnet: UINotifyEventArg.UINotifyEvent.OnReborn })
            return;
        // Comes before the new view is opened, which would otherwise be among those popped.
        HotFixMode.UI.PopAll(isDestory: true, isExcludeMainView: true, isExcludeGuideView: true);
        GuideManager.SendGuideStepEvent(GuideStepConst.CLICK_REBORN_FUNCTION);
        SendViewEvent(UINotifyEventArg.UINotifyEvent.CloseAllSubUI);
        // RebornModel sets PaidSouls before it sends the event, so the value belongs to this
        // rebirth.
        HotFixMode.UI.Open<RebornShowView>(rebornModel.PaidSouls);
    }

    private void ShowBonus(string key, int part)
    {
        SetText(key + "Percent", FormattableString.Invariant($"+{part / 100}%"));
        SetText(key + "Num", EXTool.GetBigLongNumber(baseReward * part / 10000));
    }

    /// <summary>The devils in front sit in the egg, spread evenly.</summary>
    private void InitRoleStandView()
    {
        var heroes = HotFixMode.GameModel.GetModel<CompoundModel>().GetBattleHeros();
        string count = heroes.Count.ToString(CultureInfo.InvariantCulture);
        // The children of StandPos are arrangements named by head count. Three heroes show the
        // child "3", whose seats are named "0" to "2".
        foreach (var choice in Find("StandPos")!.Children)
            choice.SetActive(choice.Name == count);
        if (Find("StandPos")!.Find(count) is not { } places)
            return;
        for (int i = 0; i < heroes.Count; i++)
            EXTool.LoadSkeletonIcon(places.Find(i.ToString(CultureInfo.InvariantCulture)), heroes[i].heroid.ToString(CultureInfo.InvariantCulture), "idle");
    }

    /// <summary>
    /// Reaching the limit exactly is enough. On a refusal the player is told the limit here, so
    /// callers just return.
    /// </summary>
    private bool CheckFillCondition()
    {
        int limit = playerModel.defaultParam[GameParameter.RebirthStage];
        if (GameMode.Instance.UnlockAllFunctions || playerModel.currentLevel >= limit)
            return true;
        EXTool.TextTips(EXTool.Format("Reborn_4", limit));
        return false;
    }

    private async Task AskAgain()
    {
        // The next question is put a frame later, outside the callback of the dialog just
        // answered, and not at all if the view has gone by then.
        await GameEngine.Current.Scheduler.NextFrame();
        if (!Shown.IsCancellationRequested)
            OnClickDoubleReborn();
    }

    private void OnClickReborn()
    {
        if (!CheckFillCondition())
            return;
        // The first rebirth is sent without a question. If the login answer is missing the
        // comparison is false, and the player is asked.
        if (playerModel.serverRoleLoginAck?.relivetimes == 0)
            rebornModel.SendHeroRebon(0);
        else
            HotFixMode.UI.Ask("Reborn_1", () => rebornModel.SendHeroRebon(0));
    }

    private void OnClickDoubleReborn()
    {
        // Brings the window up to date, so that it agrees with the price the question names.
        ShowOffer();
        if (!CheckFillCondition())
            return;
        // Held fixed for the question and compared when it is answered. Asked at level 101 for 50,
        // the answer still counts at 101, but at 102 the price is 51 and the player is asked
        // again.
        int price = DoublePrice;
        if (playerModel.GetCoinNumber(CoinEnum.Diamond) < price)
        {
            EXTool.TextTips("Information_202");
            return;
        }
        HotFixMode.UI.PushDialog(
            UIManager.DialogType.OK,
            button =>
            {
                if (button != UIManager.DialogButton.OK)
                    return;
                // Another stage fell while the question stood there: it is asked with the new price.
                if (DoublePrice == price)
                    rebornModel.SendHeroRebon(1);
                else
                    AskAgain().Forget();
            },
            EXTool.Format("Reborn_2", EXTool.GetBigLongNumber(rebornModel.GetTotalSoulReward() * 2)),
            DialogOKType.Diamond,
            price,
            HotFixMode.Localization.Get("Reborn_3")).Forget();
    }
}
