namespace HotFix.Kestrav;

/// <summary>States of which one is current. A subclass fills the list, one state of each class.</summary>
public abstract class StateMachine(MasterStateMachine masterStateMachine)
{
    public MasterStateMachine masterStateMachine = masterStateMachine;
    public List<State> states = [];

    public State? CurrentState { get; set; }

    public State? PreviousState { get; set; }

    public virtual void Exit() => CurrentState?.ExitState();

    public virtual void Tick() => CurrentState?.Tick();

    public virtual void FixedTick() => CurrentState?.FixedTick();

    /// <summary>Changes to the state of exactly that class; false when it is current already or there is none.</summary>
    public virtual bool ChangeState(Type stateType, object? args = null)
    {
        if (CurrentState?.GetType() == stateType)
        {
            EXDebug.LogWarning($"@StateMachine: Trying to change to State of type: {stateType.FullName} but it's already the active State.");
            return false;
        }
        if (FindState(stateType) is not { } next)
        {
            EXDebug.LogWarning($"@StateMachine: Can't find State of type: {stateType.FullName}");
            return false;
        }
        PreviousState = CurrentState;
        CurrentState?.ExitState();
        CurrentState = next;
        next.EnterState(args);
        return true;
    }

    // No search by a closure: characters change their minds all the time.
    private State? FindState(Type stateType)
    {
        for (int i = 0; i < states.Count; i++)
            if (states[i].GetType() == stateType)
                return states[i];
        return null;
    }
}
