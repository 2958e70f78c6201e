namespace HotFix.Kestrav;

/// <summary>
/// Base of every screen, popup and dialog. It is made once from its template and entered and left any number of times; while it
/// is open it hears every view notification. What runs on after a wait must ask whether the view is still open:
/// <see cref="Wait"/> does.
/// </summary>
public abstract class UIView
{
    private const string CloseSound = "button.wav";
    private const double DoubleClickTime = 0.4;

    private readonly NotifySubscription subscription;
    private CancellationTokenSource shown = new();
    private double enterTime;

    protected UIView(SceneObject sceneObject)
    {
        this.sceneObject = sceneObject;
        subscription = new NotifySubscription(HandleEventNotify);
        openWithAni = OpenWithAnimation;
    }

    /// <summary>The class under which the view was opened.</summary>
    public Type? type;

    /// <summary>True from <see cref="OnExit"/> to the next <see cref="OnEnter"/>.</summary>
    public bool isClose = true;

    public UILayer layer;

    public int m_depth;

    public OpenAnimation openWithAni;

    public SceneObject sceneObject { get; }

    public List<UIComponent> uiComponentList { get; } = [];

    public List<SubUIView> subUiView { get; } = [];

    /// <summary>The view's sorting order, which its canvas follows.</summary>
    public int depth
    {
        get => m_depth;
        set
        {
            m_depth = value;
            if (sceneObject.GetComponent<Canvas>() is { } canvas)
                canvas.SortingOrder = value;
        }
    }

    /// <summary>Ends when the view is left or destroyed.</summary>
    protected CancellationToken Shown => shown.Token;

    public virtual void HandleEventNotify(object? sender, IEventArgs? arg) { }

    public virtual void OnEnter(params object?[] parameters)
    {
        isClose = false;
        enterTime = GameEngine.Current.Clock.RealTime;
        if (shown.IsCancellationRequested)
            shown = new CancellationTokenSource();
        subscription.SwitchOn();
        OnClickBeside("closeMask");
    }

    public virtual void OnExit()
    {
        isClose = true;
        shown.Cancel();
        subscription.SwitchOff();
        foreach (var component in uiComponentList)
            component.OnExit();
    }

    public virtual void OnPause()
    {
        foreach (var component in uiComponentList)
            component.OnPause();
    }

    public virtual void OnResume()
    {
        foreach (var component in uiComponentList)
            component.OnResume();
    }

    /// <summary>The object of the view's panel with that name, or null.</summary>
    public SceneObject? FindPanel(string name) =>
        subUiView.Find(panel => panel.sceneObject.Exists() && EXTool.GetTemplateName(panel.sceneObject) == name)?.sceneObject;

    /// <summary>Takes the callback that a dialog answers with.</summary>
    public virtual void SetCallBack(UIManager.DialogButtonCallback? call) { }

    public virtual void OnDestroy()
    {
        shown.Cancel();
        subscription.SwitchOff();
        foreach (var component in uiComponentList)
            component.OnDestroy();
    }

    protected virtual void OnClickClose(SceneObject go) => HotFixMode.UI.RemoveUI(this, isDestroy: true);

    /// <summary>The widget under a key of the view's own table, or null.</summary>
    protected SceneObject? Find(string key) => EXTool.GetReferceKey(sceneObject, key);

    /// <summary>The component of a widget that the template must have.</summary>
    protected T Find<T>(string key) where T : class => EXTool.GetReferceKey<T>(sceneObject, key)
        ?? throw new VarnokException($"The template of {GetType().Name} has no {typeof(T).Name} \"{key}\"");

    /// <summary>Binds a click of the widget under a key, with the usual button sound unless another is named.</summary>
    protected void OnClick(string key, Action action, string sound = CloseSound)
    {
        if (Find(key) is { } widget)
            UIEventListener.Get(widget, sound).onClick = _ => action();
    }

    /// <summary>Lets a click beside the window, on the shade under that key, close it. The second half of the double click that opened it doesn't count.</summary>
    protected void OnClickBeside(string key) => OnClick(key, () =>
    {
        if (GameEngine.Current.Clock.RealTime - enterTime > DoubleClickTime)
            OnClickClose(sceneObject);
    });

    /// <summary>Waits that long in real time; false when the view was left meanwhile.</summary>
    protected async Task<bool> Wait(int milliseconds)
    {
        var token = Shown;
        await GameEngine.Current.Scheduler.Delay(milliseconds);
        return !token.IsCancellationRequested;
    }

    protected void SendViewEvent(UINotifyEventArg.UINotifyEvent type, params object?[] parameters) =>
        HotFixMode.Event.Trigger(this, new UINotifyEventArg { notifyEvnet = type, param = parameters });

    /// <summary>Shows a piece that several screens share, under an object of this view. The second call for a kind enters the first one's again.</summary>
    protected async Task<UIComponent?> LoadUIComponent(UIComponentEnum componentEnum, SceneObject parent)
    {
        if (uiComponentList.Find(c => c.type == componentEnum) is { } present)
        {
            present.OnEnter(componentEnum);
            return present;
        }
        var component = UIComponents.Create(componentEnum, this);
        if (component is null)
            return null;
        var template = await HotFixMode.Resource.LoadAsset<SceneObject>(UIComponents.Bundle, UIComponents.GetTemplateName(componentEnum));
        if (template is null || !sceneObject.Exists() || isClose)
            return null;
        // Another request may have brought it meanwhile.
        if (uiComponentList.Find(c => c.type == componentEnum) is { } earlier)
            return earlier;
        component.sceneObject = template.Clone(parent);
        EXTool.SetDefaultState(component.sceneObject);
        uiComponentList.Add(component);
        component.OnEnter(componentEnum);
        return component;
    }

    private void OpenWithAnimation(OpenAnimationEnum aniEnum)
    {
        if (!sceneObject.Exists())
            return;
        if (aniEnum == OpenAnimationEnum.Alpha)
        {
            var group = sceneObject.GetOrAddComponent<CanvasGroup>();
            group.Interactable = group.BlocksTouches = true;
            group.Alpha = 0;
            group.FadeTo(1, 0.5f);
            return;
        }
        var window = Find("Win") ?? sceneObject.Find("Win");
        if (window is null || aniEnum != OpenAnimationEnum.Scale)
            return;
        window.Transform.LocalScale = new System.Numerics.Vector3(0.5f);
        window.Sequence().Append(window.Transform.ScaleTo(1.2f, 0.2f)).Append(window.Transform.ScaleTo(1, 0.15f));
    }
}
