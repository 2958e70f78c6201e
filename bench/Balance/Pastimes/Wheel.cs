/*
 * Shows the wheel, spins until a spin is refused or neither turn nor video is to be had, and then
 * claims the totals reached.
 */
using LocalServer.Progress;

namespace Bench.Balance.Pastimes;

/// <summary>Turns the lucky wheel as often as there are turns, and watches videos for more.</summary>
internal sealed class Wheel : Pastime
{
    public override int Function => GameFunction.LuckyWheel;

    public override void Do(Player me)
    {
        var feature = me.Server.Part<WheelFeature>();
        me.Ask("wheel", role => feature.Show(role, new Msg_Request()));
        // A video is asked for only when no turn is held, and its refusal ends the loop.
        while ((HasTurns() || WatchVideo()) && me.Ask("wheel", role => feature.Spin(role, new Msg_Request())))
        {
        }
        // Comes after the spinning, so that this turn's spins count towards the totals.
        foreach (var total in me.Server.Tables.Rows<TurntableSumConfig>())
            if (me.See(role => role.Get<WheelDay>().Spins >= total.time && !role.Get<WheelDay>().Claimed.Contains(total.time)))
                me.Ask("wheel", role => feature.ClaimTotal(role, new Msg_DialSumReq { times = (uint)total.time }));

        bool HasTurns() => me.See(static role => role.Get<WheelDay>().Turns.Held) > 0;
        bool WatchVideo() => me.Habits.WatchesVideos && me.Ask("wheel", role => feature.ThankForVideo(role, new Msg_Request()));
    }
}
