namespace LocalServer.MainScreen;

/// <summary>
/// What devils in battle and worn artifacts add to the souls of a rebirth, counted as the game's own window does. In ten-thousandths.
/// </summary>
public sealed class SoulBonuses(GameTables tables) : IServerPart
{
    private const int GoldLevel = 1;
    private const int SoulLevel = 2;
    private const float Everything = 10_000;

    private static readonly int[] Kinds = [Contracts.MoreSouls, Contracts.MoreRebirthSouls];

    public int Of(Role role) => OfDevils(role) + OfArtifacts(role);

    private int OfDevils(Role role)
    {
        var skills =
            from unit in role.Get<Roster>().Units
            where unit.pos != 0
            from row in tables.Rows<HeroPassiveConfig>()
            where row.hero_id == unit.heroid && (row.type == GoldLevel && row.level <= unit.goldlv || row.type == SoulLevel && row.level <= unit.soullv)
            select tables.Find<SkillPassiveConfig>(row.passive_skill);
        return skills.Where(skill => skill is not null && Kinds.Contains(skill.activation_type)).Sum(skill => (int)skill!.activation_value);
    }

    private int OfArtifacts(Role role)
    {
        var worn = role.Get<Armoury>().Artifacts.Where(artifact => artifact.IsUsing == 1).ToArray();
        double sum = worn.Sum(OfMain) + worn.Sum(OfEnchantments);
        var suits = worn.Select(artifact => tables.Find<ArtifactConfig>(artifact.EquipID)?.suit ?? 0).Where(suit => suit != 0).Distinct();
        return (int)(sum + suits.Sum(suit => OfSuit(suit, worn)));
    }

    private double OfMain(EquipItem artifact)
    {
        if (tables.Find<ArtifactConfig>(artifact.EquipID) is not { property: Contracts.MoreSouls } row)
            return 0;
        var level = tables.Rows<ArtifactIntensifyConfig>().FirstOrDefault(step => step.level == artifact.StrengthLvl);
        return level is null ? 0 : row.base_value * (1 + (level.add_value / Everything));
    }

    private double OfEnchantments(EquipItem artifact) => artifact.randattrids.Zip(artifact.randattrvalues)
        .Where(line => tables.Find<ArtifactEnchantConfig>(line.First) is { } row && Kinds.Contains(row.property)).Sum(line => (double)line.Second);

    private double OfSuit(int suit, EquipItem[] worn)
    {
        if (tables.Find<ArtifactSuitConfig>(suit) is not { } row)
            return 0;
        int pieces = row.equip_id.Split('+').Count(piece => worn.Any(artifact => piece == artifact.EquipID.ToString(System.Globalization.CultureInfo.InvariantCulture)));
        return row.propertys.Zip(row.values).Take(pieces).Where(bonus => Kinds.Contains(bonus.First)).Sum(bonus => bonus.Second);
    }
}
