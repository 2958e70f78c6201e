namespace HotFix.Kestrav;

/// <summary>The pieces that several screens share.</summary>
public enum UIComponentEnum
{
    BattlePosCom = 0,
    GoodsCom = 1,
    BattleControllerCom = 2,
    FightValue = 3,
    SoulFightValue = 4,
    BossTips = 5,
}

/// <summary>A piece that several screens share, loaded with <c>LoadUIComponent</c> and shown and hidden with its view. One that is an <see cref="IUpdate"/> is ticked meanwhile.</summary>
public abstract class UIComponent : UIPart
{
    protected UIComponent(UIView parentView) => this.parentView = parentView;

    public UIView parentView;
    public UIComponentEnum type;
    public bool isDestroy;

    /// <summary>True until the piece was left for the first time.</summary>
    public bool isInit = true;

    public virtual void OnEnter(params object?[] parameters)
    {
        sceneObject.SetActive(true);
        BeginShown();
        EXTool.SetRectTransformStretch(sceneObject);
        HotFixMode.UI.RegesiterComponentUpdate(this);
        isDestroy = false;
    }

    public virtual void OnExit()
    {
        EndShown();
        if (sceneObject.Exists())
            sceneObject.SetActive(false);
        HotFixMode.UI.UnRegesiterComponentUpdate(this);
        isDestroy = true;
        isInit = false;
    }

    public virtual void OnPause() { }

    public virtual void OnResume() { }

    public virtual void OnDestroy()
    {
        EndShown();
        if (sceneObject.Exists())
            sceneObject.DestroyNow();
    }
}
