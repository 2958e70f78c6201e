namespace Engine;

/// <summary>The render layers that the game uses; a camera shows the layers of its mask.</summary>
public static class RenderLayers
{
    public const int Default = 0;
    public const int UI = 5;
    public const int Scene = 8;
    public const int Battle = 9;
}
