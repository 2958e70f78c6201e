namespace Engine;

/// <summary>
/// A piece of behaviour on a <see cref="SceneObject"/>. It is told of its creation, of being shown and hidden and of its end;
/// whoever wants frame ticks implements <see cref="IUpdate"/>, <see cref="ILateUpdate"/> or <see cref="IFixedUpdate"/>.
/// </summary>
public abstract class Component : EngineObject
{
    private bool enabled = true;

    /// <summary>The object this component sits on. Set before any other member is called.</summary>
    public SceneObject Owner { get; internal set; } = null!;

    public Transform Transform => Owner.Transform;

    protected GameEngine Engine => Owner.Scene.Engine;

    internal bool IsCreated { get; private set; }

    internal bool IsStarted { get; set; }

    /// <summary>True between <see cref="OnEnabled"/> and <see cref="OnDisabled"/>.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>The component's own switch; it works only while its object is active in the hierarchy.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            if (IsCreated)
                Refresh();
            Owner?.Scene.MarkStructureChanged();
        }
    }

    public T? GetComponent<T>() where T : class => Owner.GetComponent<T>();

    /// <summary>Called once, when the object and, for a template, its whole tree and all settings are in place.</summary>
    protected virtual void OnCreated() { }

    /// <summary>Called each time the component begins to work: it is enabled and its object is active in the hierarchy.</summary>
    protected virtual void OnEnabled() { }

    /// <summary>Called once before the first frame tick.</summary>
    protected internal virtual void OnStart() { }

    protected virtual void OnDisabled() { }

    protected virtual void OnDestroyed() { }

    /// <summary>
    /// Takes over what the settings don't cover, when the component is made as a copy of <paramref name="source"/>; before
    /// <see cref="OnCreated"/>. The settings are in place.
    /// </summary>
    protected internal virtual void CopyFrom(Component source, TreeCopy copy) { }

    internal void Create()
    {
        if (IsCreated || IsDestroyed)
            return;
        IsCreated = true;
        OnCreated();
        Refresh();
    }

    /// <summary>Brings the running state in line with the switches; the scene's tick lists follow it.</summary>
    internal void Refresh()
    {
        bool shouldRun = IsCreated && enabled && !IsDestroyed && Owner.ActiveInHierarchy;
        if (shouldRun == IsRunning)
            return;
        IsRunning = shouldRun;
        if (shouldRun)
        {
            Owner.Scene.Ticks.Add(this);
            OnEnabled();
        }
        else
        {
            Owner.Scene.Ticks.Remove(this);
            OnDisabled();
        }
    }

    internal void Destroy()
    {
        if (IsDestroyed)
            return;
        if (IsRunning)
        {
            IsRunning = false;
            Owner.Scene.Ticks.Remove(this);
            OnDisabled();
        }
        IsDestroyed = true;
        if (IsCreated)
            OnDestroyed();
    }
}

/// <summary>A component that works once a frame.</summary>
public interface IUpdate { void OnUpdate(); }

/// <summary>A component that works once a frame, after every <see cref="IUpdate"/>.</summary>
public interface ILateUpdate { void OnLateUpdate(); }

/// <summary>A component that works in steps of equal game time.</summary>
public interface IFixedUpdate { void OnFixedUpdate(); }
