/*
 * Moves the battle's camera along the road after the leader, between limits that come from a
 * layout file. OnInit starts that load without waiting for it, so the first frames may still run
 * with the points that were set before. Each frame OnUpdate chooses a target from the leader's X,
 * and SetCameraPos goes a share of the way to it and takes the far root along more slowly.
 */
using System.Numerics;
using System.Text.Json;

namespace HotFix.Kestrav.Battle;

/// <summary>Follows the first devil while it walks, and stands still while it fights.</summary>
public sealed class DefaultCamera : CameraBase
{
    private const string LayoutFolder = "Assets/Game/Bundle/DataTable/Battle/Camera";
    private const string LayoutFile = "Camera.txt";
    private const float Haste = 5;
    private const float FarHaste = 4.25f;
    private const float NearEnough = 1e-5f;

    /// <summary>
    /// The layout class has fields, which the serializer skips by default; the lists would stay
    /// empty and Read would throw at index 0.
    /// </summary>
    private static readonly JsonSerializerOptions LayoutFormat = new() { IncludeFields = true };

    /// <summary>
    /// A share of the way, so at most 1: a delta of 0.02 gives 0.085.
    /// </summary>
    private static float fullRootSpeed => Math.Clamp(GlobalVariable.battleDeltaTime * FarHaste, 0, 1);

    public override void OnInit()
    {
        GetJsonData().Forget();
        InitCameraPos();
    }

    public override void OnDestroy() { }

    public override void OnUpdate()
    {
        if (currentLeader is not { } leader || !leader.gameObject.Exists())
            return;
        float x = leader.pos.X;
        if (x <= lastLeaderPosX)
            return;
        // Between the left and the starting point no branch applies and the camera stays. With
        // points at 0, 3 and 10, a leader at 2 moves nothing, one at 5 is followed, and one at 12
        // gives 10.
        if (x <= leftCriticalPoint.X)
            SetCameraPos(leftCriticalPoint);
        else if (x >= rightCriticalPoint.X)
            SetCameraPos(rightCriticalPoint);
        else if (x >= startingPoint.X)
            SetCameraPos(startingPoint with { X = x });
    }

    /// <summary>Goes a part of the way there.</summary>
    public override void SetCameraPos(Vector3 pos)
    {
        if (cameraObject is not { } camera || Vector3.DistanceSquared(camera.Transform.LocalPosition, pos) < NearEnough * NearEnough)
            return;
        // Kept from before the move, since the far root needs the whole distance. From 2 to 4 with
        // a delta of 0.02 the camera goes 0.2 and the far root 0.17.
        var before = camera.Transform.LocalPosition;
        camera.Transform.LocalPosition = Vector3.Lerp(before, pos, Math.Clamp(GlobalVariable.battleDeltaTime * Haste, 0, 1));
        if (fullRoot is not { } far)
            return;
        var place = far.Transform.LocalPosition;
        far.Transform.LocalPosition = Vector3.Lerp(place, new Vector3(place.X + pos.X - before.X, 0, 0), fullRootSpeed);
    }

    private async Task GetJsonData()
    {
        if (await HotFixMode.Resource.LoadAsset<TextAsset>(LayoutFolder, LayoutFile) is not { } text
            || JsonSerializer.Deserialize<CameraConfig>(text.Text, LayoutFormat) is not { } layout)
            return;
        leftCriticalPoint = Read(layout.leftCriticalPoint);
        startingPoint = Read(layout.startingPoint);
        rightCriticalPoint = Read(layout.rightCriticalPoint);

        static Vector3 Read(List<double> point) => new((float)point[0], (float)point[1], (float)point[2]);
    }

    /// <summary>The layout file: three points of x, y and z.</summary>
    private sealed class CameraConfig
    {
        public List<double> leftCriticalPoint = [];
        public List<double> startingPoint = [];
        public List<double> rightCriticalPoint = [];
    }
}
