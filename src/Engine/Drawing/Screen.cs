using System.Numerics;

namespace Engine;

/// <summary>The virtual screen that the whole game is laid out for; windows of any size show it scaled and letterboxed.</summary>
public static class Screen
{
    public const int Width = 1080;
    public const int Height = 1920;

    public static Vector2 Size => new(Width, Height);

    public static Vector2 Center => new(Width / 2f, Height / 2f);
}
