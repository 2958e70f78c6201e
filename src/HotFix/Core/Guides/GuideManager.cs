namespace HotFix.Kestrav;

/// <summary>
/// Leads a new player through the guides, one at a time. Any feature tells by a key what happened; the first unfinished guide that
/// waits for it starts. A guide that was closed before its end isn't finished and comes again.
/// </summary>
public sealed class GuideManager(GuideModel guideModel)
{
    public Guide? currentGuide { get; private set; }

    private static int currentBestStage => HotFixMode.GameModel.GetModel<BattleModel>()?.currentBestLevel ?? 0;

    /// <summary>Starts the guide that waits for the key, if there is one.</summary>
    public static void SendTirggerEvent(string trigger) => Send(GuideEventArg.GuideNotifyEvent.TriggerGuide, trigger);

    /// <summary>Finishes the running guide's step that waits for the key, if it does.</summary>
    public static void SendGuideStepEvent(string step) => Send(GuideEventArg.GuideNotifyEvent.GuideStep, step);

    public static bool CheckGuidePlaying() => HotFixMode.GameModel.GetModel<GuideModel>().guideManager.currentGuide is not null;

    public void OnInit()
    {
        // A role that lost its line logs in again without having logged out.
        HotFixMode.Event.RemoveListener<GuideEventArg>(HandleEventNotify);
        HotFixMode.Event.AddListener<GuideEventArg>(HandleEventNotify);
    }

    public void OnDestroy()
    {
        HotFixMode.Event.RemoveListener<GuideEventArg>(HandleEventNotify);
        currentGuide = null;
    }

    /// <summary>Starts the first guide that waits for the key and whose conditions hold; false when there is none.</summary>
    public bool TriggerGuide(string triggerCondition)
    {
        if (GameMode.Instance.CloseGuide || currentGuide is not null)
            return false;
        var next = guideModel.leftGuideList.Find(guide => guide.config.trigger == triggerCondition && CheckGuideCondition(guide));
        if (next is null)
            return false;
        // This key comes again and again, so a guide that it starts can wait until the player is back where it points.
        if (triggerCondition == GuideTriggerConst.GUIDE_TRIGGER && next.config.guideStepList is [var first, ..] && !GuideTarget.IsWithinReach(first))
            return false;
        EXDebug.Log($"触发引导，引导id：{next.id}");
        if (triggerCondition == GuideTriggerConst.OPEN_REBIRTH)
            guideModel.isGuide = true;
        currentGuide = new Guide(next);
        Show(currentGuide).Forget();
        return true;
    }

    public bool CheckGuideCondition(GuideData data) =>
        !guideModel.leftGuideList.Exists(guide => guide.id == data.config.need_guide)
        && currentBestStage >= data.config.best_stage
        && !data.config.guideStepList.Exists(GuideTarget.IsMissing);

    /// <summary>Finishes the running guide, which may let the next one start at once.</summary>
    public void EndGuide()
    {
        if (currentGuide is not { } guide)
            return;
        guideModel.RemoveGuide(guide.id);
        guideModel.SendGuideFinished(guide.id);
        EXDebug.Log($"结束引导，引导id：{guide.id}");
        currentGuide = null;
        SendTirggerEvent(GuideTriggerConst.GUIDE_TRIGGER);
    }

    /// <summary>Lets others start when a guide's view was closed before its end.</summary>
    public void LeaveGuide(Guide guide)
    {
        if (currentGuide == guide)
            currentGuide = null;
    }

    private async Task Show(Guide guide)
    {
        bool isShown = false;
        try
        {
            isShown = await guide.Trigger();
        }
        finally
        {
            if (!isShown && currentGuide == guide)
            {
                HotFixMode.UI.RemoveUI<GuideView>(isDestroy: true);
                LeaveGuide(guide);
            }
        }
    }

    private void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is GuideEventArg { notifyEvent: GuideEventArg.GuideNotifyEvent.TriggerGuide, param: [string key, ..] })
            TriggerGuide(key);
    }

    private static void Send(GuideEventArg.GuideNotifyEvent kind, string key) =>
        HotFixMode.Event.Trigger(null, new GuideEventArg { notifyEvent = kind, param = [key] });
}
