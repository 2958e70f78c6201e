/*
 * Checks a text's measures, wrapping, fitting, tags, outline and carets. Add puts a text of size
 * 40 without outline in the middle of the screen; the tests then change its settings and read
 * either its layout or a Picture, where FindInk gives the rectangle that was drawn on. Widths in
 * the tests lean on that size, as a Chinese letter is 40 wide.
 */
using System.Numerics;

namespace EngineTests;

public sealed class TextTests : IDisposable
{
    private readonly EngineDriver driver = new();

    public void Dispose() => driver.Dispose();

    [Theory]
    [InlineData("HH HH", 900)]
    [InlineData("H<size=90>H</size>H", 900, 90)]
    [InlineData("恶魔合并", 900)]
    [InlineData("HHH HHH HHH\nHHH HHH", 300)]
    [InlineData("H\tH", 900)]
    public void What_is_measured_is_what_is_drawn(string value, float width, float tallest = 40)
    {
        var text = Add(value, width, 400);
        using var picture = new Picture(driver.Engine);
        var ink = picture.FindInk();

        // Letters keep a little air at their sides, and half a line's above and below.
        float air = text.FontSize * 0.2f;
        // PreferredWidth is that of the unwrapped text, so it can't be compared with ink that was
        // broken into several lines.
        if (text.LineCount == 1)
            Assert.InRange(ink.Width, text.PreferredWidth - air, text.PreferredWidth);
        // At size 40 up to 24 of the height may stay empty, with a letter of 90 up to 54.
        Assert.InRange(ink.Height, text.PreferredHeight - tallest * 0.6f, text.PreferredHeight);
        Assert.InRange(ink.Center.X, -air, air);
        Assert.InRange(ink.Center.Y, -air, air);
    }

    [Theory]
    [InlineData("HHHHHHHHHHHHHHHHHH", 300, 60)]
    [InlineData("HHH HHHH HHH HHHH HHH HHHH", 300, 100)]
    [InlineData("恶魔合并恶魔合并恶魔合并恶魔合并", 200, 80)]
    public void Texts_shrink_into_their_box_without_cutting_words(string value, float width, float height)
    {
        var text = Add(value, width, height);
        text.Fit = true;
        using var picture = new Picture(driver.Engine);
        var ink = picture.FindInk();

        // At most 39, so the text did shrink; the lower bounds for the ink catch one that shrank
        // far too much.
        Assert.InRange(text.DrawnSize, text.SmallestSize, text.FontSize - 1);
        Assert.InRange(ink.Width, width * 0.7f, width);
        Assert.InRange(ink.Height, height * 0.3f, height);
    }

    [Theory]
    [InlineData("Take all the gold 恶魔 of <size=50>hell</size>")]
    [InlineData("a b ")]
    public void A_box_of_the_preferred_size_holds_the_text_on_one_line_and_a_smaller_one_does_not(string value)
    {
        var text = Add(value, 10, 10);
        text.LetterSpacing = 3;
        // PreferredWidth must not depend on the box, which is only 10 wide at first. One unit less
        // has to break the line, so the measure has no slack, even with letter spacing or a blank
        // at the end.
        text.Transform.SetSize(text.PreferredWidth, 100);
        Assert.Equal(1, text.LineCount);
        text.Transform.SetSize(text.PreferredWidth - 1, 100);
        Assert.Equal(2, text.LineCount);
    }

    /// <summary>Three letters fit into a line.</summary>
    [Theory]
    [ChineseData("小恶魔来", 2, true)]
    [ChineseData("恶魔恶魔恶魔", 2, false)]
    public void Chinese_words_stay_whole_unless_that_takes_another_line(string value, int lines, bool isWhole)
    {
        ChineseWords.Learn("# a remark\n召唤 恶魔\n");
        // Three letters take 120 of 125. 小恶魔来 can break beside the word, but six letters fit two
        // lines only as 恶魔恶 and 魔恶魔, which cuts one word; keeping them whole would take three
        // lines.
        var text = Add(value, 125, 200);
        Assert.Equal(lines, text.LineCount);
        int[] words = [.. Enumerable.Range(0, value.Length).Where(place => value[place] == '恶')];
        // A word is whole if the carets before its two letters stand at the same height.
        Assert.Equal(isWhole, words.All(word => text.GetCaret(word).Y == text.GetCaret(word + 1).Y));
    }

    [Fact]
    public void Tags_color_their_part_and_players_texts_show_them()
    {
        var text = Add("<color=#00FF00>██</color>██</b>", 900, 100);
        using (var picture = new Picture(driver.Engine))
        {
            // A quarter of the width to either side is the middle of the green pair and of the
            // white one.
            Assert.Equal(255, picture[-text.PreferredWidth / 4, 0].Green);
            Assert.Equal(0, picture[-text.PreferredWidth / 4, 0].Red);
            Assert.Equal(255, picture[text.PreferredWidth / 4, 0].Red);
        }
        Assert.Equal("████", text.PlainText);

        text.Rich = false;
        Assert.Equal(text.Value, text.PlainText);
    }

    [Fact]
    public void A_fading_text_doesnt_show_its_outline_through_its_letters()
    {
        var text = Add("█", 200, 100);
        text.Outline = 0.2f;
        text.OutlineColor = Color.Parse("#FF0000");
        text.Color = text.Color.WithAlpha(0.5f);
        using var picture = new Picture(driver.Engine);
        var middle = picture[0, 0];
        // White at half alpha over black gives about 127 in each channel. A red outline showing
        // through at half alpha would lift red to about 191 and leave green as it is.
        Assert.Equal(middle.Red, middle.Green);
        Assert.InRange(middle.Red, 126, 129);
    }

    [Fact]
    public void A_caret_goes_to_where_the_touch_was()
    {
        var text = Add("Many words in\ntwo lines 恶魔", 400, 200);
        text.Align = TextAlign.UpperLeft;
        for (int i = 0; i <= text.PlainText.Length; i++)
        {
            var caret = text.GetCaret(i);
            // One unit to the right of the caret keeps the touch off the border between two
            // letters. The loop includes the length itself, the caret behind the last letter.
            Assert.Equal(i, text.GetLetterAt(caret.Center + new Vector2(1, 0)));
        }
    }

    private Text Add(string value, float width, float height)
    {
        var owner = new SceneObject("text", driver.Root);
        owner.Transform.SizeDelta = new Vector2(width, height);
        var text = owner.AddComponent<Text>();
        text.FontSize = 40;
        text.Outline = 0;
        text.Value = value;
        return text;
    }
}
