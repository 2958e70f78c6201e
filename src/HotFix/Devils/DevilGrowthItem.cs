/*
 * Draws one row of the raising list and turns its presses into requests to DevilModel.
 * UpdateUpGradeItems binds a devil to the row and draws it whole; UpdateUpGradeView, UpdateLock
 * and UpdateAllUpGradeBtn redraw parts of it later. A RaiseButton keeps the State and Levels of
 * its last drawing and a press is judged by these, so a change of level, limit or money has to be
 * followed by a redraw. Raise only sends: the new level appears when the answer reaches ShowRise.
 * Whether gold or souls are meant follows from the tab chosen in the parent view.
 */
using System.Globalization;

namespace HotFix.Kestrav;

public sealed partial class DevilGrowthView
{
    /// <summary>
    /// A row of the list: a devil with the button that raises it. Three quick presses or a long one bring out the buttons for 10 and
    /// 100 levels, which leave again when nobody uses them.
    /// </summary>
    public sealed class DevilGrowthItem : Piece
    {
        private const string RaiseSound = "jinbishengji.wav";
        /// <summary>
        /// Two presses belong together when less than this many seconds lie between them.
        /// </summary>
        private const double QuickPress = 0.5;
        /// <summary>
        /// Counts the quick presses that follow the first one, so 2 means three presses in all.
        /// </summary>
        private const int QuickPresses = 2;
        private const double SecondsShown = 2;

        private static readonly Color OpenColor = Color.Parse("#BCDAE7");
        private static readonly Color FullColor = Color.Parse("#FF0000");
        private static readonly Color ShutColor = Color.Parse("#B9B9B9");

        private readonly SkillModel skillModel = HotFixMode.GameModel.GetModel<SkillModel>();
        private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
        private readonly DevilModel devilModel = HotFixMode.GameModel.GetModel<DevilModel>();
        private readonly DevilGrowthView parentView;
        private readonly RaiseButton[] buttons;

        private double lastUpgradeClickTime;
        private int upgradeClickTimes;
        private double childrenBtnShowTime;
        private bool showChildrenRoot;
        /// <summary>
        /// True from a long press until the pointer is let go; meanwhile OnUpdate keeps moving
        /// childrenBtnShowTime on.
        /// </summary>
        private bool isHeld;

        /// <summary>The levels that the row shows, to tell what a rise has opened.</summary>
        private int goldLv;
        private int soulLv;

        public DevilGrowthItem(DevilGrowthView parentView, SceneObject clone)
        {
            this.parentView = parentView;
            sceneObject = clone;
            buttons = [new(Find("UpgradButton")!, 1), new(Find("UpgradButton2")!, 10), new(Find("UpgradButton3")!, 100)];
            OnClick(clone, OnClickScrollViewItem);
            // The lambda reads data at the press, so a cell that has been given another devil
            // places the one it shows then.
            OnClick(Find("battlebtn"), () => parentView.places.Open(Find("battlebtn")!, data, parentView.OnClickReplace));
            OnClick(Find("LockButton"), OnClickLockItem, "");
            OnClick(buttons[0].Object, OnClickOneUpGrade, RaiseSound);
            OnClick(buttons[1].Object, () => Raise(buttons[1]), RaiseSound);
            OnClick(buttons[2].Object, () => Raise(buttons[2]), RaiseSound);
            UIEventListener.Get(buttons[0].Object, RaiseSound).onLongPress = _ => OnLongPressOneUpGrade();
        }

        public enum NotFillCondition
        {
            None = 0,
            CoinNotEnough = 1,
            OverLimit = 2,
        }

        /// <summary>
        /// Starts as an empty devil, so that the first UpdateUpGradeItems has a guid to compare
        /// with.
        /// </summary>
        public DevilData data { get; private set; } = new();

        public bool IsShown => sceneObject.ActiveSelf;

        private bool IsGold => parentView.currentGrowthType == GrowthType.Gold;

        private int Level => IsGold ? data.goldLv : data.soulLv;

        private int Limit => IsGold ? data.goldGrowthLevelLimit : data.soulGrowthLevelLimit;

        /// <summary>Puts the large buttons away, since another devil may come.</summary>
        public void Forget() => showChildrenRoot = false;

        /// <summary>Shows a devil in the row.</summary>
        public void UpdateUpGradeItems(DevilData devData)
        {
            // A redraw of the same devil keeps the large buttons and their remaining time.
            if (devData.guid != data.guid)
                Forget();
            data = devData;
            // The cell may still have the effect of an earlier rise switched on, even one of
            // another devil.
            Show("UI_jinbishengji", false);
            Show("UI_jinbishengji2", false);
            Show("childBtn", showChildrenRoot);
            SetText("SkillNumber", data.skillLevel.ToString(CultureInfo.InvariantCulture));
            SetText("ItemName", data.name ?? "");
            SetText("ItemGrade", EXTool.GetHeroQualityText(data.quality));
            bool isPlaced = data.IsBattle();
            Show("placed", isPlaced);
            Show("ItemPos", isPlaced);
            SetText("ItemPosText", EXTool.Format("Devil_Growth_Pos", data.pos));
            // The pattern joins both unlock states before && applies, so a devil with a place gets
            // no button in either of them.
            Show("battlebtn", !isPlaced && EXTool.FunctionUnlockState(GameFunction.PlaceChoice) is FunctionUnlockEnum.Unlocked or FunctionUnlockEnum.FirstLock);
            UIEventListener.Get(buttons[0].Object, RaiseSound).isDragEnable = !GuideManager.CheckGuidePlaying();
            UpdateLock();
            // Nothing is announced here, because goldLv and soulLv may still belong to the devil
            // that the cell showed before.
            UpdateUpGradeView(isUpgrade: false);
        }

        public void UpdateLock()
        {
            // Tests for 1 and for 0 separately, so any other value would show neither sign.
            Show("Lock", data.item.islock == 1);
            Show("UnLock", data.item.islock == 0);
        }

        /// <summary>The answer to a rise: new levels, what they have opened, and something to eat.</summary>
        public void ShowRise(GrowthType kind)
        {
            // A rise of the kind that isn't on show still updates the remembered levels, but
            // quietly, since PassiveUpgrade words its dialogs by the chosen tab.
            UpdateUpGradeView(isUpgrade: kind == parentView.currentGrowthType);
            if (kind != parentView.currentGrowthType)
                return;
            string effect = IsGold ? "UI_jinbishengji" : "UI_jinbishengji2";
            // Off first, because switching on an effect that is already on would not start it
            // again.
            Show(effect, false);
            Show(effect, true);
        }

        /// <param name="isUpgrade">Announces the passive skills that the new level has opened.</param>
        public void UpdateUpGradeView(bool isUpgrade)
        {
            // Has to run before the levels are stored below. With 9 remembered and 12 reached,
            // GetLastConfig is asked about 9 and 12; after the storing it would get 12 twice. The
            // dialogs are not awaited, so the row is drawn at once.
            if (isUpgrade)
                PassiveUpgrade(data.GetLastConfig((int)parentView.currentGrowthType, IsGold ? goldLv : soulLv, Level)).Forget();
            (goldLv, soulLv) = (data.goldLv, data.soulLv);
            EXTool.ShowDevilItem(Find("ItemFrameRoot"), data);
            SetText("FightNumber", data.fightvalue.ToString(CultureInfo.InvariantCulture));
            SetText("SkillLevelMaxNumber", FormattableString.Invariant($"{Level}/{Limit}"));
            // Only a level below the limit counts as open, so 50/50 already has the full colour.
            if (EXTool.GetReferceKey<Text>(sceneObject, "SkillLevelMaxNumber") is { } limit)
                limit.Color = Level < Limit ? OpenColor : FullColor;
            Show("GoldIcon", IsGold);
            Show("SoulIcon", !IsGold);
            UpdateAllUpGradeBtn();
        }

        public void UpdateAllUpGradeBtn()
        {
            if (!IsShown)
                return;
            // The large buttons are not kept up to date while they are away; ShowChilBtn draws
            // them when it brings them out.
            foreach (var button in buttons)
                if (button.Step == 1 || showChildrenRoot)
                    UpdateUpgradeButton(button);
        }

        /// <summary>
        /// Called from the view's OnUpdate while the panel is active. The time runs from the last
        /// long press, release or accepted raise: let go at second 5, the large buttons leave once
        /// second 7 has passed.
        /// </summary>
        public void OnUpdate()
        {
            // Who still holds the button that brought them hasn't had a chance to use them.
            isHeld &= GameEngine.Current.Pointer.IsHeld;
            if (isHeld)
                childrenBtnShowTime = Now;
            if (!showChildrenRoot || Now - childrenBtnShowTime <= SecondsShown)
                return;
            showChildrenRoot = false;
            Show("childBtn", false);
        }

        private static double Now => GameEngine.Current.Clock.RealTime;

        /// <summary>A devil close to its limit is raised to it and no further; one above it, not at all.</summary>
        private void UpdateUpgradeButton(RaiseButton button)
        {
            // At level 45 of 50 the button for 10 gets 5 missing levels, and Levels becomes 5. At
            // 52 of 50 the difference of -2 is clamped to 0; Levels is then 1, so that the locked
            // button still has a price and a text to show.
            int missing = Math.Clamp(Limit - Level, 0, button.Step);
            button.Levels = Math.Max(1, missing);
            double cost = devilModel.GetGrowthCost(Level, button.Levels, (int)parentView.currentGrowthType);
            // The limit is tested before the money, so a devil at its limit reports that even to a
            // player who couldn't pay. Owning exactly the cost is enough.
            button.State = missing == 0 ? NotFillCondition.OverLimit
                : cost > (IsGold ? playerModel.gold : playerModel.soul) ? NotFillCondition.CoinNotEnough
                : NotFillCondition.None;
            button.Show(IsGold, cost, button.State == NotFillCondition.None ? Color.White : ShutColor);
        }

        private bool CheckFillCondition(RaiseButton button, bool showTips)
        {
            if (button.State == NotFillCondition.None)
                return true;
            if (showTips)
                EXTool.TextTips(button.State == NotFillCondition.OverLimit ? "Devil_Growth_LevelLimit" : IsGold ? "Devil_Growth_GoldNotEnough" : "Devil_Growth_SoulNotEnough");
            return false;
        }

        private void OnClickOneUpGrade()
        {
            // A press that is refused neither counts towards the quick presses nor resets them,
            // and during a guide none are counted.
            if (Raise(buttons[0]) && !GuideManager.CheckGuidePlaying())
            {
                // Presses at 0, 0.3 and 0.6 seconds count 0, 1 and 2, and the third brings out the
                // large buttons. A pause of 0.5 seconds or more starts again at 0.
                upgradeClickTimes = Now - lastUpgradeClickTime < QuickPress ? upgradeClickTimes + 1 : 0;
                lastUpgradeClickTime = Now;
                if (upgradeClickTimes == QuickPresses)
                {
                    upgradeClickTimes = 0;
                    ShowChilBtn();
                }
            }
            // Sent whether or not the raise went through.
            GuideManager.SendGuideStepEvent(IsGold ? GuideStepConst.CLICK_GOLD_UPGRADE_FUNCTION : GuideStepConst.CLICK_SOUL_UPGRADE_FUNCTION);
        }

        private void OnLongPressOneUpGrade()
        {
            // A long press raises nothing by itself. It brings out the large buttons only if one
            // level could be bought, and stays silent otherwise.
            if (GuideManager.CheckGuidePlaying() || !CheckFillCondition(buttons[0], showTips: false))
                return;
            isHeld = true;
            ShowChilBtn();
        }

        private void ShowChilBtn()
        {
            // Set before the drawing, since UpdateAllUpGradeBtn passes over the large buttons
            // while this is false.
            showChildrenRoot = true;
            childrenBtnShowTime = Now;
            Show("childBtn", true);
            UpdateAllUpGradeBtn();
        }

        private bool Raise(RaiseButton button)
        {
            if (!CheckFillCondition(button, showTips: true))
                return false;
            // Gives the large buttons their full time again.
            childrenBtnShowTime = Now;
            // Sends Levels and not Step, so near the limit the button for 100 asks only for what
            // is missing.
            devilModel.SendDevilUpgred(new Msg_HeroLevelReq { guid = data.guid, level = (ulong)button.Levels, type = (ulong)parentView.currentGrowthType });
            return true;
        }

        /// <summary>
        /// Asks for the opposite state: an islock of 0 sends 1, anything else sends 0. The signs
        /// change only when the answer has been stored and the view calls UpdateLock.
        /// </summary>
        private void OnClickLockItem() =>
            devilModel.SendDevilLock(new Msg_HeroLockReq { guid = data.guid, flag = data.item.islock == 0 ? 1u : 0 });

        private void OnClickScrollViewItem()
        {
            GuideManager.SendGuideStepEvent(GuideStepConst.CLICK_DEVIL_DETAIL);
            HotFixMode.UI.Open<DevilDetailBaseView>(data);
        }

        private async Task PassiveUpgrade(List<HeroPassiveConfig> rows)
        {
            // Chosen before the first dialog is awaited, so a change of tab in between doesn't
            // alter the wording.
            string text = IsGold ? "Devil_Growth_ActiveGoldPassive" : "Devil_Growth_ActiveSoulPassive";
            // The dialogs are awaited one by one in the order of the rows; a row whose passive
            // skill has no configuration is skipped.
            foreach (var row in rows)
                if (skillModel.GetSkillPassiveConfigData(row.passive_skill) is { } skill)
                    await HotFixMode.UI.PushDialog(UIManager.DialogType.PassiveActivate, null,
                        EXTool.Format(text, HotFixMode.Localization.Get(skill.name), EXTool.ToPercent((float)(skill.activation_value / 10000))));
        }

        /// <summary>A button that raises by some levels, as it was drawn last.</summary>
        private sealed class RaiseButton(SceneObject widget, int step)
        {
            /// <summary>The icon before a price, with the gap between them.</summary>
            private const float Icon = 58;

            public SceneObject Object => widget;

            /// <summary>
            /// The most that a press may raise; Levels can be smaller.
            /// </summary>
            public int Step => step;

            /// <summary>How many levels a press asks for.</summary>
            public int Levels { get; set; }

            /// <summary>
            /// Has to be set before Show, which draws the lock from it; CheckFillCondition reads it
            /// again at the press.
            /// </summary>
            public NotFillCondition State { get; set; }

            public void Show(bool isGold, double cost, Color color)
            {
                EXTool.TrySetActive(EXTool.GetReferceKey(widget, "GoldIcon"), isGold);
                EXTool.TrySetActive(EXTool.GetReferceKey(widget, "SoulIcon"), !isGold);
                EXTool.TrySetActive(EXTool.GetReferceKey(widget, "UpgradButtonLock"), State != NotFillCondition.None);
                // Written before its width is measured below. In a parent 200 wide, a price of 150
                // would take 152 but gets 142, which is 200 less the 58 for the icon.
                Write("UpgradButtonCurrencyNum", EXTool.GetBigLongNumber(cost));
                // As wide as its text, so that the price stands in the middle with its icon.
                if (EXTool.GetReferceKey(widget, "UpgradButtonCurrencyNum") is { } price)
                    price.Transform.SetSize(Math.Min(EXTool.GetTextLen(price) + 2, price.Parent!.Transform.Width - Icon), price.Transform.Height);
                Write("UpgradButtonText", FormattableString.Invariant($"{HotFixMode.Localization.Get("Contract_Upgrad")}+{Levels}"));

                // Passes over a text that the widget doesn't have.
                void Write(string key, string text)
                {
                    if (EXTool.GetReferceKey<Text>(widget, key) is not { } shown)
                        return;
                    (shown.Value, shown.Color) = (text, color);
                }
            }
        }
    }
}
