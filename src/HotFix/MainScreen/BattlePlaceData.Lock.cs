/*
 * Shows whether a position is open, for sale or still locked by the player's best stage, and leads
 * a purchase from the tap to the request. InitLock sets the signs and binds the taps,
 * OnClickUnlock notes the position in unlockPos and asks the player, and UnlockSureCallBack checks
 * the diamonds. BattlePlactUnlocking hides both signs in the end. IsOpen reads those signs, so
 * they also decide whether a unit can be shown here.
 */
using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>How a battle position is opened.</summary>
public sealed partial class BattlePlaceData
{
    private const int SecondPlace = 2;

    private readonly BattleModel battleModel = HotFixMode.GameModel.GetModel<BattleModel>();

    /// <summary>The position whose price is being talked about.</summary>
    private int unlockPos;

    public void InitLock(int position)
    {
        bool isOpen = compoundModel.unlockPlaces.Contains(position);
        var row = compoundModel.GetBattlePlacesConfig(position);
        // With a best_stage of 5, a best level of 4 locks the position and 5 puts it up for sale.
        // Comparing with a missing row gives false.
        bool isLocked = !isOpen && battleModel.currentBestLevel < row?.best_stage;
        Show("lock", isLocked);
        Show("unlock", !isOpen && !isLocked);
        Show("posText", isOpen && guid == 0);
        if (isOpen || row is null)
            return;
        SetText("lockNum", row.best_stage.ToString(CultureInfo.InvariantCulture));
        SetText("diamondNum", row.cost.ToString(CultureInfo.InvariantCulture));
        UIEventListener.Get(Find("unlock")!, "button.wav").onClick = _ => OnClickUnlock().Forget();
        UIEventListener.Get(Find("lock")!, "button.wav").onClick = _ => EXTool.TextTips(EXTool.Format("UnlockTip_Desc2", row.best_stage));
    }

    /// <summary>Shows that the position is open from now on.</summary>
    /// <param name="unlockEff">A copy of the effect, to be laid over it.</param>
    public void BattlePlactUnlocking(int place, SceneObject unlockEff)
    {
        unlockEff.Transform.LocalPosition = parent.Transform.LocalPosition;
        unlockEff.Sequence().Wait(2).Call(unlockEff.Destroy);
        Show("unlock", false);
        Show("lock", false);
        if (place == SecondPlace)
            GuideManager.SendTirggerEvent(GuideTriggerConst.OPEN_SECOND_BATTLE_POS);
        if (!compoundModel.unlockPlaces.Contains(place))
            compoundModel.unlockPlaces.Add(place);
        // Has to follow the hiding of both signs: it shows the number of an empty position just
        // when IsOpen holds.
        RefreshGoAndBg();
    }

    private async Task OnClickUnlock()
    {
        if (!view.IsInMainView)
        {
            EXTool.TextTips("MainView_BattlePos_1");
            return;
        }
        // HeroSwitch can lay the slot on another position, so the number is read from the parent
        // at the tap. A name that isn't a number ends here.
        if (compoundModel.isHand || !int.TryParse(parent.Name, CultureInfo.InvariantCulture, out unlockPos))
            return;
        if (unlockPos == SecondPlace)
        {
            GuideManager.SendGuideStepEvent(GuideStepConst.CLICK_BATTLE_POS2);
            await HotFixMode.UI.PushDialog(
                UIManager.DialogType.OK, UnlockSureCallBack, HotFixMode.Localization.Get("MainView_BattlePos_Unlock_Popup2"));
            GuideManager.SendTirggerEvent(GuideTriggerConst.CLICK_SECOND_BATTLE_POS);
            return;
        }
        int cost = compoundModel.GetBattlePlacesConfig(unlockPos)?.cost ?? 0;
        HotFixMode.UI.Ask(EXTool.Format("MainView_BattlePos_Unlock_Popup", cost), () => UnlockSureCallBack(UIManager.DialogButton.OK));
    }

    private void UnlockSureCallBack(UIManager.DialogButton button)
    {
        if (button != UIManager.DialogButton.OK || compoundModel.GetBattlePlacesConfig(unlockPos) is not { } row)
            return;
        if (unlockPos <= SecondPlace)
        {
            // Exactly the price is enough: 100 diamonds pay for a cost of 100.
            if (HotFixMode.GameModel.GetModel<PlayerModel>().GetCoinNumber(CoinEnum.Diamond) < row.cost)
            {
                EXTool.TextTips("MainView_BattlePos_Unlock_Popup1");
                return;
            }
        }
        else if (EXTool.OpenGetWayView((int)CoinEnum.Diamond, row.cost))
            return;
        // This merely asks: the signs and unlockPlaces change in BattlePlactUnlocking.
        compoundModel.SendUnlockPlace(unlockPos);
    }
}
