namespace HotFix.Kestrav;

/// <summary>Covers the game with a quiet screen when nobody touches it for a while.</summary>
public sealed class OfflineMaskManager : GameFrameworkModule, IUpdate
{
    /// <summary>True while the quiet screen covers the game and looks after the line itself.</summary>
    public bool InOfflineMode { get; private set; }

    public void OnUpdate() { }

    public override void OnClose() { }
}
