/*
 * Builds the tables of three game modes: castles with their rooms, the valley boss, and the lucky
 * wheel. Castles takes its level range from CastleLevels, while Rooms crosses every castle with
 * every row of the room plan. Both valley tables grow from a single source row by formula and pass
 * through Rounded. Wheel unfolds ranges of spins into one row for each spin and sector.
 */
namespace ContentBuilder.Tables;

/// <summary>The castles and their rooms, the levels of the valley boss, and the sectors of the lucky wheel.</summary>
internal static class ModeTables
{
    /// <summary>
    /// Written times 100, so the time column holds 9000.
    /// </summary>
    private const int CastleSeconds = 90;

    public static IEnumerable<(string Name, TableWriter Table)> Generate(DesignerSource source)
    {
        yield return ("a_type_instance_castle.txt", Castles(source));
        yield return ("a_type_instance_castle_apartment.txt", Rooms(source));
        // Only the first row counts, and an empty source fails here.
        var valley = source.Read("valley")[0];
        yield return ("a_type_instance_magicka.txt", ValleyLevels(valley));
        yield return ("a_type_instance_magicka_dmg.txt", ValleyDamage(valley));
        yield return ("a_type_dial.txt", Wheel(source));
    }

    private static TableWriter Castles(DesignerSource source)
    {
        var table = new TableWriter("id,name,level_min,level_max,time,reward_10,icon,max_apartment,name_call,map,best_stage");
        foreach (var castle in source.Read("castles"))
        {
            int number = castle.Number("castle");
            int map = castle.Number("map");
            // The range runs from the level of room 1 to that of the last room, for which LevelOf
            // uses the castle_souls_master factor. The reward rises by 10 per castle, so castle 3
            // gives 80.
            table.Add(
                number, $"Castle_Name_{map}", CastleLevels.LevelOf(source, castle, 1), CastleLevels.LevelOf(source, castle, CastleLevels.Rooms), CastleSeconds * 100, 50 + (10 * number),
                castle.Number("boss"), CastleLevels.Rooms, 0, map, castle.Number("level"));
        }

        return table;
    }

    private static TableWriter Rooms(DesignerSource source)
    {
        var table = new TableWriter(
            "id,castle_id,apartment,name,name_call,description,description_call,apartment_type,quality,weight,reward_10,object_id,object_min,object_max");
        var rooms = source.Read("castle-rooms");
        foreach (var castle in source.Read("castles"))
        {
            int number = castle.Number("castle");
            for (int i = 0; i < rooms.Count; i++)
            {
                var room = rooms[i];
                int type = room.Number("type");
                // Castle 1 gets the plain number and each later castle "more" on top: 10 with 2
                // more makes 14 in castle 3. The least is half of it rounded up, so 14 gives 7 and
                // 15 gives 8.
                int most = room.Number("number") + (room.Number("more") * (number - 1));
                // The id comes from the row's place in the source, so the third row of castle 2 is
                // 203, and a row put in the middle shifts the ids after it. Castles stay apart up
                // to 100 rows.
                table.Add(
                    (number * 100) + i + 1, number, room.Number("room"), $"Castle_Room_{type}", 0, $"Castle_Room_Desc_{type}", 0, type, room.Number("quality"),
                    room.Number("weight"), room.Number("coins") + (2 * number), room.Number("object"), (most + 1) / 2, most);
            }
        }

        return table;
    }

    private static TableWriter ValleyLevels(SourceRow valley)
    {
        var table = new TableWriter("level,boss_hp,reward_3");
        for (int level = 1; level <= valley.Number("levels"); level++)
        {
            // Health multiplies with each level while the reward follows a power of the level.
            // Health 1000 with growth 1.5 makes 2250 at level 3, which is written as 2200.
            table.Add(
                level, Rounded(valley.Decimal("health") * Math.Pow(valley.Decimal("growth"), level - 1)),
                Rounded(valley.Decimal("magina") * Math.Pow(level, valley.Decimal("magina_power"))));
        }

        return table;
    }

    private static TableWriter ValleyDamage(SourceRow valley)
    {
        var table = new TableWriter("id,dmg_amount,reward_3");
        for (int step = 0; step < valley.Number("steps"); step++)
        {
            // Steps count from 0 and ids from 1, so the first row carries the unchanged base
            // numbers.
            table.Add(
                step + 1, Rounded(valley.Decimal("damage") * Math.Pow(valley.Decimal("damage_growth"), step)),
                Rounded(valley.Decimal("damage_magina") * Math.Pow(valley.Decimal("damage_magina_growth"), step)));
        }

        return table;
    }

    private static TableWriter Wheel(DesignerSource source)
    {
        var table = new TableWriter("id,time,location,drop,icon,number_min,number_max,weight,note,object_id");
        var sectors = source.Read("wheel");
        int id = 1;
        for (int spin = 1; spin <= sectors.Max(row => row.Number("to_spin")); spin++)
        {
            // Both ends of a range belong to it: a sector from spin 2 to spin 4 gives three rows,
            // each with an id of its own.
            foreach (var sector in sectors.Where(row => row.Number("from_spin") <= spin && spin <= row.Number("to_spin")))
            {
                int item = sector.Number("object");
                table.Add(
                    id++, spin, sector.Number("location"), 0, item, sector.Number("number_min"), sector.Number("number_max"), sector.Number("weight"), "", item);
            }
        }

        return table;
    }

    /// <summary>Two figures are enough for the player to read.</summary>
    private static long Rounded(double value)
    {
        // The unit leaves two digits: for 12345 it is 1000, giving 12000. Below 100 it stays 1, so
        // 47.6 becomes 48. Zero comes out as zero, because Max catches the minus infinity of its
        // logarithm; a negative value has no logarithm and must not come in.
        double unit = Math.Pow(10, Math.Max(0, Math.Floor(Math.Log10(value)) - 1));
        return (long)(Math.Round(value / unit) * unit);
    }
}
