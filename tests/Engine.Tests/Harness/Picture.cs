using System.Numerics;
using SkiaSharp;

namespace EngineTests;

/// <summary>What the player would see, one pixel for a unit of the virtual screen. Points have y upwards, from the middle of the screen.</summary>
public sealed class Picture : IDisposable
{
    private readonly SKBitmap pixels = new(Screen.Width, Screen.Height);

    public Picture(GameEngine engine)
    {
        using var canvas = new SKCanvas(pixels);
        canvas.Clear(SKColors.Black);
        engine.Draw(canvas, Screen.Width, Screen.Height);
    }

    public SKColor this[float x, float y] => pixels.GetPixel((int)(Screen.Width / 2 + x), (int)(Screen.Height / 2 - y));

    /// <summary>The smallest rectangle around everything that isn't black.</summary>
    public Rect FindInk()
    {
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        for (int row = 0; row < Screen.Height; row++)
        {
            for (int column = 0; column < Screen.Width; column++)
            {
                if (pixels.GetPixel(column, row) is { Red: < 60, Green: < 60, Blue: < 60 })
                    continue;
                min = Vector2.Min(min, new Vector2(column, Screen.Height - row - 1));
                max = Vector2.Max(max, new Vector2(column + 1, Screen.Height - row));
            }
        }
        return max.X < min.X ? default : Rect.FromCorners(min - Screen.Center, max - Screen.Center);
    }

    public void Save(string path)
    {
        using var file = File.Create(path);
        pixels.Encode(file, SKEncodedImageFormat.Png, 100);
    }

    public void Dispose() => pixels.Dispose();
}
