namespace LocalServer.Battle;

/// <summary>The stage battle that a role has begun.</summary>
public sealed class StageFight : IRoleState
{
    public static string Name => "stage-fight";

    public int Stage;

    /// <summary>Seals the report of this battle; 0 when none is expected.</summary>
    public uint Code;

    /// <summary>When it began, in milliseconds of the server clock.</summary>
    public long StartedAt;

    /// <summary>How many monsters may still have left something by <see cref="MonstersAt"/>, in milliseconds of the server clock.</summary>
    public double Monsters;

    public long MonstersAt;

    /// <summary>The currency in the chest that waits on the way, 0 for no chest.</summary>
    public int ChestKind;

    public double ChestAmount;

    /// <summary>
    /// The number of the last drop that was counted; 0 would tell clients that nobody counts. Drops have no answers, and whoever lost
    /// his line sends again what is missing.
    /// </summary>
    public uint Drops = 1;
}
