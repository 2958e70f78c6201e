namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>Puts somebody on the black list by his name. The server says whether there is anybody of that name.</summary>
[UIView("Chat")]
public sealed class BlackListRegisterView : UIView
{
    private readonly ChatModel chatModel = HotFixMode.GameModel.GetModel<ChatModel>();

    public BlackListRegisterView(SceneObject sceneObject) : base(sceneObject) => OnClick("registerbtn", Register);

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.RegisterBlackListSuccess })
            OnClickClose(sceneObject);
    }

    private void Register()
    {
        string name = Find<InputField>("InputField").Value;
        if (name.Length == 0)
            EXTool.TextTips("Chat_Desc15");
        else if (chatModel.blackList.Contains(name))
            EXTool.TextTips("Chat_Desc16");
        else
            chatModel.SendChatViewRole(new ChatViewRoleReq { TargetName = name });
    }
}
