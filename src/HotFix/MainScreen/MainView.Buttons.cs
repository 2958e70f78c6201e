/*
 * Handles clicks on the buttons and keeps what they display up to date. BindButtons ties the
 * entries of the button list to Press, which checks the pause, tells the guide, folds the menu and
 * opens the target unless the function is locked. HandleButtonNotify takes the news and redraws
 * just the buttons, texts or badges that it concerns. Whether the menu is unfolded is held in
 * shrinkOpenStatu, which only OnClickShrink and FoldMenu change.
 */
using System.Globalization;
using System.Numerics;

namespace HotFix.Kestrav;

using static JumpFunction;
using static UINotifyEventArg;

/// <summary>The buttons of all features, and what they tell of them.</summary>
public sealed partial class MainView
{
    private const long Hour = 3600;
    private const long Day = 24 * Hour;
    /// <summary>
    /// A month is a flat 30 days, 2,592,000 seconds, whatever the calendar says.
    /// </summary>
    private const long Month = 30 * Day;

    /// <summary>Up to here minutes and seconds say more than hours.</summary>
    private const long LongestClock = 99 * 60;

    private readonly ClickPause clearPause = new(1);

    /// <summary>The menu is unfolded.</summary>
    private bool shrinkOpenStatu;

    private void BindButtons()
    {
        OnClick("skrinkClick", OnClickShrink);
        // The mask is shown only with the menu, so touching it folds the menu as soon as the
        // pointer goes down. The widget has to exist in the template.
        UIEventListener.Get(Find("shrinkmask")!, "").onDown = _ => FoldMenu();

        // The loop variable is new in each round, so each lambda keeps its own button.
        foreach (var button in buttons)
            if (button.Open is not null)
                OnClick(button.Key, () => Press(button, button.Open));
        // Rebirth isn't in the list and doesn't pass through Press: it has its own lock message,
        // and a click leaves the menu as it is.
        OnClick(EXTool.GetReferceKey(Find("chongsheng"), "ChongShengImage"), OnClickReborunBtn);
    }

    private void Press(ScreenButton button, Action open)
    {
        // A click during the pause is dropped whole: no guide step, no folding. Buttons without a
        // panel don't ask the pause at all.
        if (button.Panel != SubUIViewEnum.None && !subuiButtonPause.IsOver())
            return;
        // Sent before the lock is checked, so the guide hears of the click even if nothing opens.
        if (button.GuideStep is not null)
            GuideManager.SendGuideStepEvent(button.GuideStep);
        FoldMenu();
        // True means that the click is used up by the lock, and open must not run.
        if (!EXTool.FunctionLockTips(button.Function, () => Present(button)))
            open();
    }

    /// <summary>Shows a button anew whose opening was just presented.</summary>
    private void Present(ScreenButton button)
    {
        ShowButton(button);
        if (button.Panel == SubUIViewEnum.Artifact)
            HotFixMode.GameModel.GetModel<HandbookModel>().UpdateHbRedPoint(-1);
    }

    /// <summary>Opens a window over this screen, if somebody has built it.</summary>
    private static void Go(JumpTarget place)
    {
        if (Destinations.Has(place))
            Destinations.Open(place).Forget();
        else
            ComeBackLater();
    }

    private static void ComeBackLater() => EXTool.TextTips("UnlockTip_Desc3");

    /// <summary>
    /// Passes the present state and redraws nothing here; the display follows when SwitchChange
    /// reaches HandleBoardNotify.
    /// </summary>
    private void SwitchAutomatic() => compoundModel.ChangeSwitch(TimedFunction.Automatic, compoundModel.compoundController.isAuto);

    private void SwitchFasterSummons() => compoundModel.ChangeSwitch(TimedFunction.FasterSummons, compoundModel.compoundController.isAccelerate);

    private void OnClickClear()
    {
        // A click that comes too early is lost, not kept for later.
        if (clearPause.IsOver())
            board.Tidy();
    }

    private void OnClickReborunBtn()
    {
        if (EXTool.FunctionLockTips(GameFunction.Rebirth, () => ShowRebirthLock().Forget()))
            return;
        playerModel.isFirstUnlock = 2;
        ShowRebirthHint();
        Go(JumpTarget.RebornView);
    }

    private void OnClickShrink()
    {
        shrinkOpenStatu = !shrinkOpenStatu;
        // The mall and the world map reach as high as the menu.
        RaiseOrder("shrink", shrinkOpenStatu ? PanelOrder + 1 : MenuOrder);
        foreach (string key in (string[])["bg", "open", "shrinkmask"])
            Show(key, shrinkOpenStatu);
        // The opposite of the three above, so either the folded or the unfolded look is visible.
        Show("close", !shrinkOpenStatu);
    }

    private void FoldMenu()
    {
        // OnClickShrink toggles, so the flag is set to true first and the result is false in
        // either case. This makes folding a folded menu harmless, which Press relies on with each
        // click.
        shrinkOpenStatu = true;
        OnClickShrink();
    }

    /// <summary>Lists everything of which the player has a number. It doesn't lie over other windows, and panels step aside.</summary>
    private void OnClickCurrencyShow()
    {
        if (HotFixMode.UI.allUIView.Values.Any(view => view != this && view is not (GuideView or FightValChangeView) && !view.isClose))
            return;
        HotFixMode.UI.Open<CurrencyShowView>();
        currentSubView = SubUIViewEnum.None;
        // Every panel is told to close, not only the one that was current.
        foreach (var panel in SubUIViewDic.Values)
            panel.MoveEffectClose();
    }

    /// <summary>
    /// CompoundHero and FirstCompoundDevil are also handled in HandleBoardNotify, which looks after
    /// the figures; here only the buttons follow. When a condition fails, no case runs.
    /// </summary>
    private void HandleButtonNotify(UINotifyEventArg news)
    {
        switch (news.notifyEvnet)
        {
            case UINotifyEvent.UpdateLevel or UINotifyEvent.GuideChange:
                // Level and guide can decide what is unlocked, so all buttons are judged anew.
                ShowButtons();
                break;
            case UINotifyEvent.PlayerLevelChangeNotify:
                ShowPlayer();
                ShowButtons();
                break;
            case UINotifyEvent.CompoundHero when ViewNews.CompoundHero.TryRead(news, out var merge) && merge.Answer.first:
                ShowButton("devil");
                break;
            case UINotifyEvent.ActList:
                ShowButton("activities");
                break;
            case UINotifyEvent.TaskChangeNotify2 or UINotifyEvent.FlushTask:
                ShowNoviceTask();
                break;
            case UINotifyEvent.ChangeRoleName:
                ShowPlayer();
                break;
            case UINotifyEvent.RecieveLevelRanking:
                ShowBadge(RedPointConst.Information);
                break;
            case UINotifyEvent.RecieveAllEmail or UINotifyEvent.UpdateMail:
                ShowMail();
                break;
            case UINotifyEvent.RecieveSignData or UINotifyEvent.UpdateSignDate:
                ShowBadge(RedPointConst.Sign);
                break;
            case UINotifyEvent.GuildData:
                ShowBadge(RedPointConst.Guild);
                break;
            case UINotifyEvent.FirstCompoundDevil:
                // Must be set before ShowButton, because the condition of "handbookBtn" reads this
                // entry and offers the button for any value but 0.
                playerModel.clientDataDic[HandbookModel.Flag] = 2;
                playerModel.SendClientSet(HandbookModel.Flag);
                ShowButton("handbookBtn");
                HotFixMode.GameModel.GetModel<HandbookModel>().UpdateHbRedPoint(-1);
                break;
            case UINotifyEvent.FirstPayFinish:
                Show("shouchong", false);
                break;
            // The other stores don't touch the button of the first purchase.
            case UINotifyEvent.MallGoodsChanged when ViewNews.MallGoodsChanged.TryRead(news, out uint store) && store == MallModel.FirstPurchase:
                ShowButton("shouchong");
                break;
        }
    }

    private void ShowPlayer()
    {
        // Before the login is answered there is no role, and the widgets stay as they are.
        if (playerModel.serverRoleLoginAck is not { } role)
            return;
        var information = Find("information");
        ShowBadge(RedPointConst.Information);
        EXTool.SetText(information, "nameText", role.Name);
        EXTool.SetText(information, "levelText", FormattableString.Invariant($"Lv.{playerModel.playerLevel}"));
        PlayerWidgets.ShowHead(EXTool.GetReferceKey<Image>(information, "icon"), role.headid);
        PlayerWidgets.ShowFrame(EXTool.GetReferceKey<Image>(information, "iconBG"), playerModel);
        PlayerWidgets.ShowProgress(EXTool.GetReferceKey<UISlicedFilledImage>(information, "progressImage"), playerModel);
    }

    private void ShowStage()
    {
        SetText("CurrentStageNumber", EXTool.Format("Main_Stage", battleModel.currentLevel));
        // The best stage may lag behind the current one: with a best of 10 and a current stage of
        // 12, both lines show 12.
        SetText("BestStageNumber", EXTool.Format("Main_BestStage", Math.Max(battleModel.currentBestLevel, battleModel.currentLevel)));
        UpdateChongShengTotalNumber();
    }

    private void UpdateChongShengTotalNumber() => EXTool.SetText(
        Find("chongsheng"), "ChongShengTotalNum", EXTool.GetBigLongNumber(HotFixMode.GameModel.GetModel<RebornModel>().GetTotalSoulReward()));

    /// <summary>A stage was won: what it adds to a rebirth rises from the counter.</summary>
    private void ShowChongShengAddNum()
    {
        if (EXTool.GetReferceKey<Text>(Find("chongsheng"), "ChongShengCurrentAdd") is not { } text)
            return;
        double souls = HotFixMode.GameModel.GetModel<RebornModel>().GetSoulReward(battleModel.currentLevel);
        text.Value = "+" + EXTool.GetBigLongNumber(souls);
        // The last rise left the text transparent and moved up, so colour and place are reset
        // before it starts again. Both animations then run side by side, and nothing waits for
        // them.
        text.Color = text.Color.WithAlpha(1);
        text.Transform.LocalPosition = new Vector3(0, -1.5f, 0);
        _ = text.Transform.MoveLocalY(30, 2);
        _ = text.FadeTo(0, 2);
    }

    private void ShowNoviceTask()
    {
        var tasks = HotFixMode.GameModel.GetModel<TaskModel>();
        var entrance = Find("novicetask");
        // Without task data, or with a stage of 0, the entrance is hidden and its texts are left
        // alone.
        if (tasks is not { taskData: { } data, noviceTaskStage: > 0 and var stage })
        {
            EXTool.TrySetActive(entrance, false);
            return;
        }
        // Points count on through all stages, so those of the earlier stages are taken off. If a
        // stage had 100 points, stage 3 would start at 200, and 250 points of 300 would read
        // 50/100 with the bar at half.
        int before = (stage - 1) * TaskModel.PointsOfNoviceStage;
        int done = data.noviceActive - before;
        int all = tasks.noviceTaskTotalActive - before;
        EXTool.SetText(entrance, "progresstext", FormattableString.Invariant($"{done}/{all}"));
        EXTool.SetText(entrance, "Text", HotFixMode.Localization.Get(FormattableString.Invariant($"Novice_Task_Title_{stage}")));
        if (EXTool.GetReferceKey<UISlicedFilledImage>(entrance, "progressfill") is { } bar)
            bar.fillAmount = all > 0 ? done / (float)all : 0;
    }

    /// <summary>The first purchase is offered once, and not before there is a mall.</summary>
    private static bool MayPayFirst() =>
        HotFixMode.GameModel.GetModel<MallModel>().FirstPay && EXTool.FunctionUnlockState(GameFunction.Mall) == FunctionUnlockEnum.Unlocked;

    private void ShowMail()
    {
        bool hasMails = inboxModel.mails.Count > 0;
        // The button needs mails and an unlocked function, while the effect below depends on the
        // mails alone.
        Show("gift", hasMails && EXTool.FunctionUnlockState(GameFunction.Mail) == FunctionUnlockEnum.Unlocked);
        Show("UI_libaoxiaoguo", hasMails);
    }

    /// <summary>Invites a guest once a day to keep the role, when nothing else is going on.</summary>
    private void ShowBindingAccount()
    {
        bool isOpen = EXTool.FunctionUnlockState(GameFunction.AccountBinding) is FunctionUnlockEnum.Unlocked or FunctionUnlockEnum.FirstLock;
        // The checks stop at the first that fails: the platform is asked only when its SDK is in
        // use, and MayAskForBinding only when everything else allows the window.
        if (isOpen && GlobalVariable.useSDK && global::GameFramework.Kestrav.EXTool.ToBool(Platform.Dispatch(Platform.SdkFuncID.IsTouristLogin))
            && !GuideManager.CheckGuidePlaying() && HotFixMode.UI.isMainView() && playerModel.MayAskForBinding())
            HotFixMode.UI.Open<BindingAccountView>();
    }

    /// <summary>Writes how long something still runs.</summary>
    internal static void TimeShow(double seconds, Text? text)
    {
        if (text is null)
            return;
        // The first arm that fits wins, so the limits must rise. 125 seconds give 2:05 and 5939
        // give 98:59; from 5940 on whole hours are shown, rounded down, so 5940 gives 1 hour and
        // 90000 give 1 day.
        text.Value = seconds switch
        {
            < LongestClock => string.Create(CultureInfo.InvariantCulture, $"{(long)seconds / 60}:{seconds % 60:00}"),
            < Day => EXTool.Format("MainView_Time_hour", (long)seconds / Hour),
            < Month => EXTool.Format("MainView_Time_day", (long)seconds / Day),
            _ => EXTool.Format("MainView_Time_mouth", (long)seconds / Month),
        };
    }

    private void ShowBadges()
    {
        foreach (string badge in (string[])[RedPointConst.Task, RedPointConst.NoviceTask, RedPointConst.Turntable, RedPointConst.Activities, RedPointConst.Guild])
            ShowBadge(badge);
        // With the handbook button missing or hidden, the two badges below are left alone. A badge
        // that doesn't depend on it belongs in the list above.
        if (Find("handbookBtn") is not { ActiveSelf: true })
            return;
        ShowBadge(RedPointConst.ShrinkHandbook);
        ShowBadge(RedPointConst.Shrink);
    }

    private static void ShowBadge(string path) => HotFixMode.UI.RedPoint.UpdateUIRedPoint(path);
}
