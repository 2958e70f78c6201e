using System.Numerics;

namespace EngineTests;

public sealed class ScrollViewTests : IDisposable
{
    private readonly EngineDriver driver = new();
    private readonly SceneObject owner;
    private readonly ScrollView scroll;
    private readonly List<float> heard = [];

    public ScrollViewTests()
    {
        owner = driver.Root.AddPanel("scroll", 400, 500);
        var content = new SceneObject("Content", owner);
        content.Transform.AnchorMin = content.Transform.AnchorMax = content.Transform.Pivot = new Vector2(0.5f, 1);
        content.Transform.SizeDelta = new Vector2(400, 2500);
        scroll = owner.AddComponent<ScrollView>();
        scroll.ValueChanged += position => heard.Add(position.Y);
        driver.Frames();
        heard.Clear();
    }

    public void Dispose() => driver.Dispose();

    [Fact]
    public void Content_follows_the_pointer_glides_on_and_stops_when_touched()
    {
        driver.Drag(owner, new Vector2(0, 200));
        float atRelease = scroll.ContentPosition.Y;
        Assert.InRange(atRelease, 150, 220);
        driver.Seconds(0.2);
        float gliding = scroll.ContentPosition.Y;
        Assert.True(gliding > atRelease + 50);

        driver.Press(owner);
        float stopped = scroll.ContentPosition.Y;
        driver.Seconds(0.5);
        Assert.Equal(stopped, scroll.ContentPosition.Y);
    }

    [Fact]
    public void It_can_be_dragged_and_turned_where_nothing_is_drawn()
    {
        owner.GetComponent<Image>()!.Enabled = false;
        driver.Drag(Screen.Center, Screen.Center + new Vector2(0, 200));
        Assert.InRange(scroll.ContentPosition.Y, 150, 220);
        driver.Seconds(2);
        float before = scroll.ContentPosition.Y;
        driver.Engine.Pointer.Scroll(Screen.Center, -1);
        driver.Seconds(1);
        Assert.Equal(before + 160, scroll.ContentPosition.Y, 1f);
    }

    [Theory]
    [InlineData(-300, 0)]
    [InlineData(300, 2000)]
    public void Pulled_beyond_an_end_it_follows_less_and_springs_back(float way, float end)
    {
        scroll.ContentPosition = new Vector2(0, end);
        driver.Press(owner);
        driver.MovePointer(driver.GetPoint(owner) + new Vector2(0, way), 20);
        Assert.InRange(Math.Abs(scroll.ContentPosition.Y - end), 50, 200);
        driver.Seconds(0.3);
        driver.Release();
        driver.Seconds(1);

        Assert.Equal(end, scroll.ContentPosition.Y, 0.1f);
        int changes = heard.Count;
        driver.Frames(5);
        Assert.Equal(changes, heard.Count);
    }

    [Fact]
    public void The_wheel_stops_at_the_ends()
    {
        driver.Engine.Pointer.Scroll(driver.GetPoint(owner), -2);
        driver.Seconds(1);
        Assert.Equal(320, scroll.ContentPosition.Y, 1f);
        driver.Engine.Pointer.Scroll(driver.GetPoint(owner), 5);
        driver.Seconds(1);
        Assert.Equal(0, scroll.ContentPosition.Y);
    }

    [Fact]
    public void A_tween_or_a_position_moves_it_and_is_heard_in_the_same_frame()
    {
        scroll.NormalizedPosition = new Vector2(0, 0.25f);
        driver.Frames();
        Assert.Equal((1500, 0.25f), (scroll.ContentPosition.Y, heard[^1]));

        scroll.Content.Transform.MoveAnchoredY(2000, 0.25f);
        driver.Seconds(0.25);
        driver.Frames();
        Assert.Equal(0, heard[^1]);
    }

    [Fact]
    public void Content_that_fits_stays_at_the_top()
    {
        scroll.Content.Transform.SizeDelta = new Vector2(400, 300);
        scroll.ContentPosition = new Vector2(0, 90);
        driver.Seconds(1);
        Assert.Equal(0, scroll.ContentPosition.Y, 0.01f);
        Assert.Equal(1, scroll.NormalizedPosition.Y);
    }
}
