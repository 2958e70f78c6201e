/*
 * Shows and works the switches for faster battles and for automatic skills. Their states live in
 * GlobalVariable, so the buttons are redrawn from there by ShowSwitches whenever news says that
 * something changed. The two clicks differ: the speed switch is handed to CompoundModel, and the
 * automatic one is flipped right here. OnUpdate only renews the time that is left for the speed.
 */
using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The battle's two switches: it runs faster, and skills go off by themselves. A golden rim says that one is on.</summary>
public sealed class UIControllerComponent(UIView parentView) : UIComponent(parentView), IUpdate
{
    private readonly CompoundModel compoundModel = HotFixMode.GameModel.GetModel<CompoundModel>();
    /// <summary>
    /// The time is written at this interval and not in each frame.
    /// </summary>
    private readonly Every refresh = new(0.5f);

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        OnClick("battleAccelerate", OnClickAccelerate);
        OnClick("autoBattle", OnClickAuto);
        ShowSwitches();
        ShowSpeed();
        ShowTime();
        UpdateUnlock();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case UINotifyEvent.UpdateLevel or UINotifyEvent.PlayerLevelChangeNotify or UINotifyEvent.GuideChange:
                UpdateUnlock();
                break;
            case UINotifyEvent.SwitchChange or UINotifyEvent.MainViewTimeFuncEndNotify:
                ShowSwitches();
                break;
            case UINotifyEvent.ChangeAutoSkill when ViewNews.ChangeAutoSkill.TryRead(news, out bool isWanted):
                // OnClickAuto toggles, so it may run only if the wish differs from the present
                // state; a wish for on while it is on would turn it off.
                if (GlobalVariable.isAutoSkill != isWanted && !EXTool.FunctionLockTips(GameFunction.AutomaticSkills, null))
                    OnClickAuto();
                break;
            case UINotifyEvent.UpDateBattleSpeed:
                ShowSpeed();
                break;
            case UINotifyEvent.DisconnectionReset:
                // Both flags are cleared before ShowSwitches, which reads them.
                GlobalVariable.isOpenTimeScale = GlobalVariable.isAutoSkill = false;
                ShowSwitches();
                break;
        }
    }

    public void OnUpdate()
    {
        if (refresh.HasPassed())
            ShowTime();
    }

    private void UpdateUnlock()
    {
        EXTool.ShowFunctionLock(Find("battleAccelerate"), GameFunction.FasterBattles, null, null).Forget();
        ShowAutomaticLock().Forget();
    }

    /// <summary>Once skills can go off by themselves, no hand needs to show how to do it.</summary>
    private async Task ShowAutomaticLock()
    {
        await EXTool.ShowFunctionLock(Find("autoBattle"), GameFunction.AutomaticSkills, null, null);
        // The view may be gone after the wait, hence the check. An active button is taken as
        // unlocked, and isRelease 1 makes UIBattlePlace.ReleaseSkillGuide return before it shows
        // the hand. Unlike ReleaseSkill, this doesn't write the setting.
        if (sceneObject.Exists() && Find("autoBattle") is { ActiveSelf: true })
            compoundModel.isRelease = 1;
    }

    private void ShowSwitches()
    {
        ShowSwitch("battleAccelerate", GlobalVariable.isOpenTimeScale);
        ShowSwitch("autoBattle", GlobalVariable.isAutoSkill);
        // Each login turns it off, and nobody should have to guess why his devils wait.
        EXTool.SetText(Find("autoBattle"), "name", HotFixMode.Localization.Get(GlobalVariable.isAutoSkill ? "Main_Auto" : "Main_AutoOff"));
    }

    private void ShowSwitch(string key, bool isOn)
    {
        var button = Find(key);
        EXTool.TrySetActive(EXTool.GetReferceKey(button, "onImage"), isOn);
        EXTool.TrySetActive(EXTool.GetReferceKey(button, "UI_open"), isOn);
    }

    /// <summary>
    /// At most one decimal is shown, with a point in every language: 2 gives x2 and 1.5 gives x1.5.
    /// </summary>
    private void ShowSpeed() => EXTool.SetText(
        Find("battleAccelerate"), "num", "x" + global::GameFramework.Kestrav.GlobalVariable.m_timeScale.ToString("0.#", CultureInfo.InvariantCulture));

    private void ShowTime() =>
        MainView.TimeShow(compoundModel.battleAccelerate.battleAcceleTime, EXTool.GetReferceKey<Text>(Find("battleAccelerate"), "time"));

    /// <summary>Whoever was quicker than the lesson must not turn off by it what he is to turn on.</summary>
    private static bool IsLearned(bool isOn) => isOn && GuideManager.CheckGuidePlaying();

    private void OnClickAccelerate()
    {
        // Read before the guide hears of the click, since that step may change whether a guide is
        // playing.
        bool isLearned = IsLearned(GlobalVariable.isOpenTimeScale);
        GuideManager.SendGuideStepEvent(GuideStepConst.CLICK_BATTLE_ACCERATE);
        if (!isLearned && !EXTool.FunctionLockTips(GameFunction.FasterBattles, UpdateUnlock))
            compoundModel.ChangeSwitch(TimedFunction.FasterBattles, GlobalVariable.isOpenTimeScale);
    }

    private void OnClickAuto()
    {
        // The same order as for the speed. If the lesson wants the switch on and it is on already,
        // the guide gets its step but the flag stays.
        bool isLearned = IsLearned(GlobalVariable.isAutoSkill);
        GuideManager.SendGuideStepEvent(GuideStepConst.CLICK_AUTO_BATTLE);
        if (isLearned || EXTool.FunctionLockTips(GameFunction.AutomaticSkills, UpdateUnlock))
            return;
        // No news is raised for this flag here, so the button has to be redrawn by hand.
        GlobalVariable.isAutoSkill = !GlobalVariable.isAutoSkill;
        ShowSwitches();
    }
}
