/*
 * Checks when the pixels of packed pictures are in memory, by drawing the scene into a Picture and
 * looking for its ink. One test lets the pixels be freed and expects them back at the next
 * drawing; the other unpacks beside the main work and compares a texture that was awaited with one
 * that wasn't.
 */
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
        // Keeps hold of the unpacked image itself. Its handle is 0 once it is disposed, which
        // shows that the pixels really went.
        var pixels = texture.Image;

        driver.Seconds(100);

        Assert.NotEqual(0, freed);
        Assert.Equal(0, pixels.Handle);
        using var shown = new Picture(driver.Engine);
        // The middle of the screen is the origin, so a picture of 100 by 100 reaches from -50 to
        // 50.
        Assert.Equal(new Rect(-50, -50, 100, 100), shown.FindInk());
        Assert.Equal(255, shown[0, 0].Red);
    }

    [Fact]
    public void ALargePictureThatWasLoadedInTimeIsThereInItsFirstFrame()
    {
        using var driver = new EngineDriver();
        using var bitmap = new SKBitmap(400, 400);
        var random = new Random(1);
        // Noise packs badly, which makes unpacking slow enough to matter. Red stays at 100 or more
        // so that no pixel is too dark to count as ink, and the fixed seed repeats the same
        // picture.
        bitmap.Pixels = [.. Enumerable.Range(0, 400 * 400).Select(_ => new SKColor((byte)random.Next(100, 256), 0, 0))];
        using var encoded = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        var bundle = driver.Engine.Bundles.Open("texture/test", [.. new[] { "loaded", "late" }.Select(name => new BundleEntry($"Texture/Test/{name}.png", AssetReader.Texture, encoded.ToArray()))]);
        var image = new SceneObject("image", driver.Root).AddComponent<Image>();
        // The switch is static and would reach other tests, hence the finally.
        GameEngine.UnpacksBeside = true;
        try
        {
            image.Texture = (Texture?)driver.Finish(bundle.LoadAsync("loaded.png"));
            image.SetNativeSize();
            Assert.Equal(new Rect(-200, -200, 400, 400), FindInk());

            // One that nobody waited for comes as soon as it can.
            image.Texture = bundle.Load<Texture>("late.png");
            Assert.True(SpinWait.SpinUntil(() => FindInk() != default, TimeSpan.FromSeconds(10)));
        }
        finally
        {
            GameEngine.UnpacksBeside = false;
        }

        Rect FindInk()
        {
            using var picture = new Picture(driver.Engine);
            return picture.FindInk();
        }
    }
}
