/*
 * Feeds GuideChecker and BadgeChecker small tables written in the code and compares their problems
 * word for word, with the line numbers. Find stands in for the search through real views: it
 * answers with a problem text, or with null when the widget exists.
 */
using ContentBuilder.Checks;
using ContentBuilder.Tables;

namespace GameTests.Content;

/// <summary>The checks of guides and badges, on small tables with the faults that they are there for.</summary>
public sealed class NamedWidgetTests
{
    [Fact]
    public void A_guide_that_a_player_could_not_finish_is_refused()
    {
        const string Columns = "id,guide,talk,npc,talk_position,npc_position,light_id,ui,ui_component,finishevent,is_record,subui,FullPath,ui_control,Thumb_id,over_time,Thumb_show,track\n";
        var found = GuideChecker.Check(
            new TableSource("guides", "id,best_stage,trigger,need_guide\n1,0,GUIDE_TRIGGER,0\n2,0,GUIDE_TRIGER,0\n"),
            new TableSource("steps", Columns
                + "1,1,a,0,0,0,0,0,0,CLICK_GUIDE,0,0,0,0,0,0,0,1\n"
                + "2,1,a,0,0,0,0,0,0,CLICK_CALL_BTN,0,0,0,0,0,0,0,1\n"
                + "5,1,a,0,0,0,call,Main,0,CLICK_CALL_BTN,0,0,0,0,0,0,0,1\n"
                + "4,1,a,0,0,0,gone,Main,0,CLICK_CAL,0,0,0,0,0,0,0,1\n"),
            Find);
        // Guide 2 has a misspelt trigger and no step that names it. Step 5 is in order, because it
        // lights "call" in Main. Step 4 has three faults: an unknown event, a widget that Find
        // rejects and an id below the 5 before it.
        Assert.Equal(
            [
                "guides(3): nothing in the game triggers \"GUIDE_TRIGER\"",
                "guides(3): the guide has no steps",
                "steps(3): nothing is lit, so the player can't do \"CLICK_CALL_BTN\"",
                "steps(5): nothing in the game ends a step with \"CLICK_CAL\"",
                "steps(5): no gone",
                "steps(5): the ids of steps must grow: the game tells by them what the player has done",
            ],
            found.Select(problem => problem.ToString()));
    }

    [Fact]
    public void Badges_need_their_widgets_their_parents_and_the_paths_that_code_names()
    {
        string[] found = BadgeChecker.Check(
            "badges",
            """
            [ { "key": "Main", "children": [
              { "key": "Main.Task", "panel": "Main", "nodeName": "gone" },
              { "key": "Task.Daily", "panel": "Main", "nodeName": "call" } ] } ]
            """,
            Find).Select(problem => problem.ToString()).ToArray();
        // The first two problems come from the table itself. The rest are badges that code names
        // and this small table lacks, so the test picks one of them instead of listing them all.
        Assert.Equal(["badges(2): no gone", "badges(3): \"Task.Daily\" isn't a child of \"Main\""], found[..2]);
        Assert.Contains("badges(1): the badge \"Main.Mall\" is missing", found);
    }

    private static string? Find(string view, string panel, string key, string path) => key == "gone" ? "no gone" : null;
}
