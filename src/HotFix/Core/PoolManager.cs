namespace HotFix.Kestrav;

/// <summary>The game logic's own pools, apart from the framework's.</summary>
public sealed class PoolManager : global::GameFramework.Kestrav.PoolManager;
