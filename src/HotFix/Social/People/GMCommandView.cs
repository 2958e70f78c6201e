/*
 * Offers a list of ready commands and a line to write others, and sends both as the content of a
 * chat message. A ready command goes out just as its table row has it, on a click or a long press.
 * The written line goes out by the button or Return, and only with the mark in it.
 */
namespace HotFix.Kestrav;

/// <summary>Sends commands to a server that obeys them: ready ones, and whatever is written into the line.</summary>
[UIView("GMCommand")]
public sealed class GMCommandView : UIView, IUpdate
{
    private const string defaultDesc = "@@additem ";
    private const string Mark = "@@";

    private readonly ChatModel chatModel = HotFixMode.GameModel.GetModel<ChatModel>();
    private readonly List<GMCommandConfig> commands = HotFixMode.GameModel.GetModel<PlayerModel>().gMCommandList;
    private readonly InputField inputField;

    public GMCommandView(SceneObject sceneObject) : base(sceneObject)
    {
        inputField = Find<InputField>("InputField");
        inputField.Value = defaultDesc;
        OnClick("FSButton", OnClickFsButton);
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        OnClickBeside("blackmask");
        var scrollView = Find<UICircularScrollView>("Scroll View");
        scrollView.Init(FillRow);
        scrollView.ShowList(commands.Count, false);
    }

    /// <summary>Return sends the line, wherever the player last touched.</summary>
    public void OnUpdate()
    {
        if (GameEngine.Current.TextInput.WasEntered)
            OnClickFsButton();
    }

    private void FillRow(SceneObject row, int index)
    {
        row.GetChild(0).GetComponent<Text>()!.Value = commands[index].name;
        // The handlers are assigned, not added, so a row that is filled again for another index
        // drops its former command.
        var listener = UIEventListener.Get(row, ClickSound);
        // Held, it goes on and on.
        listener.onClick = listener.onLongPressDown = _ => OnLongPressDown(commands[index]);
    }

    private void OnLongPressDown(GMCommandConfig command)
    {
        // Sent before the window closes; a row whose close is 0 leaves it open for the next
        // command.
        Send(command.gmcommand);
        if (command.close != 0)
            OnClickClose(sceneObject);
    }

    private void OnClickFsButton()
    {
        // The mark may stand anywhere in the line. A line without it is dropped unsent, and both
        // ways the line returns to its default.
        if (inputField.Value.Contains(Mark, StringComparison.Ordinal))
            Send(inputField.Value);
        inputField.Value = defaultDesc;
    }

    private void Send(string command)
    {
        chatModel.SendUnlisted(new ChatMessageReq { Content = command });
        // The tip comes as soon as the message is handed to the chat model, without waiting for an
        // answer.
        EXTool.TextTips("操作成功");
    }
}
