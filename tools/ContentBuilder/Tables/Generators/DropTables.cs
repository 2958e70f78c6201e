/*
 * Fills one table of weighted drop lists, where a list is all the rows that share a drop_id.
 * Generate writes the hand-made rows first, then the two book lists from the rarity odds, then two
 * lists of a single devil rarity each, and last hands over to AddArtifacts. Every row passes
 * through the local Add, which holds the running row id and makes the weight a whole number.
 */
using static ContentBuilder.Tables.ArtifactTables;

namespace ContentBuilder.Tables;

/// <summary>
/// What can fall out of boxes. The client shows the lists and the server draws from them, by weight: lists written by
/// hand, devils by rarity, and artifacts by quality and battle position.
/// </summary>
internal static class DropTables
{
    private const int SummonBook = 9011;
    private const int GreatSummonBook = 9012;
    private const int Ssr = 9013;
    private const int Ur = 9014;
    private const int AnyArtifact = 9024;
    private const int FineArtifact = 9025;
    private const int ArtifactsByPosition = 9100;
    private const int FineQuality = 4;

    public static IEnumerable<(string Name, TableWriter Table)> Generate(DesignerSource source)
    {
        var table = new TableWriter("id,drop_id,object_id,number_min,number_max,weight");
        int id = 1;
        // A weight is rounded but never falls below 1, so 0.3 still gives 1, and so does 0.
        // Whatever must not be drawn has to be left out before Add is called.
        void Add(int list, int item, int least, int most, double weight) => table.Add(id++, list, item, least, most, (int)Math.Max(1, Math.Round(weight)));

        foreach (var row in source.Read("drops"))
            Add(row.Number("drop"), row.Number("object"), row.Number("number_min"), row.Number("number_max"), row.Number("weight"));

        Character[] devils = [.. source.Characters.Where(character => character.Role == CharacterRole.Devil)];
        foreach (var rarity in source.Rarities)
        {
            // The shares within a rarity sum to 1, so its weights come to about 1000 times its
            // odds however many devils it has: odds 0.05 and share 0.25 give 12.5, written as 12.
            foreach ((int list, double odds) in new[] { (SummonBook, rarity.Decimal("book")), (GreatSummonBook, rarity.Decimal("great_book")) })
            {
                // Without the test on the odds, a rarity that a book cannot bring would enter its
                // list with weight 1.
                foreach (var (devil, share) in source.DevilsOf(rarity).Where(_ => odds > 0))
                    Add(list, devil.Id, 1, 1, odds * 1000 * share);
            }
        }

        // Here each devil of the rarity weighs the same; the odds of rare devils play no part.
        foreach ((int list, int rarity) in new[] { (Ssr, 4), (Ur, 5) })
        {
            foreach (var devil in devils.Where(devil => devil.Rarity == rarity))
                Add(list, devil.Id, 1, 1, 1);
        }

        AddArtifacts(source, Add);
        yield return ("c_type_drop_show.txt", table);
    }

    /// <summary>
    /// One artifact can enter four lists. A grade or quality without a row in its weight source
    /// stops the build with a missing key.
    /// </summary>
    private static void AddArtifacts(DesignerSource source, Action<int, int, int, int, double> add)
    {
        var grades = source.Read("artifact-grades").ToDictionary(row => row.Number("grade"), row => row.Decimal("weight"));
        var qualities = source.Read("artifact-qualities").ToDictionary(row => row.Number("quality"), row => row.Decimal("weight"));
        foreach (var artifact in Artifact.All(source))
        {
            double rarity = qualities[artifact.Quality] * grades[artifact.Grade];
            // Tested before the call, because a product of 0 would be lifted to weight 1.
            if (rarity > 0)
                add(AnyArtifact, artifact.Id, 1, 1, rarity);
            // Belonging to a suit is enough, whatever the quality. Only the grade weighs here.
            if (artifact.Quality >= FineQuality || artifact.Suit > 0)
                add(FineArtifact, artifact.Id, 1, 1, grades[artifact.Grade]);
            if (artifact.Quality == 0)
                continue;

            // The first list of a quality holds the artifacts of all positions.
            int lists = ArtifactsByPosition + (artifact.Quality * 10);
            // Quality 3 gives list 9130, and position 2 adds list 9132. Ten ids belong to a
            // quality, so a position above 9 would run into the next one's lists.
            add(lists, artifact.Id, 1, 1, grades[artifact.Grade]);
            if (artifact.Position > 0)
                add(lists + artifact.Position, artifact.Id, 1, 1, grades[artifact.Grade]);
        }
    }
}
