using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>A spin, from the server's answer to the reward.</summary>
public sealed partial class TurntableView
{
    private const int BreathTime = 250;
    private const int WinTime = 1000;
    private const int DoubledTime = 2500;

    /// <summary>In seconds.</summary>
    private const float CountTime = 0.4f;

    private readonly SceneObject UI_zhuanpan;
    private readonly SceneObject won;
    private readonly TurnLaunch turnLaunchData;

    /// <summary>The spin that is shown, and the day that it belongs to; null while the wheel stands.</summary>
    private Msg_DialTurnAck? turnClickData;
    private Msg_DialDataAck? spunDay;

    /// <summary>Whether a spin can be shown; if not, the model books it by itself.</summary>
    public bool IsReady => !isClose && turnServerData is not null && turnClickData is null;

    public bool IsTurning => turnClickData is not null;

    private async Task Spin(Msg_DialTurnAck spin)
    {
        if (!IsReady)
            return;
        (turnClickData, spunDay) = (spin, turnServerData);
        EXTool.OpenMask();
        launchLabelScaleAni.Hide();
        mLaunchState = LaunchState.Launching;
        turnLaunchData.Breathe();
        mTurntableModel.UpdateViewClickData();
        ShowTurnTimeRoot();
        ShowRecoverTimeRoot();
        if (!await Wait(BreathTime) || !await turnLaunchData.Turn((int)spin.location) || turnClickData != spin)
            return;
        mLaunchState = LaunchState.LaunchEnd;
        if (!await Wait(ShowWin(spin)))
            return;
        EndSpin();
        Refresh();
    }

    /// <summary>Lets the prize grow out of its sector and counts it; one that was doubled is celebrated.</summary>
    /// <returns>How long to look at it.</returns>
    private int ShowWin(Msg_DialTurnAck spin)
    {
        int doublings = spin.doubletimes.Length;
        bool isDoubled = TurntableModel.RemoveDoublings(spunDay!, spin);
        if (turnMainRewards.ElementAtOrDefault((int)spin.location - 1) is not { } sector || spin.rewards is not [var reward, ..])
            return isDoubled ? DoubledTime : WinTime;
        won.Transform.Position = In(UI_zhuanpan, "rays").Transform.Position = sector.Widget.Transform.Position;
        sector.Widget.SetActive(false);
        EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(won, "object"), reward.ItemID);
        In(won, "doubled").SetActive(isDoubled);
        GetText(won, "times").Value = WheelSector.GetFactor(doublings);
        won.SetActive(true);
        int single = isDoubled ? (int)(reward.ItemNum / Math.Pow(2, doublings)) : reward.ItemNum;
        Count(0, single);
        if (!isDoubled)
        {
            HotFixMode.Audio.PlayUISound("xingxing.wav");
            return WinTime;
        }
        UI_zhuanpan.SetActive(false);
        UI_zhuanpan.SetActive(true);
        HotFixMode.Audio.PlayUISound("zhongjiang.wav");
        Count(single, reward.ItemNum).After(CountTime * 2);
        return DoubledTime;
    }

    private Tween Count(int from, int to)
    {
        var num = GetText(won, "num");
        return won.Animate(from, to, CountTime, value => num.Value = EXTool.GetBigLongNumber(Math.Round(value)));
    }

    /// <summary>Hands over what was won, also when the window is left while the wheel turns.</summary>
    private void EndSpin()
    {
        if (turnClickData is not { } spin)
            return;
        turnClickData = null;
        EXTool.CloseMask();
        UI_zhuanpan.SetActive(false);
        won.SetActive(false);
        foreach (var sector in turnMainRewards)
            sector.Widget.SetActive(true);
        // Without a state the role has left.
        if (mTurntableModel.turnServerData is null)
            return;
        TurntableModel.RemoveDoublings(spunDay!, spin);
        EXTool.PopRewardView(spin.rewards, DevilSource.Wheel);
    }

    /// <summary>The launch button, whose text beats like a heart while it can be pressed.</summary>
    private sealed class LaunchLabelScaleAni(SceneObject go, SceneObject launBtn)
    {
        private Tween? pulse;

        public void Run()
        {
            launBtn.SetActive(true);
            pulse ??= go.Transform.ScaleTo(1.2f, 0.5f).Swing();
        }

        public void Hide()
        {
            launBtn.SetActive(false);
            End();
        }

        public void Stop()
        {
            launBtn.SetActive(true);
            End();
        }

        private void End()
        {
            pulse?.Stop();
            pulse = null;
            go.Transform.LocalScale = Vector3.One;
        }
    }
}
