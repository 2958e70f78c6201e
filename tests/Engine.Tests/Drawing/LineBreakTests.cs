/*
 * Checks where text is broken into lines, for Latin, Chinese, tagged and emoji text. The first
 * test measures each expected line alone, breaks the whole text in a box of the widest and
 * compares the slices; the second lays out two paragraphs through TextLayout.
 */
using System.Numerics;

namespace EngineTests;

public sealed class LineBreakTests
{
    // Each text is broken in a box that is as wide as its widest expected line.
    [Theory]
    [InlineData("The devils are coming", "The devils|are coming")]
    [InlineData("one  two", "one|two")]
    [InlineData("a\n\nb", "a||b")]
    [InlineData("Unbreakable", "Unbre|akable")]
    [InlineData("well-known -5", "well-|known|-5")]
    [InlineData("Summon speed-up", "Summon|speed-up")]
    [ChineseData("恶魔来了", "恶魔|来了")]
    [ChineseData("恶魔来12只Lv.3", "恶魔来|12只Lv.3")]
    [ChineseData("恶魔来，快跑", "恶魔|来，|快跑")]
    [ChineseData("恶魔（来）了", "恶魔|（来）|了")]
    [ChineseData("恶魔Lv.35来了", "恶魔|Lv.35|来了")]
    [InlineData("<color=#FF0000>red</color> devil", "red|devil")]
    [InlineData("😀😀😀", "😀😀|😀")]
    public void Lines_end_where_readers_expect_it(string source, string expected)
    {
        string[] lines = expected.Split('|');
        var text = new ShapedText();
        // Measure shapes into the same object, so the source must be shaped after it, and with the
        // same size and options, or the widths wouldn't fit the letters.
        float widest = lines.Max(line => Measure(text, line));
        text.Shape(source, true, FontBook.Current, 32, true, 0);
        var broken = new TextLines(text);
        broken.Break([widest], 1, 0);

        // Start and End count in Letters, where the tags are gone. Blanks at a line's end can
        // still belong to it, hence the trimming.
        string letters = text.Letters.ToString();
        Assert.Equal(lines, broken.Lines.Select(line => letters[line.Start..line.End].TrimEnd()));
    }

    [ChineseFact]
    public void No_paragraph_ends_with_a_single_letter_because_of_another_one()
    {
        using var layout = new TextLayout();
        // Seven letters of 30 take 210 of 215, so 14 fill two lines and 8 need two as well. Both
        // ways of breaking give 4 lines, so only the caret before the fifth letter tells them
        // apart.
        layout.Update(new TextSettings($"{new string('饼', 8)}\n{new string('干', 14)}", Size: 30, Side: 0), new Vector2(215, 400));
        Assert.Equal(4, layout.LineCount);
        // Eight letters stand four by four, not seven and one.
        Assert.Equal(0, layout.GetCaret(4).X);
    }

    private static float Measure(ShapedText text, string line)
    {
        text.Shape(line, true, FontBook.Current, 32, true, 0);
        var lines = new TextLines(text);
        lines.Break([float.PositiveInfinity], 1, 0);
        return lines.Width;
    }
}
