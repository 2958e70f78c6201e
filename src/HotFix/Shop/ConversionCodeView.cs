namespace HotFix.Kestrav;

/// <summary>Turns a code that the makers gave away into its gifts.</summary>
[UIView("Setting")]
public sealed class ConversionCodeView : UIView
{
    private readonly AccountModel accountModel = HotFixMode.GameModel.GetModel<AccountModel>();
    private readonly InputField text;

    public ConversionCodeView(SceneObject sceneObject) : base(sceneObject)
    {
        text = Find<InputField>("InputField");
        OnClick("exitBtn", () => OnClickClose(sceneObject));
        OnClick("cancelBtn", () => OnClickClose(sceneObject));
        OnClick("sureBtn", SendCode);
        text.Submitted += _ => SendCode();
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        NetworkManager.AddListener(MessageID.MSG_RECV_GIFTCODE_ACK, RecieveCode);
        text.Activate();
    }

    public override void OnExit()
    {
        base.OnExit();
        NetworkManager.RemoveListener(MessageID.MSG_RECV_GIFTCODE_ACK, RecieveCode);
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEventArg.UINotifyEvent.RedeemCodeSucceed })
            text.Value = "";
    }

    public void SendCode() => HotFixMode.Network.Send(MessageID.MSG_RECV_GIFTCODE_REQ, new Msg_GiftCodeReq
    {
        GiftCode = text.Value, AccountID = accountModel.accountID, RoleID = accountModel.roleId, Channel = (uint)accountModel.channel,
    });

    private void RecieveCode(MessageRecvData data)
    {
        if (!data.TryRead(out Msg_GiftCodeAck answer))
            return;
        EXTool.PopRewardView(answer.items);
        text.Value = "";
    }
}
