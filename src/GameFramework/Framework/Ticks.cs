namespace GameFramework.Kestrav;

/// <summary>Called once a frame.</summary>
public interface IUpdate { void OnUpdate(); }

/// <summary>Called once for each fixed step of game time.</summary>
public interface IFixedUpdate { void OnFixedUpdate(); }

/// <summary>Called once a frame, after every <see cref="IUpdate"/>.</summary>
public interface ILateUpdate { void OnLateUpdate(); }
