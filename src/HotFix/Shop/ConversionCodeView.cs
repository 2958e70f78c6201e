namespace HotFix.Kestrav;

/// <summary>Turns a code that the makers gave away into its gifts.</summary>
[UIView("Setting")]
public sealed class ConversionCodeView : UIView
{
    /// <summary>Until the parcel's lock has sprung open.</summary>
    private const int OpeningTime = 450;

    private readonly AccountModel accountModel = HotFixMode.GameModel.GetModel<AccountModel>();
    private readonly InputField text;
    private readonly ClickPause sendPause = new(0.5);

    public ConversionCodeView(SceneObject sceneObject) : base(sceneObject)
    {
        text = Find<InputField>("InputField");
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

    /// <summary>The second half of a double click would be told that the code is used up.</summary>
    public void SendCode()
    {
        if (!sendPause.IsOver())
            return;
        HotFixMode.Network.SendCovered(MessageID.MSG_RECV_GIFTCODE_REQ, new Msg_GiftCodeReq
        {
            GiftCode = text.Value, AccountID = accountModel.accountID, RoleID = accountModel.roleId, Channel = (uint)accountModel.channel,
        });
    }

    private void RecieveCode(MessageRecvData data)
    {
        bool isRight = data.TryRead(out Msg_GiftCodeAck answer);
        Find<ClipAnimation>("parcel").Play(isRight ? "open" : "refuse");
        if (!isRight)
        {
            // The code stays, to be mended.
            text.Activate();
            return;
        }
        text.Value = "";
        ShowGifts(answer.items).Forget();
    }

    /// <summary>The gifts are there already, so they show themselves even when this view is closed meanwhile.</summary>
    private static async Task ShowGifts(List<ItemData> items)
    {
        await GameEngine.Current.Scheduler.Delay(OpeningTime);
        EXTool.PopRewardView(items);
    }
}
