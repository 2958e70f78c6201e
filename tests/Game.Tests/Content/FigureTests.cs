/*
 * Checks the figures in the repository's own content against the battle data, and checks that
 * faults in a figure are reported with file and line. The shared FigureKit reads the real parts,
 * bones and palettes, while the broken figures are written to a temporary folder that Dispose
 * deletes.
 */
using System.Text.RegularExpressions;
using ContentBuilder;
using ContentBuilder.Figures;

namespace GameTests.Content;

public sealed class FigureTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("kestrav-figure-").FullName;
    private readonly FigureKit kit = new(Path.Combine(Repository.Root, "content"));

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Every_character_has_a_figure_that_can_make_every_move_of_a_battle()
    {
        // Figures are looked up by the last part of their path. Two with the same last part would
        // make ToDictionary throw.
        var figures = kit.FigurePaths().ToDictionary(path => path[(path.LastIndexOf('/') + 1)..]);
        string battle = File.ReadAllText(Path.Combine(Repository.Root, "content/DataTable/Character/BattleJson/fighter.txt"));
        string[] moves = [.. Regex.Matches(battle, "\"motionClipName\": \"(\\w+)\"").Select(match => match.Groups[1].Value)];
        // Without this, a pattern that no longer matches the battle file would let the loop below
        // pass with nothing to check.
        Assert.NotEmpty(moves);

        foreach (string row in Repository.ReadLines("content/Tables/source/characters.txt").Skip(1))
        {
            string id = row[..row.IndexOf(',')];
            Assert.True(figures.TryGetValue(id, out string? path), $"{id} has no figure");
            Assert.Empty(moves.Except(kit.ClipsFor(kit.LoadFigure(path)).Select(clip => clip.Name)));
        }
    }

    /// <summary>
    /// The tested line is the third of the file. The unclosed Part is noticed one line later, where
    /// &lt;/Figure&gt; comes instead of its own end tag.
    /// </summary>
    [Theory]
    [InlineData("""<Part name="eyes/third" />""", 3, "there is no part \"eyes/third\"")]
    [InlineData("""<Part name="eyes/big" colour="red" />""", 3, "no attribute \"colour\"")]
    [InlineData("""<Part name="eyes/big" bone="neck" />""", 3, "there is no bone \"neck\"")]
    [InlineData("""<Part name="eyes/big" scale="large" />""", 3, "\"large\" is no number")]
    [InlineData("""<Part name="eyes/big" palette="plaid" />""", 3, "there is no palette \"plaid\"")]
    [InlineData("""<Without part="horns" />""", 3, "no part \"horns\" to leave out")]
    [InlineData("""<Part name="eyes/big">""", 4, "Figure")]
    public void A_fault_in_a_figure_says_where_it_stands(string line, int number, string reason)
    {
        // The builder takes the path without its extension, but the fault must name the file with
        // it.
        string figure = Path.Combine(folder, "imp");
        File.WriteAllText(figure + ".xml", $"<Figure>\n  <Part name=\"bodies/round\" />\n  {line}\n</Figure>\n");

        var fault = Assert.Throws<ContentException>(() => FigureBuilder.Build(kit, figure));

        Assert.Equal((figure + ".xml", number), (fault.File, fault.Line));
        Assert.Contains(reason, fault.Text);
    }
}
