namespace GameFramework.Kestrav;

/// <summary>A long-lived service of the framework. It needs a constructor without parameters.</summary>
public abstract class GameFrameworkModule
{
    /// <summary>Releases what the module holds; called once at shutdown.</summary>
    public abstract void OnClose();
}
