namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The summon energy's clock and the helpers that run for a time, as the server tells them.</summary>
public sealed partial class CompoundModel
{
    /// <summary>How the server tells a time: in seconds that are left, or as a moment of its clock.</summary>
    private const int Duration = 1;
    private const int Moment = 2;

    /// <summary>Seconds for which chests on the way are still picked up.</summary>
    public float boxTime;

    private float cur;

    /// <summary>Sets the seconds that a point of summon energy takes, which the device remembers.</summary>
    public void SetTime(float seconds)
    {
        compoundController.compoundTime = seconds;
        GameEngine.Current.Settings.SetFloat(heroCompoundTime, seconds);
    }

    /// <summary>Takes over what ran on at the server.</summary>
    public void InitTimes(ServerTimes times)
    {
        compoundController.curCount = (int)times.calltimes;
        compoundController.currentTime = ToBar(times.lastcallrecover);
        InitFuncTime(times.funclists);
    }

    public override void OnServerTimes(ServerTimes times) => InitTimes(times);

    public void InitFuncTime(List<FuncItem> list)
    {
        (compoundController.remainingTime, compoundController.accelerateTime, battleAccelerate.battleAcceleTime, boxTime) = (0, 0, 0, 0);
        long now = player.ServerNowTime;
        foreach (var function in list)
        {
            SetTimeLeft(function.functype, function.timetype, function.ntimeout, now);
            if (function.functype is TimedFunction.Automatic or TimedFunction.FasterSummons or TimedFunction.FasterBattles)
                Switch(function.functype, function.flag == 1);
        }
    }

    /// <summary>Turns a function over.</summary>
    /// <param name="isOpen">Whether it is on now.</param>
    public void ChangeSwitch(uint functype, bool isOpen) => SendChangeTime(functype, isOpen ? 0u : 1u);

    /// <summary>Switches a function here, if it has time left, and at the server.</summary>
    public void SendChangeTime(uint functype, uint flag)
    {
        switch (functype)
        {
            case TimedFunction.Automatic:
                compoundController.isAuto = flag != 0 && compoundController.remainingTime >= 1;
                break;
            case TimedFunction.FasterSummons:
                compoundController.SetAccelerate(flag != 0 && compoundController.accelerateTime >= 1);
                break;
            case TimedFunction.FasterBattles:
                GlobalVariable.isOpenTimeScale = flag != 0 && battleAccelerate.battleAcceleTime >= 1;
                break;
        }
        HotFixMode.Network.Send(MessageID.MSG_FUNC_CHANGE_REQ, new Msg_FuncChangeReq { functype = functype, flag = flag });
    }

    /// <summary>Claims the time for a watched video. The claim is repeated until the server has answered it.</summary>
    public void SendFuncTime(uint type)
    {
        HotFixMode.Ads.KeepClaim(GlobalVariable.GetFuncTimeAdsView_AdsCacheKey, (int)type);
        HotFixMode.Network.Send(MessageID.MSG_FUNC_ADS_REQ, new Msg_FuncTimeAdsReq { type = type });
    }

    /// <summary>Opens the bar of summon energy.</summary>
    public void SendCompoundUnlock() => HotFixMode.Network.Send(MessageID.MSG_HERO_CALLTIME_REQ, new Msg_Request());

    private void ListenToFunctions()
    {
        NetworkManager.Notice<Msg_HeroCallTimeAck>(MessageID.MSG_HERO_CALLTIME_ACK, RecieveCompoundUnlock);
        NetworkManager.Notice<FuncChangeNty>(MessageID.MSG_FUNC_CHANGE_NTF, RecieveTimeChange);
        NetworkManager.AddListener(MessageID.MSG_FUNC_CHANGE_ACK, ReceiveChangeTime);
        NetworkManager.Answer<Msg_FuncTimeAdsAck>(MessageID.MSG_FUNC_ADS_ACK, RecieveFuncTime, static answer =>
        {
            // Who has more time than a video brings would be refused for ever.
            if (answer.result == (uint)MessageRetCode.MRC_FUCN_ADS)
                HotFixMode.Ads.DropClaim(GlobalVariable.GetFuncTimeAdsView_AdsCacheKey);
        });
    }

    private void RecieveCompoundUnlock(Msg_HeroCallTimeAck answer)
    {
        isUnlock = true;
        TakeEnergy(answer.time, answer.lastrecovertime);
    }

    private void TakeEnergy(uint count, ulong milliseconds)
    {
        compoundController.curCount = (int)count;
        compoundController.currentTime = ToBar(milliseconds);
        SendViewEvent(UINotifyEvent.CompoundEnergyBarCurCountChange);
    }

    /// <summary>Whole seconds towards the next point. None at all means that the bar stands full, or that a point was gained just now.</summary>
    private float ToBar(ulong milliseconds) => milliseconds == 0 && compoundController.isMax ? compoundController.compoundTime : milliseconds / 1000;

    private void RecieveTimeChange(FuncChangeNty notice)
    {
        if (notice.timetype == Moment)
            player.ServerNowTime = notice.current;
        SetTimeLeft(notice.functype, notice.timetype, notice.ntimeout, notice.current);
    }

    private void SetTimeLeft(int functype, int timetype, long time, long now)
    {
        // A moment says since when a function has been filled; for chests it says until when they are picked up.
        long left = timetype switch { Duration => time, Moment => now - time, _ => 0 };
        switch (functype)
        {
            case TimedFunction.Automatic:
                compoundController.remainingTime = left;
                break;
            case TimedFunction.FasterSummons:
                compoundController.accelerateTime = left;
                break;
            case TimedFunction.FasterBattles:
                battleAccelerate.battleAcceleTime = left;
                break;
            case TimedFunction.PickUpChests:
                boxTime = timetype == Moment ? -left : left;
                SendViewEvent(UINotifyEvent.MainViewBoxTimeChange);
                break;
        }
    }

    private void Switch(int functype, bool isOn)
    {
        bool wasOn = functype switch
        {
            TimedFunction.Automatic => compoundController.isAuto,
            TimedFunction.FasterSummons => compoundController.isAccelerate,
            _ => GlobalVariable.isOpenTimeScale,
        };
        if (functype == TimedFunction.Automatic)
            compoundController.isAuto = isOn;
        else if (functype == TimedFunction.FasterSummons)
            compoundController.SetAccelerate(isOn);
        else
            GlobalVariable.isOpenTimeScale = isOn;
        if (wasOn && !isOn)
            ViewNews.MainViewTimeFuncEndNotify.Raise(this, functype);
        else if (isOn && !wasOn)
            ViewNews.SwitchChange.Raise(this, (uint)functype);
    }

    private void ReceiveChangeTime(MessageRecvData data)
    {
        var answer = data.Read<Msg_FuncChangeAck>();
        if ((MessageRetCode)answer.result is 0 or MessageRetCode.MRC_FUCN_SWITCH)
            ViewNews.SwitchChange.Raise(this, answer.functype);
        else if ((MessageRetCode)answer.result == MessageRetCode.MRC_FUCN_TIMEOUT)
            HotFixMode.UI.Push<GetFuncTimeAdsView>(UILayer.Middle, allowMulti: false, answer.functype).Forget();
        else
            EXTool.ErrorCodeTips(answer.result);
    }

    private void RecieveFuncTime(Msg_FuncTimeAdsAck answer)
    {
        HotFixMode.Ads.DropClaim(GlobalVariable.GetFuncTimeAdsView_AdsCacheKey);
        SendViewEvent(UINotifyEvent.FunctimeRecieve);
        SendChangeTime(answer.type, 1);
    }

    private void CountBoxTime()
    {
        if (boxTime <= 0)
            return;
        cur += GameEngine.Current.Clock.DeltaTime;
        if (cur < 1)
            return;
        cur = 0;
        boxTime--;
        if (boxTime <= 0)
            SendViewEvent(UINotifyEvent.MainViewBoxTimeChange);
    }
}
