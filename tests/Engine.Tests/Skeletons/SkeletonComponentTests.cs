/*
 * Checks skeleton figures as components of a scene, mostly by what ends up on the screen. A test
 * adds a figure under the driver's root, gives it data, which also provides its Player, lets time
 * pass and measures a Picture. The sample figure is a red box of 120 x 240, so the expected
 * rectangles follow from that size and the scale. Allocation is measured on a bare player and
 * painter, without an engine.
 */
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
        // With KeepSize the figure adapts to the rectangle. The height is the tighter side: 200 /
        // 240 is less than 300 / 120, so the box shrinks to 100 x 200 and its feet stand at -100.
        graphic.FitToBounds();

        using var picture = new Picture(driver.Engine);

        Assert.Equal(new Rect(-50, -100, 100, 200), picture.FindInk());
    }

    [Fact]
    public void A_figure_of_its_own_size_keeps_its_feet_when_the_rectangle_is_fitted()
    {
        using var driver = new EngineDriver();
        var graphic = Add<SkeletonGraphic>(driver, new Vector2(300, 200));
        // With the pivot in the middle of the lower edge, the rectangle can grow to 120 x 240
        // without moving the feet from height 0.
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
        // Setting the data is enough to start "idle" on track 0; no frame has run yet.
        Assert.Equal("idle", figure.Player!.Current(0)!.Clip.Name);

        var nod = figure.Player.SetAnimation(0, "nod", loop: false)!;
        driver.Seconds(0.25);
        Assert.Equal(0.25f, nod.Time, 3);
        // A stopped clock and Frozen are tested one after the other. The clock is set going again
        // before freezing, so that the second wait proves Frozen alone.
        driver.Engine.Clock.TimeScale = 0;
        driver.Seconds(1);
        Assert.Equal(0.25f, nod.Time, 3);
        driver.Engine.Clock.TimeScale = 1;
        figure.Frozen = true;
        driver.Seconds(1);
        Assert.Equal(0.25f, nod.Time, 3);
    }

    [Fact]
    public void A_crowd_that_begins_as_one_does_not_move_as_one()
    {
        using var driver = new EngineDriver();
        var data = SampleSkeleton.Create();
        var crowd = Enumerable.Range(0, 5).Select(_ => Add<SkeletonAnimation>(driver, Vector2.Zero)).ToList();
        crowd.ForEach(figure => figure.Data = data);
        // The figures share their data but have a track each. All start the same clip in the same
        // frame, and still their times must differ after one frame.
        var waves = crowd.ConvertAll(static figure => figure.Player!.SetAnimation(0, "wave", loop: true)!);
        driver.Frames();
        Assert.Distinct(waves.Select(static wave => wave.Time));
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
        // Ten frames beforehand take care of whatever is allocated only once.
        MoveAndDraw(10);

        long before = GC.GetAllocatedBytesForCurrentThread();
        // These frames make 16 seconds, in which "nod" comes round about 16 times and "wave" 32
        // times, so the restart of a loop is covered as well. The comparison is exact: not a
        // single byte is allowed.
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

    [Fact]
    public void A_figure_from_pictures_looks_as_if_drawn_from_its_parts_and_leaves_them_only_while_it_repeats_one_clip()
    {
        using var driver = new EngineDriver();
        var figure = Add<SkeletonGraphic>(driver, new Vector2(300, 200));
        figure.KeepSize = true;
        figure.Data = SampleSkeleton.Create();
        figure.Player!.SetAnimation(0, "wave", loop: true);
        // A moment for which there is a picture.
        driver.Seconds(0.1);
        figure.Player.Current(0)!.Time = 0.2f;
        // Frozen holds the clip at this time, so that both ways of drawing show the same moment.
        figure.Frozen = true;
        using var parts = new Picture(driver.Engine);
        figure.FromPictures = true;
        // The figure is drawn five times after the switch before the comparison, which therefore
        // says nothing about the first drawings.
        for (int i = 0; i < 5; i++)
            new Picture(driver.Engine).Dispose();

        using var pictures = new Picture(driver.Engine);
        Assert.Equal(parts.FindInk(), pictures.FindInk());
        Assert.Equal(parts[0, -50], pictures[0, -50]);

        figure.Frozen = false;
        figure.Player.SetAnimation(0, "nod", loop: false);
        // After half a second the nod has turned the box by 90 degrees about its feet at the lower
        // edge. It then lies well below the point at height 50, which an upright box would cover.
        // Red there would mean that a picture of the old clip is still shown.
        driver.Seconds(0.5);
        using var nodding = new Picture(driver.Engine);
        Assert.Equal(0, nodding[0, 50].Red);
    }

    private static T Add<T>(EngineDriver driver, Vector2 size) where T : Component, new()
    {
        var owner = new SceneObject("figure", driver.Root);
        owner.Transform.SizeDelta = size;
        return owner.AddComponent<T>();
    }

    [Fact]
    public void A_figure_that_is_shown_small_keeps_its_shape_and_colours()
    {
        using var driver = new EngineDriver();
        using var surface = SKSurface.Create(new SKImageInfo(301, 200));
        surface.Canvas.Clear(SKColors.Red);
        using var blue = new SKPaint { Color = SKColors.Blue };
        // The left 151 columns stay red and the figure uses only the blue part beside them, so red
        // in the result means that the neighbour bled in when the texture was scaled down.
        surface.Canvas.DrawRect(SKRect.Create(151, 0, 150, 200), blue);
        using var texture = surface.Snapshot().Encode(SKEncodedImageFormat.Webp, 100);
        var figure = new SceneObject("figure", driver.Root).AddComponent<SkeletonGraphic>();
        figure.Data = new SkeletonData("small", [new BoneData("body", -1, 0, 0)], [new SlotData("body", 0, 0)],
            [new PictureData("blue", new SKRectI(151, 0, 301, 200), new SKRect(-150, -400, 150, 0))], [], texture.ToArray());
        figure.Transform.LocalScale = new Vector3(0.25f);

        using var picture = new Picture(driver.Engine);

        // A quarter of 300 x 400 is 75 x 100. The left edge falls on -37.5 and may round either
        // way, so X is overwritten and only the other three values are compared.
        Assert.Equal(new Rect(-37, 0, 75, 100), picture.FindInk() with { X = -37 });
        // The outer two points lie just inside the edges, where bleeding would show first.
        foreach (float x in (float[])[-36, 0, 36])
            Assert.True(picture[x, 50] is { Red: < 20, Blue: > 200 }, $"{picture[x, 50]} at {x}");
    }
}
