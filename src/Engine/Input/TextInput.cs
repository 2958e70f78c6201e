namespace Engine;

/// <summary>What the editing keys ask for. A host turns its system's own shortcuts into these.</summary>
public enum EditKey
{
    Left, Right, Up, Down, Home, End,
    Backspace, Delete,
    Enter, Tab, Escape,
    SelectAll, Copy, Cut, Paste, Undo, Redo,
}

/// <summary>A widget that takes typed text while it has the keyboard.</summary>
public interface ITextReceiver
{
    void OnText(string text);

    /// <summary>Text that an input method still works on: shown, but not part of the value yet. Empty when it is done.</summary>
    void OnComposition(string text, int caret);

    /// <param name="selects">Shift is held: the selection grows to where the caret goes.</param>
    /// <param name="byWord">Whole words are meant.</param>
    void OnEditKey(EditKey key, bool selects, bool byWord);

    /// <summary>The keyboard went to another receiver or to none.</summary>
    void OnTextInputLost();
}

/// <summary>
/// The keyboard as a source of text. A host or a test reports what was typed; it reaches the receiver in the next frame, in order.
/// </summary>
public sealed class TextInput
{
    private readonly Queue<(string? Text, bool IsComposition, int Caret, EditKey Key, bool Selects, bool ByWord)> pending = new();
    private string clipboard = "";

    public TextInput()
    {
        ReadClipboard = () => clipboard;
        WriteClipboard = text => clipboard = text;
    }

    /// <summary>Raised when a receiver takes the keyboard, begins anew or gives it back, so that a host can show input methods or a keyboard.</summary>
    public event Action? ReceiverChanged;

    public ITextReceiver? Receiver { get; private set; }

    /// <summary>Where text appears, in screen points: input methods open their windows beside it.</summary>
    public Rect CaretArea { get; internal set; }

    /// <summary>True in the frame in which the return key went down, whoever has the keyboard.</summary>
    public bool WasEntered { get; private set; }

    /// <summary>The system's clipboard; until a host sets it, one that only the game sees.</summary>
    public Func<string> ReadClipboard { get; set; }

    public Action<string> WriteClipboard { get; set; }

    public void Write(string text) => pending.Enqueue((text, false, 0, default, false, false));

    public void Compose(string text, int caret) => pending.Enqueue((text, true, caret, default, false, false));

    public void Press(EditKey key, bool selects = false, bool byWord = false) => pending.Enqueue((null, false, 0, key, selects, byWord));

    /// <summary>Gives the keyboard to a widget, or with null to nobody.</summary>
    public void Focus(ITextReceiver? receiver)
    {
        if (receiver == Receiver)
            return;
        var last = Receiver;
        Receiver = receiver;
        last?.OnTextInputLost();
        ReceiverChanged?.Invoke();
    }

    /// <summary>Has the input method forget what it works on, because the receiver took it as it stood.</summary>
    internal void BeginAnew() => ReceiverChanged?.Invoke();

    internal void RunFrame()
    {
        WasEntered = false;
        while (pending.TryDequeue(out var next))
        {
            if (next is { Text: null, Key: EditKey.Enter })
                WasEntered = true;
            if (Receiver is not null)
                Guard.Run((Receiver, next), static e => Send(e.Receiver, e.next));
        }
    }

    private static void Send(ITextReceiver receiver, (string? Text, bool IsComposition, int Caret, EditKey Key, bool Selects, bool ByWord) input)
    {
        if (input.Text is null)
            receiver.OnEditKey(input.Key, input.Selects, input.ByWord);
        else if (input.IsComposition)
            receiver.OnComposition(input.Text, input.Caret);
        else
            receiver.OnText(input.Text);
    }
}
