using System.Numerics;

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
    private Camera? lens;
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

    private Camera? Lens => lens.Exists() ? lens : lens = EXTool.GetBattleCollectorObj("Camera")?.GetComponent<Camera>();

    /// <summary>Where a place of the battle is seen, counted from the screen's lower left corner.</summary>
    public Vector2 WorldToScreen(Vector3 place) => Lens?.WorldToScreen(place) ?? Vector2.Zero;

    /// <summary>Whether a point of the screen lies on an object's touch area in the battle.</summary>
    public bool IsAreaAt(Vector2 screenPoint, SceneObject area) => Lens?.FindAreas(screenPoint).Contains(area) == true;

    public void StopCamera() => isStop = true;

    public void PlayCamera() => isStop = false;

    public void OnUpdate()
    {
        if (!isStop)
            currentCamera?.OnUpdate();
        // Afterwards, or the leader would seem to stand still in this frame.
        currentCamera?.WatchLeader();
    }

    public override void OnClose() { }
}
