namespace HotFix.Kestrav;

/// <summary>Covers the game with a quiet screen when nobody touches it for a while.</summary>
public sealed class OfflineMaskManager : GameFrameworkModule, IUpdate
{
    public void OnUpdate() { }

    public override void OnClose() { }
}
