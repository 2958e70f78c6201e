namespace LocalServer.Modes;

/// <summary>What a mode knows of a role for one day or week, and for no longer.</summary>
public interface IPeriod
{
    /// <summary>The number of its first day; 0 before the first visit.</summary>
    int FirstDay { get; set; }
}

public static class Period
{
    /// <summary>
    /// Begins the period of that day unless it is running. One that only seemed to be over while the machine's clock was wrong goes on.
    /// </summary>
    /// <param name="before">The period that ended when the present one began.</param>
    /// <param name="follow">Ends a period and returns the next one.</param>
    /// <returns>True when another one is running now.</returns>
    public static bool Change<T>(ref T present, ref T? before, int firstDay, Func<T, T> follow) where T : class, IPeriod
    {
        if (present.FirstDay == firstDay)
            return false;
        var ended = present;
        present = before?.FirstDay == firstDay ? before : follow(ended);
        present.FirstDay = firstDay;
        before = ended;
        return true;
    }
}
