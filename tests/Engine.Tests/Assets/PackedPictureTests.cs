using SkiaSharp;

namespace EngineTests.Assets;

public sealed class PackedPictureTests
{
    [Fact]
    public void APictureThatWasOutOfSightForLongIsBackWhenItIsShownAgain()
    {
        using var driver = new EngineDriver();
        int freed = 0;
        driver.Engine.MemoryFreed += () => freed++;
        using var surface = SKSurface.Create(new SKImageInfo(100, 100));
        surface.Canvas.Clear(SKColors.Red);
        using var encoded = surface.Snapshot().Encode(SKEncodedImageFormat.Png, 100);
        var texture = driver.Engine.Bundles.Open("texture/test", [new BundleEntry("Texture/Test/red.png", AssetReader.Texture, encoded.ToArray())]).Load<Texture>("red.png")!;
        var image = new SceneObject("image", driver.Root).AddComponent<Image>();
        image.Texture = texture;
        image.SetNativeSize();
        var pixels = texture.Image;

        driver.Seconds(100);

        Assert.NotEqual(0, freed);
        Assert.Equal(0, pixels.Handle);
        using var shown = new Picture(driver.Engine);
        Assert.Equal(new Rect(-50, -50, 100, 100), shown.FindInk());
        Assert.Equal(255, shown[0, 0].Red);
    }
}
