namespace HotFix.Kestrav;

/// <summary>
/// A panel inside a view: a tab's page or a sub-window. Its owner sets <see cref="sceneObject"/>; it is shown with OnEnter or
/// OnRefresh, hidden with OnExit, and toggled with OnRepeat.
/// </summary>
public abstract class SubUIView
{
    private readonly NotifySubscription subscription;

    protected SubUIView() => subscription = new NotifySubscription(HandleEventNotify);

    public GuideModel? guideModel;
    public SceneObject sceneObject = null!;
    public Transform? parentRect;

    public virtual void HandleEventNotify(object? sender, IEventArgs? arg) { }

    public virtual void OnEnter(params object?[] param)
    {
        guideModel = HotFixMode.GameModel.GetModel<GuideModel>();
        parentRect = sceneObject.Parent?.Transform;
        subscription.SwitchOn();
        sceneObject.SetActive(true);
        EXTool.SetRectTransformStretch(sceneObject);
        if (EXTool.GetReferceKey(sceneObject, "ExitButton") is { } exit)
            UIEventListener.Get(exit, "button.wav").onClick = OnClickExitButton;
        SendViewEvent(UINotifyEventArg.UINotifyEvent.SubUIViewStatu, this, true);
    }

    public virtual void OnExit()
    {
        if (sceneObject.Exists() && sceneObject.ActiveSelf)
        {
            SendViewEvent(UINotifyEventArg.UINotifyEvent.SubUIViewStatu, this, false);
            sceneObject.SetActive(false);
        }
        subscription.SwitchOff();
    }

    public virtual void OnRefresh(params object?[] param)
    {
        if (!sceneObject.ActiveSelf)
            SendViewEvent(UINotifyEventArg.UINotifyEvent.SubUIViewStatu, this, true);
        sceneObject.SetActive(false);
        sceneObject.SetActive(true);
        subscription.SwitchOn();
    }

    /// <summary>Shows a hidden panel and closes a shown one.</summary>
    public virtual void OnRepeat()
    {
        if (sceneObject.ActiveSelf)
        {
            MoveEffectClose();
            return;
        }
        OnRefresh();
        MoveEffectUp();
    }

    /// <summary>How the panel comes in.</summary>
    public virtual void MoveEffectUp() { }

    /// <summary>How the panel leaves; it must end in OnExit.</summary>
    public virtual void MoveEffectClose() => OnExit();

    public virtual void OnDestroy()
    {
        subscription.SwitchOff();
        if (sceneObject.Exists())
            sceneObject.Destroy();
    }

    protected void SendViewEvent(UINotifyEventArg.UINotifyEvent type, params object?[] parameters) =>
        HotFixMode.Event.Trigger(this, new UINotifyEventArg { notifyEvnet = type, param = parameters });

    protected void OnClickExitButton(SceneObject go) => MoveEffectClose();
}
