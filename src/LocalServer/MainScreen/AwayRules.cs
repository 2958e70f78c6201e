namespace LocalServer.MainScreen;

/// <summary>What the devils earn while nobody looks: some gold, and the way back up to where they were before.</summary>
public static class AwayRules
{
    /// <summary>Seconds below which an absence is none.</summary>
    public const int Shortest = 180;

    public static int Longest(IReadOnlyDictionary<int, int> parameters) => parameters[GameParameter.LongestAbsence];

    /// <param name="stage">The stage being fought when the player left.</param>
    /// <param name="best">The best stage ever begun. Nobody gets further alone.</param>
    /// <returns>The gold, and the stage being fought now.</returns>
    public static (double Gold, int Stage) Reckon(double seconds, int stage, int best, IReadOnlyDictionary<int, int> parameters)
    {
        double left = Math.Min(seconds, parameters[GameParameter.LongestAbsence]);
        double gold = 0;
        while (left > 0)
        {
            double here = stage < best ? Math.Min(left, parameters[GameParameter.AbsenceForStage]) : left;
            gold += Math.Floor(here / parameters[GameParameter.AbsenceForEnemy]) * StageFormulas.GoldOfMonster(stage, parameters, 0);
            left -= here;
            if (stage < best && here >= parameters[GameParameter.AbsenceForStage])
                stage++;
        }
        return (Math.Floor(gold), stage);
    }

    /// <summary>Whoever knows what souls are dreams of some: for each hour a small part of what a rebirth from the best stage pays.</summary>
    public static double ReckonSouls(double seconds, int best, IReadOnlyDictionary<int, int> parameters)
    {
        double hours = Math.Min(seconds, parameters[GameParameter.LongestAbsence]) / 3600;
        double rebirth = Enumerable.Range(1, Math.Max(0, best - 1)).Sum(stage => StageFormulas.SoulOfStage(stage, parameters));
        return Math.Floor(rebirth * hours * parameters[GameParameter.SoulsForHourAway] / 10_000);
    }
}
