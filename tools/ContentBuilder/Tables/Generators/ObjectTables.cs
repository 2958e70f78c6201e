/*
 * Writes two tables, one of everything the game can show as an object and one of the odds it
 * displays. Objects joins three origins in one id space: the item files, the characters, and the
 * artifacts that ArtifactTables.AddObjects appends to the same table. Odds lists the devils for
 * each way of getting one, with the shares that DesignerSource.DevilsOf works out.
 */
namespace ContentBuilder.Tables;

/// <summary>
/// Everything that has an icon and a name: the items of all "objects*.txt" sources and every character and artifact. And the odds of
/// hatching and summoning, which the player reads and the server draws by.
/// </summary>
internal static class ObjectTables
{
    private const int DevilKind = 300;

    public static IEnumerable<(string Name, TableWriter Table)> Generate(DesignerSource source)
    {
        yield return ("a_type_object.txt", Objects(source));
        yield return ("c_type_odds_show.txt", Odds(source));
    }

    private static TableWriter Objects(DesignerSource source)
    {
        var table = new TableWriter("id,name,description,kind,usedlevel,quality,if_skeleton,icon,bg_name,name_call,description_call");
        // The file system promises no order, so sorting by ordinal keeps the rows in the same
        // order on every machine.
        foreach (string file in Directory.GetFiles(source.Folder, "objects*.txt").Order(StringComparer.Ordinal))
        {
            foreach (var row in SourceFile.Read(file).Rows)
            {
                table.Add(
                    row.Number("id"), row.Text("name"), row.Text("description"), row.Number("kind"), 1, row.Number("quality"), 0, row.Text("icon"), 0,
                    row.Text("name_call"), row.Text("description_call"));
            }
        }

        foreach (var character in source.Characters)
        {
            // The kingdom's people share one description and have kind 0, while everybody else has
            // a text of their own.
            string description = character.Role == CharacterRole.Kingdom ? "hero_desc_kingdom" : $"hero_desc_{character.Id}";
            int kind = character.Role == CharacterRole.Kingdom ? 0 : DevilKind;
            table.Add(character.Id, $"hero_{character.Id}", description, kind, 1, character.Rarity, 1, character.Id, 0, 0, 0);
            // The advanced form is an object with its own name and icon but the description of the
            // plain one.
            if (character.Role == CharacterRole.Devil)
                table.Add(character.AdvancedId, $"hero_{character.AdvancedId}", description, kind, 1, character.Rarity, 1, character.AdvancedId, 0, 0, 0);
        }

        ArtifactTables.AddObjects(table, source);
        return table;
    }

    private static TableWriter Odds(DesignerSource source)
    {
        var table = new TableWriter("id,way,describe,hero,probability,color");
        // Each name is a column of the rarities source and the ending of a text key, and its place
        // plus 1 is the way's number, so a new order would renumber the ways.
        string[] ways = ["hatch", "book", "great_book"];
        int id = 1;
        for (int way = 0; way < ways.Length; way++)
        {
            foreach (var rarity in source.Rarities.Where(row => row.Decimal(ways[way]) > 0).Reverse())
            {
                // Odds become percent with two decimals: 0.05 with a share of 0.25 shows 1.25.
                // DropTables weighs the books by the same columns and shares.
                foreach (var (devil, share) in source.DevilsOf(rarity))
                    table.Add(id++, way + 1, $"odds_{ways[way]}", devil.Id, Math.Round(rarity.Decimal(ways[way]) * 100 * share, 2), rarity.Text("color"));
            }
        }

        return table;
    }
}
