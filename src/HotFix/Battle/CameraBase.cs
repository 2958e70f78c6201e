using System.Numerics;

namespace HotFix.Kestrav.Battle;

/// <summary>Where the battle is seen from. The far background goes along with it, so that it passes by more slowly.</summary>
public abstract class CameraBase
{
    private const float SecondsBetweenLooks = 0.2f;

    private SceneObject? _cameraObject;
    private SceneObject? _fullRoot;
    private float sinceLook = SecondsBetweenLooks;

    /// <summary>The first of the player's devils, looked for now and then.</summary>
    protected Character? currentLeader;

    /// <summary>Where it stood then.</summary>
    protected float lastLeaderPosX = float.MinValue;

    protected Vector3 leftCriticalPoint = Vector3.One;
    protected Vector3 startingPoint = Vector3.One;
    protected Vector3 rightCriticalPoint = Vector3.One;

    protected SceneObject? cameraObject => _cameraObject.Exists() ? _cameraObject : _cameraObject = EXTool.GetBattleCollectorObj("CameraRoot");

    protected SceneObject? fullRoot => _fullRoot.Exists() ? _fullRoot : _fullRoot = EXTool.GetBattleCollectorObj("fullroot");

    public abstract void OnInit();

    public abstract void SetCameraPos(Vector3 pos);

    public abstract void OnUpdate();

    public abstract void OnDestroy();

    /// <summary>Goes back to where every battle begins.</summary>
    public void InitCameraPos()
    {
        if (cameraObject is { } camera)
            camera.Transform.LocalPosition = leftCriticalPoint;
        if (fullRoot is { } far)
            far.Transform.LocalPosition = Vector3.Zero;
    }

    /// <summary>Keeps an eye on who goes first, also while the camera is held.</summary>
    public void WatchLeader()
    {
        sinceLook += GameEngine.Current.Clock.UnscaledDeltaTime;
        if (sinceLook < SecondsBetweenLooks)
            return;
        sinceLook = 0;
        currentLeader = HotFixMode.Character.GetLeader(0);
        lastLeaderPosX = currentLeader?.pos.X ?? float.MinValue;
    }
}
