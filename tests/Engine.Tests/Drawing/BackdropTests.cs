using SkiaSharp;

namespace EngineTests;

public class BackdropTests
{
    [Theory]
    [InlineData(1080, 0)]
    [InlineData(540, 0.37f)]
    [InlineData(713, 1.61f)]
    public void TwoHalvesShowNoGapInAnyWindowSize(int width, float cameraX)
    {
        using var engine = new GameEngine(new EngineClock(start: DateTimeOffset.UnixEpoch));
        var camera = new SceneObject("camera");
        camera.AddComponent<Camera>().Zoom = 98;
        camera.Transform.LocalPosition = new(cameraX, 0, 0);
        for (int i = 0; i < 2; i++)
        {
            var half = new SceneObject("half");
            half.Transform.LocalPosition = new((i - 0.5f) * 720 / 98, 0, 0);
            var backdrop = half.AddComponent<Backdrop>();
            backdrop.UnitSize = 1 / 98f;
            backdrop.Sprite = new Sprite(new Texture("half", Fill(720, 400)));
        }
        int height = width * Screen.Height / Screen.Width;
        using var picture = SKSurface.Create(new SKImageInfo(width, height));
        picture.Canvas.Clear(SKColors.Black);
        engine.Draw(picture.Canvas, width, height);
        using var image = picture.Snapshot();
        using var pixels = image.PeekPixels();

        float scale = width / (float)Screen.Width;
        int left = (int)MathF.Ceiling((540 - (720 + cameraX * 98)) * scale) + 1, right = (int)((540 + 720 - cameraX * 98) * scale) - 1;
        for (int x = Math.Max(0, left); x < Math.Min(width, right); x++)
            Assert.Equal(SKColors.White, pixels.GetPixelColor(x, height / 2));
    }

    [Fact]
    public void NothingIsDrawnBehindACurtainUntilItFades()
    {
        using var engine = new GameEngine(new EngineClock(start: DateTimeOffset.UnixEpoch));
        var battle = new SceneObject("battle") { Layer = RenderLayers.Battle }.AddComponent<Camera>();
        var cloth = new SceneObject("cut").AddComponent<Image>();
        cloth.Owner.AddComponent<Curtain>().Camera = battle;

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
