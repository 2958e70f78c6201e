namespace HotFix.Kestrav;

/// <summary>What a guild says, in the template "UI/View/Guild/TextBox". Who may write in it clicks the text or the pen.</summary>
internal sealed class GuildTextBox
{
    private readonly SceneObject box;
    private readonly InputField input;
    private readonly SceneObject pen;
    private readonly Text counter;
    private bool isWritable;

    /// <param name="counter">Says how much can still be written, while somebody writes.</param>
    /// <param name="save">Gets the text when it was written.</param>
    public GuildTextBox(SceneObject box, Text counter, Action<string> save)
    {
        (this.box, this.counter) = (box, counter);
        input = EXTool.GetReferceKey<InputField>(box, "field")!;
        pen = EXTool.GetReferceKey(box, "pen")!;
        input.Validate = static (text, _, added) => GuildTexts.HasRoomFor(text, added) ? added : '\0';
        input.Changed += _ => ShowCounter();
        input.EditEnded += text =>
        {
            ShowWriting(false);
            save(text);
        };
        UIEventListener.Get(input.Owner, "").onClick = _ => ShowWriting(isWritable);
        UIEventListener.Get(pen, "button.wav").onClick = _ =>
        {
            input.Activate();
            input.MoveCaretToEnd();
            ShowWriting(true);
        };
    }

    public bool IsShown { get => box.ActiveSelf; set => box.SetActive(value); }

    /// <summary>Lets the player write in it, or not.</summary>
    public void Allow(bool writing)
    {
        isWritable = writing;
        input.Owner.GetComponent<Image>()!.Touchable = writing;
        if (!writing)
            input.Deactivate();
        pen.SetActive(writing && !input.IsFocused);
    }

    /// <summary>Shows the text, unless the player is writing another.</summary>
    public void SetText(string text)
    {
        if (!input.IsFocused)
            input.Value = text;
    }

    private void ShowWriting(bool isWriting)
    {
        pen.SetActive(isWritable && !isWriting);
        counter.Owner.SetActive(isWriting);
        ShowCounter();
    }

    private void ShowCounter() => counter.Value = EXTool.Format("Guild_Title_54", GuildTexts.CountLeft(input.Value));
}
