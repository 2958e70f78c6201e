/*
 * Checks how an image draws a sliced sprite and how it answers touches on see-through parts. Both
 * tests paint a small texture with Skia and put it on a panel in the middle of the screen, then
 * read pixels of a Picture or ask HitTest.
 */
using System.Numerics;
using SkiaSharp;

namespace EngineTests;

public sealed class ImageTests : IDisposable
{
    private readonly EngineDriver driver = new();

    public void Dispose() => driver.Dispose();

    [Fact]
    public void A_sliced_sprite_keeps_its_borders_and_stretches_its_middle()
    {
        var image = AddFramed(200, 80);
        // The borders stay 10 wide, so red ends at x = -90 and y = 30. Plain stretching would make
        // the left border 20 / 80 * 200 = 50 wide, and (-80, 0) would be red.
        using (var picture = new Picture(driver.Engine))
        {
            Assert.Equal(SKColors.Red, picture[-96, 0]);
            Assert.Equal(SKColors.Red, picture[0, 36]);
            Assert.Equal(SKColors.Blue, picture[-80, 0]);
            Assert.Equal(SKColors.Blue, picture[80, -20]);
        }
        image.FillCenter = false;
        using (var picture = new Picture(driver.Engine))
            Assert.Equal(SKColors.Black, picture[0, 0]);
    }

    [Fact]
    public void Touches_by_shape_go_through_the_empty_parts_of_a_sprite()
    {
        using var surface = SKSurface.Create(new SKImageInfo(100, 100));
        surface.Canvas.DrawCircle(50, 50, 48, new SKPaint { Color = SKColors.Red });
        var image = driver.Root.AddPanel("ball", 200, 200).GetComponent<Image>()!;
        image.Texture = new Texture("ball", surface.Snapshot());

        // The circle's radius of 48 pixels becomes 96 on the panel. (90, 90) is 127 from the
        // centre, outside the circle but inside the square; (60, 60) is 85 away, inside both.
        Assert.True(image.HitTest(new Vector2(90, 90)));
        image.TouchByShape = true;
        Assert.False(image.HitTest(new Vector2(90, 90)));
        Assert.True(image.HitTest(new Vector2(60, 60)));
    }

    /// <summary>A red frame, 10 wide, around blue; the texture has two pixels for a unit.</summary>
    private Image AddFramed(float width, float height)
    {
        using var surface = SKSurface.Create(new SKImageInfo(80, 80));
        surface.Canvas.Clear(SKColors.Red);
        surface.Canvas.DrawRect(20, 20, 40, 40, new SKPaint { Color = SKColors.Blue });
        var texture = new Texture("frame", surface.Snapshot());
        var image = driver.Root.AddPanel("frame", width, height).GetComponent<Image>()!;
        image.Sprite = new Sprite("frame", texture, new SKRect(0, 0, 80, 80), 40, 40, new Border(10, 10, 10, 10));
        return image;
    }
}
