namespace HotFix.Kestrav;

/// <summary>What happens to the line: it breaks, comes back, or another window takes the role over.</summary>
public sealed partial class AccountModel
{
    /// <summary>Asks for the role again on a line that was just repaired.</summary>
    public void SendRoleReconnenctReq() =>
        HotFixMode.Network.Resume(MessageID.MSG_ROLE_RECONNECT_REQ, new RoleReconnectReq { RoleID = roleId, AccountID = accountID });

    /// <summary>Tells the server whether the player is looking.</summary>
    public void OnApplicationFocus(bool focus)
    {
        // A message on a line that doesn't stand yet would count as a broken line and end the login.
        if (!isLogin || !HotFixMode.Network.IsConnected)
            return;
        if (focus)
            HotFixMode.Network.Send(MessageID.MSG_SWITCH_FRONT_REQ, new Msg_SwichFrontReq { RoleID = roleId });
        else
            HotFixMode.Network.Send(MessageID.MSG_SWITCH_BACK_REQ, new Msg_SwichBackReq { RoleID = roleId });
    }

    private void ReceiveNetworkStatus(MessageRecvData data)
    {
        switch (data.Status)
        {
            case EConnectStatus.ECS_SUCCESSED:
                SendViewEvent(UINotifyEventArg.UINotifyEvent.ConnectServerSuccess);
                break;
            case EConnectStatus.ECS_FAILURE or EConnectStatus.ESC_DISCONNECT or EConnectStatus.ECS_WEAKLY_CONNECTED when isLogin:
                ShowReconnect(data.Status);
                break;
            case EConnectStatus.ECS_FAILURE:
                HotFixMode.Network.Close();
                HotFixMode.UI.PopAll(isDestory: true, isExcludeMainView: false, isExcludeGuideView: false);
                EXTool.TextTips("Account_LoginFailed");
                LoadLoginView().Forget();
                break;
            case EConnectStatus.ESC_DISCONNECT:
                EXTool.TextTips("Account_LineBroke");
                RebackToLogin();
                break;
        }
    }

    private void ShowReconnect(EConnectStatus status)
    {
        if (!HotFixMode.OfflineMask.InOfflineMode)
            HotFixMode.UI.Push<ReconnectView>(UILayer.High, allowMulti: false, (int)status).Forget();
    }

    private void ReceiveRoleReconnect(MessageRecvData data)
    {
        HotFixMode.Network.EndResuming();
        var answer = data.Read<RoleLoginAck>();
        switch ((MessageRetCode)answer.RetCode)
        {
            case MessageRetCode.MRC_RECON_NO_ROLE:
                SendViewEvent(UINotifyEventArg.UINotifyEvent.StopReConnect);
                PauseGame(false);
                HotFixMode.UI.Push<ReloginDialogView>(UILayer.High, allowMulti: false).Forget();
                break;
            case 0 or MessageRetCode.MRC_RECON_LOGIN:
                MildReconnect(answer);
                break;
            default:
                EXTool.ErrorCodeTips(answer.RetCode);
                break;
        }
    }

    /// <summary>Goes on where the line broke: what a login would tell of the role is taken over, and then every feature hears of it.</summary>
    private void MildReconnect(RoleLoginAck ack)
    {
        PauseGame(false);
        TakeServerTimes(ack.current, new ServerTimes(ack.calltimes, ack.lastcallrecover, ack.funclists));
        if (ack.TellsRole)
            playerModel.TakeBack(ack);
        // It may have been changed on the broken line, and the answers to what is asked next are written in it.
        SendRoleSwitchLanguage();
        SendViewEvent(UINotifyEventArg.UINotifyEvent.CompoundEnergyBarCurCountChange);
        SendViewEvent(UINotifyEventArg.UINotifyEvent.ConnectRoleSuccess);
        HotFixMode.GameModel.Each(model => model.OnReconnected(ack));
        // Only now has every model forgotten what it had asked over the broken line.
        HotFixMode.Ads.CheckAdsCachePack();
    }

    private void ReceiveServerStatus(MessageRecvData data)
    {
        var status = data.Read<Msg_ServerStatusNtf>();
        TakeServerTimes(status.current, new ServerTimes(status.calltimes, status.lastcallrecover, status.funclists));
    }

    private void TakeServerTimes(long now, ServerTimes times)
    {
        playerModel.ServerNowTime = now;
        HotFixMode.GameModel.Each(model => model.OnServerTimes(times));
    }

    /// <summary>Somebody plays this role elsewhere now. The game stands still until the player has read it.</summary>
    private void ReceiveOtherLogin(MessageRecvData data)
    {
        isLogin = false;
        PauseGame(true);
        // The server hangs up next, which must not take the message away.
        HotFixMode.Network.Close();
        // Nor must the news of a weak line or the quiet screen lie over it.
        SendViewEvent(UINotifyEventArg.UINotifyEvent.StopReConnect);
        SendViewEvent(UINotifyEventArg.UINotifyEvent.OfflineMaskTimeStop);
        TellOfOtherLogin().Forget();
    }

    private async Task TellOfOtherLogin()
    {
        // What the player lets go of while it opens would put another message in its place.
        EXTool.OpenMask();
        await HotFixMode.UI.PushDialog(UIManager.DialogType.OK, _ => Leave(), HotFixMode.Localization.Get("Account_OtherLogin"));
        // Nor does the answer come any more that the game may be waiting for.
        EXTool.CloseMask();

        void Leave()
        {
            if (GlobalVariable.useSDK)
                Platform.Dispatch(Platform.SdkFuncID.Logout);
            LoginOutAccount().Forget();
        }
    }

    private void ReceiveSwitchFront(MessageRecvData data) => data.TryRead(out Msg_SwichFrontAck _);

    private void PauseGame(bool isPaused) => GameEngine.Current.Clock.SetTimeScale(this, isPaused ? 0 : 1);
}
