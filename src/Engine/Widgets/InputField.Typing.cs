using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>What is typed. A word that an input method still works on is shown at the caret, and is part of the text only when it is done.</summary>
public sealed partial class InputField
{
    private string composition = "";
    private int compositionCaret;

    internal (int Start, int Length) Composition => (editor.Caret, composition.Length);

    internal int ShownCaret => composition.Length > 0 ? editor.Caret + compositionCaret : editor.Caret;

    public void OnText(string text)
    {
        composition = "";
        Edit(LeaveOutUnseen(text), static (editor, text) => editor.Write(text));
    }

    public void OnComposition(string text, int caretPlace)
    {
        if (text.Length > 0 && editor.HasSelection)
            Edit("", static (editor, nothing) => editor.Write(nothing));
        composition = text;
        compositionCaret = Math.Clamp(caretPlace, 0, text.Length);
        caret.Wake();
    }

    /// <summary>Takes the word as it stands; false when there is none.</summary>
    private bool KeepComposition()
    {
        if (composition.Length == 0)
            return false;
        OnText(composition);
        return true;
    }

    /// <summary>Nobody can type an emoji or another sign that his system has no picture for.</summary>
    private static string LeaveOutUnseen(string text)
    {
        var letters = StringInfo.GetTextElementEnumerator(text);
        var kept = new StringBuilder();
        while (letters.MoveNext())
        {
            string letter = letters.GetTextElement();
            Rune.DecodeFromUtf16(letter, out var first, out _);
            if (Rune.IsLetterOrDigit(first) || Rune.IsWhiteSpace(first) || FontBook.CanWrite(first.Value))
                kept.Append(letter);
        }
        return kept.ToString();
    }
}
