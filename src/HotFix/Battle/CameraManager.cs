namespace HotFix.Kestrav.Battle;

public enum CameraType
{
    Default = 0,
    Rotation = 1,
    Scale = 2,
}

/// <summary>Moves the battle's camera; a battle may hold it.</summary>
public sealed class CameraManager : GameFrameworkModule, IUpdate
{
    private bool isStop;

    public CameraBase? currentCamera { get; private set; }

    /// <summary>Makes a camera of that kind. There is only one kind; for any other the present camera starts anew.</summary>
    public void CreateCamera(CameraType type)
    {
        currentCamera?.OnDestroy();
        if (type == CameraType.Default)
            currentCamera = new DefaultCamera();
        currentCamera?.OnInit();
    }

    public void StopCamera() => isStop = true;

    public void PlayCamera() => isStop = false;

    public void OnUpdate()
    {
        currentCamera?.WatchLeader();
        if (!isStop)
            currentCamera?.OnUpdate();
    }

    public override void OnClose() { }
}
