/*
 * Generates the tables from the designer's sources once, when the class is first used, and shares
 * the result among the tests. Rows parses one generated file by its name into row objects. The
 * tests then reckon with these rows as the game does, and compare the outcome with the sources or
 * with a rule that the rows must keep.
 */
using ContentBuilder.Tables;

namespace GameTests.Tables;

/// <summary>What the game's formulas make of the generated tables, against what the designer wrote in the sources.</summary>
public class GeneratedTableTests
{
    private static readonly string SourceFolder = Path.Combine(Repository.Root, "content", "Tables", "source");
    private static readonly IReadOnlyDictionary<string, string> Generated = TableGenerator.GenerateAll(SourceFolder);

    [Fact]
    public void Stages_are_as_strong_as_the_designer_asked_once_the_battle_has_reckoned_them()
    {
        var stages = Rows<LevelCombatConfig>("a_type_combat.txt").ToLookup(row => row.ID);
        var heroes = Rows<CharacterConfig>("a_type_hero.txt").ToLookup(row => row.ID);
        var growth = Rows<HeroLevelAttributeConfig>("a_type_hero_level_attribute.txt").First(row => row is { level_type: 1, attribute: 0 });
        List<HeroLevelCoefficientConfig> coefficients = [.. Rows<HeroLevelCoefficientConfig>("a_type_hero_level_coefficient.txt")];

        // Single, used below, also fails when a stage or its monster is missing or stands there
        // twice.
        foreach (var wanted in SourceFile.Read(Path.Combine(SourceFolder, "pace.txt")).Rows.Where(row => row.Number("stage") <= 500))
        {
            int stage = wanted.Number("stage");
            var combat = stages[stage].Single();
            var monster = heroes[combat.monsterID_1[0]].Single();
            float kind = coefficients.First(row => row.type == 0 && row.extension_type == monster.type).hp_value;

            // The gain in health up to this stage: a straight part, and one that grows with a
            // power of the stage.
            double grown = kind * growth.add * (stage + (growth.add_up * growth.cut * Math.Pow(stage, growth.square)));

            double health = wanted.Decimal("health") * kind;
            // hp_monster_1 counts in ten-thousandths: 10000 adds the whole gain, 5000 half of it.
            // Both sides carry the factor of the monster's kind, and the sum may be off by one
            // percent of the health asked for.
            Assert.Equal(health, monster.attributes[0] + (grown * combat.hp_monster_1 / 10000), health * 0.01);
        }
    }

    [Fact]
    public void The_published_odds_of_every_draw_add_up_to_everything()
    {
        foreach (var way in Rows<ProbabilityConfig>("c_type_odds_show.txt").GroupBy(row => row.way))
            Assert.Equal(10000, way.Sum(row => EXTool.ToDouble(row.probability)), 1.0);
    }

    /// <summary>The upgrade window stops looking at the first passive above the new level.</summary>
    [Fact]
    public void Passives_of_a_devil_stand_in_the_order_of_their_levels()
    {
        foreach (var passives in Rows<HeroPassiveConfig>("a_type_hero_passive.txt").GroupBy(row => (row.hero_id, row.type)))
            Assert.Equal(passives.Select(row => row.level).Order(), passives.Select(row => row.level));
    }

    private static IEnumerable<T> Rows<T>(string file)
        where T : class, IDataTableRow, new() => DataTable<T>.Parse(Generated[file]).GetAllDataRows();
}
