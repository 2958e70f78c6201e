/*
 * Signs in when the server's last day differs from today, then claims each total of round 0 that
 * is reached and not yet claimed. Both go to the same feature, told apart by type.
 */
using LocalServer;
using LocalServer.Progress;

namespace Bench.Balance.Pastimes;

/// <summary>Signs in once a day and takes what so many days bring.</summary>
internal sealed class SigningIn : Pastime
{
    public override int Function => GameFunction.SignIn;

    public override void Do(Player me)
    {
        var feature = me.Server.Part<SignInFeature>();
        if (me.See(static role => role.Get<SignIns>().LastDay) != me.Server.Clock.Today)
            me.Ask("sign-in", role => feature.SignIn(role, new Msg_SignSignedReq { type = 1 }));
        // Comes after the sign-in, so a total reached today is claimed at once.
        foreach (var total in me.Server.Tables.Rows<SigninConfig>().Where(static row => row.round == 0))
            if (me.See(role => role.Get<SignIns>().Total >= total.day && !role.Get<SignIns>().Claimed.Contains(total.day)))
                me.Ask("sign-in", role => feature.SignIn(role, new Msg_SignSignedReq { type = 2, day = (uint)total.day }));
    }
}
