namespace LocalServer.Modes;

/// <summary>How far damage reaches in the valley, and what it pays.</summary>
public static class ValleyRules
{
    /// <summary>What is too much for one boss goes on to the next.</summary>
    public static (int Level, double Health) Strike(int level, double health, double damage, IReadOnlyList<MagicDataConfig> bosses)
    {
        health -= damage;
        while (health <= 0 && level < bosses.Count)
            health += bosses[level++].bossHp;
        return (level, Math.Max(0, health));
    }

    /// <summary>Magina for every boss beaten, and for the highest mark that the damage of the fight has reached.</summary>
    public static double Pay(int from, int to, double damage, IReadOnlyList<MagicDataConfig> bosses, IReadOnlyList<MagicDamageConfig> marks) =>
        bosses.Where(boss => boss.level >= from && boss.level < to).Sum(boss => boss.rewardSoul)
        + (marks.LastOrDefault(mark => mark.damgeAmount <= damage)?.soulReward ?? 0);
}
