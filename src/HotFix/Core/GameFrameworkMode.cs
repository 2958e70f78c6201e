namespace HotFix.Kestrav;

/// <summary>The game logic's modules: one of each type, made on the first request and closed by <see cref="ShutDown"/>.</summary>
public static class GameFrameworkMode
{
    private static readonly ModuleRegistry<GameFrameworkModule> Modules = new();

    public static T GetModule<T>() where T : GameFrameworkModule => Modules.Get<T>();

    public static GameFrameworkModule GetModule(Type type) => Modules.Get(type);

    public static void Update() => Modules.Each<IUpdate>(static module => module.OnUpdate());

    public static void FixedUpdate() => Modules.Each<IFixedUpdate>(static module => module.OnFixedUpdate());

    public static void LateUpdate() => Modules.Each<ILateUpdate>(static module => module.OnLateUpdate());

    public static void OnApplicationFocus(bool focus) =>
        Modules.Each<IOnApplicationFocus>(module => module.OnApplicationFocus(focus));

    public static void ShutDown() => Modules.Close(static module => module.OnClose());
}
