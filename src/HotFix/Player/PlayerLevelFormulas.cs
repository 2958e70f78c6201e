namespace HotFix.Kestrav;

using static GameParameter;

/// <summary>How much experience player levels take.</summary>
public static class PlayerLevelFormulas
{
    /// <summary>What it takes to come from the level to the next one.</summary>
    /// <param name="levels">The level table, from level 1 on.</param>
    public static double ExperienceToNext(int level, IReadOnlyList<PlayerLevelConfig> levels, IReadOnlyDictionary<int, int> parameters) =>
        level >= 1 && level < levels.Count ? levels[level].exp - levels[level - 1].exp : ExperienceBeyondTable(level + 1, parameters);

    /// <summary>What it takes to reach a level that the table has no row for; always a whole multiple of 100.</summary>
    public static double ExperienceBeyondTable(int level, IReadOnlyDictionary<int, int> parameters)
    {
        int n = level - 2;
        double growth = Math.Pow(1 + (parameters[ExperienceGrowth] / 100000.0), parameters[ExperienceExponent] / 100000.0 * n);
        float slope = parameters[ExperienceSlope] / 100f * n;
        float divisor = parameters[ExperienceDivisor] / 100f;
        float linear = (parameters[ExperienceForLevel] / 10000f * n) + parameters[ExperienceStart];
        float scale = parameters[ExperienceScale] / 100000f;
        return Math.Ceiling(((growth * slope / divisor) + linear) * scale / 100) * 100;
    }
}
