using System.Numerics;

namespace Engine;

/// <summary>
/// A box in the world that <see cref="Camera.FindAreas"/> finds, whatever is drawn above it: a place to drop something, a chest to
/// touch. It has no look and takes no touches by itself.
/// </summary>
[TemplateElement("HitArea")]
public sealed class HitArea : Component
{
    /// <summary>The box in local units around the object's place; 0 takes the object's rectangle.</summary>
    public Vector2 Size { get; set; }

    public bool Contains(Vector2 worldPoint)
    {
        if (Transform.IsNothing)
            return false;
        var local = Transform.InverseTransformPoint(worldPoint);
        return Size == Vector2.Zero
            ? Transform.Rect.Contains(local)
            : MathF.Abs(local.X) <= Size.X / 2 && MathF.Abs(local.Y) <= Size.Y / 2;
    }

    protected override void OnEnabled() => Owner.Scene.HitAreas.Add(this);

    protected override void OnDisabled() => Owner.Scene.HitAreas.Remove(this);
}
