namespace Bench.Balance;

using static Models;

/// <summary>Whom the player likes best: what a devil is worth in the long run, whatever gold he has had so far.</summary>
internal static class Taste
{
    private const double AdvancedForm = 1.35;

    /// <summary>Bonuses count for less than rarity, since anybody can earn them.</summary>
    private const double ShareOfBonus = 0.6;

    private static readonly double[] Rarities = [0, 1, 1.15, 1.32, 1.52, 1.75];

    public static double Worth(HeroItem hero)
    {
        var row = hero.Row();
        if (!Characters.CheckIsDevil(hero.heroid))
            return row.grade / 100.0;
        double bonus = (hero.Growth()?.hp_value ?? 0) / 10_000.0;
        return (Rarities[row.quality] * (row.advance > 0 ? AdvancedForm : 1) * (1 + (bonus * ShareOfBonus))) + (hero.awakelv * 0.001) + (hero.soullv * 0.00001);
    }
}
