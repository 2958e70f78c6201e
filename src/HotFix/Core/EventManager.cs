namespace HotFix.Kestrav;

/// <summary>The game logic's own event bus, apart from the framework's.</summary>
public sealed class EventManager : global::GameFramework.Kestrav.EventManager;
