/*
 * Checks how a transform derives its rectangle and world position from its parent. The tests set
 * anchors, sizes, scales and turns by hand and read the results at once, without running a frame,
 * so derived values have to be up to date as soon as a parent changes.
 */
using System.Numerics;

namespace EngineTests;

public sealed class TransformTests : IDisposable
{
    private readonly GameEngine engine = new(new EngineClock(start: DateTimeOffset.UnixEpoch));

    public void Dispose() => engine.Dispose();

    [Fact]
    public void A_stretched_child_follows_its_parents_size()
    {
        var parent = new SceneObject("parent");
        parent.Transform.SizeDelta = new Vector2(400, 200);
        var child = new SceneObject("child", parent);
        child.Transform.Stretch(10);
        // A margin of 10 on both sides takes 20 from each dimension: 400 x 200 becomes 380 x 180,
        // and later 100 x 100 becomes 80 x 80.
        Assert.Equal(new Vector2(380, 180), child.Transform.Rect.Size);

        parent.Transform.SizeDelta = new Vector2(100, 100);

        Assert.Equal(new Vector2(80, 80), child.Transform.Rect.Size);
        Assert.Equal(new Vector2(10, 10), child.Transform.OffsetMin);
    }

    [Fact]
    public void A_child_anchored_to_a_corner_stands_there_in_the_world()
    {
        var parent = new SceneObject("parent");
        parent.Transform.SizeDelta = new Vector2(400, 200);
        parent.Transform.LocalPosition = new Vector3(1000, 0, 5);
        parent.Transform.LocalScale = new Vector3(2, 2, 0);
        var child = new SceneObject("child", parent);
        child.Transform.AnchorMin = child.Transform.AnchorMax = child.Transform.Pivot = Vector2.One;
        child.Transform.AnchoredPosition = new Vector2(-10, -20);

        // The parent's upper right corner is at (200, 100) from its middle, and the offset makes
        // that (190, 80). Doubled and moved by 1000 it is (1380, 160). The parent's zero scale in
        // depth mustn't spoil the other axes.
        Assert.Equal(new Vector3(1000 + 2 * 190, 2 * 80, 5), child.Transform.Position);
    }

    [Fact]
    public void A_world_position_survives_a_new_parent_and_a_turn()
    {
        var parent = new SceneObject("parent");
        parent.Transform.LocalPosition = new Vector3(30, 40, 0);
        parent.Transform.LocalEulerAngles = new Vector3(0, 180, 90);
        var child = new SceneObject("child");
        child.Transform.Position = new Vector3(7, 8, 0);

        // The local position has to be recalculated through the parent's inverse, here with a turn
        // that also shows its back.
        child.SetParent(parent, keepWorld: true);

        Assert.Equal(7, child.Transform.Position.X, 3);
        Assert.Equal(8, child.Transform.Position.Y, 3);
    }
}
