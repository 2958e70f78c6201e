namespace HotFix.Kestrav;

/// <summary>What a guild says, in the template "UI/View/Guild/TextBox". Who may write in it clicks the text or the pen.</summary>
internal sealed class GuildTextBox : Piece
{
    private readonly InputField input;
    private readonly Text counter;
    private bool isWritable;

    /// <param name="counter">Says how much can still be written, while somebody writes.</param>
    /// <param name="save">Gets the text when it was written.</param>
    public GuildTextBox(SceneObject box, Text counter, Action<string> save)
    {
        sceneObject = box;
        this.counter = counter;
        input = Find<InputField>("field");
        input.Validate = static (text, _, added) => GuildTexts.HasRoomFor(text, added) ? added : '\0';
        input.Changed += _ => ShowCounter();
        input.EditEnded += text =>
        {
            ShowWriting(false);
            save(text);
        };
        OnClick("field", () => ShowWriting(isWritable), sound: "");
        OnClick("pen", () =>
        {
            input.Activate();
            input.MoveCaretToEnd();
            ShowWriting(true);
        });
    }

    public bool IsShown { set => sceneObject.SetActive(value); }

    /// <summary>Lets the player write in it, or not.</summary>
    public void Allow(bool writing)
    {
        isWritable = writing;
        input.Owner.GetComponent<Image>()!.Touchable = writing;
        if (!writing)
            input.Deactivate();
        Show("pen", writing && !input.IsFocused);
    }

    /// <summary>Shows the text, unless the player is writing another.</summary>
    public void Write(string text)
    {
        if (!input.IsFocused)
            input.Value = text;
    }

    private void ShowWriting(bool isWriting)
    {
        Show("pen", isWritable && !isWriting);
        counter.Owner.SetActive(isWriting);
        ShowCounter();
    }

    private void ShowCounter() => counter.Value = EXTool.Format("Guild_Title_54", GuildTexts.CountLeft(input.Value));
}
