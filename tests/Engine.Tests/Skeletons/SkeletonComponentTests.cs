using System.Numerics;
using SkiaSharp;

namespace EngineTests.Skeletons;

public class SkeletonComponentTests
{
    [Fact]
    public void A_figure_in_a_view_stands_on_the_lower_edge_of_the_rectangle_that_it_keeps()
    {
        using var driver = new EngineDriver();
        var graphic = Add<SkeletonGraphic>(driver, new Vector2(300, 200));
        graphic.KeepSize = true;
        graphic.Data = SampleSkeleton.Create();
        graphic.FitToBounds();

        using var picture = new Picture(driver.Engine);

        Assert.Equal(new Rect(-50, -100, 100, 200), picture.FindInk());
    }

    [Fact]
    public void A_figure_of_its_own_size_keeps_its_feet_when_the_rectangle_is_fitted()
    {
        using var driver = new EngineDriver();
        var graphic = Add<SkeletonGraphic>(driver, new Vector2(300, 200));
        graphic.Transform.Pivot = new Vector2(0.5f, 0);
        graphic.Data = SampleSkeleton.Create();

        graphic.FitToBounds();

        Assert.Equal(new Vector2(120, 240), graphic.Transform.Rect.Size);
        using var picture = new Picture(driver.Engine);
        Assert.Equal(new Rect(-60, 0, 120, 240), picture.FindInk());
    }

    [Fact]
    public void A_figure_in_the_world_idles_until_told_otherwise_and_waits_while_time_stands_still()
    {
        using var driver = new EngineDriver();
        var figure = Add<SkeletonAnimation>(driver, Vector2.Zero);
        figure.Data = SampleSkeleton.Create();
        Assert.Equal("idle", figure.Player!.Current(0)!.Clip.Name);

        var nod = figure.Player.SetAnimation(0, "nod", loop: false)!;
        driver.Seconds(0.25);
        Assert.Equal(0.25f, nod.Time, 3);
        driver.Engine.Clock.TimeScale = 0;
        driver.Seconds(1);
        Assert.Equal(0.25f, nod.Time, 3);
        driver.Engine.Clock.TimeScale = 1;
        figure.Frozen = true;
        driver.Seconds(1);
        Assert.Equal(0.25f, nod.Time, 3);
    }

    [Fact]
    public void Moving_and_drawing_a_figure_allocates_nothing()
    {
        using var surface = SKSurface.Create(new SKImageInfo(64, 64));
        using var paint = new SKPaint();
        var canvas = surface.Canvas;
        var player = new SkeletonPlayer(SampleSkeleton.Create());
        player.SetAnimation(0, "nod", loop: true);
        player.SetAnimation(1, "wave", loop: true);
        MoveAndDraw(10);

        long before = GC.GetAllocatedBytesForCurrentThread();
        MoveAndDraw(1000);

        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        void MoveAndDraw(int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                player.Update(0.016f);
                SkeletonPainter.Draw(canvas, player.Pose, paint);
            }
        }
    }

    private static T Add<T>(EngineDriver driver, Vector2 size) where T : Component, new()
    {
        var owner = new SceneObject("figure", driver.Root);
        owner.Transform.SizeDelta = size;
        return owner.AddComponent<T>();
    }
}
