namespace GameFramework.Kestrav;

/// <summary>The states of one machine, one of each class, with at most one current.</summary>
public sealed class GameStateContext
{
    private readonly Dictionary<Type, GameState> states = [];

    public GameState? CurrentState { get; private set; }

    public void SetAllState(IEnumerable<GameState> newStates)
    {
        foreach (var state in newStates)
        {
            if (states.ContainsKey(state.GetType()))
                continue;
            state.SetStateContext(this);
            state.OnInit();
            states.Add(state.GetType(), state);
        }
    }

    /// <summary>Enters the first state; ignored once there is a current one.</summary>
    public void SetStartState(GameState state, params object[] parameters)
    {
        if (CurrentState is not null || !states.ContainsValue(state))
            return;
        CurrentState = state;
        state.OnEnter(parameters);
    }

    public void SetStartState<T>(params object[] parameters) where T : GameState
    {
        if (states.TryGetValue(typeof(T), out var state))
            SetStartState(state, parameters);
    }

    /// <summary>Leaves the current state and enters that of class T; ignored when there is none. A state may do this while it is entered.</summary>
    public void ChangeState<T>(params object[] parameters) where T : GameState
    {
        if (!states.TryGetValue(typeof(T), out var next))
            return;
        CurrentState?.OnExit();
        CurrentState = next;
        next.OnEnter(parameters);
    }

    public void Update() => CurrentState?.OnUpdate();

    public void FixedUpdate() => CurrentState?.OnFixedUpdate();

    public void LateUpdate() => CurrentState?.OnLateUpdate();

    public void Close()
    {
        foreach (var state in states.Values)
            Guard.Run(state, static s => s.OnExit());
        states.Clear();
        CurrentState = null;
    }
}
