namespace HotFix.Kestrav;

/// <summary>One state of a machine. Only the current one is ticked.</summary>
public abstract class State(StateMachine stateMachine)
{
    public StateMachine StateMachine { get; set; } = stateMachine;

    /// <param name="args">What the caller of the change passed on.</param>
    public abstract void EnterState(object? args);

    public abstract void ExitState();

    public virtual void Tick() { }

    public virtual void FixedTick() { }
}
