using SkiaSharp;

namespace Engine.Desktop;

/// <summary>What a frame is drawn on before the window shows it.</summary>
internal interface IWindowSurface : IDisposable
{
    /// <summary>The canvas for the next frame, which covers the window's pixels.</summary>
    SKCanvas Begin(int width, int height);

    /// <summary>Draws the engine's scene after <see cref="Begin"/>.</summary>
    void Draw(GameEngine engine);

    /// <summary>Shows the frame.</summary>
    void Present();
}
