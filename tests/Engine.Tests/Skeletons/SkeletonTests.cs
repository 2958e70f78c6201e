/*
 * Checks the skeleton player, its curves and the stored format without an engine or a scene. Most
 * tests create the sample skeleton, start a clip on track 0 and move time by calling Update with
 * seconds, then read the pose, the track or the Completed events. The last two write the skeleton
 * to bytes and load it again, once whole and then damaged.
 */
using SkiaSharp;

namespace EngineTests.Skeletons;

public class SkeletonTests
{
    [Fact]
    public void A_clip_moves_a_bone_and_what_hangs_on_it()
    {
        var player = new SkeletonPlayer(SampleSkeleton.Create());
        player.SetAnimation(0, "nod", loop: false);

        // This lands on the key at 0.5, where the turn is at its full 90 degrees, and lies past
        // the switch at 0.4 that changes the slot to picture 1.
        player.Update(0.5f);

        // The body is turned by 90 degrees, so the hand above it now lies to its right.
        var hand = player.Pose.Placed[1].MapPoint(0, 0);
        Assert.Equal(10, hand.X, 3);
        Assert.Equal(0, hand.Y, 3);
        Assert.Equal(1, player.Pose.PictureOf(0));
    }

    [Fact]
    public void A_curve_passes_its_keys_and_never_swings_beyond_them()
    {
        // The keys are unevenly spaced and two neighbours share the value 5. A plain smooth curve
        // would bulge above 5 between them.
        var curve = new SkeletonCurve(0, BoneProperty.X, [0, 1, 1.2f, 3], [0, 5, 5, -2], cyclic: false);

        Assert.Equal([0, 5, 5, -2], new[] { 0, 1, 1.2f, 3 }.Select(curve.Sample));
        for (float time = 0; time <= 3; time += 0.01f)
            Assert.InRange(curve.Sample(time), -2.001f, 5.001f);
        // Beyond the last key the curve keeps its value.
        Assert.Equal(-2, curve.Sample(9));
    }

    [Fact]
    public void Each_end_of_a_looped_clip_and_the_end_of_a_single_one_are_told()
    {
        var player = new SkeletonPlayer(SampleSkeleton.Create());
        var ends = new List<string>();
        player.Completed += track => ends.Add(track.Clip.Name);

        player.SetAnimation(0, "nod", loop: true);
        // The clip lasts one second, so a single update of 2.5 passes two ends and has to tell
        // both.
        player.Update(2.5f);
        Assert.Equal(["nod", "nod"], ends);

        player.SetAnimation(0, "wave", loop: false);
        player.Speed = 2;
        // At double speed this is 0.48 of the clip's 0.5 seconds, just short of the end; the next
        // update brings it to 0.52. The long update after that mustn't tell the end again. The
        // clip itself is marked as looping, but the argument given here decides.
        player.Update(0.24f);
        Assert.Equal(2, ends.Count);
        player.Update(0.02f);
        player.Update(5);
        Assert.Equal(["nod", "nod", "wave"], ends);
        Assert.True(player.Current(0)!.IsComplete);
    }

    [Fact]
    public void A_listener_may_start_another_clip()
    {
        var player = new SkeletonPlayer(SampleSkeleton.Create());
        player.Completed += track =>
        {
            if (track.Clip.Name != "nod")
                return;
            // Replaces the track while the player is still in the middle of its update, which has
            // ten ends of "nod" to pass. The new clip must not be overwritten by what remains of
            // the old one.
            player.SetAnimation(0, "wave", loop: true);
        };
        player.SetAnimation(0, "nod", loop: true);

        player.Update(10);

        Assert.Equal("wave", player.Current(0)!.Clip.Name);
    }

    [Fact]
    public void A_missing_clip_has_no_length_and_leaves_the_running_one_alone()
    {
        var player = new SkeletonPlayer(SampleSkeleton.Create());
        var running = player.SetAnimation(0, "nod", loop: true);

        // An unknown name gives null and no exception, and the track stays untouched.
        Assert.Null(player.SetAnimation(0, "moonwalk", loop: true));

        Assert.Same(running, player.Current(0));
        Assert.Equal(0, player.Data.LengthOf("moonwalk"));
        Assert.Equal(0.5f, player.Data.LengthOf("wave"));
    }

    [Fact]
    public void A_stored_skeleton_comes_back_as_it_was()
    {
        var loaded = SkeletonData.Load("imp", SkeletonFormat.Write(SampleSkeleton.Create()));

        // The name comes from the caller; the sample itself was called "test".
        Assert.Equal("imp", loaded.Name);
        Assert.Equal(SampleSkeleton.Create().Bones, loaded.Bones);
        Assert.Equal(SampleSkeleton.Create().Pictures, loaded.Pictures);
        Assert.Equal(new SKRect(-60, -240, 60, 0), loaded.Bounds);
        var player = new SkeletonPlayer(loaded);
        player.SetAnimation(0, "nod", loop: false);
        player.Update(0.5f);
        Assert.Equal(10, player.Pose.Placed[1].TransX, 3);
        Assert.Equal(8, loaded.Texture.Width);
    }

    [Fact]
    public void A_damaged_skeleton_is_refused_by_name_and_never_crashes()
    {
        byte[] whole = SkeletonFormat.Write(SampleSkeleton.Create());
        // Each shorter length is tried, from zero to one byte less than the whole, and none may
        // load as a partial skeleton.
        for (int length = 0; length < whole.Length; length++)
            Assert.Contains("\"imp\" is damaged", Assert.Throws<InvalidDataException>(() => SkeletonData.Load("imp", whole[..length])).Message);

        // Any flipped byte either changes the figure a little or is refused in the same words.
        for (int place = 0; place < whole.Length; place++)
        {
            byte[] damaged = [.. whole];
            damaged[place] ^= 0xFF;
            try
            {
                var player = new SkeletonPlayer(SkeletonData.Load("imp", damaged));
                // Loading alone isn't enough: a wrong index or time might only show once a clip
                // moves the bones. Any exception other than the expected one fails the test.
                player.SetAnimation(0, "nod", loop: true);
                player.Update(0.3f);
            }
            catch (InvalidDataException refused)
            {
                Assert.Contains("\"imp\" is damaged", refused.Message);
            }
        }
    }
}
