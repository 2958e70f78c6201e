namespace HotFix.Kestrav;

using static GameParameter;

/// <summary>What growing devils costs and brings, reckoned alike by the game and its server from the default parameters.</summary>
public static class GrowthFormulas
{
    public const int Gold = 1;
    public const int Soul = 2;

    /// <summary>Up to this soul level the souls come back for free.</summary>
    private const int FreeRecycling = 2;

    /// <summary>The price of so many more levels. It is paid in the currency that has the kind's number; other kinds cost nothing.</summary>
    public static double Cost(int level, int more, int kind, IReadOnlyDictionary<int, int> parameters)
    {
        if (kind is not (Gold or Soul))
            return 0;

        var (first, slope, rise, power, divisor) = kind == Gold
            ? (GoldLevelStart, GoldLevelSlope, GoldLevelGrowth, GoldLevelExponent, GoldLevelDivisor)
            : (SoulLevelStart, SoulLevelSlope, SoulLevelGrowth, SoulLevelExponent, SoulLevelDivisor);
        float growth = 1 + (parameters[rise] / 10000f);
        double sum = 0;
        // A price that is beyond every number doesn't grow any more.
        for (int i = level; i < level + more && double.IsFinite(sum); i++)
        {
            float exponent = parameters[power] * i / 10000f;
            float start = (parameters[slope] * i / 100f) + parameters[first];
            sum += Math.Ceiling(Math.Pow(growth, exponent) * start / parameters[divisor] * 10000);
        }
        return sum;
    }

    /// <summary>The diamonds for which a devil gives back the souls of its levels.</summary>
    public static int RecyclePrice(int soulLevel) => soulLevel <= FreeRecycling ? 0 : (soulLevel / 20 * 10) + 50;

    /// <summary>What levels add to an attribute.</summary>
    /// <param name="factors">The factors of the devil's kind, rarity and form, in this order.</param>
    /// <param name="standard"><see cref="GrowthStandard"/>.</param>
    public static double Attribute(HeroLevelAttributeConfig growth, int level, (float Kind, float Quality, float Form) factors, float standard)
    {
        double curve = (Math.Pow(level, growth.square) - level) * growth.cut * growth.add_up * growth.add;
        return Math.Floor((curve + (growth.add * level)) * factors.Kind * factors.Quality * factors.Form / (standard / 100));
    }
}
