using ContentBuilder.Tables;

namespace GameTests.Tables;

public class ContentTests
{
    [Fact]
    public void The_games_tables_fit_their_rows_each_other_and_the_texts() =>
        Assert.Empty(TableChecker.CheckContent(Path.Combine(Repository.Root, "content")));
}
