namespace HotFix.Kestrav;

/// <summary>What stages pay, reckoned alike by the game and its server from the default parameters.</summary>
public static class StageFormulas
{
    /// <param name="goldDropReward">The role's gold bonus in ten-thousandths.</param>
    public static double GoldOfMonster(int stage, IReadOnlyDictionary<int, int> parameters, double goldDropReward)
    {
        double growth = Math.Pow(1 + (parameters[922] / 100000.0), parameters[923] * (stage - 1) / 100000.0);
        double start = parameters[921] * (stage - 1) / 100.0;
        double gold = (start * growth / (parameters[924] / 100.0) * (1 + (goldDropReward / 10000))) + (stage - 1 + parameters[920]);
        return Math.Max(1, gold);
    }
}
