namespace HotFix.Kestrav;

/// <summary>
/// Base of every screen, popup and dialog. It is made once from its template and entered and left any number of times; while it
/// is open it hears every view notification. Its template's ways out (close buttons, and whatever else is a <see cref="WayOut"/>) close
/// it, unless the view binds them to something else. What runs on after a wait must ask whether the view is still open:
/// <see cref="UIPart.Wait"/> does.
/// </summary>
public abstract class UIView : UIPart
{
    private const double DoubleClickTime = 0.4;

    private double enterTime;

    protected UIView(SceneObject sceneObject)
    {
        this.sceneObject = sceneObject;
        openWithAni = OpenWithAnimation;
        foreach (var exit in sceneObject.GetComponentsInChildren<WayOut>(includeInactive: true))
            OnClick(exit.Owner, () => OnClickClose(sceneObject));
    }

    /// <summary>The class under which the view was opened.</summary>
    public Type? type;

    /// <summary>True from <see cref="OnExit"/> to the next <see cref="OnEnter"/>.</summary>
    public bool isClose = true;

    public UILayer layer;

    public int m_depth;

    public OpenAnimation openWithAni;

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

    /// <summary>Behind this screen there is no other, and a touch would meet it now.</summary>
    public virtual bool IsHome => false;

    public virtual void OnEnter(params object?[] parameters)
    {
        isClose = false;
        enterTime = GameEngine.Current.Clock.RealTime;
        BeginShown();
        OnClickBeside("closeMask");
    }

    public virtual void OnExit()
    {
        isClose = true;
        Tabs?.Page?.OnExit();
        EndShown();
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
        Tabs?.OnDestroy();
        EndShown();
        foreach (var component in uiComponentList)
            component.OnDestroy();
    }

    /// <summary>The player leaves the view, by whichever way out.</summary>
    protected virtual void OnClickClose(SceneObject go) => HotFixMode.UI.RemoveUI(this, isDestroy: true);

    /// <summary>Lets a click beside the window, on the shade under that key, close it. The second half of the double click that opened it doesn't count.</summary>
    protected void OnClickBeside(string key) => OnClick(key, () =>
    {
        if (GameEngine.Current.Clock.RealTime - enterTime > DoubleClickTime)
            OnClickClose(sceneObject);
    });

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
        // A wide window grows no further than the screen's edge.
        float most = Math.Clamp(sceneObject.Transform.Width / window.Transform.Width, 1, 1.2f);
        window.Transform.LocalScale = new System.Numerics.Vector3(0.5f);
        window.Sequence().Append(window.Transform.ScaleTo(most, 0.2f)).Append(window.Transform.ScaleTo(1, 0.15f));
    }
}
