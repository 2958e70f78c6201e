/*
 * Checks effects and round images inside a canvas of sorting order 200, by reading sorting orders
 * or the pixels of a drawn picture. Sprites and images are plain white, so a white pixel means
 * drawn and a black one means cut away or left empty. The constructor makes the canvas first,
 * because the effects take their order from it.
 */
using System.Numerics;
using GameFramework.Kestrav;
using SkiaSharp;

namespace GameTests.Widgets;

public sealed class EffectWidgetTests : IDisposable
{
    private readonly EngineDriver driver = new();
    private readonly SceneObject view;

    public EffectWidgetTests()
    {
        view = new SceneObject("view", driver.Root);
        view.AddComponent<Canvas>().SortingOrder = 200;
    }

    public void Dispose() => driver.Dispose();

    [Fact]
    public void Effects_lie_above_their_canvas_and_follow_it_when_shown_again()
    {
        var effect = new SceneObject("effect", view);
        var back = AddSprite(effect);
        var front = AddSprite(effect);
        front.SortingOrder = 2;
        var layer = new UIEffectLayer { extraLayer = 3 };
        effect.AddComponent(layer);
        // The canvas's 200, the layer's 3 and the sprite's own order add up: 200 + 3 + 0 and 200 +
        // 3 + 2.
        Assert.Equal((203, 205), (back.SortingOrder, front.SortingOrder));

        effect.SetActive(false);
        view.GetComponent<Canvas>()!.SortingOrder = 500;
        effect.SetActive(true);
        // The sums start from the sprites' own 0 and 2 again; adding to the earlier 203 and 205
        // would give 706 and 708.
        Assert.Equal((503, 505), (back.SortingOrder, front.SortingOrder));
    }

    [Fact]
    public void Effects_are_cut_at_the_rectangle_that_clips_them()
    {
        var window = new SceneObject("window", view);
        // A width of 40 reaches 20 to either side of the middle, so x = 18 is inside and x = 22
        // outside, though the sprite itself is wider.
        window.Transform.SizeDelta = new Vector2(40, 400);
        var effect = new SceneObject("effect", view);
        AddSprite(effect);
        effect.AddComponent(new UIEffectClip { m_rectTrans = window });

        using var picture = new Picture(driver.Engine);
        Assert.Equal(SKColors.White, picture[18, 0]);
        Assert.Equal(SKColors.Black, picture[22, 0]);
    }

    [Theory]
    [InlineData(1, 50, 70, 20)]
    [InlineData(0.5f, 26, 0, 70)]
    public void A_round_image_shows_the_part_that_it_is_filled(float percent, int rim, float x, float y)
    {
        var owner = new SceneObject("icon", view);
        owner.Transform.SizeDelta = new Vector2(200, 200);
        var image = owner.AddComponent<TPImage>();
        image.Texture = CreateTexture();
        image.m_useCircle = true;
        image.fillPercent = percent;

        Assert.Equal(rim, image.GetRim().Count);
        using var picture = new Picture(driver.Engine);
        Assert.Equal(SKColors.White, picture[x, y]);
        // This corner point is about 134 from the middle, beyond the radius of 100, so it stays
        // black even when the circle is full.
        Assert.Equal(SKColors.Black, picture[95, 95]);
        Assert.Equal(percent == 1 ? SKColors.White : SKColors.Black, picture[0, -70]);
    }

    private static SpriteRenderer AddSprite(SceneObject parent)
    {
        var sprite = new SceneObject("sprite", parent).AddComponent<SpriteRenderer>();
        sprite.UnitSize = 1;
        sprite.Sprite = new Sprite(CreateTexture());
        return sprite;
    }

    private static Texture CreateTexture()
    {
        using var surface = SKSurface.Create(new SKImageInfo(100, 100));
        surface.Canvas.Clear(SKColors.White);
        return new Texture("white", surface.Snapshot());
    }
}
