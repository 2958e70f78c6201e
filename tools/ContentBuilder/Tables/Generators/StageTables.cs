/*
 * Reckons four tables from the designer's sources: the written stages, their combats, the ranges
 * beyond them and the monsters that may turn up there. Generate drives it all: it walks the
 * stages, picks region, wave sizes and boss for each, and has AddCombat write the fight;
 * AddCastles then puts its rooms into the same combat table. StageStrength turns the wanted
 * strength into the shares that fill the attribute columns. Cells go in by position, so their
 * order must follow the header strings. Beyond and People both number the rows of "beyond" in file
 * order and must stay in step.
 */
using HotFix.Kestrav;

namespace ContentBuilder.Tables;

/// <summary>
/// Stages 1 to 500 with who waits in them, the ranges beyond, and the castles' rooms. The designer says how strong an
/// ordinary inhabitant is at a few stages; what lies between follows.
/// </summary>
internal static class StageTables
{
    private const int StagesInRegion = 10;
    /// <summary>
    /// Castles up to this number fight at the base strength; castle 6 adds "castle_strength_more"
    /// twice.
    /// </summary>
    private const int EasyCastles = 4;
    private const int CastleChoices = 3;

    /// <summary>
    /// Column names the attribute in "pace" and "roles"; Slot chooses the growth in
    /// StageStrength.Growth. The order is that of the hp, atk and def columns in the headers.
    /// </summary>
    private static readonly (string Column, int Slot)[] Attributes = [("health", 0), ("attack", 4), ("defence", 6)];

    /// <summary>
    /// Runs only while the caller enumerates. The caller takes a table's text as soon as it is
    /// yielded, so the rows of stages and castles must both be in before the combat table is handed
    /// out.
    /// </summary>
    public static IEnumerable<(string Name, TableWriter Table)> Generate(DesignerSource source)
    {
        var strength = new StageStrength(source);
        var stages = new TableWriter("id,level,combat,support_time,box_diamond_reward,box_magicka_reward,exp");
        var combats = new TableWriter(
            "id,map,monster_1,monster_2,monster_3,boss,level,type," +
            "hp_monster_1,atk_monster_1,def_monster_1,hp_monster_2,atk_monster_2,def_monster_2,hp_monster_3,atk_monster_3,def_monster_3," +
            "hp_boss,atk_boss,def_boss,group");
        var regions = source.Read("regions");
        var waves = source.Read("waves");
        var captains = source.Characters.ToDictionary(character => character.Id, character => character.CaptainId);
        for (int stage = 1; stage <= LevelConfig.LastWritten; stage++)
        {
            stages.Add(stage, stage, stage, source.WholeNumber("support_time"), Diamonds(source, stage), Magina(source, stage), Experience(source, stage));

            var region = RegionOf(stage, regions);
            int[] people = region.List("people");
            // Takes the last fitting line, so "waves" must be sorted by rising from_stage and
            // begin at stage 1 or below; with no fitting line Last throws.
            var wave = waves.Last(row => row.Number("from_stage") <= stage);
            bool leader = stage % StagesInRegion == 0;
            int boss = stage % source.WholeNumber("guest_every") == 0 ? source.WholeNumber("guest") : region.Number("boss");
            // The others are led by a captain, whom nobody needs to be warned of.
            bool isBossStage = leader || stage % 5 == 0;
            // On a stage such as 15 the boss appears with type 1 but has only a captain's shares.
            // On every tenth stage the region's own boss uses the region's role, and a guest with
            // another id uses "leader".
            AddCombat(
                combats, stage, region.Number("map"), people, wave, isBossStage ? boss : captains[people[stage % people.Length]], stage, isBossStage ? 1 : 0,
                strength, stage, !leader ? "captain" : boss == region.Number("boss") ? region.Text("role") : "leader", region.Number("map"));
        }

        AddCastles(combats, source, waves, captains);
        yield return ("a_type_stage.txt", stages);
        yield return ("a_type_combat.txt", combats);
        yield return ("a_type_stage_make.txt", Beyond(source, strength));
        yield return ("a_type_stage_monster.txt", People(source));
    }

    /// <summary>Each ten stages belong to one region: the one that opens there, or else the next of those that are open.</summary>
    private static SourceRow RegionOf(int stage, IReadOnlyList<SourceRow> regions)
    {
        // Stages 21 to 30 give 2. If the newest open region starts at 21, it is above 20 and takes
        // the whole ten; if it started at 11 and two are open, 2 % 2 picks the first. The regions
        // must be sorted by from_stage, and a start inside a ten would split that ten.
        int ten = (stage - 1) / StagesInRegion;
        SourceRow[] open = [.. regions.Where(region => region.Number("from_stage") <= stage)];
        return open[^1].Number("from_stage") > ten * StagesInRegion ? open[^1] : open[ten % open.Length];
    }

    /// <summary>
    /// Writes one fight. The stage sets the wanted strength, while level, if given, sets the growth
    /// that the share is measured against and the level cell; without it the stage serves for both.
    /// The seed varies who is picked, and group is written as it comes.
    /// </summary>
    private static void AddCombat(
        TableWriter table, int id, int map, int[] people, SourceRow wave, int boss, int stage, int type, StageStrength strength, int seed, string bossRole, int group,
        int? level = null)
    {
        List<object> cells =
        [
            id, map, Pick(people, seed, wave.Number("first")), Pick(people, seed + 1, wave.Number("second")), Pick(people, seed + 2, wave.Number("support")),
            boss, level ?? stage, type,
        ];
        // Four roles with three attributes give 12 cells. With the 8 before and the group after
        // them that makes the header's 21, and TableWriter.Add throws on any other count.
        foreach (string role in new[] { "first", "second", "support", bossRole })
            cells.AddRange(Attributes.Select(attribute => (object)strength.Share(attribute.Column, attribute.Slot, stage, role, level)));
        cells.Add(group);
        table.Add([.. cells]);
    }

    /// <summary>The rooms of the castles: three to choose from in each, one in the last. Only there the master fights himself.</summary>
    private static void AddCastles(TableWriter table, DesignerSource source, IReadOnlyList<SourceRow> waves, Dictionary<int, int> captains)
    {
        foreach (var castle in source.Read("castles"))
        {
            int number = castle.Number("castle");
            int[] people = castle.List("people");
            var strength = new StageStrength(
                source, source.Number("castle_strength") + (source.Number("castle_strength_more") * Math.Max(0, number - EasyCastles)));
            for (int room = 1; room <= CastleLevels.Rooms; room++)
            {
                // Asks for the stage without the choice, so all choices of a room have the same
                // wave sizes, though their strength is reckoned from the stage with the choice.
                var wave = waves.Last(row => row.Number("from_stage") <= CastleLevels.StageOf(castle, room));
                for (int choice = 1; choice <= (room == CastleLevels.Rooms ? 1 : CastleChoices); choice++)
                {
                    int boss = room == CastleLevels.Rooms ? castle.Number("boss") : captains[people[(room + choice) % people.Length]];
                    // Castle 2, room 3, choice 1 becomes id 10231 in group 23, which the choices
                    // of that room share. Ids must stay clear of the stage numbers, which use the
                    // same id column.
                    AddCombat(
                        table, 10000 + (number * 100) + (room * 10) + choice, castle.Number("map"), people, wave, boss,
                        CastleLevels.StageOf(castle, room, choice), 2, strength, number + room + choice, room == CastleLevels.Rooms ? "leader" : "captain", (number * 10) + room,
                        CastleLevels.LevelOf(source, castle, room, choice));
                }
            }
        }
    }

    private static TableWriter Beyond(DesignerSource source, StageStrength strength)
    {
        var table = new TableWriter(
            "id,stage_min,stage_max,support_time,map,level,type,level_add,box_diamond_reward,box_diamond_reward_add,box_magicka_reward,box_magicka_reward_add," +
            string.Join(',', new[] { "1", "2", "3" }.Select(wave =>
                $"hp_monster_{wave},atk_monster_{wave},def_monster_{wave},hp_monster_add_{wave},atk_monster_add_{wave},def_monster_add_{wave}")) +
            ",hp_boss,atk_boss,def_boss,hp_boss_add,atk_boss_add,def_boss_add,monster_wave_1,monster_wave_2,monster_wave_3,boss_wave");
        int id = 1;
        foreach (var range in source.Read("beyond"))
        {
            int first = range.Number("from_stage");
            int last = range.Number("to_stage");
            // The game's growth per stage is the difference over the range divided by its length,
            // so to_stage must lie above from_stage. Magina grows by at least 1 a stage, diamonds
            // not at all.
            List<object> cells =
            [
                id, first, last, source.WholeNumber("support_time"), range.Text("maps"), first, 1, 1,
                Diamonds(source, first), 0, Magina(source, first), Math.Max(1, (Magina(source, last) - Magina(source, first)) / (last - first)),
            ];
            foreach (string role in new[] { "first", "second", "support", "captain" })
            {
                cells.AddRange(Attributes.Select(attribute => (object)strength.Share(attribute.Column, attribute.Slot, first, role)));
                // Whole-number division drops the rest: shares of 12000 at stage 501 and 15000 at
                // 1001 give 3000 / 500 = 6 a stage.
                cells.AddRange(Attributes.Select(attribute =>
                    (object)((strength.Share(attribute.Column, attribute.Slot, last, role) - strength.Share(attribute.Column, attribute.Slot, first, role)) / (last - first))));
            }

            // The boss wave is 11 for the first range, 12 for the second, the numbers under which
            // People lists their bosses.
            cells.AddRange([1, 2, 3, 10 + id]);
            table.Add([.. cells]);
            id++;
        }

        return table;
    }

    /// <summary>Who may turn up beyond the written stages: waves 1 to 3, and one boss for each range from 11 on.</summary>
    private static TableWriter People(DesignerSource source)
    {
        var table = new TableWriter("wave,location,monster,weight");
        int[] people = [.. source.Read("regions").SelectMany(row => row.List("people")).Distinct().Order()];
        foreach ((int wave, int places) in new[] { (1, 4), (2, 4), (3, 2) })
        {
            for (int place = 1; place <= places; place++)
            {
                // Deals the sorted people out in turn, so each stands at one place of every wave.
                // With 4 places, place 1 gets those at index 0, 4, 8 and so on.
                foreach (int monster in people.Where((_, index) => index % places == place - 1))
                    table.Add(wave, place, monster, 10);
            }
        }

        int range = 11;
        foreach (var row in source.Read("beyond"))
            table.Add(range++, 1, row.Number("boss"), 10);
        return table;
    }

    /// <summary>
    /// Steps by three and wraps round: 4 people, seed 5 and count 3 give the indexes 1, 0 and 3. If
    /// the number of people is divisible by three, the same ones come back sooner.
    /// </summary>
    private static int[] Pick(int[] people, int seed, int count) => [.. Enumerable.Range(0, count).Select(i => people[(seed + (i * 3)) % people.Length])];

    /// <summary>
    /// One diamond more for every full 25 stages, up to the most: a base of 10 gives 12 at stage
    /// 60.
    /// </summary>
    private static int Diamonds(DesignerSource source, int stage) =>
        Math.Min(source.WholeNumber("box_diamonds_most"), source.WholeNumber("box_diamonds") + (stage / 25));

    /// <summary>
    /// Cuts down to full tens, as the cast comes before the last multiplication: 1234.5 becomes
    /// 1230.
    /// </summary>
    private static long Magina(DesignerSource source, int stage) =>
        (long)(source.Number("box_magina") * Math.Pow(stage, source.Number("box_magina_power")) / 10) * 10;

    private static int Experience(DesignerSource source, int stage) => (int)(source.Number("stage_experience") + (stage * source.Number("stage_experience_more")));
}
