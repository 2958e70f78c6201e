namespace HotFix.Kestrav;

/// <summary>The game logic's own state machine, apart from the launcher's.</summary>
public sealed class GameStateManager : global::GameFramework.Kestrav.GameStateManager;
