/*
 * Shows the chat model's black list with a delete button in each row, and opens the view that adds
 * a name. Init rebuilds the rows from the model on entering, after a deletion and when a name has
 * been registered, so no copy of the list is kept here.
 */
namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>Who isn't heard, and a way to forgive him.</summary>
[UIView("Chat")]
public sealed class BlackListView : UIView
{
    private readonly ChatModel chatModel = HotFixMode.GameModel.GetModel<ChatModel>();

    /// <summary>The next one moves up at once; the second half of a double click isn't meant for him.</summary>
    private readonly ClickPause deletePause = new(0.4);

    public BlackListView(SceneObject sceneObject) : base(sceneObject) =>
        OnClick("registerbtn", static () => HotFixMode.UI.Open<BlackListRegisterView>());

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        Init();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.RegisterBlackListSuccess })
            Init();
    }

    private void Init()
    {
        var list = Find<UICircularScrollView>("Scroll View");
        list.Init(ShowScrollViewItem);
        list.ShowList(chatModel.blackList.Count, false);
        Show("empty", chatModel.blackList.Count == 0);
    }

    private void ShowScrollViewItem(SceneObject go, int i)
    {
        EXTool.SetText(go, "name", chatModel.blackList[i]);
        OnClick(EXTool.GetReferceKey(go, "delete"), () =>
        {
            if (!deletePause.IsOver())
                return;
            // The handler holds the row number from the time of drawing. Init must follow at once:
            // when row 0 goes, the former row 1 becomes row 0, and its old number would point at
            // the next name.
            chatModel.RemoveBlakcList(i);
            Init();
        });
    }
}
