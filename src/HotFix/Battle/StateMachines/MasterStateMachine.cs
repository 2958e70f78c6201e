/*
 * Passes Tick and FixedTick on to a list of state machines, and refuses a second one of the same
 * class with a warning.
 */
namespace HotFix.Kestrav;

/// <summary>The machines of one owner, at most one of each class, ticked in the order in which they were added.</summary>
public sealed class MasterStateMachine
{
    private readonly List<StateMachine> stateMachines = [];

    public void AddStateMachine(StateMachine stateMachine)
    {
        // Compares exact runtime types, so a class and its subclass can both be in the list.
        if (stateMachines.Exists(m => m.GetType() == stateMachine.GetType()))
        {
            EXDebug.LogWarning("@MasterStateMachine: Trying to add multiple StateMachines of same type.");
            return;
        }
        stateMachines.Add(stateMachine);
    }

    public void RemoveStateMachine(StateMachine stateMachine) => stateMachines.Remove(stateMachine);

    public bool Contains(StateMachine stateMachine) => stateMachines.Contains(stateMachine);

    public void ClearStateMachine() => stateMachines.Clear();

    public void Tick()
    {
        // Count is read anew at each step, so a machine added during the pass still gets its tick;
        // a foreach would throw there.
        for (int i = 0; i < stateMachines.Count; i++)
            stateMachines[i].Tick();
    }

    public void FixedTick()
    {
        for (int i = 0; i < stateMachines.Count; i++)
            stateMachines[i].FixedTick();
    }
}
