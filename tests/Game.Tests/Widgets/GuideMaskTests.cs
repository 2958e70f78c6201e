/*
 * Checks where GuideMask lets touches through, by asking the draw list which object it picks at a
 * point. The mask covers the root above a window with two buttons, and Play gets one of them as
 * its target. Frames run after Play and after HideTargetArea, before the picks.
 */
using System.Numerics;
using GameFramework.Kestrav;

namespace GameTests.Widgets;

public sealed class GuideMaskTests : IDisposable
{
    private readonly EngineDriver driver = new();

    public void Dispose() => driver.Dispose();

    [Fact]
    public void Touches_go_through_the_hole_and_nowhere_else()
    {
        var window = driver.Root.AddPanel("window", 600, 600, 100, 200);
        // At half scale the button of 200 x 100 covers 100 x 50, the size that the hole must take.
        window.Transform.LocalScale = new Vector3(0.5f);
        var button = window.AddPanel("button", 200, 100, 100, -100);
        var other = window.AddPanel("other", 200, 100, -150, 100);
        var view = new SceneObject("GuideMask", driver.Root);
        view.Transform.Stretch();
        view.AddComponent<Canvas>().SortingOrder = 5000;
        var hole = new SceneObject("TargetArea", view);
        var mask = view.AddComponent<GuideMask>();
        mask.Init();

        mask.Play(button.Transform);
        driver.Frames();

        Assert.Equal(new Vector2(100, 50), hole.Transform.Rect.Size);
        Assert.Same(button, driver.Engine.DrawList.Pick(driver.GetPoint(button))!.Owner);
        // The hole reaches 50 from its middle, so 52 is just past its edge.
        Assert.Same(view, driver.Engine.DrawList.Pick(driver.GetPoint(button) + new Vector2(52, 0))!.Owner);
        Assert.Same(view, driver.Engine.DrawList.Pick(driver.GetPoint(other))!.Owner);

        mask.HideTargetArea();
        driver.Frames();
        Assert.Same(view, driver.Engine.DrawList.Pick(driver.GetPoint(button))!.Owner);
        Assert.Equal(Vector2.Zero, mask.Mesh.GetPlace(1));
    }
}
