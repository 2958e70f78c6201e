/*
 * Checks three small pieces of display logic: the letter for an awakening, the change between a
 * figure's clips, and a text that scrolls because it is wider than its mask. The last two run on
 * an EngineDriver, which lets a given time pass frame by frame.
 */
using SkiaSharp;

namespace GameTests.Core;

public sealed class CellTests
{
    /// <summary>
    /// In these rows the last digit is shown, 13 as "3", with "M" in place of a 0. Evolution 3
    /// shows "X" at 10, and evolution 4 shows nothing.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "M")]
    [InlineData(0, 13, "3")]
    [InlineData(2, 20, "M")]
    [InlineData(1, 0, "M")]
    [InlineData(1, 4, "4")]
    [InlineData(3, 10, "X")]
    [InlineData(4, 3, "")]
    public void An_awakening_is_said_in_one_letter(int evolution, int awakening, string label) =>
        Assert.Equal(label, EXTool.GetDevilAwakeLvShowByEvolv(new DevilData { item = new HeroItem { evolv = evolution, awakelv = awakening } }));

    /// <summary>A devil who cheers for the second time in a row is seen to do so, and then idles again.</summary>
    [Fact]
    public void A_figure_plays_each_clip_to_its_end()
    {
        using var driver = new EngineDriver();
        var devil = new SceneObject("devil", driver.Root).AddComponent<SkeletonGraphic>();
        using var surface = SKSurface.Create(new SKImageInfo(1, 1));
        using var texture = surface.Snapshot().Encode(SKEncodedImageFormat.Png, 100);
        devil.Data = new SkeletonData("devil", [new BoneData("body", -1, 0, 0)], [], [], [new("idle", 0.5f, true, [], []), new("win", 2, false, [], [])], texture.ToArray());
        for (int i = 0; i < 2; i++)
        {
            EXTool.SkeletonAnimationCut(devil, "win", "idle");
            // "win" lasts 2 seconds, so it still plays after 1.8 and has given way to "idle" after
            // 2.8. The second round would fail if the clip went on from its old end instead of
            // starting over.
            driver.Seconds(1.8);
            Assert.Equal(("win", null), (devil.Player!.Current(0)?.Clip.Name, devil.Player.Current(1)));
            driver.Seconds(1);
            Assert.Equal("idle", devil.Player.Repeated?.Clip.Name);
        }
    }

    [Fact]
    public void A_long_text_waits_runs_by_and_stays_at_its_end()
    {
        using var driver = new EngineDriver();
        var mask = new SceneObject("mask", driver.Root);
        var text = new SceneObject("text", mask);
        var move = new TextMove();
        // The text is 740 wide and the mask 540, so half of the difference, 100, is where it
        // starts, and -100 is where its end shows.
        move.OnStart(mask, text, 740, 540);
        Assert.Equal(100, text.Transform.AnchoredPosition.X);

        Run(1.9);
        Assert.Equal(100, text.Transform.AnchoredPosition.X);
        // After 3 seconds in all it is near the middle, which fits a wait of 2 seconds and a speed
        // of 100 a second. The range allows for the length of a frame.
        Run(1.1);
        Assert.InRange(text.Transform.AnchoredPosition.X, -5, 5);
        Run(2);
        Assert.Equal(-100, text.Transform.AnchoredPosition.X);
        move.OnReset();
        Assert.Equal(100, text.Transform.AnchoredPosition.X);

        // TextMove is no component of the scene, so it has to be updated by hand after each frame.
        void Run(double seconds)
        {
            for (double done = 0; done < seconds; done += EngineDriver.FrameTime)
            {
                driver.Frames();
                move.OnUpdate();
            }
        }
    }
}
