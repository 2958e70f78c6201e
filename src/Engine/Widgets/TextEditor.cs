using System.Globalization;

namespace Engine;

/// <summary>Says what becomes of a letter that is about to be added at that place: itself, another one, or '\0' to refuse it.</summary>
public delegate char CharacterValidator(string text, int index, char added);

/// <summary>
/// A text being edited: caret, selection, limit and undo. Letters that are made of several characters are never split. Knows
/// nothing of how it is shown.
/// </summary>
public sealed class TextEditor
{
    private const int UndoDepth = 100;

    private readonly List<(string Text, int Caret)> undo = [];
    private readonly List<(string Text, int Caret)> redo = [];

    public string Text { get; private set; } = "";

    /// <summary>The character before which new text goes.</summary>
    public int Caret { get; private set; }

    /// <summary>The other end of the selection; the caret itself when nothing is selected.</summary>
    public int Anchor { get; private set; }

    /// <summary>The most characters that typing can reach; 0 for any number.</summary>
    public int Limit { get; set; }

    /// <summary>Whether line feeds are kept.</summary>
    public bool Multiline { get; set; }

    public CharacterValidator? Validate { get; set; }

    public int SelectionStart => Math.Min(Caret, Anchor);

    public int SelectionEnd => Math.Max(Caret, Anchor);

    public bool HasSelection => Caret != Anchor;

    public string SelectedText => Text[SelectionStart..SelectionEnd];

    /// <summary>Replaces everything, unchecked, and puts the caret at the end.</summary>
    public void Reset(string text)
    {
        Text = text;
        Caret = Anchor = text.Length;
        undo.Clear();
        redo.Clear();
    }

    /// <summary>Puts the text in place of the selection, letter by letter: what is refused or beyond the limit is left out.</summary>
    public void Write(string added)
    {
        var before = (Text, Caret);
        RemoveSelection();
        for (int i = 0, length; i < added.Length; i += length)
        {
            length = StringInfo.GetNextTextElementLength(added.AsSpan(i));
            if (Limit > 0 && Text.Length + length > Limit)
                break;
            if (Check(added.AsSpan(i, length)) is not { } letter)
                continue;
            Text = Text.Insert(Caret, letter);
            Caret += letter.Length;
        }
        Anchor = Caret;
        Remember(before);
    }

    /// <summary>Removes the selection, or without one the letter or word before or after the caret.</summary>
    public void Erase(bool forward, bool byWord)
    {
        var before = (Text, Caret);
        if (!HasSelection)
            Caret = Step(Caret, forward, byWord);
        RemoveSelection();
        Remember(before);
    }

    public void Move(bool forward, bool selects, bool byWord)
    {
        if (HasSelection && !selects)
            MoveTo(forward ? SelectionEnd : SelectionStart, false);
        else
            MoveTo(Step(Caret, forward, byWord), selects);
    }

    public void MoveTo(int place, bool selects)
    {
        Caret = Math.Clamp(place, 0, Text.Length);
        if (!selects)
            Anchor = Caret;
    }

    public void Select(int start, int end)
    {
        Anchor = Math.Clamp(start, 0, Text.Length);
        Caret = Math.Clamp(end, 0, Text.Length);
    }

    public void SelectAll() => Select(0, Text.Length);

    public void SelectWord(int place)
    {
        int start = Math.Clamp(place, 0, Text.Length), end = start;
        while (start > 0 && char.IsLetterOrDigit(Text[start - 1]))
            start--;
        while (end < Text.Length && char.IsLetterOrDigit(Text[end]))
            end++;
        Select(start, end);
    }

    public void Undo() => Restore(undo, redo);

    public void Redo() => Restore(redo, undo);

    private void Restore(List<(string Text, int Caret)> from, List<(string Text, int Caret)> to)
    {
        if (from.Count == 0)
            return;
        to.Add((Text, Caret));
        (Text, Caret) = from[^1];
        Anchor = Caret;
        from.RemoveAt(from.Count - 1);
    }

    private void Remember((string Text, int Caret) before)
    {
        if (before.Text == Text)
            return;
        if (undo.Count == UndoDepth)
            undo.RemoveAt(0);
        undo.Add(before);
        redo.Clear();
    }

    private void RemoveSelection()
    {
        Text = Text.Remove(SelectionStart, SelectionEnd - SelectionStart);
        Caret = Anchor = SelectionStart;
    }

    private string? Check(ReadOnlySpan<char> letter)
    {
        if (letter is "\r\n" or "\r")
            letter = "\n";
        if (letter is "\n" && !Multiline)
            letter = " ";
        if (char.IsControl(letter[0]) && letter is not "\n")
            return null;
        if (Validate is null)
            return letter.ToString();
        Span<char> kept = stackalloc char[letter.Length];
        for (int i = 0; i < letter.Length; i++)
        {
            kept[i] = Validate(Text.Insert(Caret, kept[..i].ToString()), Caret + i, letter[i]);
            if (kept[i] == '\0')
                return null;
        }
        return kept.ToString();
    }

    private int Step(int from, bool forward, bool byWord)
    {
        if (!byWord)
            return forward ? NextLetter(from) : PreviousLetter(from);
        int place = from;
        if (forward)
        {
            while (place < Text.Length && char.IsLetterOrDigit(Text[place]))
                place++;
            while (place < Text.Length && !char.IsLetterOrDigit(Text[place]))
                place++;
            return place;
        }
        while (place > 0 && !char.IsLetterOrDigit(Text[place - 1]))
            place--;
        while (place > 0 && char.IsLetterOrDigit(Text[place - 1]))
            place--;
        return place;
    }

    private int NextLetter(int from) =>
        from >= Text.Length ? Text.Length : from + StringInfo.GetNextTextElementLength(Text.AsSpan(from));

    private int PreviousLetter(int from)
    {
        int last = 0;
        for (int place = 0; place < from; place = NextLetter(place))
            last = place;
        return last;
    }
}
