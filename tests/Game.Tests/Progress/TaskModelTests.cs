/*
 * Feeds the task model with login data and change notices made by hand and checks what it derives
 * from them: badge numbers, the novice stage, texts and the order of a list. A PlayingGame is
 * started first in each test, as the model, the badge tree and the texts belong to the running
 * game. Each InitTaskData call stands for a login and gives the whole state anew, so consecutive
 * cases do not add up. Tasks and Badge build the input and read the result.
 */
namespace GameTests.Progress;

/// <summary>What the game makes of the tasks that the server tells: badges, novice stages, texts.</summary>
public sealed class TaskModelTests : PlayedTest
{
    private const int InProgress = (int)ETaskStatus.ETS_ACCEPT, Finished = (int)ETaskStatus.ETS_FINISH, Claimed = (int)ETaskStatus.ETS_COMMIT;

    private static TaskModel Model => HotFixMode.GameModel.GetModel<TaskModel>();

    [Fact]
    public void Badges_count_what_can_be_claimed()
    {
        playing = new PlayingGame(server);
        // A chest is due at every 20 points up to 100, and award holds one bit for each chest
        // taken. So 19 points light nothing, and 100 points with two chests taken leave three; 120
        // points light nothing.
        foreach (var (points, award, ready) in ((int, int, int)[])[(19, 0, 0), (20, 0, 1), (100, 0b11, 3), (100, 0, 5), (120, 0, 0)])
        {
            Model.InitTaskData(new TaskLoginData { DailyActive = points, DailyAward = award });
            Assert.Equal(ready, Badge(RedPointConst.TaskDailyBox));
        }

        // Logging out clears all badges; the same role's chests must light them again.
        Model.InitTaskData(new TaskLoginData { DailyActive = 40 });
        // The same points come again after this, so the model must not skip the badges because its
        // data looks unchanged.
        HotFixMode.UI.RedPoint.Clear();
        Model.InitTaskData(new TaskLoginData { DailyActive = 40 });
        Assert.Equal(2, Badge(RedPointConst.TaskDailyBox));

        Model.InitTaskData(new TaskLoginData { TaskLists = Tasks(Finished, 853001, 850101) });
        // One of the two tasks is a daily one and the other a novice one, so the weekly badge
        // stays at 0.
        Assert.Equal((1, 0), (Badge(RedPointConst.TaskDailyFinished), Badge(RedPointConst.TaskWeeklyFinished)));
    }

    [Fact]
    public void Novice_stages_follow_each_other_to_the_end()
    {
        playing = new PlayingGame(server);
        uint[] first = [850101, 850102, 850103, 850104, 850105];
        // Three parts of five tasks each, which together with the first five make up the whole
        // first stage.
        uint[] others = [.. Model.taskConfigDic.Values.Where(static row => row is { type: 5, position: 2 or 3 or 4 }).Select(static row => (uint)row.ID)];
        Assert.Equal(15, others.Length);

        // Seven points: the first chest is ready; the second tab opens with it.
        Model.InitTaskData(new TaskLoginData { NewerActive = 7, TaskLists = [.. Tasks(Claimed, first), .. Tasks(Finished, others)] });
        // The finished tasks of the second part do not count on its tab as long as the gift of the
        // first part has not been taken.
        Assert.Equal((1, 1, 0), (Model.noviceTaskStage, Badge(RedPointConst.NoviceTaskTab1), Badge(RedPointConst.NoviceTaskTab2)));
        // Finished and claimed tasks both count as done, but no gift has been taken yet.
        Assert.Equal((true, false), (Model.noviceTaskAllFinished, Model.noviceRewardAllReceived));
        Model.InitTaskData(new TaskLoginData { NewerActive = 7, NewerAward = 1, TaskLists = [.. Tasks(Claimed, first), .. Tasks(Finished, others)] });
        // With the first bit set the first tab goes dark, and the second shows its five finished
        // tasks.
        Assert.Equal((0, 5), (Badge(RedPointConst.NoviceTaskTab1), Badge(RedPointConst.NoviceTaskTab2)));

        Model.InitTaskData(new TaskLoginData { NewerActive = 20, NewerAward = 0b1111, TaskLists = Tasks(Claimed, [.. first, .. others]) });
        // All four part gifts are taken and the fifth is not, which is what lights the devil's
        // badge.
        Assert.Equal((true, true, 1), (Model.noviceTaskAllFinished, Model.noviceRewardAllReceived, Badge(RedPointConst.NoviceTaskDevil)));
        Model.InitTaskData(new TaskLoginData { NewerActive = 20, NewerAward = 0b11111, TaskLists = Tasks(InProgress, 850601) });
        // The fifth bit closes stage 1. The total now covers two stages of 20 points.
        Assert.Equal((2, 40), (Model.noviceTaskStage, Model.noviceTaskTotalActive));
        Assert.Equal([6, 7, 8, 9], Model.novicePosArr);

        Model.InitTaskData(new TaskLoginData { NewerActive = 100, NewerAward = 0x1FFFFFF });
        // 0x1FFFFFF has 25 bits set, five gifts in each of five stages; nothing is left, and stage
        // 0 says so.
        Assert.Equal((0, 0), (Model.noviceTaskStage, Badge(RedPointConst.NoviceTask)));
    }

    [Fact]
    public void An_achievement_is_celebrated_once_however_often_it_is_told()
    {
        playing = new PlayingGame(server);
        var news = new TaskChangeNty { ChangeLists = Tasks(Finished, 856031) };
        Game.Meanwhile(() => server.Change(playing.Player.roleId, role =>
        {
            // Both notices leave in the same change, so the second arrives while the first is
            // still being celebrated.
            role.Push(MessageID.MSG_TASK_CHANGE_NTY, news);
            role.Push(MessageID.MSG_TASK_CHANGE_NTY, news);
        }));
        var banner = Game.WaitForView("SuccessView").Widget("Bg");
        Game.WaitUntil(() => banner.ActiveSelf, "the banner is shown");
        Game.Hand.Seconds(4);
        // A second celebration waiting behind the first would keep the banner up.
        Assert.False(banner.ActiveSelf);
    }

    [Fact]
    public void Texts_take_their_numbers_from_the_task()
    {
        playing = new PlayingGame(server);
        var task = new TaskConfig { cond_progress = 7, cond_param1 = 3 };
        // The numbers in the list choose what is filled in: 81 brings the 7 of cond_progress and
        // 82 the 3 of cond_param1, while 0 leaves the placeholder as it is.
        Assert.Equal("Summon 7 times", TaskModel.HandleLocalizationLabel(task, "Task_Desc_1", [81]));
        Assert.Equal("Merge a rascal of grade 3 or better", TaskModel.HandleLocalizationLabel(task, "Task_Desc_4", [81, 82]));
        Assert.Equal("Reach stage {0}", TaskModel.HandleLocalizationLabel(task, "Task_Desc_3", [0]));

        // The four statuses start as claimed, in progress, finished and 0, so a sort that does
        // nothing would be noticed.
        var list = Tasks(Claimed, 1, 2, 3, 4);
        (list[1].Status, list[2].Status, list[3].Status) = (InProgress, Finished, 0);
        TaskModel.SortTaskList(list);
        Assert.Equal([Finished, InProgress, 0, Claimed], list.Select(static item => item.Status));
    }

    private static List<TaskItem> Tasks(int status, params uint[] ids) => [.. ids.Select(id => new TaskItem { TaskID = id, Status = status })];

    private static int Badge(string path) => HotFixMode.UI.RedPoint.GetNode(path)!.pointNum;
}
