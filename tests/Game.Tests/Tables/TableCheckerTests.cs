/*
 * Gives TableChecker small tables with planted faults and compares the full list of messages, so a
 * fault that goes unnoticed and a false alarm both fail. Check turns the problems into sorted text
 * and leaves out those that don't matter here.
 */
using ContentBuilder.Tables;

namespace GameTests.Tables;

public class TableCheckerTests
{
    private const string Objects = "id,name,description,kind,usedlevel,quality,if_skeleton,icon,bg_name,name_call,description_call\n";

    [Fact]
    public void Every_fault_of_a_table_is_listed_with_its_line()
    {
        string[] found = Check(
            new TableSource("a_type_object.txt", Objects + "1,Gold,Gold,1,1,1,0,1,,0,0\n1,Gold,Gold_Desc,1,x,1,0,1,,10005+2,0\n"),
            new TableSource("a_type_shop.txt", "id,name,cyclicality,cd_time,cost_type,cost_number,ticket_id,rate,ticket_id\n1,a,0,0,77,0,0,9,0\n\n2,b,0,0,1,0,0,9\n"),
            new TableSource("a_type_jurisdiction_old.txt", "id\n"),
            new TableSource("s_type_activity_goal.txt", "id,objects\n1,1+2+3+4\n2,1+2+3+4+5\n"));

        // The order is that of the plain text, not of the lines or columns, so a new message has
        // to be put where ordinal sorting places it.
        Assert.Equal(
            [
                "a_type_jurisdiction_old.txt(1): no row class reads this table",
                "a_type_object.txt(3): column \"description\": there is no text \"Gold_Desc\"",
                "a_type_object.txt(3): column \"id\": 1 already stands on line 2",
                "a_type_object.txt(3): column \"name_call\": there is no text \"text_call_10005\"",
                "a_type_object.txt(3): column \"usedlevel\": \"x\" is not a whole number in range",
                "a_type_shop.txt(1): column \"rate\" is read by nobody; declare it in server-columns.txt if the server reads it",
                "a_type_shop.txt(1): column \"ticket_id\" stands there twice",
                "a_type_shop.txt(1): column \"ticket_number\" is missing",
                "a_type_shop.txt(2): column \"cost_type\": a_type_object.txt has no row 77",
                "a_type_shop.txt(4): 8 cells under 9 columns",
                "s_type_activity_goal.txt(3): column \"objects\": the game shows only the first 4 rewards of an event's goal",
            ],
            found);
    }

    /// <summary>
    /// A problem with the word "missing" is kept only if it names a column, as for ticket_number.
    /// </summary>
    private static string[] Check(params TableSource[] tables) =>
        [.. TableChecker.Check(tables, "", new HashSet<string> { "Gold" })
            .Select(problem => problem.ToString())
            .Where(problem => !problem.Contains("missing") || problem.Contains("column"))
            .Order(StringComparer.Ordinal)];
}
