namespace HotFix.Kestrav;

using static GameParameter;

/// <summary>What stages pay, reckoned alike by the game and its server from the default parameters.</summary>
public static class StageFormulas
{
    /// <param name="goldDropReward">The role's gold bonus in ten-thousandths.</param>
    public static double GoldOfMonster(int stage, IReadOnlyDictionary<int, int> parameters, double goldDropReward)
    {
        double growth = Math.Pow(1 + (parameters[MonsterGoldGrowth] / 100000.0), (long)parameters[MonsterGoldExponent] * (stage - 1) / 100000.0);
        double start = (long)parameters[MonsterGoldSlope] * (stage - 1) / 100.0;
        double gold = (start * growth / (parameters[MonsterGoldDivisor] / 100.0) * (1 + (goldDropReward / 10000))) + (stage - 1 + parameters[MonsterGoldStart]);
        return Math.Max(1, gold);
    }

    /// <summary>What a rebirth pays for one cleared stage, before any bonus.</summary>
    public static double SoulOfStage(int stage, IReadOnlyDictionary<int, int> parameters)
    {
        long n = stage - 1;
        float start = 1 + (parameters[StageSoulsGrowth] / 100000f);
        float exponent = parameters[StageSoulsExponent] * n / 100000f;
        float slope = parameters[StageSoulsSlope] * n / 100f;
        float divisor = parameters[StageSoulsDivisor] / 100f;
        return (Math.Pow(start, exponent) * slope / divisor) + (n + parameters[StageSoulsStart]);
    }
}
