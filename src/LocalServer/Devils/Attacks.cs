namespace LocalServer.Devils;

using static CharacterAttributeEnum;

/// <summary>Knows how hard devils strike by themselves, without artifacts and what others add.</summary>
public sealed class Attacks(GameTables tables, AwakeTable awakenings, RosterFeature units) : IServerPart
{
    private const int ByKind = 0;
    private const int ByQuality = 1;
    private const int ByForm = 2;
    private const double One = 10_000;

    /// <summary>The hardest blow that a devil of the role ever had in him. Gold levels end with a life, so it is noted before.</summary>
    public double NoteBest(Role role)
    {
        var profile = role.Get<Profile>();
        double present = role.Get<Roster>().Units.Where(units.IsDevil).Select(Of).DefaultIfEmpty().Max();
        if (present > profile.BestAttack)
            profile.BestAttack = present;
        return profile.BestAttack;
    }

    private double Of(HeroItem devil)
    {
        var row = units.RowOf(devil);
        var factors = (FactorOf(ByKind, row.type), FactorOf(ByQuality, row.quality), FactorOf(ByForm, row.advance));
        double grown = row.attributes[(int)Attack] + Grow(GrowthFormulas.Gold, devil.goldlv) + Grow(GrowthFormulas.Soul, devil.soullv);
        return Math.Floor(grown * (1 + (awakenings.Of(devil).atk_value / One)));

        double Grow(int kind, int level) => GrowthFormulas.Attribute(
            tables.Rows<HeroLevelAttributeConfig>().First(growth => growth.level_type == kind && growth.attribute == (int)Attack),
            level, factors, tables.Parameters[GameParameter.GrowthStandard]);
    }

    private float FactorOf(int type, int value) =>
        tables.Rows<HeroLevelCoefficientConfig>().First(row => row.type == type && row.extension_type == value).atk_value;
}
