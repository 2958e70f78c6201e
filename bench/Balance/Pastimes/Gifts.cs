/*
 * Collects rewards that wait on the server, each under its own name for the diary. Level gifts are
 * taken until none is left, the ranking's reward is asked for once a day, and letters and eggs
 * only when there is something to take.
 */
using LocalServer;
using LocalServer.MainScreen;
using LocalServer.Player;
using LocalServer.Social;

namespace Bench.Balance.Pastimes;

using static Models;

/// <summary>Takes what waits without any work: gifts of levels, the ranking's reward, letters, eggs.</summary>
internal sealed class Gifts : Pastime
{
    private int rankingDay;

    public override void Do(Player me)
    {
        var profile = me.Server.Part<ProfileFeature>();
        // One gift is taken per request. A refusal ends the loop, which would otherwise never stop
        // while RewardedLevel stays behind.
        while (me.See(static role => role.Get<Profile>() is var my && my.RewardedLevel < my.Level)
            && me.Ask("levels", role => profile.TakeLevelReward(role, new Msg_Request())))
        {
        }
        if (rankingDay != me.Server.Clock.Today)
            me.Ask("ranking", role => me.Server.Part<StageRankingFeature>().TakeReward(role, new Msg_Request()));
        // Set whether or not the reward was granted, so a refusal is not tried again before the
        // next day.
        rankingDay = me.Server.Clock.Today;
        if (IsOpen(GameFunction.Mail) && me.See(role => role.Get<Mailbox>().Letters.Exists(letter => !letter.IsEmptied && letter.ThrownAwayAt > me.Server.Clock.Seconds)))
            me.Ask("mail", role => me.Server.Part<MailFeature>().Take(role, new Msg_MailReceiveReq()));
        if (me.Habits.WatchesVideos && me.See(static role => role.Get<Egg>().Content) != 0)
            me.Ask("eggs", role => me.Server.Part<EggFeature>().Open(role, new Msg_Request()));
    }
}
