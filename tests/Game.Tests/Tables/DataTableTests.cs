/*
 * Feeds small tables, written out as text, to DataTable.Parse and checks the rows or the error
 * that come back. Between them the tests fix how lines are counted, how a column finds its member,
 * and where a cell is read leniently and where strictly.
 */
namespace GameTests.Tables;

public class DataTableTests
{
    [Fact]
    public void Lines_keep_their_numbers_over_blank_lines_and_line_ends()
    {
        var table = DataTable<GuildLevelConfig>.Parse("\uFEFFlevel,exp,number,note\r\n1,100,20,a\r\n\r\n2,18446744073709551615,25,b\r\n");

        Assert.Equal(2, table.Count);
        Assert.Null(table[0]);
        Assert.Null(table[2]);
        Assert.Equal((1, 100ul, 20), (table[1]!.Level, table[1]!.exp, table[1]!.num));
        Assert.Equal((2, ulong.MaxValue, 25), (table[3]!.Level, table[3]!.exp, table[3]!.num));
    }

    [Fact]
    public void Members_are_filled_by_name_number_and_reading_form()
    {
        var way = DataTable<GetWayConfig>.Parse("note,icon,target,id\na+b,,3+x+5,7").GetAllDataRows()[0];
        Assert.Equal(7, way.ID);
        // An unreadable part of this list becomes 0 and keeps its place, so 5 stays third.
        Assert.Equal([3, 0, 5], way.targets);
        // An empty cell gives a list with one empty text, not an empty list.
        Assert.Equal([""], way.icons);
        Assert.Equal(["a", "b"], way.notes);

        var hero = DataTable<CharacterConfig>.Parse(
            "id,kind,grade,type,quality,advance,attack_id,attack_distance,skill_id,skill_distance,star,art_id,battle_jason,p0,p33,zoom,advance_id,initial_id\n" +
            "101001,1,1,1,1,0,1,1.5,2,3,1,devil,devil,1e3,-0.5,1,101002,101001").GetAllDataRows()[0];
        // The number after the p is the index: p0 fills 0 and p33 fills 33. There is no column p1,
        // so that value stays 0.
        Assert.Equal((1000, 0, -0.5), (hero.attributes[0], hero.attributes[1], hero.attributes[33]));
    }

    [Theory]
    [InlineData("id,stage", "1,2", "best_stage", "the header lacks this column")]
    [InlineData("id,best_stage,trigger,need_guide", "1,2", "trigger", "the line ends after 2 cells")]
    [InlineData("id,best_stage,trigger,need_guide", "1,,A,0", "best_stage", "\"\" is not a whole number in range")]
    [InlineData("id,best_stage,trigger,need_guide", "3000000000,1,A,0", "id", "\"3000000000\" is not a whole number in range")]
    public void A_bad_cell_is_named(string header, string row, string column, string reason)
    {
        var error = Assert.Throws<DataTableException>(() => DataTable<GuideConfig>.Parse($"{header}\n\n{row}"));
        // Messages count lines from 1, unlike the table's index: header 1, blank 2, row 3.
        Assert.Equal($"a_type_rookie_guide.txt, line 3, column \"{column}\": {reason}", error.Message);
    }

    [Fact]
    public void A_strict_list_takes_no_empty_cell_and_a_widened_number_no_fraction()
    {
        const string unlock = "id,level,best_stage,reward,reward_amount,note,steps,is_auto,effect,show,name,description,mission_jump\n1,1,1,1,1,,1,1,1,1,a,b,";
        Assert.Equal([1, 2], DataTable<UnlockConfig>.Parse(unlock + "1+2").GetAllDataRows()[0].mission_jump);
        // The text ends in a comma, so the last cell is empty, which this list refuses.
        Assert.Throws<DataTableException>(() => DataTable<UnlockConfig>.Parse(unlock));

        const string stage = "id,level,combat,support_time,box_magicka_reward,box_diamond_reward\n1,1,1,1,5000000000,";
        Assert.Equal(20L, DataTable<LevelConfig>.Parse(stage + "20").GetAllDataRows()[0].boxDiamondReward);
        // 5000000000 is accepted in the magicka column of the same row but is too large for the
        // diamond column.
        Assert.Throws<DataTableException>(() => DataTable<LevelConfig>.Parse(stage + "5000000000"));
    }
}
