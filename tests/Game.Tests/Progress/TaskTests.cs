/*
 * Checks the server's task rules through requests and the notices that follow them. Most tests
 * bring the role into a state with server.Change, then make the server act on it by a request, a
 * new login or a heartbeat, and compare the answer and the last TaskChangeNty with what is due.
 * role.TaskData is what the login told, so it does not follow later changes. Two tests work
 * without requests: one walks the tables to check that the novice parts can be done in order, the
 * other calls TaskRules directly.
 */
using LocalServer;
using LocalServer.Player;
using LocalServer.Progress;

namespace GameTests.Progress;

/// <summary>Tasks from their first appearance to the chest of a whole stage, and what a new day does to them.</summary>
public sealed class TaskTests : ProtocolTest
{
    private const uint SummonTenTimes = 850101;

    [Fact]
    public void A_task_is_paid_once_when_it_is_done()
    {
        Assert.Equal((int)ETaskStatus.ETS_ACCEPT, role.TaskData!.TaskLists.Single(task => task.TaskID == SummonTenTimes).Status);
        // Nine of the ten calls, so that the claim below comes just one too early.
        for (int i = 0; i < 9; i++)
            client.Ask<Msg_HeroCallAck>(MessageID.MSG_HERO_CALL_REQ, new Msg_HeroCallReq());
        Assert.Equal((uint)MessageRetCode.MRC_TASK_NOT_FINISHED, Claim(SummonTenTimes).RetCode);
        client.Ask<Msg_HeroCallAck>(MessageID.MSG_HERO_CALL_REQ, new Msg_HeroCallReq());
        // The notice of the tenth call; those before it carry a lower progress.
        var changed = client.Told<TaskChangeNty>(MessageID.MSG_TASK_CHANGE_NTY)!.ChangeLists.Single(task => task.TaskID == SummonTenTimes);
        Assert.Equal((10, (int)ETaskStatus.ETS_FINISH), (changed.Progress, changed.Status));

        var paid = Claim(SummonTenTimes);
        Assert.Equal((0u, 3, 300), (paid.RetCode, paid.Items[0].ItemID, paid.Items[0].ItemNum));
        // Each claimed novice task is worth one point towards the chests.
        Assert.Equal(1, client.Told<TaskChangeNty>(MessageID.MSG_TASK_CHANGE_NTY)!.NewerActive);
        Assert.Equal((uint)MessageRetCode.MRC_TASK_ALREAY_COMMIT, Claim(SummonTenTimes).RetCode);
    }

    [Fact]
    public void Claiming_all_achievements_claims_their_next_steps_too()
    {
        server.Change(role.RoleID, static role =>
        {
            role.Get<Profile>().BestStage = 120;
            // The stage is also written into the book as a deed, because a task that begins later
            // takes its progress from there. That lets the follow-up steps begin already finished.
            TaskRules.Remember(role.Get<TaskBook>(), new Deed(TaskCondition.ReachStage, 120));
        });
        // The tasks are worked out at login, so the role has to come back before the new stage
        // shows in them.
        client.Dispose();
        (client, role) = server.Play("Crumpet");
        // A type without a task ID claims whatever is finished in that type.
        var paid = client.Ask<Msg_TaskCommitAck>(MessageID.MSG_TASK_COMMIT_REQ, new Msg_TaskCommitReq { TaskType = (uint)TaskKind.Achievement });
        // The three rewards arrive added up as one item, and not as three.
        Assert.Equal(20 + 40 + 60, Assert.Single(paid.Items).ItemNum);
        // A step that begins finished because of the claim must be claimed in the same request.
        Assert.DoesNotContain(client.Told<TaskChangeNty>(MessageID.MSG_TASK_CHANGE_NTY)!.ChangeLists, static task => task.Status == (int)ETaskStatus.ETS_FINISH);
    }

    /// <summary>At stage 50 there are achievements, and the valley, but no castles and no arena yet.</summary>
    [Fact]
    public void Nobody_is_asked_for_what_is_still_closed()
    {
        server.Change(role.RoleID, static role => role.Get<Profile>().BestStage = 50);
        // A new login is needed, as the list of tasks read below is the one the login gives.
        client.Dispose();
        (client, role) = server.Play("Crumpet");
        var asked = role.TaskData!.TaskLists.Select(task => server.Tables.Find<TaskRule>((int)task.TaskID)!.condition).ToHashSet();
        Assert.Contains(TaskCondition.FightInValley, asked);
        Assert.DoesNotContain(TaskCondition.WinCastleRoom, asked);
        Assert.DoesNotContain(TaskCondition.FightInArena, asked);
    }

    /// <summary>First steps come in parts that must be done whole, so the parts before one have led to all that it asks for.</summary>
    [Fact]
    public void First_steps_ask_for_nothing_that_is_still_closed()
    {
        // The starting point is the stage at which the first steps themselves open; whoever sees
        // part one has come at least that far.
        int reached = server.Tables.Find<UnlockConfig>(GameFunction.FirstSteps)!.best_stage;
        // The order by position matters, since reached carries the result of one part over to the
        // next.
        foreach (var part in server.Tables.Rows<TaskConfig>().Where(static row => row.type == (int)TaskKind.Novice).GroupBy(static row => row.position).OrderBy(static part => part.Key))
        {
            // Compares with the value from before this part, so a task cannot rely on a stage that
            // its own part asks for.
            Assert.All(part, task => Assert.True(OpensAt(task) <= reached, $"{task.ID} opens at stage {OpensAt(task)}, its part at {reached}"));
            // Raises the mark to the highest stage this part demands. Appending the old value
            // keeps it from falling and gives Max something to work on when a part has no such
            // task: from 10, goals of 15 and 20 lead to 20, and no goals leave 10.
            reached = part.Where(task => Rule(task).condition == TaskCondition.ReachStage).Select(static task => task.cond_progress).Append(reached).Max();
        }

        TaskRule Rule(TaskConfig task) => server.Tables.Find<TaskRule>(task.ID)!;

        // The latest stage among all that a task depends on: the function behind its condition,
        // the functions its jump leads to and, for filled battle positions, the place with that
        // number.
        int OpensAt(TaskConfig task)
        {
            int function = TaskRules.FunctionFor(Rule(task).condition);
            var needed = server.Tables.Rows<UnlockConfig>().Where(row => row.ID == function || row.mission_jump.Contains(task.switchParam)).Select(static row => row.best_stage);
            // The 0 has no influence on the maximum but keeps the sequence from being empty, for
            // which Max would throw.
            int position = Rule(task).condition == TaskCondition.FillBattlePositions ? server.Tables.Find<BattlePlacesConfig>(task.cond_progress)!.best_stage : 0;
            return needed.Append(position).Max();
        }
    }

    [Fact]
    public void A_whole_novice_stage_ends_with_its_own_chest()
    {
        // With all tasks finished, nothing but the order of the parts can hold a claim back.
        server.Change(role.RoleID, role =>
        {
            foreach (var task in role.Get<TaskBook>().Tasks)
                task.Status = (int)ETaskStatus.ETS_FINISH;
        });
        // Finished tasks give no points until they are claimed, so the first chest is still out of
        // reach.
        Assert.Equal((uint)MessageRetCode.MRC_TASK_ACTBOX_ACT_LESS, Open(1).RetCode);
        for (int part = 1; part <= 4; part++)
        {
            uint[] tasks = [.. role.TaskData!.TaskLists.Select(static task => task.TaskID).Where(id => server.Tables.Find<TaskConfig>((int)id)!.position == part)];
            Assert.NotEmpty(tasks);
            // A part opens with the gift of the one before.
            if (part > 1)
            {
                // The tasks of this part are finished and yet unknown to a claim until the chest
                // before is open.
                Assert.Equal((uint)MessageRetCode.MRC_TASK_INVALID_ID, Claim(tasks[0]).RetCode);
                Assert.Equal(0u, Open(part - 1).RetCode);
            }
            foreach (uint task in tasks)
                Assert.Equal(0u, Claim(task).RetCode);
            // In the fourth round all 20 tasks are claimed, and the last chest is still refused
            // because the gift of part 4 has not been opened.
            Assert.Equal((uint)MessageRetCode.MRC_TASK_ACTBOX_ACT_LESS, Open(5).RetCode);
        }
        Assert.Equal(0u, Open(4).RetCode);
        Assert.InRange(Open(5).Items[0].ItemID, 101001, 104010);
        Assert.Equal((uint)MessageRetCode.MRC_TASK_ACTBOX_RECEIVED, Open(5).RetCode);

        var news = client.Notices.Where(notice => notice.Header.Id == MessageID.MSG_TASK_CHANGE_NTY)
            .Select(notice => MessageCodec.Deserialize<TaskChangeNty>(notice.Body)).ToArray();
        // Four parts of five tasks make 20 points, and five opened chests make 0b11111, which is
        // 31.
        Assert.Equal((20, 31), (news[^1].NewerActive, news[^1].NewerAward));
        // The chest has led on to the next stage, so one of its tasks must turn up in some notice.
        Assert.Contains(news.SelectMany(notice => notice.ChangeLists), task => task.TaskID == 850201);
    }

    [Fact]
    public void A_new_day_brings_the_daily_tasks_anew()
    {
        server.Change(role.RoleID, role => role.Get<Profile>().BestStage = 95);
        server.Clock.Now += TimeSpan.FromDays(1);
        // The server notices the new day when the client next speaks, so the clock alone would
        // change nothing.
        client.Ask<Msg_HeartBeatAck>(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
        var day = client.Told<TaskChangeNty>(MessageID.MSG_TASK_CHANGE_NTY)!;
        Assert.Contains(day.ChangeLists, task => task.TaskID == 853001);
        // Of the tasks with these IDs just one is given for a day, which lets the lines below name
        // it with Single.
        Assert.Single(day.ChangeLists, task => task.TaskID is > 855000 and < 856000);

        uint circle = day.ChangeLists.Single(task => task.TaskID is > 855000 and < 856000).TaskID;
        Assert.Equal(0u, client.Ask<Msg_RefreshCircleAck>(MessageID.MSG_TASK_CIRCLE_REQ, new Msg_RefreshCircleReq()).RetCode);
        var swap = client.Told<TaskChangeNty>(MessageID.MSG_TASK_CHANGE_NTY)!;
        Assert.NotEqual(circle, Assert.Single(swap.ChangeLists).TaskID);
        // The swap is told as one new task and one to remove; without the latter the client would
        // keep both.
        Assert.Equal([circle], swap.RemoveLists);

        server.Clock.Now += TimeSpan.FromDays(1);
        client.Ask<Msg_HeartBeatAck>(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
        var next = client.Told<TaskChangeNty>(MessageID.MSG_TASK_CHANGE_NTY)!;
        Assert.Contains(next.ChangeLists, task => task.TaskID == 853001);
        // The same ID returns on the next day. If it were also named for removal, the client could
        // drop the task it has just been given.
        Assert.DoesNotContain(853001ul, next.RemoveLists);
    }

    /// <summary>
    /// One case goes a day ahead, the other some sixteen years back, and both return by the same
    /// distance.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(-6000)]
    public void A_clock_that_was_wrong_for_a_moment_takes_no_progress_away(int days)
    {
        const uint SomeWeekly = 854001;
        server.Change(role.RoleID, static role => role.Get<Profile>().BestStage = 95);
        // Brings the daily and weekly tasks that open with the new best stage.
        Jump(1);
        server.Change(role.RoleID, static role =>
        {
            var book = role.Get<TaskBook>();
            // Each task gets a progress that a fresh one would not have, so a reset cannot pass
            // unnoticed.
            book.Tasks.ForEach(static task => task.Progress++);
            book.PointsOf(TaskKind.Weekly).Active = book.PointsOf(TaskKind.Daily).Active = 60;
            book.PointsOf(TaskKind.Daily).Claim(1);
        });
        string[] before = ReadAsync();
        Assert.Contains(before, task => task.Contains($"{SomeWeekly}", StringComparison.Ordinal));
        Jump(days);
        // Makes sure that the wrong date did change the tasks; otherwise the comparison after the
        // return would prove nothing.
        Assert.NotEqual(before, ReadAsync());
        // The notice read at the end has to come from the jump back and not from an earlier one.
        client.Notices.Clear();
        Jump(-days);
        Assert.Equal(before, ReadAsync());
        var told = client.Told<TaskChangeNty>(MessageID.MSG_TASK_CHANGE_NTY)!;
        // The chest claimed above is the first bit, hence 1; points and chest must also be told to
        // the client, not only kept.
        Assert.Equal((60, 1, 60), (told.DailyActive, told.DailyAward, told.WeeklyActive));

        void Jump(int days)
        {
            server.Clock.Now += TimeSpan.FromDays(days);
            client.Ask<Msg_HeartBeatAck>(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
        }

        string[] ReadAsync()
        {
            string[] tasks = [];
            // The lines are sorted, so tasks that come back in another order still compare as
            // equal.
            server.Change(role.RoleID, role => tasks = [.. role.Get<TaskBook>().Tasks.Select(static task => $"{task.TaskID}: {task.Progress}, {task.Status}").Order(StringComparer.Ordinal)]);
            return tasks;
        }
    }

    [Fact]
    public void Whoever_has_signed_in_before_the_daily_tasks_open_has_done_that_one()
    {
        server.Change(role.RoleID, static role => (role.Get<Profile>().Stage, role.Get<Profile>().BestStage) = (24, 24));
        // Signed at stage 24, while there is no daily task yet that could count it.
        Assert.Equal(0u, client.Ask<Msg_SignSignedAck>(MessageID.MSG_SIGN_SIGNED_REQ, new Msg_SignSignedReq { type = 1 }).result);
        var start = client.Ask<Msg_BattleStartAck>(MessageID.MSG_BATTLE_START_REQ, new Msg_BattleStartReq());
        var report = new Msg_BattleEndReq { StageID = start.CurStageid, md5 = start.randcode.ToString(System.Globalization.CultureInfo.InvariantCulture) };
        // The hash is taken over the report while its md5 field still holds the random code from
        // the start of the battle, and then replaces that code. The order of the two assignments
        // must stay.
        report.md5 = EXTool.GetProtoMD5(report);
        Assert.Equal(0u, client.Ask<Msg_BattleEndAck>(MessageID.MSG_BATTLE_END_REQ, report).RetCode);
        var daily = client.Told<TaskChangeNty>(MessageID.MSG_TASK_CHANGE_NTY)!.ChangeLists;
        // Winning the battle opens the daily tasks, and the one for signing in starts finished
        // because the deed was remembered. The other task must not gain from it.
        Assert.Equal((int)ETaskStatus.ETS_FINISH, daily.Single(static task => task.TaskID == 853006).Status);
        Assert.Equal(0, daily.Single(static task => task.TaskID == 853001).Progress);
    }

    /// <summary>
    /// Merges add up, 3 + 2 = 5. A stage is the highest reached, so 2 after 3 leaves 3. With grade
    /// 4 asked for, the three merges of grade 3 do not count and the two of grade 4 do.
    /// </summary>
    [Theory]
    [InlineData(TaskCondition.Merge, 0, 3, 2, 5)]
    [InlineData(TaskCondition.ReachStage, 0, 3, 2, 3)]
    [InlineData(TaskCondition.MergeUpToGrade, 4, 3, 2, 2)]
    public void Deeds_are_counted_or_reached(TaskCondition condition, int parameter, int first, int second, int progress)
    {
        // The goal of 100 is far above the numbers used, so it does not cut the progress short.
        var rule = new TaskRule { condition = condition, parameter = parameter, progress = 100 };
        var book = new TaskBook();
        var task = TaskRules.Begin(rule, TaskKind.Daily, book);
        foreach (var deed in new[] { new Deed(condition, first, parameter == 0 ? 0 : 3), new Deed(condition, second, parameter) })
        {
            // The running task and the book both get each deed, since the two ways of counting are
            // compared below.
            TaskRules.MoveOn(task, rule, deed);
            TaskRules.Remember(book, deed);
        }
        Assert.Equal(progress, task.Progress);
        // An achievement that begins afterwards must reach the same progress from the book alone.
        Assert.Equal(progress, TaskRules.Begin(rule, TaskKind.Achievement, book).Progress);
    }

    private Msg_TaskCommitAck Claim(uint task) => client.Ask<Msg_TaskCommitAck>(MessageID.MSG_TASK_COMMIT_REQ, new Msg_TaskCommitReq { TaskID = task });

    /// <summary>
    /// Chests count from 1: 1 to 4 belong to the parts, and 5 ends the stage.
    /// </summary>
    private Msg_ActiveBoxAck Open(int chest) =>
        client.Ask<Msg_ActiveBoxAck>(MessageID.MSG_TASK_ACTIVE_REQ, new Msg_ActiveBoxReq { Type = (int)TaskKind.Novice, ActIndex = chest });
}
