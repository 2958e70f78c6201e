/*
 * Keeps trying to restore the line from OnUpdate, measuring in real time because OnEnter stops
 * game time. A try goes through NetworkManager.ReConnect, which asks for the role once the
 * connection stands. The view leaves through GoOn when an event or a strong status tells that the
 * line works, or through isStopReconnect at the next update. OnExit has to undo what OnEnter did
 * to the clock and the listeners.
 */
using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>
/// Covers the game while its line is broken or weak. Game time stands still; a broken line is tried again every two seconds,
/// and after 15 seconds the player may give up.
/// </summary>
[UIView("Reconnect")]
public sealed class ReconnectView : UIView, IUpdate
{
    private const float dialogShowTime = 15;
    private const float SecondsBetweenTries = 2;
    private const float DegreesASecond = 180;
    private const float TextMargin = 100;

    private readonly AccountModel accountModel = HotFixMode.GameModel.GetModel<AccountModel>();
    private readonly Text? tipText;
    private readonly SceneObject? bgImage;
    private readonly SceneObject? icon;
    private double time;
    private double changeTime;
    private double dialogJishiTime;
    /// <summary>
    /// Chooses the tip and whether to reconnect: a weak line still stands, so it is left alone.
    /// </summary>
    private EConnectStatus state;
    private bool isStopReconnect;
    private bool dialogExist;

    public ReconnectView(SceneObject sceneObject) : base(sceneObject)
    {
        tipText = EXTool.GetReferceKey<Text>(sceneObject, "TipText");
        bgImage = Find("bgImage");
        icon = Find("icon");
        SendViewEvent(UINotifyEvent.OfflineMaskTimeStop);
        SendViewEvent(UINotifyEvent.DisconnectionReset);
    }

    private static EngineClock Clock => GameEngine.Current.Clock;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter();
        isStopReconnect = false;
        // Only a boxed int matches; a boxed EConnectStatus would fall through to ESC_DISCONNECT.
        state = parameters is [int status, ..] ? (EConnectStatus)status : EConnectStatus.ESC_DISCONNECT;
        Clock.SetTimeScale(this, 0);
        // The first try comes after one second.
        time = Clock.RealTime - 1;
        dialogJishiTime = Clock.RealTime;
        DynamicChangeText();
        // Measured after DynamicChangeText, since the height depends on the text.
        if (tipText is not null && bgImage is not null)
            bgImage.Transform.SetSize(bgImage.Transform.Width, tipText.PreferredHeight + TextMargin);
        // The handler table is static, so without the removal in OnExit it would keep this view
        // and go on calling it.
        NetworkManager.AddListener(MessageID.MSG_NETWORK_STATUS_NTY, ReceiveNetworkStatus);
    }

    public override void OnExit()
    {
        base.OnExit();
        Clock.SetTimeScale(this, 1);
        NetworkManager.RemoveListener(MessageID.MSG_NETWORK_STATUS_NTY, ReceiveNetworkStatus);
    }

    public void OnUpdate()
    {
        if (isStopReconnect)
        {
            Close();
            return;
        }
        double now = Clock.RealTime;
        // Entered at 100, time is 99: the first try comes just after 101, the next just after 103.
        if (state != EConnectStatus.ECS_WEAKLY_CONNECTED && now - time > SecondsBetweenTries)
        {
            time = now;
            EXDebug.Log($"尝试断线重连，时间:{now}");
            // Does nothing on a standing connection; an attempt still pending is closed and
            // replaced by a new one.
            HotFixMode.Network.ReConnect(accountModel.SendRoleReconnenctReq);
        }
        if (now - changeTime > 1)
            DynamicChangeText();
        if (now - dialogJishiTime > dialogShowTime && !dialogExist)
        {
            // Set before the push, so that the following frames don't push another dialog.
            dialogExist = true;
            HotFixMode.UI.Push<ReconnectDialogView>(UILayer.High, allowMulti: false).Forget();
        }
        if (icon is not null)
            icon.Transform.Rotation -= DegreesASecond * Clock.UnscaledDeltaTime;
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        switch ((arg as UINotifyEventArg)?.notifyEvnet)
        {
            // A status 0 alone doesn't close the view; it waits for one of these events.
            case UINotifyEvent.ConnectServerSuccess or UINotifyEvent.ConnectRoleSuccess:
                GoOn();
                break;
            case UINotifyEvent.StopReConnect:
                isStopReconnect = true;
                break;
        }
    }

    private void ReceiveNetworkStatus(MessageRecvData data)
    {
        // Dispatch walks the handlers as they were when the message came, so one removed meanwhile
        // is still called.
        if (isClose)
            return;
        if (data.Status == EConnectStatus.ECS_STRONGLY_CONNECTED)
            GoOn();
        // A weak line may break altogether; then somebody has to mend it.
        else if (data.Status is EConnectStatus.ECS_FAILURE or EConnectStatus.ESC_DISCONNECT)
            state = EConnectStatus.ESC_DISCONNECT;
    }

    private void DynamicChangeText()
    {
        changeTime = Clock.RealTime;
        // The number of the status is part of the text key: status 2 gives Reconnect_Tip2.
        if (tipText is not null)
            tipText.Value = EXTool.WithDots("Reconnect_Tip" + ((int)state).ToString(CultureInfo.InvariantCulture), changeTime);
    }

    private void GoOn()
    {
        Close();
        SendViewEvent(UINotifyEvent.OfflineMaskTimeRun);
    }

    private static void Close()
    {
        // The dialog goes too, or it would still offer to give up a line that works.
        HotFixMode.UI.RemoveUI<ReconnectView>(isDestroy: true);
        HotFixMode.UI.RemoveUI<ReconnectDialogView>(isDestroy: true);
    }
}
