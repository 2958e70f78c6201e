/*
 * Turns the designer's artifact lists into the equipment, suit and collection tables of Generate,
 * and into the items that AddObjects appends to the caller's table. All of them go through
 * Artifact.All, which spreads the listed artifacts over their qualities and sets the ids, so that
 * the ids agree between the tables. Suit pieces exist in SuitQuality alone, single artifacts in
 * the other listed qualities.
 */
namespace ContentBuilder.Tables;

/// <summary>
/// Every artifact in every quality, the suits, and the pages of the collection. The designer lists the artifacts once
/// and says what position, grade and quality are worth.
/// </summary>
internal static class ArtifactTables
{
    public const int SuitQuality = 1;

    private const int ObjectKind = 100;
    private const int QualityDigit = 1000;
    private const int MostSuitBonuses = 7;

    /// <summary>Stands in an item's description for the main attribute.</summary>
    private const int MainAttributeCall = 38;

    /// <summary>
    /// A table is worked out only when the caller's loop reaches it, so a fault in its source shows
    /// up then.
    /// </summary>
    public static IEnumerable<(string Name, TableWriter Table)> Generate(DesignerSource source)
    {
        yield return ("a_type_equip.txt", Artifacts(source));
        yield return ("a_type_equip_suit.txt", Suits(source));
        yield return ("c_type_collect_equip.txt", Collection(source));
    }

    /// <summary>The artifacts as items, for the table of all objects.</summary>
    public static void AddObjects(TableWriter objects, DesignerSource source)
    {
        foreach (var artifact in Artifact.All(source))
        {
            objects.Add(
                artifact.Id, $"Artifact_Name_{artifact.BaseId}", $"Artifact_Main_{artifact.Property}", ObjectKind, 1, artifact.Quality, 0, artifact.BaseId, 0,
                0, MainAttributeCall);
        }
    }

    private static TableWriter Artifacts(DesignerSource source)
    {
        var table = new TableWriter(
            "id,install_id,position,type,quality,enchant,grade,property,base_value,resolve_materials,resolve_materials_min,resolve_materials_max," +
            "resolve_12,suit,note,level");
        var values = source.Read("artifact-properties").ToDictionary(row => row.Number("property"), row => row.Decimal("value"));
        // Needs a row for SuitQuality too: Artifact.All leaves that quality out for single
        // artifacts, but suit pieces look it up here. A missing or repeated key in these three
        // dictionaries throws.
        var qualities = source.Read("artifact-qualities").ToDictionary(row => row.Number("quality"));
        var grades = source.Read("artifact-grades").ToDictionary(row => row.Number("grade"));
        foreach (var artifact in Artifact.All(source))
        {
            var quality = qualities[artifact.Quality];
            var grade = grades[artifact.Grade];
            // The base value is the property's value times both strengths, with halves rounded to
            // the even number: 10 * 1.5 * 1.5 = 22.5 gives 22. The anima grows with the grade: 5
            // at grade 3 gives 15.
            table.Add(
                artifact.Id, artifact.BaseId, artifact.Position, artifact.Suit > 0 ? 2 : 1, artifact.Quality, quality.Number("lines"), artifact.Grade,
                artifact.Property, Math.Round(values[artifact.Property] * quality.Decimal("strength") * grade.Decimal("strength")),
                quality.Number("shard"), quality.Number("shards_min"), quality.Number("shards_max"), quality.Number("anima") * artifact.Grade,
                artifact.Suit, "", grade.Number("level"));
        }

        return table;
    }

    private static TableWriter Suits(DesignerSource source)
    {
        var places = Enumerable.Range(1, MostSuitBonuses);
        var table = new TableWriter(
            "id,name,name_call,equip_id,position," + string.Join(',', places.Select(i => $"number{i},description{i},description{i}_call,property{i},value{i}")));
        var pieces = Artifact.All(source).ToLookup(artifact => artifact.Suit);
        foreach (var row in source.Read("artifact-suits"))
        {
            int suit = row.Number("suit");
            Artifact[] own = [.. pieces[suit]];
            // The position is that of the first piece, so a suit needs at least one artifact; with
            // none, own[0] throws.
            List<object> cells = [suit, $"Suit_Name_{suit}", 0, own.Select(piece => piece.Id), own[0].Position];
            foreach (int place in places)
            {
                // A suit has as many bonuses as pieces, up to MostSuitBonuses. The places after
                // them get five blank cells each, so that the row keeps its columns: with three
                // pieces, places 4 to 7 are blank and their properties and values aren't read.
                if (place > own.Length)
                {
                    cells.AddRange([0, "", 0, 0, 0]);
                    continue;
                }

                int property = row.Number($"property_{place}");
                cells.AddRange([place, $"Suit_Bonus_{property}", 0, property, row.Number($"value_{place}")]);
            }

            table.Add([.. cells]);
        }

        return table;
    }

    /// <summary>Each position has a page of single artifacts and one of its suit.</summary>
    private static TableWriter Collection(DesignerSource source)
    {
        var table = new TableWriter("position,name,equip,grade");
        // Id and base id are equal for suit pieces, and for single artifacts only in quality 0, so
        // an artifact isn't repeated for its other qualities. Pages are ordered by position, then
        // by suit.
        foreach (var page in Artifact.All(source).Where(artifact => artifact.Id == artifact.BaseId).GroupBy(artifact => (artifact.Position, artifact.Suit)).OrderBy(page => page.Key))
        {
            string name = page.Key.Suit > 0 ? $"Suit_Name_{page.Key.Suit}" : "Artifact_Group_Single";
            table.Add(page.Key.Position, name, page.Select(artifact => artifact.Id), page.First().Grade);
        }

        return table;
    }

    /// <summary>An artifact in one quality. All qualities of one artifact share its base id.</summary>
    internal sealed record Artifact(int Id, int BaseId, int Position, int Suit, int Grade, int Property, int Quality)
    {
        public static IEnumerable<Artifact> All(DesignerSource source)
        {
            int[] qualities = [.. source.Read("artifact-qualities").Select(row => row.Number("quality")).Where(quality => quality != SuitQuality)];
            foreach (var row in source.Read("artifacts"))
            {
                int id = row.Number("id");
                int suit = row.Number("suit");
                foreach (int quality in suit > 0 ? [SuitQuality] : qualities)
                {
                    // Single artifact 5 in quality 3 gets the id 3005, while a suit piece keeps
                    // its own. Base ids of single artifacts mustn't differ by a multiple of 1000
                    // that two qualities can bridge: 1005 in quality 2 is 3005 too.
                    yield return new Artifact(
                        suit > 0 ? id : id + (quality * QualityDigit), id, row.Number("position"), suit, row.Number("grade"), row.Number("property"), quality);
                }
            }
        }
    }
}
