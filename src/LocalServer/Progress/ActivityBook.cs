namespace LocalServer.Progress;

/// <summary>How far a role is in the activities that it has seen, by their numbers.</summary>
public sealed class ActivityBook : IRoleState
{
    public static string Name => "activities";

    public Dictionary<int, Participation> Activities = [];
}

public sealed class Participation
{
    /// <summary>The day on which the activity began. When it begins anew, so does everything here.</summary>
    public int Begin;

    public int DaysPlayed;
    public int LastDay;

    /// <summary>The most that the role had spent in it at a time: what is given back later doesn't undo that.</summary>
    public double Spent;

    /// <summary>How much the role had spent before it began, and how far and how strong it was.</summary>
    public double SpentBefore;
    public double StageBefore;
    public double StrengthBefore;

    /// <summary>The steps whose reward was taken.</summary>
    public HashSet<int> Claimed = [];

    /// <summary>The time before, should the machine's clock have been wrong for a moment.</summary>
    public Participation? Before;
}
