using HotFix.Kestrav.PBMessage;
using LocalServer.Requests;
using LocalServer.Roles;

namespace LocalServer.Devils;

/// <summary>Tells how much summon energy a role has.</summary>
public sealed class SummonEnergyFeature(GameTables tables, TimeProvider clock) : IFeature, IRoleLoginPart
{
    private const int Full = 2;
    private const int HundredthsForPoint = 3;

    public void Fill(Role role, RoleLoginAck answer) => (answer.calltimes, answer.lastcallrecover) = Now(role);

    /// <summary>The points, and the milliseconds that have gone towards the next one.</summary>
    public (uint Points, ulong Growth) Now(Role role)
    {
        var energy = role.Get<SummonEnergy>();
        long now = clock.GetUtcNow().ToUnixTimeMilliseconds();
        energy.Recover(now, tables.Parameters[HundredthsForPoint] * 10L);
        return ((uint)energy.Available(tables.Parameters[Full]), (ulong)energy.Growth(now));
    }
}
