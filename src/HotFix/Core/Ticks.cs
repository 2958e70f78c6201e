namespace HotFix.Kestrav;

/// <summary>Called once a frame.</summary>
public interface IUpdate { void OnUpdate(); }

/// <summary>Called once for each fixed step of game time.</summary>
public interface IFixedUpdate { void OnFixedUpdate(); }

/// <summary>Called once a frame, after every <see cref="IUpdate"/>.</summary>
public interface ILateUpdate { void OnLateUpdate(); }

/// <summary>Told when the game's window gains or loses the focus.</summary>
public interface IOnApplicationFocus { void OnApplicationFocus(bool focus); }
