using System.Reflection;

namespace GameFramework.Kestrav;

/// <summary>A state machine built from the marked state classes of a code module; its current state gets the frame's ticks.</summary>
public class GameStateManager : GameFrameworkModule, IUpdate, IFixedUpdate, ILateUpdate
{
    private GameStateContext? context;
    private GameState? startState;

    public GameState? CurrentState => context?.CurrentState;

    public void CreateContext(Assembly module) => CreateContext(module.GetTypes());

    /// <summary>Builds the machine; a second call changes nothing.</summary>
    public void CreateContext(IEnumerable<Type> types)
    {
        if (context is not null)
            return;
        var states = new List<GameState>();
        foreach (var type in types)
        {
            if (type.IsAbstract || type.GetCustomAttribute<GameStateAttribute>(inherit: false) is not { } marker)
                continue;
            if (marker.StateType == GameStateType.Ignore || !type.IsSubclassOf(typeof(GameState)))
                continue;
            var state = (GameState)Activator.CreateInstance(type, nonPublic: true)!;
            states.Add(state);
            if (marker.StateType == GameStateType.Start)
                startState = state;
        }
        context = new GameStateContext();
        context.SetAllState(states);
    }

    public void SetStateStart()
    {
        if (startState is not null)
            context?.SetStartState(startState);
    }

    public void OnUpdate() => context?.Update();

    public void OnFixedUpdate() => context?.FixedUpdate();

    public void OnLateUpdate() => context?.LateUpdate();

    public override void OnClose()
    {
        context?.Close();
        context = null;
    }
}
