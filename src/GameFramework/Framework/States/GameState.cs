namespace GameFramework.Kestrav;

public enum GameStateType
{
    Normal = 0,

    /// <summary>Marked but never created.</summary>
    Ignore = 1,

    /// <summary>The state that the machine starts in.</summary>
    Start = 2,
}

/// <summary>Marks a state class, so that its machine finds it. A marker on a base class doesn't count.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class GameStateAttribute(GameStateType stateType = GameStateType.Normal) : Attribute
{
    public GameStateType StateType { get; } = stateType;
}

/// <summary>One step of a state machine. It is ticked only while it is the current one.</summary>
public abstract class GameState
{
    private GameStateContext? context;

    /// <summary>Called once, when the machine is built.</summary>
    public virtual void OnInit() { }

    public virtual void OnEnter(params object[] parameters) { }

    /// <summary>Called when another state takes over, and for every state when the machine closes.</summary>
    public virtual void OnExit() { }

    public virtual void OnUpdate() { }

    public virtual void OnFixedUpdate() { }

    public virtual void OnLateUpdate() { }

    public void SetStateContext(GameStateContext owner) => context = owner;

    protected void ChangeState<T>(params object[] parameters) where T : GameState => context?.ChangeState<T>(parameters);
}
