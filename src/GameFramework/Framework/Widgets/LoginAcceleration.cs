using System.Numerics;

namespace GameFramework.Kestrav;

/// <summary>
/// Gives the login screen's background depth: it glides a little against the pointer, as a landscape behind a window does.
/// </summary>
[TemplateElement("Parallax")]
public sealed class LoginAcceleration : Component, IUpdate
{
    /// <summary>How much of the way is made in a tenth of a second.</summary>
    [TemplateSetting("speed")] public float speed = 0.1f;

    /// <summary>How far it may move from its place to the right, to the left, up and down.</summary>
    [TemplateSetting("right")] public float x1 = 135;
    [TemplateSetting("left")] public float x2 = 135;
    [TemplateSetting("up")] public float y1 = 60;
    [TemplateSetting("down")] public float y2 = 60;

    private Vector3 start;

    public void OnUpdate()
    {
        var away = Vector2.Clamp((Screen.Center - Engine.Pointer.Position) / Screen.Center, -Vector2.One, Vector2.One);
        // Before the pointer first moves nobody knows where it is.
        if (Engine.Pointer.Position == Vector2.Zero)
            away = Vector2.Zero;
        var goal = start + new Vector3(away.X * (away.X > 0 ? x1 : x2), away.Y * (away.Y > 0 ? y1 : y2), 0);
        float part = 1 - MathF.Pow(1 - Math.Clamp(speed, 0, 1), Engine.Clock.UnscaledDeltaTime * 10);
        Transform.LocalPosition = Vector3.Lerp(Transform.LocalPosition, goal, part);
    }

    protected override void OnCreated() => start = Transform.LocalPosition;
}
