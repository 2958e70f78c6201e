/*
 * Holds the repository's own content to the content builder's checks, which return a list of
 * faults that must be empty. The tables are checked against the server's row classes too, and the
 * second test runs the build command's search for faults on the same folder.
 */
using System.Reflection;
using ContentBuilder;
using ContentBuilder.Building;
using ContentBuilder.Tables;
using LocalServer;

namespace GameTests.Tables;

public class ContentTests
{
    [Fact]
    public void The_games_tables_fit_their_rows_each_other_and_the_texts()
    {
        // Row classes are found by their attribute, so a new one in the server's assembly is
        // checked without a change here.
        var serverRows = typeof(TaskRule).Assembly.GetTypes().Where(type => type.GetCustomAttribute<TableAttribute>() is not null);
        Assert.Empty(TableChecker.CheckContent(Path.Combine(Repository.Root, "content"), serverRows));
    }

    [Fact]
    public void The_games_pictures_texts_guides_and_badges_have_no_fault()
    {
        Assert.Empty(BuildCommand.FindFaults(new CommandLine(["--content", Path.Combine(Repository.Root, "content")])));
        GameFramework.Kestrav.GameFrameworkMode.ShutDown();
    }
}
