namespace GameFramework.Kestrav;

/// <summary>
/// A long-lived service of the framework or of the game logic. It needs a constructor without parameters. When it implements
/// <see cref="IUpdate"/>, <see cref="IFixedUpdate"/>, <see cref="ILateUpdate"/> or <see cref="IOnApplicationFocus"/>, its registry calls it.
/// </summary>
public abstract class GameFrameworkModule
{
    /// <summary>Releases what the module holds; called once at shutdown.</summary>
    public abstract void OnClose();
}

/// <summary>Told when the game's window gains or loses the focus.</summary>
public interface IOnApplicationFocus { void OnApplicationFocus(bool focus); }
