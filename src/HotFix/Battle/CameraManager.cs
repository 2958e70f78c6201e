namespace HotFix.Kestrav.Battle;

public enum CameraType
{
    Default = 0,
    Rotation = 1,
    Scale = 2,
}

/// <summary>The battle's camera.</summary>
public sealed class CameraManager : GameFrameworkModule, IUpdate
{
    public void CreateCamera(CameraType type) { }

    public void OnUpdate() { }

    public override void OnClose() { }
}
