namespace LocalServer.Modes;

/// <summary>How far damage reaches in the valley, and what it pays.</summary>
public static class ValleyRules
{
    private const int FirstStage = 50;

    /// <summary>Some twenty times what a team does in a fight when it has just got that far.</summary>
    public static double MostDamage(int bestStage) => 12 * Math.Pow(Math.Max(FirstStage, bestStage), 3.2);

    /// <summary>
    /// Where the fight has led. The game says which boss stands there now and how he is, for it alone has seen burns and blows that
    /// came too late. It is believed as far as the most damage reaches.
    /// </summary>
    public static (int Level, double Health) Follow(
        (int Level, double Health) before, (int Level, double Health) reported, double most, IReadOnlyList<MagicDataConfig> bosses)
    {
        var farthest = Strike(before.Level, before.Health, most, bosses);
        // A boss without health has fallen, and the next one comes fresh.
        bool hasFallen = !(reported.Health > 0);
        int level = Math.Clamp(reported.Level + (hasFallen ? 1 : 0), before.Level, farthest.Level);
        double full = bosses[level - 1].bossHp;
        double health = hasFallen ? full : Math.Min(reported.Health, level == before.Level ? before.Health : full);
        return (level, level == farthest.Level ? Math.Max(health, farthest.Health) : health);
    }

    /// <summary>What is too much for one boss goes on to the next. Beyond the last one he comes again.</summary>
    private static (int Level, double Health) Strike(int level, double health, double damage, IReadOnlyList<MagicDataConfig> bosses)
    {
        health -= damage;
        while (health <= 0 && level < bosses.Count)
            health += bosses[level++].bossHp;
        return (level, Math.Max(1, health));
    }

    /// <summary>Magina for every boss beaten, and for the highest mark that the damage of the fight has reached.</summary>
    public static double Pay(int from, int to, double damage, IReadOnlyList<MagicDataConfig> bosses, IReadOnlyList<MagicDamageConfig> marks) =>
        bosses.Where(boss => boss.level >= from && boss.level < to).Sum(boss => boss.rewardSoul)
        + (marks.LastOrDefault(mark => mark.damgeAmount <= damage)?.soulReward ?? 0);
}
