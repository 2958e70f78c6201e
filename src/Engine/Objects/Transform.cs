using System.Numerics;

namespace Engine;

/// <summary>
/// Place and rectangle of a scene object, y upwards. Anchors are fractions of the parent's rectangle; where they part, the
/// rectangle stretches with the parent. World objects are the same with a rectangle of no size. Rotation turns about the z axis;
/// the other two angles narrow the drawing as a turned card would, so 180 about the vertical axis mirrors it.
/// </summary>
public sealed class Transform(SceneObject owner)
{
    private Vector2 anchorMin = new(0.5f);
    private Vector2 anchorMax = new(0.5f);
    private Vector2 pivot = new(0.5f);
    private Vector2 anchoredPosition;
    private Vector2 sizeDelta;
    private Vector3 scale = Vector3.One;
    private Vector3 eulerAngles;
    private float depth;
    private bool stale = true;
    private Matrix3x2 world;
    private float worldDepth;
    private Rect rect;

    public SceneObject Owner { get; } = owner;

    public Transform? Parent => Owner.Parent?.Transform;

    public Vector2 AnchorMin { get => anchorMin; set => Set(ref anchorMin, value); }

    public Vector2 AnchorMax { get => anchorMax; set => Set(ref anchorMax, value); }

    /// <summary>The point of the rectangle, as fractions, that stands at the position and that scale and rotation turn about.</summary>
    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }

    /// <summary>The pivot's place relative to the anchors.</summary>
    public Vector2 AnchoredPosition { get => anchoredPosition; set => Set(ref anchoredPosition, value); }

    /// <summary>The size beyond the anchors: the size itself where the anchors meet.</summary>
    public Vector2 SizeDelta { get => sizeDelta; set => Set(ref sizeDelta, value); }

    public Vector3 LocalScale { get => scale; set => Set(ref scale, value); }

    /// <summary>Degrees about the three axes.</summary>
    public Vector3 LocalEulerAngles { get => eulerAngles; set => Set(ref eulerAngles, value); }

    /// <summary>Degrees about the z axis, counter-clockwise.</summary>
    public float Rotation
    {
        get => eulerAngles.Z;
        set => LocalEulerAngles = eulerAngles with { Z = value };
    }

    /// <summary>The pivot's place relative to the parent's pivot.</summary>
    public Vector3 LocalPosition
    {
        get => new(AnchorReference + anchoredPosition, depth);
        set
        {
            depth = value.Z;
            anchoredPosition = new Vector2(value.X, value.Y) - AnchorReference;
            MarkMoved();
        }
    }

    public Vector3 Position
    {
        get
        {
            Refresh();
            return new Vector3(world.Translation, worldDepth);
        }
        set
        {
            var parent = Parent;
            if (parent is null)
            {
                LocalPosition = value;
                return;
            }
            var local = parent.InverseTransformPoint(new Vector2(value.X, value.Y));
            LocalPosition = new Vector3(local, value.Z - parent.Position.Z);
        }
    }

    /// <summary>The lower left corner relative to the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => anchoredPosition - sizeDelta * pivot;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>The upper right corner relative to the upper right anchor.</summary>
    public Vector2 OffsetMax
    {
        get => anchoredPosition + sizeDelta * (Vector2.One - pivot);
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>The rectangle relative to the pivot.</summary>
    public Rect Rect
    {
        get
        {
            Refresh();
            return rect;
        }
    }

    public float Width => Rect.Width;

    public float Height => Rect.Height;

    /// <summary>Sets the actual size, whatever the anchors.</summary>
    public void SetSize(float width, float height)
    {
        var parentSize = Parent?.Rect.Size ?? Vector2.Zero;
        SizeDelta = new Vector2(width, height) - (anchorMax - anchorMin) * parentSize;
    }

    /// <summary>Fills the parent's rectangle, with a margin if wanted.</summary>
    public void Stretch(float margin = 0)
    {
        anchorMin = Vector2.Zero;
        anchorMax = Vector2.One;
        SetOffsets(new Vector2(margin), new Vector2(-margin));
    }

    /// <summary>Local values back to: position 0, scale 1, no rotation.</summary>
    public void ResetLocal()
    {
        scale = Vector3.One;
        eulerAngles = Vector3.Zero;
        LocalPosition = Vector3.Zero;
    }

    /// <summary>From this object's local space, whose origin is its pivot, to the world's.</summary>
    public Matrix3x2 World
    {
        get
        {
            Refresh();
            return world;
        }
    }

    public float WorldDepth
    {
        get
        {
            Refresh();
            return worldDepth;
        }
    }

    /// <summary>Shrunk to no size at all, so that no point of the world lies in it.</summary>
    public bool IsNothing => World.GetDeterminant() == 0;

    public Vector2 TransformPoint(Vector2 local) => Vector2.Transform(local, World);

    public Vector2 InverseTransformPoint(Vector2 point) =>
        Matrix3x2.Invert(World, out var inverse) ? Vector2.Transform(point, inverse) : Vector2.Zero;

    /// <summary>Copies place, size, scale and rotation.</summary>
    public void CopyFrom(Transform other)
    {
        anchorMin = other.anchorMin;
        anchorMax = other.anchorMax;
        pivot = other.pivot;
        anchoredPosition = other.anchoredPosition;
        sizeDelta = other.sizeDelta;
        scale = other.scale;
        eulerAngles = other.eulerAngles;
        depth = other.depth;
        MarkMoved();
    }

    // A stale object has only stale descendants, so the walk may stop there.
    internal void MarkMoved()
    {
        if (stale)
            return;
        stale = true;
        var children = Owner.Children;
        for (int i = 0; i < children.Count; i++)
            children[i].Transform.MarkMoved();
    }

    private Vector2 AnchorReference
    {
        get
        {
            if (Parent is not { } parent)
                return Vector2.Zero;
            var area = parent.Rect;
            return area.Min + area.Size * (anchorMin + (anchorMax - anchorMin) * pivot);
        }
    }

    private void SetOffsets(Vector2 min, Vector2 max)
    {
        sizeDelta = max - min;
        anchoredPosition = min + sizeDelta * pivot;
        MarkMoved();
    }

    private void Set<T>(ref T field, T value) where T : struct, IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        MarkMoved();
    }

    private void Refresh()
    {
        if (!stale)
            return;
        var parent = Parent;
        var parentSize = parent?.Rect.Size ?? Vector2.Zero;
        var size = sizeDelta + (anchorMax - anchorMin) * parentSize;
        rect = new Rect(-pivot.X * size.X, -pivot.Y * size.Y, size.X, size.Y);

        var place = AnchorReference + anchoredPosition;
        var local = Matrix3x2.CreateScale(scale.X * Narrowing(eulerAngles.Y), scale.Y * Narrowing(eulerAngles.X));
        if (eulerAngles.Z != 0)
            local *= Matrix3x2.CreateRotation(eulerAngles.Z * MathF.PI / 180);
        local.Translation = place;
        world = parent is null ? local : local * parent.World;
        worldDepth = depth + (parent?.WorldDepth ?? 0);
        stale = false;
    }

    private static float Narrowing(float degrees) => degrees == 0 ? 1 : MathF.Cos(degrees * MathF.PI / 180);
}
