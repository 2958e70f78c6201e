/*
 * Keeps only the lower left corner and the size; edges, corners and centre are computed from them
 * on each read.
 */
using System.Numerics;

namespace Engine;

/// <summary>A rectangle with y upwards: <see cref="Y"/> is the lower edge.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public Vector2 Min => new(X, Y);

    public Vector2 Max => new(X + Width, Y + Height);

    public Vector2 Size => new(Width, Height);

    public Vector2 Center => new(X + Width / 2, Y + Height / 2);

    public float Right => X + Width;

    public float Top => Y + Height;

    /// <summary>
    /// Edges count as inside, so neighbours share their border points.
    /// </summary>
    public bool Contains(Vector2 point) => point.X >= X && point.X <= Right && point.Y >= Y && point.Y <= Top;

    /// <summary>
    /// Corners aren't sorted: swapped ones give a negative size, which contains no point.
    /// </summary>
    public static Rect FromCorners(Vector2 min, Vector2 max) => new(min.X, min.Y, max.X - min.X, max.Y - min.Y);
}
