namespace EngineTests;

public sealed class TextEditorTests
{
    // Keys: < > left and right, ( ) the same by word, { } with shift, B backspace, D delete, W delete the word before, A select
    // all, U undo, R redo. Everything else is typed. The caret is shown as |, a selection as [ ].
    [Theory]
    [InlineData("ab<c", "ac|b")]
    [InlineData("abc<{{X", "X|c")]
    [InlineData("abc{{", "a[bc]")]
    [InlineData("abc{{<", "a|bc")]
    [InlineData("abc{{>", "abc|")]
    [InlineData("abcABx", "x|")]
    [InlineData("one two (y", "one y|two ")]
    [InlineData("one two W", "one |")]
    [InlineData("ab<D", "a|")]
    [InlineData("abBBBB", "|")]
    [InlineData("a👍🏽B", "a|")]
    [InlineData("a👍🏽<D", "a|")]
    [InlineData("abc<<xUU", "ab|")]
    [InlineData("abcUURR", "abc|")]
    [InlineData("abcUxR", "abx|")]
    public void Keys_edit_the_text(string keys, string expected)
    {
        var editor = new TextEditor();
        foreach (var letter in keys.EnumerateRunes())
            Press(editor, letter.ToString());
        Assert.Equal(expected, Show(editor));
    }

    private static void Press(TextEditor editor, string key)
    {
        switch (key)
        {
            case "<" or ">": editor.Move(key == ">", false, false); break;
            case "(" or ")": editor.Move(key == ")", false, true); break;
            case "{" or "}": editor.Move(key == "}", true, false); break;
            case "B": editor.Erase(false, false); break;
            case "D": editor.Erase(true, false); break;
            case "W": editor.Erase(false, true); break;
            case "A": editor.SelectAll(); break;
            case "U": editor.Undo(); break;
            case "R": editor.Redo(); break;
            default: editor.Write(key); break;
        }
    }

    private static string Show(TextEditor editor) => editor.HasSelection
        ? editor.Text.Insert(editor.SelectionEnd, "]").Insert(editor.SelectionStart, "[")
        : editor.Text.Insert(editor.Caret, "|");

    [Theory]
    [InlineData(5, "abcdefg", "abcde")]
    [InlineData(3, "ab👍", "ab")]
    [InlineData(0, "a\r\nb\tc\u0007", "a bc")]
    public void What_doesnt_fit_is_left_out(int limit, string typed, string expected)
    {
        var editor = new TextEditor { Limit = limit };
        editor.Write(typed);
        Assert.Equal(expected, editor.Text);
    }

    [Fact]
    public void A_validator_may_refuse_and_change_letters()
    {
        var editor = new TextEditor { Validate = static (_, _, added) => char.IsDigit(added) ? '\0' : char.ToUpperInvariant(added) };
        editor.Write("a1b2");
        Assert.Equal("AB", editor.Text);
    }

    [Fact]
    public void A_validator_that_counts_sees_what_it_has_let_in_of_a_letter()
    {
        var editor = new TextEditor { Validate = static (text, _, added) => text.Length < 3 ? added : '\0' };
        editor.Write("ab👍");
        Assert.Equal("ab", editor.Text);
    }
}
