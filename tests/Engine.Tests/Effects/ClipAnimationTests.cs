/*
 * Checks that clips read from markup move objects over time and let go of them again. The
 * constructor builds box, lid and hinge with a ClipAnimation on box; the tests play a clip, run
 * the driver's clock and compare the transforms. Position keys are offsets from where the object
 * was, so box goes from (10, 20) to (10, 120).
 */
using System.Numerics;

namespace EngineTests;

public sealed class ClipAnimationTests : IDisposable
{
    private const string Clips = """
        <Clips>
          <Clip name="nod"><Track ease="linear" position="0: 0 0; 1: 0 100" /><Track target="lid/hinge" rotation="0: 0; 1: 90" alpha="0: 1; 1: 0" /></Clip>
          <Clip name="pulse" loop="true"><Track ease="linear" scale="0: 1; 1: 2; 2: 1" /></Clip>
        </Clips>
        """;

    private readonly EngineDriver driver = new();
    private readonly SceneObject box;
    private readonly SceneObject hinge;
    private readonly ClipAnimation animation;

    public ClipAnimationTests()
    {
        box = driver.Root.AddPanel("box", 100, 100, 10, 20);
        // The path lid/hinge starts below box. Hinge is a panel because the alpha track is checked
        // on its Image.
        hinge = new SceneObject("lid", box).AddPanel("hinge", 10, 10);
        animation = box.AddComponent<ClipAnimation>();
        animation.Set = ClipSet.Read("test", Markup.Parse(Clips));
    }

    public void Dispose() => driver.Dispose();

    [Fact]
    public void A_clip_moves_the_object_and_what_its_path_names_and_stays_at_its_end()
    {
        Assert.True(animation.Play("nod"));
        driver.Seconds(0.5);
        Assert.Equal(new Vector2(10, 70), box.Transform.AnchoredPosition);
        Assert.Equal(45, hinge.Transform.Rotation, 0.1f);
        // This makes 1.5 s, past the last key at 1: the clip is over, yet its last values stay
        // until Stop puts the old ones back.
        driver.Seconds(1);
        Assert.False(animation.IsPlaying);
        Assert.Equal(new Vector2(10, 120), box.Transform.AnchoredPosition);
        Assert.Equal(0, hinge.GetComponent<Image>()!.Color.A);

        animation.Stop();
        Assert.Equal(new Vector2(10, 20), box.Transform.AnchoredPosition);
        Assert.Equal(1, hinge.GetComponent<Image>()!.Color.A);
    }

    [Fact]
    public void What_the_game_moves_meanwhile_stays_moved()
    {
        animation.Play("nod");
        driver.Seconds(0.25);
        box.Transform.AnchoredPosition = new Vector2(300, 0);
        driver.Seconds(0.25);
        animation.Play("pulse");
        // Neither the rest of nod nor the change to pulse may add to the new place or bring back
        // (10, 20).
        Assert.Equal(new Vector2(300, 0), box.Transform.AnchoredPosition);
    }

    [Fact]
    public void A_loop_begins_again_and_a_missing_clip_changes_nothing()
    {
        animation.Play("pulse");
        // The last key is at 2, so 2.5 s is 0.5 into the second pass, halfway from 1 to 2.
        driver.Seconds(2.5);
        Assert.Equal(1.5f, box.Transform.LocalScale.X, 0.01f);
        // Names are told apart by case, and a failed Play leaves the running clip alone.
        Assert.False(animation.Play("Pulse"));
        Assert.True(animation.IsPlaying);
    }
}
