namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>
/// Shows the running guide over everything else, step by step: somebody speaks, the screen is dark but for the widget that counts,
/// and a finger points at it. It never holds a player fast: when a widget can't be reached a tap goes on, and whoever is stuck for
/// longer can leave. Parameter: the guide.
/// </summary>
[UIView("Guide")]
public sealed partial class GuideView : UIView, IUpdate
{
    /// <summary>In this step the player looks at what has happened first; the finger comes late.</summary>
    private const int LateFingerStep = 25;
    private const int LateFingerDelay = 2300;

    /// <summary>Seconds after which a tap goes on although the step waits for something else that nobody can reach.</summary>
    private const float Patience = 4;

    /// <summary>Seconds after which the player may leave the guide.</summary>
    private const float SkipDelay = 12;

    private readonly GuideModel guideModel = HotFixMode.GameModel.GetModel<GuideModel>();
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();

    private Guide? currentGuide;
    private bool isAdvancing;
    private float stepTime;

    public GuideView(SceneObject sceneObject) : base(sceneObject)
    {
        guideMaskComponent = Find<GuideMask>("GuideMask");
        shade = guideMaskComponent.Color.A;
        targetArea = Find("TargetArea")!;
        targetClickArea = Find("TargetClickArea")!;
        dialog = Find("Dialog")!;
        npc = Find("Npc")!;
        thumb = Find("Thumb")!;
        thumbEffect = Find("ThumbEffect")!;
        finger = new GuideFinger(Find("ThumbImage")!);
        more = Find("More")!;
        skip = Find("Skip")!;
        OnClick("GuideMask", OnClickMask);
        OnClick("TargetClickArea", OnClickTargtArea);
        OnClick("Skip", EndGuide);
    }

    private GuideStepConfig? currentGuideStep => currentGuide?.currentGuideStep;

    /// <summary>A tap anywhere goes on: the step wants no more than that, or what it wants can't be reached.</summary>
    private bool IsTapEnough =>
        currentGuideStep?.stepFinishedEvent == GuideStepConst.CLICK_GUIDE || target is null && stepTime >= Patience;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        HotFixMode.Event.AddListener<GuideEventArg>(HandleGuideEvnetNotify);
        currentGuide = (Guide)parameters[0]!;
        isAdvancing = false;
        guideMaskComponent.Init();
        if (currentGuide.guideData.config.guideStepList is [var first, ..])
            PlayGuide(first).Forget();
        else
            EndGuide();
    }

    public override void OnExit()
    {
        base.OnExit();
        HotFixMode.Event.RemoveListener<GuideEventArg>(HandleGuideEvnetNotify);
        finger.Rest();
        if (currentGuide is not null)
            guideModel.guideManager.LeaveGuide(currentGuide);
        currentGuide = null;
    }

    public void OnUpdate()
    {
        if (isAdvancing || currentGuideStep is not { } step)
            return;
        float before = stepTime;
        stepTime += GameEngine.Current.Clock.UnscaledDeltaTime;
        // What a step points at may open late, move, or go.
        if ((int)stepTime > (int)before || target is not null && !target.Exists())
            LookForTarget(step);
        FollowTarget();
        more.SetActive(IsTapEnough);
        skip.SetActive(stepTime >= SkipDelay);
    }

    private void HandleGuideEvnetNotify(object? sender, IEventArgs? arg)
    {
        if (arg is GuideEventArg { notifyEvent: GuideEventArg.GuideNotifyEvent.GuideStep, param: [string key, ..] }
            && key == currentGuideStep?.stepFinishedEvent)
            PlayNextStep().Forget();
    }

    private void OnClickMask()
    {
        if (IsTapEnough)
            PlayNextStep().Forget();
        else if (target is not null)
            Beckon();
    }

    private void OnClickTargtArea()
    {
        // The catcher lies over what the step asks to press, and hands the press on.
        var pressed = currentGuideStep?.stepFinishedEvent == GuideStepConst.CLICK_GUIDE_LIGHT ? target : null;
        PlayNextStep().Forget();
        if (pressed.Exists())
            pressed.GetComponent<UIEventListener>()?.Click();
    }

    private async Task PlayGuide(GuideStepConfig step)
    {
        if (currentGuide is null)
            return;
        currentGuide.currentGuideStep = step;
        stepTime = 0;
        EXDebug.Log($"当前步骤id:{step.ID}");
        guideModel.SendGuideStepLog((uint)step.track);
        if (step.ui_control == 1)
            await HotFixMode.UI.Push<FirstCompoundDevilView>(UILayer.Low, allowMulti: false);
        if (step.ui_control == 2)
            HotFixMode.UI.RemoveUI<FirstCompoundDevilView>(isDestroy: true);
        if (currentGuideStep != step)
            return;
        ShowSpeaker(step);
        ShowTalk(step);
        PointAt(step);
        if (step.ID == LateFingerStep)
            ShowFingerLater(step).Forget();
        if (step.is_record == 1)
            guideModel.SendGuideFinished(currentGuide.id);
        SendViewEvent(UINotifyEvent.GuideChange);
    }

    private async Task PlayNextStep()
    {
        if (isAdvancing || currentGuide is not { } guide || guide.currentGuideStep is not { } step)
            return;
        if (step.over_time > 0)
        {
            isAdvancing = true;
            StepAside();
            if (!await Wait(step.over_time * 10) || currentGuide != guide)
                return;
            isAdvancing = false;
        }
        var steps = guide.guideData.config.guideStepList;
        int next = steps.IndexOf(step) + 1;
        if (next < steps.Count)
            await PlayGuide(steps[next]);
        else
            EndGuide();
    }

    private void EndGuide()
    {
        currentGuide = null;
        HotFixMode.UI.RemoveUI<GuideView>(isDestroy: false);
        guideModel.guideManager.EndGuide();
    }

    private async Task ShowFingerLater(GuideStepConfig step)
    {
        thumb.SetActive(false);
        if (await Wait(LateFingerDelay) && currentGuideStep == step)
            thumb.SetActive(step.Thumb_show == 1);
    }
}
