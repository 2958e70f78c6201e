/*
 * Builds four tables about the growth of heroes: what a level adds, the factors by fighting kind,
 * rarity and form, the awakening steps, and what resolving a hero returns. Generate yields them
 * one after another, each filled by its own method from the designer's sources. Awakenings does
 * most of the arithmetic: it folds evolution and awakening into a single step, from which level
 * caps, bonuses and prices follow.
 */
using HotFix.Kestrav;

namespace ContentBuilder.Tables;

/// <summary>How much a level is worth for whom, and what awakening costs and gives.</summary>
internal static class GrowthTables
{
    public static IEnumerable<(string Name, TableWriter Table)> Generate(DesignerSource source)
    {
        yield return ("a_type_hero_level_attribute.txt", LevelAttributes(source));
        yield return ("a_type_hero_level_coefficient.txt", Coefficients(source));
        yield return ("a_type_hero_awakening.txt", Awakenings(source));
        yield return ("a_type_hero_resolve.txt", Resolving(source));
    }

    private static TableWriter LevelAttributes(DesignerSource source)
    {
        var table = new TableWriter("level_type,attribute,formula,add,add_up,square,cut");
        // Both level kinds get the same numbers. The attributes 0, 4 and 6 match the columns p0,
        // p4 and p6 of a_type_hero.txt, which hold hp, attack and defence.
        foreach (int levelKind in new[] { 1, 2 })
        {
            foreach ((int attribute, string name) in new[] { (0, "hp_per_level"), (4, "attack_per_level"), (6, "defence_per_level") })
                table.Add(levelKind, attribute, 1, source.Number(name), 1, source.Number("level_power"), source.Number("level_power_share"));
        }

        return table;
    }

    /// <summary>
    /// The type column says how extension_type is to be read: 0 for a fighting kind, 1 for a
    /// rarity, 2 for the form, where 1 is the advanced one.
    /// </summary>
    private static TableWriter Coefficients(DesignerSource source)
    {
        var table = new TableWriter("type,extension_type,hp_value,atk_value,def_value");
        foreach (var kind in source.FightingKinds)
            table.Add(0, kind.Number("type"), kind.Decimal("hp"), kind.Decimal("attack"), kind.Decimal("defence"));
        foreach (var rarity in source.Rarities)
        {
            double strength = rarity.Decimal("strength");
            table.Add(1, rarity.Number("quality"), strength, strength, strength);
        }

        // HeroTables multiplies the advanced form's base values by this same number, so a change
        // to it moves both tables.
        double advanced = source.Number("advanced_strength");
        table.Add(2, 0, 1, 1, 1);
        table.Add(2, 1, advanced, advanced, advanced);
        return table;
    }

    private static TableWriter Awakenings(DesignerSource source)
    {
        var table = new TableWriter(
            "advance,awakening,goldlv_max,soullv_max,hp_value,atk_value,def_value,badge_number,magicka_cost,object_id,object_cost,card_cost," +
            "inherit_object_id,inherit_object_cost,evolution,skilllv_max");
        for (int evolution = 0; evolution <= HeroAwakeConfig.LastEvolution; evolution++)
        {
            // Every evolution from 0 to LastEvolution needs a row in the source, or First throws.
            var stage = source.Read("evolutions").First(row => row.Number("evolution") == evolution);
            for (int awakening = 0; awakening <= HeroAwakeConfig.LastAwakening; awakening++)
            {
                // The last awakening of one evolution and awakening 0 of the next share a step.
                // Level caps therefore stay level across a fusion, and only the fusion bonus is
                // added.
                int step = (evolution * HeroAwakeConfig.LastAwakening) + awakening;
                bool fusion = awakening == HeroAwakeConfig.LastAwakening;
                double bonus = (step * source.Number("awakening_bonus")) + (evolution * source.Number("fusion_bonus"));
                // With a base of 100 and a growth of 1.5, step 2 costs 225, or 675 for a fusion.
                // The table rounds up to the next 50, so 250 or 700 is written.
                double magina = source.Number("awakening_magina") * Math.Pow(source.Number("awakening_magina_growth"), step) * (fusion ? 3 : 1);
                // With 10 stones and 5 more per awakening, awakening 2 needs 20. Only object_cost
                // triples for a fusion; the inheriting cost multiplies this plain number by the
                // awakening, here 40.
                int stones = stage.Number("stones") + (stage.Number("stones_more") * awakening);
                // The advance column turns to 1 from evolution 2 on. The skill cap rises by one
                // every second step, so step 5 allows 2 + 2 = 4, and stops at skill_levels.
                table.Add(
                    evolution >= 2 ? 1 : 0, awakening,
                    source.WholeNumber("gold_levels") + (step * source.WholeNumber("gold_levels_more")),
                    source.WholeNumber("soul_levels") + (step * source.WholeNumber("soul_levels_more")),
                    bonus, bonus, bonus, 0,
                    (long)(Math.Ceiling(magina / 50) * 50), stage.Number("stone"), fusion ? stones * 3 : stones,
                    fusion ? stage.Number("fusion_cards") : stage.Number("cards"),
                    stage.Number("stone"), stones * Math.Max(1, awakening),
                    evolution, Math.Min(source.WholeNumber("skill_levels"), 2 + (step / 2)));
            }
        }

        return table;
    }

    private static TableWriter Resolving(DesignerSource source)
    {
        var table = new TableWriter("id,quality,advance,object_id,object_min,object_max,reward_id,reward_number");
        int id = 1;
        foreach (var rarity in source.Rarities.Where(row => row.Number("quality") > 0))
        {
            foreach (int advance in new[] { 0, 1 })
            {
                // An advanced form returns six times as much of everything: a minimum of 2 becomes
                // 12.
                int factor = advance == 0 ? 1 : 6;
                table.Add(
                    id++, rarity.Number("quality"), advance,
                    rarity.Number("resolve_object"), rarity.Number("resolve_min") * factor, rarity.Number("resolve_max") * factor,
                    rarity.Number("resolve_extra"), rarity.Number("resolve_extra_max") * factor);
            }
        }

        return table;
    }
}
