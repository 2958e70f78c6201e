/*
 * Hands each update on to the registered machines in the order in which they were added.
 */
namespace HotFix.Kestrav;

/// <summary>Ticks the machines of every battle character.</summary>
public sealed class StateMachineManager : GameFrameworkModule, IUpdate, IFixedUpdate
{
    private readonly List<MasterStateMachine> masterStateMachines = [];

    /// <summary>
    /// There is no check for duplicates: a machine added twice ticks twice, and one removal takes
    /// out one entry.
    /// </summary>
    public void AddMasterStateMachine(MasterStateMachine masterStateMachine) => masterStateMachines.Add(masterStateMachine);

    public void RemoveMasterStateMachine(MasterStateMachine masterStateMachine) => masterStateMachines.Remove(masterStateMachine);

    public void OnUpdate()
    {
        // Count is read anew on each pass, so a tick may add or remove machines, where a foreach
        // would throw.
        for (int i = 0; i < masterStateMachines.Count; i++)
            Guard.Run(masterStateMachines[i], static machine => machine.Tick());
    }

    public void OnFixedUpdate()
    {
        for (int i = 0; i < masterStateMachines.Count; i++)
            masterStateMachines[i].FixedTick();
    }

    public override void OnClose() { }
}
