/*
 * Adds up the bonus from two sources that share the activation types in Kinds: passive skills of
 * placed units, and artifacts in use. OfDevils joins units to the passives their levels have
 * reached, while OfArtifacts lets ArtifactValues write into one array and reads the wanted kinds
 * from it. It changes nothing in the role.
 */
namespace LocalServer.MainScreen;

/// <summary>
/// What devils in battle and worn artifacts add to the souls of a rebirth, counted as the game's own window does. In ten-thousandths.
/// </summary>
public sealed class SoulBonuses(GameTables tables) : IServerPart
{
    private const int GoldLevel = 1;
    private const int SoulLevel = 2;

    private static readonly int[] Kinds = [GameParameter.MoreSouls, GameParameter.MoreRebirthSouls];

    public int Of(Role role) => OfDevils(role) + OfArtifacts(role);

    private int OfDevils(Role role)
    {
        // Gold passives compare with goldlv and soul passives with soullv: a gold row of level 50
        // counts from goldlv 50 on.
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
        var values = new ArtifactValues(
            level => tables.Rows<ArtifactIntensifyConfig>().FirstOrDefault(step => step.level == level), tables.Find<ArtifactEnchantConfig>, tables.Find<ArtifactSuitConfig>);
        var worn = role.Get<Armoury>().Artifacts.Where(static artifact => artifact.IsUsing == 1)
            .Select(artifact => (Item: artifact, Row: tables.Find<ArtifactConfig>(artifact.EquipID))).Where(static artifact => artifact.Row is not null).ToArray();
        double[] sum = ArtifactValues.NewSum();
        foreach (var (item, row) in worn)
        {
            // Nothing comes of a main attribute of this kind.
            if (row!.property != GameParameter.MoreRebirthSouls)
                values.AddMain(row, item.StrengthLvl, sum);
            // Enchantments count even where the main attribute was left out above.
            values.AddEnchantments(item, sum);
        }
        // Distinct adds a suit once, though several worn pieces name it; AddSuit gets the IDs of
        // the whole set.
        foreach (int suit in worn.Select(static artifact => artifact.Row!.suit).Distinct())
            values.AddSuit(suit, worn.Select(static artifact => artifact.Item.EquipID), sum);
        return (int)Kinds.Sum(kind => sum[kind]);
    }
}
