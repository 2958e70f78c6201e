/*
 * Swaps the login screens for the main screen inside the callback of EXTool.CutScreen, with
 * IsLoading raised until shortly after MainView is pushed. EntryView.LoadMainView calls it and
 * passes the closing of its own views as closeViews.
 */
namespace HotFix.Kestrav;

/// <summary>The way from a login screen into the game, behind the black cut.</summary>
public static class MainScreenEntry
{
    /// <summary>Closes the login screens, starts the battle and opens the main screen.</summary>
    public static async Task Open(object sender, Action? closeViews = null)
    {
        await EXTool.CutScreen(null, async () =>
        {
            GameEngine.Current.IsLoading = true;
            closeViews?.Invoke();
            if (GameMode.Instance.DynamicLoginBG.Exists())
                GameMode.Instance.DynamicLoginBG.DestroyNow();
            // Cleared so that no reference to the destroyed background remains.
            GameMode.Instance.DynamicLoginBG = null;
            EXTool.HandleLauncherLoginView(false);
            HotFixMode.GameModel.GetModel<PlayerModel>().StartBattle();
            await HotFixMode.UI.Push<MainView>(UILayer.Low, allowMulti: false);
            GuideManager.SendTirggerEvent(GuideTriggerConst.AFTER_CREATE_ROLE);
            GuideManager.SendTirggerEvent(GuideTriggerConst.GUIDE_TRIGGER);
            // Asked after both triggers, so a guide that they start holds back the offline reward.
            if (!GuideManager.CheckGuidePlaying())
                HotFixMode.GameModel.GetModel<PlayerModel>().ShowOfflineReward();
            await GameEngine.Current.Scheduler.Delay(500);
            GameEngine.Current.IsLoading = false;
        });
        // Sent once the awaited cut is over.
        HotFixMode.Event.Trigger(sender, new UINotifyEventArg { notifyEvnet = UINotifyEventArg.UINotifyEvent.OfflineMaskTimeRun });
    }
}
