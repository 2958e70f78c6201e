/*
 * Pairs each way of changing a transform with a property that says how to read, write and mix it,
 * and starts tweens on them. The public methods only choose the property and the goal; Play builds
 * the tween and adds it to the engine's tweens, and the start value is read when the tween begins,
 * after any delay. The channels decide which tweens get in each other's way: position, scale and
 * rotation don't overlap, so an object can move, grow and turn at once.
 */
using System.Numerics;

namespace Engine;

/// <summary>
/// Moves, scales and turns objects: <c>panel.Transform.MoveAnchored(to, 0.45f)</c>. Moving one axis leaves the other alone.
/// </summary>
public static class TransformTweens
{
    /// <summary>
    /// Lerp doesn't hold the share within 0 and 1, so Overshoot really carries the object past its
    /// goal.
    /// </summary>
    private static readonly TweenProperty<Transform, Vector2> Anchored =
        new(TweenChannels.Position, static t => t.AnchoredPosition, static (t, v) => t.AnchoredPosition = v, Vector2.Lerp);

    /// <summary>
    /// Each write takes the current position and changes Y alone, so another tween can move X
    /// meanwhile. The channel Y is part of Position, so a tween of the whole position still
    /// conflicts with this one.
    /// </summary>
    private static readonly TweenProperty<Transform, float> AnchoredY = new(
        TweenChannels.Y, static t => t.AnchoredPosition.Y, static (t, v) => t.AnchoredPosition = t.AnchoredPosition with { Y = v }, float.Lerp);

    private static readonly TweenProperty<Transform, Vector3> Local =
        new(TweenChannels.Position, static t => t.LocalPosition, static (t, v) => t.LocalPosition = v, Vector3.Lerp);

    private static readonly TweenProperty<Transform, float> LocalX = new(
        TweenChannels.X, static t => t.LocalPosition.X, static (t, v) => t.LocalPosition = t.LocalPosition with { X = v }, float.Lerp);

    /// <summary>
    /// Shares its channel with AnchoredY: the two count as the same property, though they write
    /// different coordinates.
    /// </summary>
    private static readonly TweenProperty<Transform, float> LocalY = new(
        TweenChannels.Y, static t => t.LocalPosition.Y, static (t, v) => t.LocalPosition = t.LocalPosition with { Y = v }, float.Lerp);

    /// <summary>
    /// Anchored, local and world moves all use Position, so two of them on one object conflict
    /// instead of writing in turns.
    /// </summary>
    private static readonly TweenProperty<Transform, Vector3> World =
        new(TweenChannels.Position, static t => t.Position, static (t, v) => t.Position = v, Vector3.Lerp);

    private static readonly TweenProperty<Transform, Vector3> LocalScale =
        new(TweenChannels.Scale, static t => t.LocalScale, static (t, v) => t.LocalScale = v, Vector3.Lerp);

    // Plain numbers, so 1080 degrees are three whole turns.
    private static readonly TweenProperty<Transform, float> Angle =
        new(TweenChannels.Rotation, static t => t.Rotation, static (t, v) => t.Rotation = v, float.Lerp);

    public static PropertyTween MoveAnchored(this Transform transform, Vector2 to, float seconds) => Play(transform, Anchored, to, seconds);

    public static PropertyTween MoveAnchoredY(this Transform transform, float to, float seconds) => Play(transform, AnchoredY, to, seconds);

    public static PropertyTween MoveLocal(this Transform transform, Vector3 to, float seconds) => Play(transform, Local, to, seconds);

    public static PropertyTween MoveLocalX(this Transform transform, float to, float seconds) => Play(transform, LocalX, to, seconds);

    public static PropertyTween MoveLocalY(this Transform transform, float to, float seconds) => Play(transform, LocalY, to, seconds);

    /// <summary>Moves to a point of the world.</summary>
    public static PropertyTween Move(this Transform transform, Vector3 to, float seconds) => Play(transform, World, to, seconds);

    /// <summary>Moves on a smooth curve through all the points, which are local positions, at an even pace.</summary>
    public static PropertyTween MoveAlong(this Transform transform, ReadOnlySpan<Vector3> points, float seconds) =>
        transform.Owner.Scene.Engine.Tweens.Add(new PathTween(transform, points.ToArray(), seconds));

    /// <summary>
    /// Sets all three axes to the same scale, so an uneven scale ends up even.
    /// </summary>
    public static PropertyTween ScaleTo(this Transform transform, float to, float seconds) => Play(transform, LocalScale, new Vector3(to), seconds);

    public static PropertyTween ScaleTo(this Transform transform, Vector3 to, float seconds) => Play(transform, LocalScale, to, seconds);

    /// <summary>Turns to that many degrees by the full way: 720 more are two turns.</summary>
    public static PropertyTween RotateTo(this Transform transform, float degrees, float seconds) => Play(transform, Angle, degrees, seconds);

    /// <summary>
    /// The object is both owner and target, while the transform is only what gets read and written.
    /// Conflicts are found by comparing targets, and PathTween names the object as well, so a path
    /// and a plain move recognise each other.
    /// </summary>
    private static PropertyTween Play<T>(Transform transform, TweenProperty<Transform, T> property, T to, float seconds) =>
        transform.Owner.Scene.Engine.Tweens.Add(
            new PropertyTween<Transform, T>(transform.Owner, transform.Owner, transform, property, to, seconds));
}
