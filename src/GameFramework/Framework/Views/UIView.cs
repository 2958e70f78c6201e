/*
 * Defines what a full-screen view must handle as it is entered, paused, resumed, exited and
 * destroyed; a concrete view component implements each callback itself. An attribute on the view
 * class ties it to a path in an asset bundle, and the event classes carry the view concerned to
 * listeners.
 */
namespace GameFramework.Kestrav;

public interface IUIView
{
    void OnEnter(params object[] parameters);

    void OnExit();

    void OnPause();

    void OnResume();

    void OnDestroy();
}

/// <summary>A full-screen view of the framework's own stack: a component on its template's root.</summary>
public abstract class UIView : Component, IUIView
{
    public abstract void OnEnter(params object[] parameters);

    public abstract void OnExit();

    public abstract void OnPause();

    public abstract void OnResume();

    public abstract void OnDestroy();
}

/// <summary>Names the template of a view class.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class UIViewAttribute(string assetBundleName, string viewPath) : Attribute
{
    /// <summary>
    /// The attribute isn't inherited, so a class derived from a marked view needs its own.
    /// </summary>
    public string AssetBundleName { get; } = assetBundleName;

    public string ViewPath { get; } = viewPath;
}

public sealed class UIEnterEventArgs : GameEventArgs<UIEnterEventArgs> { public IUIView? UIView; }

public sealed class UIExitEventArgs : GameEventArgs<UIExitEventArgs> { public IUIView? UIView; }

public sealed class UIPauseEventArgs : GameEventArgs<UIPauseEventArgs> { public IUIView? UIView; }

public sealed class UIResumeEventArgs : GameEventArgs<UIResumeEventArgs> { public IUIView? UIView; }
