using System.Numerics;

namespace Engine;

/// <summary>
/// A field to type in, with caret, selection, clipboard, undo and input methods. It shows its text in the child "Text" and, while
/// it is empty, the child "Placeholder"; a long text scrolls inside the rectangle of the first. A click gives it the keyboard, the
/// return key, the escape key or a press elsewhere ends the edit.
/// </summary>
[TemplateElement("InputField")]
public sealed partial class InputField : Component, ILateUpdate, IPointerPress, IPointerClick, IPointerDrag, ITextReceiver
{
    private const char PasswordLetter = '•';
    private const double DoubleClickTime = 0.4;

    private readonly TextEditor editor = new();
    private CaretGraphic caret = null!;
    private SceneObject? placeholder;
    private Vector2 textPlace;
    private double lastClick = double.NegativeInfinity;
    private (string Text, string Composition, bool Password) shown;

    /// <summary>Raised after every change that the player made.</summary>
    public event Action<string>? Changed;

    /// <summary>Raised when the edit is over, however it ended.</summary>
    public event Action<string>? EditEnded;

    /// <summary>Raised after <see cref="EditEnded"/> when it was the return key that ended the edit.</summary>
    public event Action<string>? Submitted;

    /// <summary>The text. Setting it raises no event and asks no validator.</summary>
    [TemplateSetting("text")]
    public string Value
    {
        get => editor.Text;
        set
        {
            if (editor.Text != (value ?? ""))
                editor.Reset(value ?? "");
        }
    }

    /// <summary>The most characters that can be typed; 0 for any number.</summary>
    [TemplateSetting("limit")]
    public int CharacterLimit { get => editor.Limit; set => editor.Limit = value; }

    /// <summary>Whether the return key begins a new line in place of ending the edit.</summary>
    public bool Multiline { get => editor.Multiline; set => editor.Multiline = value; }

    /// <summary>Whether a long text without line ends runs over several lines.</summary>
    public bool Wraps { get; set; }

    /// <summary>Shows a dot for each character and keeps the text out of the clipboard.</summary>
    public bool Password { get; set; }

    public Color SelectionColor { get; set; } = Color.Parse("#7D5FC0B0");

    public Color CaretColor { get; set; } = Color.Parse("#FFE98A");

    /// <summary>Asked for every character that is typed or pasted; it may change or refuse it.</summary>
    public CharacterValidator? Validate { get => editor.Validate; set => editor.Validate = value; }

    public bool IsFocused { get; private set; }

    /// <summary>The text's widget.</summary>
    public Text Text { get; private set; } = null!;

    internal TextEditor Editor => editor;

    /// <summary>Takes the keyboard and selects all, as a click from outside does not.</summary>
    public void Activate()
    {
        if (!IsRunning || IsFocused)
            return;
        IsFocused = true;
        Engine.TextInput.Focus(this);
        editor.SelectAll();
        caret.Wake();
    }

    /// <summary>Ends the edit.</summary>
    public void Deactivate()
    {
        if (IsFocused)
            Engine.TextInput.Focus(null);
    }

    public void SelectAll() => editor.SelectAll();

    public void MoveCaretToEnd() => editor.MoveTo(editor.Text.Length, false);

    public void OnPointerDown(PointerEventData data)
    {
        if (!IsFocused)
            return;
        // Who clicks another place of the text is done with what was typed here.
        if (KeepComposition())
            Engine.TextInput.BeginAnew();
        editor.MoveTo(GetLetterAt(data.Position), false);
        caret.Wake();
    }

    public void OnPointerUp(PointerEventData data) { }

    public void OnPointerClick(PointerEventData data)
    {
        double now = Engine.Clock.RealTime;
        bool isDouble = now - lastClick < DoubleClickTime;
        lastClick = now;
        if (isDouble)
            editor.SelectWord(GetLetterAt(data.Position));
        if (IsFocused || data.IsDragging)
            return;
        Activate();
        editor.MoveTo(GetLetterAt(data.Position), false);
    }

    public void OnBeginDrag(PointerEventData data)
    {
        if (IsFocused)
            editor.MoveTo(GetLetterAt(data.PressPosition), false);
    }

    public void OnDrag(PointerEventData data)
    {
        if (IsFocused)
            editor.MoveTo(GetLetterAt(data.Position), true);
        caret.Wake();
    }

    public void OnEndDrag(PointerEventData data) { }

    public void OnEditKey(EditKey key, bool selects, bool byWord)
    {
        // While an input method is at work the keys are its own.
        if (composition.Length > 0)
            return;
        caret.Wake();
        switch (key)
        {
            case EditKey.Left or EditKey.Right: editor.Move(key == EditKey.Right, selects, byWord); break;
            case EditKey.Up or EditKey.Down: editor.MoveTo(GetLetterInNextLine(key == EditKey.Down), selects); break;
            case EditKey.Home: editor.MoveTo(byWord ? 0 : GetLineEnd(-1), selects); break;
            case EditKey.End: editor.MoveTo(byWord ? int.MaxValue : GetLineEnd(1), selects); break;
            case EditKey.Backspace or EditKey.Delete: Edit((key == EditKey.Delete, byWord), static (e, how) => e.Erase(how.Item1, how.byWord)); break;
            case EditKey.SelectAll: editor.SelectAll(); break;
            case EditKey.Copy or EditKey.Cut: Copy(key == EditKey.Cut); break;
            case EditKey.Paste: OnText(Engine.TextInput.ReadClipboard()); break;
            case EditKey.Undo: Edit(0, static (e, _) => e.Undo()); break;
            case EditKey.Redo: Edit(0, static (e, _) => e.Redo()); break;
            case EditKey.Enter when Multiline: OnText("\n"); break;
            case EditKey.Enter: Submit(); break;
            case EditKey.Tab: FocusNext(backwards: selects); break;
            case EditKey.Escape: Deactivate(); break;
        }
    }

    public void OnTextInputLost()
    {
        if (!IsFocused)
            return;
        IsFocused = false;
        // Who clicks "Send" means all that stands in the field.
        KeepComposition();
        editor.MoveTo(editor.Caret, false);
        EditEnded?.Invoke(editor.Text);
    }

    public void OnLateUpdate()
    {
        if (IsFocused && Engine.Pointer.WasPressed && !IsTouched())
            Deactivate();
        ShowText();
        if (IsFocused)
            ShowCaret();
        else
            Text.Transform.AnchoredPosition = textPlace;
    }

    protected override void OnCreated()
    {
        var (text, area) = FindText();
        Text = text;
        Text.Rich = false;
        Text.Wrap = Multiline || Wraps;
        Text.Transform.Stretch();
        textPlace = Text.Transform.AnchoredPosition;
        placeholder = Owner.Find("Placeholder");
        AddLayer<SelectionGraphic>(area, "Selection").Owner.SetAsFirstSibling();
        caret = AddLayer<CaretGraphic>(area, "Caret");
        ShowText();
    }

    // Whoever hears of the end must not stop the object from closing.
    protected override void OnDisabled() => Guard.Run(this, static field => field.Deactivate());

    /// <summary>Puts the text's widget into a clipped area of its own size, unless it is a copy that has one.</summary>
    private (Text Text, SceneObject Area) FindText()
    {
        if (Owner.Find("TextArea/Text") is { } clipped)
            return (clipped.GetComponent<Text>()!, clipped.Parent!);
        var widget = Owner.Find("Text") ?? throw new InvalidOperationException($"The input field \"{Owner.Name}\" has no \"Text\"");
        var area = new SceneObject("TextArea", Owner);
        area.Transform.CopyFrom(widget.Transform);
        area.SiblingIndex = widget.SiblingIndex;
        area.AddComponent<ClipArea>();
        widget.SetParent(area);
        return (widget.GetComponent<Text>()!, area);
    }

    private T AddLayer<T>(SceneObject area, string name) where T : EditGraphic, new()
    {
        var layer = area.Find(name) ?? new SceneObject(name, area);
        layer.Transform.Stretch();
        var graphic = layer.GetOrAddComponent<T>();
        graphic.Field = this;
        return graphic;
    }

    private void Edit<T>(T input, Action<TextEditor, T> change)
    {
        string before = editor.Text;
        change(editor, input);
        caret.Wake();
        if (editor.Text == before)
            return;
        ShowText();
        Changed?.Invoke(editor.Text);
    }

    private void Copy(bool cuts)
    {
        if (Password || !editor.HasSelection)
            return;
        Engine.TextInput.WriteClipboard(editor.SelectedText);
        if (cuts)
            Edit("", static (e, nothing) => e.Write(nothing));
    }

    private void Submit()
    {
        Deactivate();
        Submitted?.Invoke(editor.Text);
    }

    private void FocusNext(bool backwards)
    {
        var view = Owner;
        while (view.Parent is not null && view.GetComponent<Canvas>() is null)
            view = view.Parent;
        var fields = view.GetComponentsInChildren<InputField>(includeInactive: false).FindAll(static f => f.IsRunning);
        int next = (fields.IndexOf(this) + (backwards ? fields.Count - 1 : 1)) % Math.Max(1, fields.Count);
        if (fields.Count > 1)
            fields[next].Activate();
    }

    private bool IsTouched()
    {
        for (var touched = Engine.DrawList.Pick(Engine.Pointer.Position)?.Owner; touched is not null; touched = touched.Parent)
            if (touched == Owner)
                return true;
        return false;
    }

    private void ShowText()
    {
        if (shown == (editor.Text, composition, Password))
            return;
        shown = (editor.Text, composition, Password);
        string text = composition.Length > 0 ? editor.Text.Insert(editor.Caret, composition) : editor.Text;
        Text.Value = Password ? new string(PasswordLetter, text.Length) : text;
        placeholder?.SetActive(text.Length == 0);
    }

    /// <summary>Scrolls a text that is larger than its area just so far that the caret can be seen.</summary>
    private void ShowCaret()
    {
        var transform = Text.Transform;
        var area = transform.Parent!.Rect;
        var place = new Vector2(transform.LocalPosition.X, transform.LocalPosition.Y);
        var line = Text.GetCaret(ShownCaret);
        var start = Text.GetCaret(0);
        var end = Text.GetCaret(int.MaxValue);
        float width = Text.Wrap ? 0 : end.X - start.X;
        transform.AnchoredPosition += new Vector2(
            width <= area.Width ? textPlace.X - transform.AnchoredPosition.X : GetShift(place.X, line.X, line.X + CaretGraphic.Width, start.X, end.X + CaretGraphic.Width, area.X, area.Right),
            start.Top - end.Y <= area.Height ? textPlace.Y - transform.AnchoredPosition.Y : GetShift(place.Y, line.Y, line.Top, end.Y, start.Top, area.Y, area.Top));
        if (Engine.DrawList.GetCamera(Owner) is not { } camera)
            return;
        var corner = camera.WorldToScreen(new Vector3(transform.TransformPoint(line.Min), transform.WorldDepth));
        Engine.TextInput.CaretArea = new Rect(corner.X, corner.Y, 1, line.Height);
    }

    private static float GetShift(float place, float caretMin, float caretMax, float textMin, float textMax, float min, float max)
    {
        float shift = Math.Max(0, min - (place + caretMin)) + Math.Min(0, max - (place + caretMax));
        // No gap may open where there is text to show.
        shift = Math.Max(shift, max - (place + textMax));
        return Math.Min(shift, min - (place + textMin));
    }

    private int GetLetterAt(Vector2 screenPoint) =>
        Engine.DrawList.GetCamera(Owner) is { } camera ? Text.GetLetterAt(DrawList.ToLocal(Text.Transform, camera, screenPoint)) : 0;

    private int GetLetterInNextLine(bool down)
    {
        var line = Text.GetCaret(editor.Caret);
        float y = down ? line.Y - line.Height / 2 : line.Top + line.Height / 2;
        if (y > Text.GetCaret(0).Top)
            return 0;
        return y < Text.GetCaret(int.MaxValue).Y ? editor.Text.Length : Text.GetLetterAt(new Vector2(line.X, y));
    }

    private int GetLineEnd(float side) => Text.GetLetterAt(new Vector2(side * 1e6f, Text.GetCaret(editor.Caret).Center.Y));
}
