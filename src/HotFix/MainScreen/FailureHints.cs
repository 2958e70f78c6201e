namespace HotFix.Kestrav;

/// <summary>When a player who keeps losing gets a hint: at the second defeat, and once more after five others.</summary>
public sealed class FailureHints
{
    private static readonly int[] Defeats = [2, 5];

    private int defeats;
    private int hints;

    /// <summary>Counts a defeat; true when it is time for a hint.</summary>
    public bool IsDue()
    {
        defeats++;
        if (hints >= Defeats.Length || defeats < Defeats[hints])
            return false;
        defeats = 0;
        hints++;
        return true;
    }

    /// <summary>A stage was won, or the role was reborn.</summary>
    public void Reset() => defeats = hints = 0;
}
