using System.Numerics;

namespace EngineTests;

public sealed class InputFieldTests : IDisposable
{
    private readonly EngineDriver driver = new();
    private readonly List<string> events = [];
    private readonly InputField field;

    public InputFieldTests() => field = AddField("field", 0);

    public void Dispose() => driver.Dispose();

    private InputField AddField(string name, float y)
    {
        var owner = driver.Root.AddPanel(name, 400, 80, 0, y);
        foreach (string child in new[] { "Text", "Placeholder" })
        {
            var text = new SceneObject(child, owner);
            text.Transform.Stretch(10);
            text.AddComponent<Text>().Align = TextAlign.MiddleLeft;
        }
        var added = owner.AddComponent<InputField>();
        added.Changed += text => events.Add($"{name}: {text}");
        added.EditEnded += text => events.Add($"{name} ended: {text}");
        added.Submitted += _ => events.Add($"{name} submitted");
        return added;
    }

    [Fact]
    public void A_click_opens_the_edit_and_the_return_key_ends_it()
    {
        Assert.Throws<InvalidOperationException>(() => driver.Type("x"));
        driver.Click(field.Owner);
        Assert.True(field.Owner.Find("Placeholder")!.ActiveSelf);
        driver.Type("hi");
        Assert.Equal("hi", field.Text.Value);
        Assert.False(field.Owner.Find("Placeholder")!.ActiveSelf);
        driver.PressKey(EditKey.Enter);

        Assert.False(field.IsFocused);
        Assert.Equal(["field: hi", "field ended: hi", "field submitted"], events);
    }

    [Fact]
    public void Pressing_elsewhere_hiding_the_field_and_the_back_key_end_the_edit()
    {
        var other = driver.Root.AddPanel("other", 100, 100, 0, 300);
        bool wentBack = false;
        driver.Engine.BackPressed += () => wentBack = true;

        driver.Click(field.Owner);
        driver.Click(other);
        driver.Click(field.Owner);
        driver.Engine.PressBack();
        driver.Frames();
        driver.Click(field.Owner);
        field.Owner.SetActive(false);

        Assert.Equal(["field ended: ", "field ended: ", "field ended: "], events);
        Assert.True(wentBack, "one press closes the window too");
    }

    [Fact]
    public void Tab_goes_to_the_next_field_and_around()
    {
        var second = AddField("second", -200);
        driver.Click(field.Owner);
        driver.PressKey(EditKey.Tab);
        Assert.True(second.IsFocused);
        driver.PressKey(EditKey.Tab);
        Assert.True(field.IsFocused && !second.IsFocused);
    }

    [Fact]
    public void Composed_text_is_shown_but_counts_only_when_it_is_done()
    {
        field.Value = "ab";
        driver.Click(field.Owner);
        driver.PressKey(EditKey.Left);
        field.Editor.MoveTo(1, false);
        driver.Engine.TextInput.Compose("ni", 2);
        driver.PressKey(EditKey.Backspace);
        Assert.Equal(("anib", "ab"), (field.Text.Value, field.Value));

        driver.Engine.TextInput.Compose("", 0);
        driver.Type("你");
        Assert.Equal(("a你b", "a你b"), (field.Text.Value, field.Value));
    }

    [Fact]
    public void Text_that_is_still_composed_stays_when_the_player_clicks_elsewhere()
    {
        var other = driver.Root.AddPanel("other", 100, 100, 0, 300);
        driver.Click(field.Owner);
        driver.Engine.TextInput.Compose("你好", 2);
        driver.Click(other);
        Assert.Equal(["field: 你好", "field ended: 你好"], events);
    }

    [Fact]
    public void Text_that_is_still_composed_stays_where_it_was_typed_when_the_player_clicks_another_place()
    {
        driver.Click(field.Owner);
        driver.Type("ab");
        driver.PressKey(EditKey.Left);
        bool beginsAnew = false;
        driver.Engine.TextInput.ReceiverChanged += () => beginsAnew = true;
        driver.Engine.TextInput.Compose("你好", 2);
        driver.Press(field.Owner);
        driver.Type("c");
        Assert.Equal(("a你好bc", true), (field.Value, beginsAnew));
    }

    [Fact]
    public void What_no_font_has_is_neither_typed_nor_shown_as_a_box()
    {
        const string NobodysEmoji = "\U0010FFFD";
        driver.Click(field.Owner);
        driver.Type($"H{NobodysEmoji}H\u00A0你");
        Assert.Equal("HH\u00A0你", field.Value);
        float width = field.Text.PreferredWidth;
        field.Text.Value = $"H{NobodysEmoji}H\u00A0你";
        Assert.Equal(width, field.Text.PreferredWidth, 0.1f);
    }

    [Fact]
    public void A_password_is_neither_shown_nor_copied()
    {
        field.Password = true;
        driver.Click(field.Owner);
        driver.Type("secret");
        driver.PressKey(EditKey.SelectAll);
        driver.PressKey(EditKey.Cut);

        Assert.Equal(("secret", "••••••"), (field.Value, field.Text.Value));
        Assert.Equal("", driver.Engine.TextInput.ReadClipboard());
    }

    [Fact]
    public void The_caret_of_a_long_text_stays_in_view()
    {
        driver.Click(field.Owner);
        driver.Type(string.Concat(Enumerable.Repeat("many words ", 20)));
        Assert.InRange(CaretX(), -191, 191);
        Assert.InRange(field.Text.Transform.AnchoredPosition.X, -10000, -500);

        driver.PressKey(EditKey.Home);
        Assert.InRange(CaretX(), -191, 191);
        Assert.Equal(0, field.Text.Transform.AnchoredPosition.X, 1f);

        float CaretX() => field.Text.Transform.LocalPosition.X + field.Text.GetCaret(field.Editor.Caret).X;
    }

    [Fact]
    public void A_copied_field_works_by_itself()
    {
        field.Value = "old";
        var copy = field.Owner.Clone();
        copy.Transform.AnchoredPosition = new Vector2(0, 400);
        driver.Frames();
        driver.Click(copy);
        driver.PressKey(EditKey.SelectAll);
        driver.Type("new");

        Assert.Equal(("old", "new"), (field.Value, copy.GetComponent<InputField>()!.Value));
        Assert.Equal("new", copy.GetComponentInChildren<Text>()!.Value);
        Assert.Empty(events);
    }
}
