using System.Reflection;
using ContentBuilder.Tables;
using HotFix.Kestrav;
using LocalServer;

namespace GameTests.Tables;

public class ContentTests
{
    [Fact]
    public void The_games_tables_fit_their_rows_each_other_and_the_texts()
    {
        IEnumerable<Type> serverRows = typeof(TaskRule).Assembly.GetTypes().Where(type => type.GetCustomAttribute<TableAttribute>() != null);
        Assert.Empty(TableChecker.CheckContent(Path.Combine(Repository.Root, "content"), serverRows));
    }
}
