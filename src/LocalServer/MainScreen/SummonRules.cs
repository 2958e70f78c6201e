namespace LocalServer.MainScreen;

/// <summary>Who comes when a role summons, merges or hatches.</summary>
public static class SummonRules
{
    public const int HighestGrade = 10;

    private const double Everything = 10_000;

    /// <summary>The usual grade of a summon grows with the merges made; now and then it is one better.</summary>
    /// <param name="better">The chance of that in ten-thousandths.</param>
    public static int GradeOfSummon(int merges, int better, IEnumerable<SummonRule> rules, Random random)
    {
        int usual = rules.Count(rule => rule.from_merges <= merges);
        return Math.Min(HighestGrade, random.Next((int)Everything) < better ? usual + 1 : usual);
    }

    /// <param name="skip">The chance in ten-thousandths that a grade is left out.</param>
    public static int GradeOfMerge(int grade, int skip, Random random) =>
        Math.Min(HighestGrade, random.Next((int)Everything) < skip ? grade + 2 : grade + 1);

    /// <summary>Draws by the odds that the game shows openly.</summary>
    /// <param name="way">1 hatching, 2 the summon book, 3 the divine one.</param>
    public static int Hatch(int way, IEnumerable<ProbabilityConfig> odds, Random random)
    {
        var candidates = odds.Where(row => row.way == way).Select(row => (row.hero, Weight: EXTool.ToDouble(row.probability))).ToArray();
        double left = random.NextDouble() * candidates.Sum(row => row.Weight);
        foreach (var (hero, weight) in candidates)
            if ((left -= weight) < 0)
                return hero;
        return candidates[^1].hero;
    }
}
