/*
 * Drives the pointer through the engine and checks which object hears of it and in what order. The
 * constructor sets up a UI camera as large as the screen, and AddPanel hangs equal panels under
 * it, which all overlap at the middle. A test presses, moves or releases and then runs a frame
 * before it reads the calls that a Probe has written down.
 */
using System.Numerics;

namespace EngineTests;

public sealed class PointerInputTests : IDisposable
{
    private readonly GameEngine engine = new(new EngineClock(start: DateTimeOffset.UnixEpoch));
    private readonly SceneObject camera;

    public PointerInputTests()
    {
        camera = new SceneObject("UICamera");
        camera.Transform.SizeDelta = Screen.Size;
        camera.AddComponent<Camera>();
    }

    public void Dispose() => engine.Dispose();

    [Fact]
    public void Release_of_a_drag_is_up_click_end_drag()
    {
        var probe = AddPanel("panel").AddComponent<Probe>();

        engine.Pointer.Press(Screen.Center);
        engine.RunFrame(0.02);
        // The move and the release share one frame, so the drag must still begin before the
        // release is told. The pointer ends 30 units from the middle, within the panel's half
        // width of 100, and the click counts in spite of the drag.
        engine.Pointer.Move(Screen.Center + new Vector2(30, 0));
        engine.Pointer.Release(Screen.Center + new Vector2(30, 0));
        engine.RunFrame(0.02);

        Assert.Equal("down begin drag up click end", string.Join(' ', probe.Calls));
    }

    [Fact]
    public void What_is_about_to_grow_from_nothing_takes_no_touches()
    {
        AddPanel("wall");
        var button = AddPanel("button");
        // The button is the later sibling and would cover the wall, but at scale zero it has no
        // area to touch, so the pick falls through to the wall.
        button.Transform.LocalScale = Vector3.Zero;
        Assert.Equal("wall", engine.DrawList.Pick(Screen.Center)!.Owner.Name);
    }

    [Fact]
    public void The_topmost_graphic_gets_the_press_whatever_the_tree_says()
    {
        var above = AddPanel("above");
        // The sorting order outweighs the order in the tree, where the panel added later would lie
        // on top.
        above.AddComponent<Canvas>().SortingOrder = 100;
        var top = above.AddComponent<Probe>();
        var below = AddPanel("below").AddComponent<Probe>();

        engine.Pointer.Press(Screen.Center);
        engine.RunFrame(0.02);
        Assert.Equal(["down"], top.Calls);
        Assert.Empty(below.Calls);

        // A graphic that isn't touchable lets the next press through to the one below it, though
        // it is still in front.
        above.GetComponent<Panel>()!.Touchable = false;
        engine.Pointer.Press(Screen.Center);
        engine.RunFrame(0.02);
        Assert.Equal(["down"], below.Calls);
    }

    /// <summary>
    /// The first click lands on the window, which is then hidden, so only the second can reach the
    /// panel behind. After 0.1 seconds it is swallowed, after 0.5 it counts; the limit lies between
    /// the two.
    /// </summary>
    [Theory]
    [InlineData(0.1, 0)]
    [InlineData(0.5, 1)]
    public void The_second_half_of_a_double_click_does_not_count_for_what_lay_behind(double pause, int clicks)
    {
        var behind = AddPanel("behind").AddComponent<Probe>();
        var window = AddPanel("window");
        window.AddComponent<Probe>();
        Click();
        window.SetActive(false);
        engine.RunFrame(pause);
        Click();
        Assert.Equal(clicks, behind.Calls.Count(static call => call == "click"));

        void Click()
        {
            engine.Pointer.Press(Screen.Center);
            engine.RunFrame(0.02);
            engine.Pointer.Release(Screen.Center);
            engine.RunFrame(0.02);
        }
    }

    private SceneObject AddPanel(string name)
    {
        var panel = new SceneObject(name, camera);
        panel.Transform.SizeDelta = new Vector2(200, 100);
        panel.AddComponent<Panel>();
        return panel;
    }

    /// <summary>
    /// Draws nothing, yet can be picked: touch depends on the rectangle and not on what is painted.
    /// </summary>
    private sealed class Panel : Graphic
    {
        public override void Draw(DrawContext context) { }
    }

    private sealed class Probe : Component, IPointerPress, IPointerClick, IPointerDrag
    {
        public List<string> Calls { get; } = [];

        public void OnPointerDown(PointerEventData data) => Calls.Add("down");
        public void OnPointerUp(PointerEventData data) => Calls.Add("up");
        public void OnPointerClick(PointerEventData data) => Calls.Add("click");
        public void OnBeginDrag(PointerEventData data) => Calls.Add("begin");
        public void OnDrag(PointerEventData data) => Calls.Add("drag");
        public void OnEndDrag(PointerEventData data) => Calls.Add("end");
    }
}
