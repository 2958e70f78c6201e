using System.Numerics;

namespace Engine;

/// <summary>
/// Shows the render layers of its mask. An orthographic camera shows world units as screen units around its own place; a
/// perspective one shows what is farther away smaller. Everything drawn faces the camera.
/// Screen points are in virtual screen units with the origin at the lower left corner.
/// </summary>
[TemplateElement("Camera")]
public sealed class Camera : Component
{
    /// <summary>Cameras of lower depth draw first.</summary>
    public int Depth { get; set; }

    /// <summary>One bit for each render layer.</summary>
    public int Mask { get; set; } = ~0;

    public bool Perspective { get; set; }

    /// <summary>The vertical angle of a perspective camera, in degrees.</summary>
    public float FieldOfView { get; set; } = 60;

    /// <summary>The size of a world unit on screen, for an orthographic camera.</summary>
    public float Zoom { get; set; } = 1;

    /// <summary>Something opaque hides all that it shows, so nothing of it is drawn.</summary>
    [RuntimeState]
    public bool Covered { get; set; }

    public bool Shows(int layer) => (Mask & 1 << layer) != 0;

    /// <summary>From world units at that depth to screen points.</summary>
    public Matrix3x2 GetView(float worldDepth)
    {
        var place = Transform.Position;
        float scale = Perspective ? PerspectiveScale(worldDepth - place.Z) : Zoom;
        var view = Matrix3x2.CreateTranslation(-place.X, -place.Y);
        if (Transform.Rotation != 0)
            view *= Matrix3x2.CreateRotation(-Transform.Rotation * MathF.PI / 180);
        view *= Matrix3x2.CreateScale(scale);
        return view * Matrix3x2.CreateTranslation(Screen.Center);
    }

    public Vector2 WorldToScreen(Vector3 point) => Vector2.Transform(new Vector2(point.X, point.Y), GetView(point.Z));

    /// <summary>The world point at that depth which is seen at the screen point.</summary>
    public Vector3 ScreenToWorld(Vector2 point, float worldDepth = 0) =>
        Matrix3x2.Invert(GetView(worldDepth), out var inverse)
            ? new Vector3(Vector2.Transform(point, inverse), worldDepth)
            : new Vector3(0, 0, worldDepth);

    /// <summary>The objects whose <see cref="HitArea"/> lies under a screen point: the nearest first, then those that were shown last.</summary>
    public IReadOnlyList<SceneObject> FindAreas(Vector2 screenPoint)
    {
        List<HitArea> met = [];
        foreach (var area in Owner.Scene.HitAreas)
            if (Shows(area.Owner.Layer) && area.Contains(ToPlane(ScreenToWorld(screenPoint, area.Transform.WorldDepth))))
                met.Insert(0, area);
        return [.. met.OrderBy(area => MathF.Abs(area.Transform.WorldDepth - Transform.WorldDepth)).Select(static area => area.Owner)];
    }

    private static Vector2 ToPlane(Vector3 point) => new(point.X, point.Y);

    protected override void OnEnabled() => Owner.Scene.MarkStructureChanged();

    protected override void OnDisabled() => Owner.Scene.MarkStructureChanged();

    private float PerspectiveScale(float distance) =>
        distance <= 0.01f ? 0 : Screen.Height / 2f / (MathF.Tan(FieldOfView * MathF.PI / 360) * distance);
}
