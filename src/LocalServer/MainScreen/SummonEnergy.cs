namespace LocalServer.MainScreen;

/// <summary>The energy that summons take. It fills up by itself, one point after the other.</summary>
public sealed class SummonEnergy : IRoleState
{
    public static string Name => "summon-energy";

    /// <summary>Points below the full amount. A new role has everything.</summary>
    public int Missing;

    /// <summary>When the next point began to grow, in milliseconds of the server clock.</summary>
    public long GrowingSince;

    public int Available(int full) => Math.Max(0, full - Missing);

    /// <summary>Milliseconds that have gone towards the next point.</summary>
    public long Growth(long now) => Missing == 0 ? 0 : now - GrowingSince;

    public void Recover(long now, long millisecondsForPoint)
    {
        if (Missing == 0)
            return;
        // The machine's clock may have been set back since.
        GrowingSince = Math.Min(GrowingSince, now);
        long grown = Math.Min(Missing, (now - GrowingSince) / millisecondsForPoint);
        Missing -= (int)grown;
        GrowingSince += grown * millisecondsForPoint;
    }

    /// <summary>False when there is none left. <see cref="Recover"/> comes first.</summary>
    public bool TrySpend(long now, int full)
    {
        if (Missing >= full)
            return false;
        if (Missing++ == 0)
            GrowingSince = now;
        return true;
    }
}
