/*
 * Joins the stored SummonEnergy to the clock, the role's contract values and the speed-up. Login,
 * the energy request and spending go through Recover first, because the stored state only grows
 * when it is asked to.
 */
namespace LocalServer.MainScreen;

/// <summary>Keeps count of a role's summon energy.</summary>
public sealed class SummonEnergyFeature(GameTables tables, Contracts contracts, TimedFunctions functions, TimeProvider clock) : IFeature, IRoleLoginPart
{
    public void Fill(Role role, RoleLoginAck answer) => (answer.calltimes, answer.lastcallrecover) = Now(role);

    /// <summary>The points, and the milliseconds that have gone towards the next one.</summary>
    public (uint Points, ulong Growth) Now(Role role)
    {
        var energy = role.Get<SummonEnergy>();
        var (now, speed) = Recover(role, energy);
        // Growth is scaled to the usual pace: 3,000 real milliseconds at double speed are told as
        // 6,000.
        return ((uint)energy.Available(contracts.Value(role, GameParameter.SummonEnergy)), (ulong)(energy.Growth(now) * speed));
    }

    /// <exception cref="Refusal">There is none left.</exception>
    public void Spend(Role role)
    {
        var energy = role.Get<SummonEnergy>();
        var (now, _) = Recover(role, energy);
        Refusal.Unless(energy.TrySpend(now, contracts.Value(role, GameParameter.SummonEnergy)), MessageRetCode.MRC_NOT_ENOUGH_HERO_TIMES);
    }

    [Request(MessageID.MSG_HERO_CALLTIME_REQ)]
    public Msg_HeroCallTimeAck Tell(Role role, Msg_Request request)
    {
        var (points, growth) = Now(role);
        return new Msg_HeroCallTimeAck { time = points, lastrecovertime = growth };
    }

    /// <summary>
    /// A parameter of 6,000 gives 60,000 milliseconds, or 30,000 at speed 2.
    /// </summary>
    private long TimeForPoint(Role role, double speed) => (long)(contracts.Value(role, GameParameter.SummonInterval) * 10 / speed);

    private (long Now, double Speed) Recover(Role role, SummonEnergy energy)
    {
        long now = clock.GetUtcNow().ToUnixTimeMilliseconds();
        // The parameter is a percentage, so 200 means speed 2.
        double fast = tables.Parameters[GameParameter.FasterSummons] / 100.0, speed = functions.IsOn(role, TimedFunction.FasterSummons) ? fast : 1;
        // Time that has run out since was of use until then.
        if (TimedFunctions.EndOf(role, TimedFunction.FasterSummons) is { } end && end < now && end > energy.GrowingSince)
            energy.Recover(end, TimeForPoint(role, fast));
        // With 60 seconds a point, a double speed that ended after 90 seconds gave 3 points above;
        // 60 more seconds give 1 here. An end before GrowingSince is skipped above, since Recover
        // would move GrowingSince back to it.
        energy.Recover(now, TimeForPoint(role, speed));
        return (now, speed);
    }
}
