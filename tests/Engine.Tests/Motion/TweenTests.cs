/*
 * Checks tweens and sequences against a running clock: who owns a property, when callbacks come,
 * which clock counts and what a frame allocates. The tests start motions on one panel under the
 * driver's root, let time pass with Seconds or Frames, and then read the transform. Expected times
 * rest on the driver's frames of 1/64 second, which land exactly on steps such as 0.125 or 0.25.
 */
using System.Numerics;

namespace EngineTests;

public sealed class TweenTests : IDisposable
{
    private readonly EngineDriver driver = new();
    private readonly SceneObject panel;

    public TweenTests() => panel = driver.Root.AddPanel("panel", 100, 100);

    public void Dispose() => driver.Dispose();

    [Fact]
    public void A_new_tween_takes_the_property_over_and_leaves_others_alone()
    {
        var calls = new List<string>();
        panel.Transform.MoveLocalX(1000, 1).OnFinished(() => calls.Add("old x"));
        panel.Transform.MoveAnchoredY(300, 1).OnFinished(() => calls.Add("y"));
        driver.Seconds(0.5);

        // The old x tween is cut off halfway and its callback never comes. The y tween ends at 1.0
        // and the new x tween at 1.5, both before the clock stops at about 1.6, which gives the
        // order in the list.
        panel.Transform.MoveLocalX(0, 1).OnFinished(() => calls.Add("new x"));
        driver.Seconds(1.1);

        Assert.Equal(["y", "new x"], calls);
        Assert.Equal(new Vector2(0, 300), panel.Transform.AnchoredPosition);
    }

    [Fact]
    public async Task A_tween_ends_quietly_with_its_object()
    {
        bool called = false;
        var fade = panel.GetComponent<Image>()!.FadeTo(0, 1).OnFinished(() => called = true);
        var sequence = panel.Sequence().Append(panel.Transform.ScaleTo(2, 0.5f)).Call(() => called = true);
        driver.Seconds(0.2);

        // At 0.2 seconds both the fade and the sequence are still under way, so neither may call
        // back later. Awaiting the dead fade returns false instead of waiting forever.
        panel.DestroyNow();
        driver.Seconds(2);

        Assert.False(called);
        Assert.False(fade.IsAlive || sequence.IsAlive);
        Assert.False(await fade);
    }

    [Fact]
    public void A_sequence_runs_its_steps_in_time_and_each_from_where_the_last_ended()
    {
        var log = new List<string>();
        void Note(string what) => log.Add($"{what} at {driver.Engine.Clock.Time:0.00}, scale {panel.Transform.LocalScale.X:0.00}");
        panel.Transform.LocalScale = new Vector3(0.5f);

        // The first step fills 0 to 0.25. The joined move starts together with the second scaling
        // at 0.25 and outlasts it, so the next call waits until 0.5, and the pause puts the end at
        // 1.0. Halfway through the first step the ease-out has covered 0.75 of the way: 0.5 + 0.7
        // * 0.75 = 1.025, written as 1.03.
        panel.Sequence()
            .Append(panel.Transform.ScaleTo(1.2f, 0.25f).OnFinished(() => Note("grown")))
            .CallAt(0.125f, () => Note("half"))
            .Append(panel.Transform.ScaleTo(1, 0.125f))
            .Join(panel.Transform.MoveLocalX(50, 0.25f))
            .Call(() => Note("moved"))
            .Wait(0.5f)
            .OnFinished(() => Note("done"));
        driver.Seconds(1.2);

        Assert.Equal(["half at 0.13, scale 1.03", "grown at 0.25, scale 1.20", "moved at 0.50, scale 1.00", "done at 1.00, scale 1.00"], log);
    }

    [Fact]
    public void A_tween_from_outside_ends_a_repeated_sequence_on_its_property()
    {
        panel.Sequence()
            .Append(panel.Transform.ScaleTo(1.1f, 0.1f))
            .Append(panel.Transform.ScaleTo(1, 0.1f))
            .Repeat();
        driver.Seconds(0.95);

        // One pass takes 0.2 seconds, so this comes in the middle of the fifth. If the sequence
        // lived on, it would pull the scale back towards 1 during the next half second.
        panel.Transform.ScaleTo(0, 0.1f);
        driver.Seconds(0.5);

        Assert.Equal(Vector3.Zero, panel.Transform.LocalScale);
    }

    [Fact]
    public void Time_scale_zero_holds_all_but_tweens_in_real_time()
    {
        driver.Engine.Clock.TimeScale = 0;
        panel.Transform.RotateTo(1080, 1).With(Ease.Linear);
        panel.Transform.MoveLocalX(100, 1).InRealTime();
        driver.Seconds(1.1);
        Assert.Equal((0, 100), (panel.Transform.Rotation, panel.Transform.AnchoredPosition.X));

        driver.Engine.Clock.TimeScale = 1;
        driver.Seconds(0.5);
        // Half of 1080 degrees, so a rotation beyond a full turn isn't wrapped. One frame turns
        // 1080 / 64 = 16.9 degrees, and the tolerance of 0.5 therefore notices a single frame
        // gained or lost during the standstill.
        Assert.Equal(540, panel.Transform.Rotation, 0.5f);
    }

    [Fact]
    public void A_path_goes_through_its_points_at_an_even_pace()
    {
        Vector3[] points = [new(100, 0, 0), new(100, 300, 0)];
        panel.Transform.MoveAlong(points, 1).With(Ease.Linear);
        var last = Vector3.Zero;
        float shortest = float.MaxValue, longest = 0, nearest = float.MaxValue;
        // The path is 100 + 300 = 400 units long and 64 frames make up its one second, so a step
        // is 6.25 units. The first point is reached after 16 steps. A pace set per section instead
        // of per length would show as unequal steps.
        for (int i = 0; i < 64; i++)
        {
            driver.Frames();
            float way = Vector3.Distance(last, panel.Transform.LocalPosition);
            (shortest, longest) = (Math.Min(shortest, way), Math.Max(longest, way));
            last = panel.Transform.LocalPosition;
            nearest = Math.Min(nearest, Vector3.Distance(last, points[0]));
        }

        Assert.Equal(points[1], last);
        Assert.True(longest < shortest * 1.1f, $"steps from {shortest} to {longest}");
        Assert.True(nearest < longest, $"missed the first point by {nearest}");
    }

    [Fact]
    public void A_typed_text_keeps_its_tags_and_shows_all_at_the_end()
    {
        var text = new SceneObject("text", driver.Root).AddComponent<Text>();
        text.Type("<color=#FF0000>abcd</color>efgh", 1);
        driver.Seconds(0.5);
        // Half the time shows 4 of the 8 letters; the tags take no share of it. At the end the
        // count becomes -1 rather than 8.
        Assert.Equal((4, "abcdefgh"), (text.VisibleLetters, text.PlainText));
        driver.Seconds(0.5);
        Assert.Equal(-1, text.VisibleLetters);
    }

    [Fact]
    public void A_shake_swings_lower_and_comes_to_rest()
    {
        var shake = panel.Shake(2, 0.5f, 20, 8, 0.125f);
        float highest = 0, lowest = 0;
        // The limit of 200 frames stops the loop if the shake never ends. The expected 1.625
        // seconds take 104 frames.
        for (int i = 0; i < 200 && shake.IsAlive; i++)
        {
            driver.Frames();
            highest = Math.Max(highest, panel.Transform.LocalPosition.Y);
            lowest = Math.Min(lowest, panel.Transform.LocalPosition.Y);
        }

        // The first swing reaches the full 20, and the deepest one the other way is smaller by 8,
        // which gives -12. The height must return to exactly 0.
        Assert.Equal((20, -12, 0), (highest, lowest, panel.Transform.LocalPosition.Y));
        Assert.Equal(0.25 + 2 * 0.375 + 2 * 0.25 + 0.125, driver.Engine.Clock.Time, 1e-6);
    }

    [Fact]
    public void Running_tweens_allocate_nothing()
    {
        for (int i = 0; i < 64; i++)
            driver.Root.AddPanel($"{i}", 10, 10).Transform.MoveAnchored(new Vector2(500, 500), 0.7f).With(Ease.Overshoot).Swing();
        panel.Sequence().Append(panel.Transform.ScaleTo(2, 0.3f)).Append(panel.Transform.ScaleTo(1, 0.3f)).Repeat();
        // The warm-up lets first-time allocations happen before the measurement.
        driver.Seconds(2);

        long before = GC.GetAllocatedBytesForCurrentThread();
        // Only the tweens run here, without the rest of the frame. One object of 24 bytes for each
        // of the 64 tweens in each round would come to 153600 bytes, far beyond the 2000 allowed.
        for (int i = 0; i < 100; i++)
            driver.Engine.Tweens.RunFrame();
        long allocated = GC.GetAllocatedBytesForCurrentThread() - before;

        // A repeated sequence may look for tweens to replace when a pass begins.
        Assert.InRange(allocated, 0, 2000);
    }
}
