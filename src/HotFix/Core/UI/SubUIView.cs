namespace HotFix.Kestrav;

/// <summary>
/// A panel inside a view: a tab's page or a sub-window. Its owner sets <see cref="Piece.sceneObject"/>; it is shown with OnEnter or
/// OnRefresh, hidden with OnExit, and toggled with OnRepeat.
/// </summary>
public abstract class SubUIView : UIPart
{
    public GuideModel? guideModel;
    public Transform? parentRect;

    public virtual void OnEnter(params object?[] param)
    {
        guideModel = HotFixMode.GameModel.GetModel<GuideModel>();
        parentRect = sceneObject.Parent?.Transform;
        BeginShown();
        sceneObject.SetActive(true);
        EXTool.SetRectTransformStretch(sceneObject);
        if (EXTool.GetReferceKey(sceneObject, "ExitButton") is { } exit)
            UIEventListener.Get(exit, "button.wav").onClick = OnClickExitButton;
        ViewNews.SubUIViewStatu.Raise(this, (this, true));
    }

    public virtual void OnExit()
    {
        Tabs?.Page?.OnExit();
        if (sceneObject.Exists() && sceneObject.ActiveSelf)
        {
            ViewNews.SubUIViewStatu.Raise(this, (this, false));
            sceneObject.SetActive(false);
        }
        EndShown();
    }

    public virtual void OnRefresh(params object?[] param)
    {
        if (!sceneObject.ActiveSelf)
            ViewNews.SubUIViewStatu.Raise(this, (this, true));
        sceneObject.SetActive(false);
        sceneObject.SetActive(true);
        BeginShown();
        Tabs?.Page?.OnRefresh();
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

    /// <summary>Turns to the tab that a "go" button leads to.</summary>
    public virtual void ShowPlace(JumpFunction.JumpTarget place) { }

    /// <summary>How the panel comes in.</summary>
    public virtual void MoveEffectUp() { }

    /// <summary>How the panel leaves; it must end in OnExit.</summary>
    public virtual void MoveEffectClose() => OnExit();

    public virtual void OnDestroy()
    {
        Tabs?.OnDestroy();
        EndShown();
        if (sceneObject.Exists())
            sceneObject.Destroy();
    }

    protected void OnClickExitButton(SceneObject go) => MoveEffectClose();
}
