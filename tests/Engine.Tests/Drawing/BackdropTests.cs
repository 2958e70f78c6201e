/*
 * Draws scenes with cameras to check what covers what. One test slides a camera along two white
 * pictures that touch and looks for a black gap between them; the other fades a curtain and
 * watches whether the camera behind it counts as covered.
 */
using SkiaSharp;

namespace EngineTests;

public class BackdropTests
{
    [Theory]
    [InlineData(1080)]
    [InlineData(540)]
    [InlineData(713)]
    public void TwoHalvesShowNoGapInAnyWindowSize(int width)
    {
        using var engine = new GameEngine(new EngineClock(start: DateTimeOffset.UnixEpoch));
        var camera = new SceneObject("camera");
        camera.AddComponent<Camera>().Zoom = 98;
        using var white = Fill(720, 400);
        // A picture 720 wide at 1/98 for each pixel measures 7.34694, exactly the distance between
        // the two places, so the halves meet without overlapping.
        foreach (float x in (float[])[-6.34694f, 1])
        {
            var half = new SceneObject("half");
            half.Transform.LocalPosition = new(x, 0, 0);
            var backdrop = half.AddComponent<Backdrop>();
            backdrop.UnitSize = 0.01020408f;
            backdrop.Sprite = new Sprite(new Texture("half", white));
        }
        int height = width * Screen.Height / Screen.Width;
        using var picture = new SKBitmap(width, height);
        using var canvas = new SKCanvas(picture);
        // Each step moves the camera by one pixel of the picture, which puts the seam at ever new
        // fractions of a window pixel. Black shows through wherever neither half reaches.
        for (int step = 0; step < 100; step++)
        {
            // Both halves together cover the screen from here on.
            camera.Transform.LocalPosition = new(-4 + step / 98f, 0, 0);
            canvas.Clear(SKColors.Black);
            engine.Draw(canvas, width, height);
            for (int x = 0; x < width; x++)
                Assert.Equal(SKColors.White, picture.GetPixel(x, height / 2));
        }
    }

    [Fact]
    public void NothingIsDrawnBehindACurtainUntilItFades()
    {
        using var engine = new GameEngine(new EngineClock(start: DateTimeOffset.UnixEpoch));
        var battle = new SceneObject("battle") { Layer = RenderLayers.Battle }.AddComponent<Camera>();
        var cloth = new SceneObject("cut").AddComponent<Image>();
        cloth.Owner.AddComponent<Curtain>().Camera = battle;

        // Only a fully opaque cloth covers; at 0.9 the battle already shines through. Switching
        // the cloth off must uncover it at once, without another frame.
        Step(1);
        Assert.True(battle.Covered);
        Step(0.9f);
        Assert.False(battle.Covered);
        Step(1);
        cloth.Owner.SetActive(false);
        Assert.False(battle.Covered);

        void Step(float alpha)
        {
            cloth.Color = Color.Black.WithAlpha(alpha);
            engine.RunFrame(0.1);
            engine.EndFrame();
        }
    }

    private static SKImage Fill(int width, int height)
    {
        using var bitmap = new SKBitmap(width, height);
        bitmap.Erase(SKColors.White);
        return SKImage.FromBitmap(bitmap);
    }
}
