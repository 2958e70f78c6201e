/*
 * Plays pointer input on a button inside a scrolling list and checks what UIEventListener makes of
 * it: a click, a long press, repeats or nothing. Clicks and sounds go into one list of calls, so
 * their order can be compared too, and some tests add their long presses to it. The driver
 * presses, moves and lets time pass, and the listener and the ScrollView react to the same
 * pointer.
 */
using System.Numerics;
using GameFramework.Kestrav;

namespace GameTests.Widgets;

public sealed class UIEventListenerTests : IDisposable
{
    private readonly EngineDriver driver = new();
    private readonly SceneObject content;
    private readonly SceneObject button;
    private readonly UIEventListener listener;
    private readonly List<string> calls = [];

    public UIEventListenerTests()
    {
        var list = driver.Root.AddPanel("list", 600, 800);
        content = new SceneObject("Content", list);
        content.Transform.SizeDelta = new Vector2(600, 3000);
        content.Transform.AnchorMin = content.Transform.AnchorMax = content.Transform.Pivot = new Vector2(0.5f, 1);
        list.AddComponent<ScrollView>();
        // The content hangs from the list's top and its middle is 1500 below that, so 1100 up from
        // there puts the button 400 down, in the middle of the list's 800.
        button = content.AddPanel("button", 200, 100, 0, 1100);
        listener = UIEventListener.Get(button, "button.wav");
        listener.onClick = go => calls.Add("click " + go.Name);
        UIEventListener.PlaySound = calls.Add;
    }

    public void Dispose()
    {
        // PlaySound is static and would go on writing into this object's list during later tests.
        UIEventListener.PlaySound = null;
        driver.Dispose();
    }

    [Fact]
    public void A_click_calls_and_then_sounds()
    {
        driver.Click(button);
        // Get on the same button changes the sound of the listener that is there: the second click
        // still calls onClick, but without a sound.
        UIEventListener.Get(button, "");
        driver.Click(button);
        listener.onClick = null;
        driver.Click(button);

        Assert.Equal(["click button", "button.wav", "click button"], calls);
    }

    [Fact]
    public void A_drag_on_a_button_scrolls_the_list_around_it_and_is_no_click()
    {
        driver.Drag(button, new Vector2(0, 40));
        // The tolerance of 40 admits 0 to 80; the next line narrows that to more than 20.
        Assert.Equal(40, content.Transform.AnchoredPosition.Y, 40f);
        Assert.True(content.Transform.AnchoredPosition.Y > 20);
        Assert.Empty(calls);

        driver.Seconds(2);
        driver.Click(button);
        Assert.Equal(2, calls.Count);
    }

    [Fact]
    public void A_quick_flick_runs_ahead_of_the_list_and_is_no_click_either()
    {
        driver.Press(button);
        driver.MovePointer(driver.Engine.Pointer.Position + new Vector2(0, 20));
        // This step alone is twice the button's height, so the pointer leaves the button before
        // the list can follow.
        driver.MovePointer(driver.Engine.Pointer.Position + new Vector2(0, 200));
        driver.Release();
        Assert.True(content.Transform.AnchoredPosition.Y > 150);
        Assert.Empty(calls);
    }

    [Fact]
    public void With_drags_off_the_list_stays_and_the_drag_is_still_no_click()
    {
        listener.isDragEnable = false;
        driver.Drag(button, new Vector2(0, 40));

        Assert.Equal(0, content.Transform.AnchoredPosition.Y);
        Assert.Empty(calls);
    }

    /// <summary>
    /// Without onLongPress, a button held for 0.6 seconds still clicks on release, although its
    /// repeats have run. With it, the long press takes the click's place. The number of repeats may
    /// be off by one.
    /// </summary>
    [Theory]
    [InlineData(0.4, false, 0, 0, 1)]
    [InlineData(0.6, false, 0, 6, 1)]
    [InlineData(1.0, true, 1, 19, 0)]
    public void A_long_press_fires_once_and_swallows_the_click_and_the_repeat_runs_until_then(
        double held, bool bindLongPress, int longPresses, int repeats, int clicks)
    {
        int longPressCalls = 0, repeatCalls = 0;
        if (bindLongPress)
            listener.onLongPress = _ => longPressCalls++;
        listener.onLongPressDown = _ => repeatCalls++;
        // With game time stopped, the presses can be timed by real time alone.
        driver.Engine.Clock.TimeScale = 0;

        driver.Press(button);
        driver.Seconds(held);
        driver.Release();

        Assert.Equal(longPresses, longPressCalls);
        Assert.InRange(repeatCalls, repeats - 1, repeats + 1);
        Assert.Equal(clicks, calls.Count(c => c == "click button"));

        // A swallowed click must not cost the next one.
        driver.Click(button);
        Assert.Equal(clicks + 1, calls.Count(c => c == "click button"));
    }

    [Fact]
    public void Scrolling_slowly_by_a_button_is_no_long_press()
    {
        listener.onLongPress = _ => calls.Add("long");
        driver.Press(button);
        // The pointer ends within 50 of the middle, half the button's height, so it is the drag
        // that must cancel the long press, not leaving the button.
        driver.MovePointer(driver.GetPoint(button) + new Vector2(0, 40), 10);
        driver.Seconds(2);
        driver.Release();

        Assert.Empty(calls);
    }

    [Fact]
    public void A_button_that_is_hidden_while_held_comes_back_released()
    {
        listener.onLongPress = _ => calls.Add("long");
        driver.Press(button);
        // The release comes while the button is inactive, so hiding must itself end the press;
        // otherwise the wait after showing it would count as a long press.
        button.SetActive(false);
        driver.Release();
        driver.Seconds(2);
        button.SetActive(true);
        driver.Seconds(2);

        Assert.Empty(calls);
    }

    [Fact]
    public void A_button_that_shrinks_stays_under_the_finger_until_something_covers_it()
    {
        button.AddComponent<ButtonScale>();
        listener.onLongPress = _ => calls.Add("long");
        // This point lies 5 inside the edge, so a button that shrinks below 95 percent no longer
        // reaches it.
        var rim = driver.GetPoint(button) + new Vector2(95, 0);
        Hold(0.2);
        Assert.Equal(["click button", "button.wav"], calls);
        Hold(1);
        Assert.Equal("long", calls[^1]);
        Hold(1, () => driver.Root.AddPanel("window", 600, 800));
        // Two entries from the click and one from the long press: the covered press adds nothing.
        Assert.Equal(3, calls.Count);

        void Hold(double seconds, Action? meanwhile = null)
        {
            driver.Engine.Pointer.Press(rim);
            driver.Frames();
            meanwhile?.Invoke();
            driver.Seconds(seconds);
            driver.Release();
            driver.Seconds(0.5);
        }
    }

    [Fact]
    public void Leaving_the_button_ends_the_press()
    {
        listener.onLongPress = _ => calls.Add("long");
        // With drags off the list stays where it is, so the button can't follow the pointer.
        listener.isDragEnable = false;
        driver.Press(button);
        driver.MovePointer(driver.GetPoint(button) + new Vector2(0, 300));
        driver.Seconds(2);
        driver.Release();

        Assert.Empty(calls);
    }
}
