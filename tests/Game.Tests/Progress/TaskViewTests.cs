/*
 * Drives the task window of a running game against the local server. Play writes a TaskBook whose
 * tasks are finished, lets the test adjust it, starts the game and returns the opened TaskView. A
 * test then clicks widgets or sends requests through TaskModel, waits until the result shows in
 * taskData, and compares model and window. Names are shared between tabs and pages: "0" under
 * TopBtns and Content belongs to the daily tasks, "3" to the circle tasks.
 */
using LocalServer.Player;
using LocalServer.Progress;

namespace GameTests.Progress;

/// <summary>The task window, played with a role that has tasks of every kind.</summary>
public sealed class TaskViewTests : PlayedTest
{
    /// <summary>
    /// Looked up at each use, so that a wait also sees a taskData object that has been replaced
    /// meanwhile.
    /// </summary>
    private static TaskModel.TaskData Data => HotFixMode.GameModel.GetModel<TaskModel>().taskData!;

    [Fact]
    public void Daily_tasks_fill_chests_that_open_once()
    {
        // 45 points are enough for the first two chests, and leave room for the tasks claimed
        // below to bring them to 100.
        var window = Play(static book => book.PointsOf(TaskKind.Daily).Active = 45);
        var chests = window.Widget("Content").Find("0")!.Widget("Chests");
        Assert.Equal("45", chests.Widget("points").GetComponent<Text>()!.Value);
        Game.Hand.Click(chests.Widget("0").Widget("ready"));
        playing.CloseReward("RewardPopView");
        Assert.True(chests.Widget("0").Widget("Open").ActiveSelf);
        // Twice, and no answer can come between them.
        for (int i = 0; i < 2; i++)
            HotFixMode.GameModel.GetModel<TaskModel>().SendTaskActive((int)ETaskType.ETT_DAILY, 2, 0, true);
        // Time for both answers. A second request that was refused aloud would show an
        // AutoTipView.
        Game.Hand.Seconds(0.3);
        Assert.Null(HotFixMode.UI.GetUIView<AutoTipView>());
        playing.CloseReward("RewardPopView");
        // One bit for each chest: the click set bit 0, and the request for chest 2 set bit 1.
        Game.WaitUntil(() => Data.dailyAward == 0b11, "both chests are empty");

        Game.Hand.Click(window.Widget("Content").Find("0")!.Widget("AllRewardBtn"));
        playing.CloseReward("TaskRewardView");
        Game.WaitUntil(static () => Data.dailyActive == 100, "all tasks are claimed");

        // The day ends while the window is open.
        server.Clock.Now += TimeSpan.FromDays(1);
        // Only the server's clock was moved, so the game has to learn of the new day by itself,
        // without the window being opened again.
        Game.WaitUntil(static () => Data.dailyActive == 0, "a new day has begun");
        Assert.Equal("0", chests.Widget("points").GetComponent<Text>()!.Value);
        Assert.NotEmpty(HotFixMode.GameModel.GetModel<TaskModel>().FindTasks(ETaskType.ETT_DAILY));
    }

    [Fact]
    public void The_open_window_counts_the_hours_to_new_tasks()
    {
        var window = Play(static _ => { });
        var daily = window.Widget("Content").Find("0")!.Widget("ResetTime");
        string before = daily.ReadText();
        server.Clock.Now += TimeSpan.FromHours(3);
        // A little more than a minute, so that a label which is refreshed once a minute has had
        // its turn.
        Game.Hand.Seconds(61);
        Assert.NotEqual(before, daily.ReadText());
    }

    [Fact]
    public void Circle_tasks_send_their_stars_to_the_chest_and_end_with_the_thirtieth()
    {
        // One claim short of the end: 29 tasks are claimed and the first four chests are open, so
        // the next claim makes 30 and only the last reward is left.
        var window = Play(static book => (book.PointsOf(TaskKind.Circle).Active, book.PointsOf(TaskKind.Circle).Claimed, book.CircleStars) = (29, 0b1111, 13));
        Game.Hand.Click(window.Widget("TopBtns").Find("3")!);
        Game.Hand.Seconds(0.5);
        var page = window.Widget("Content").Find("3")!;
        Game.Hand.Click(page.Widget("CircleTaskItem").Widget("receive").GetChild(1));
        // Short enough that the stars are still on their way when the notification below arrives.
        Game.Hand.Seconds(0.3);
        // News of another task doesn't bring back the stars that fly.
        JumpFunction.SendViewEvent(UINotifyEventArg.UINotifyEvent.TaskChangeNotify2);
        Assert.False(page.Widget("Star").GetChild(0).ActiveSelf);
        var popup = Game.WaitForView("TaskRewardView");
        Game.Hand.Seconds(0.8);
        Assert.Equal("For 30 tasks", popup.Widget("Scroll View").Widget("Item").Parent!.Find("1")!.Widget("desc").GetComponent<Text>()!.Value);
        playing.CloseReward("TaskRewardView");
        Game.WaitUntil(static () => Data.circleActive == 30, "the last task is claimed");
        // Only growth is checked, since the number of stars depends on the task that the role was
        // given.
        Assert.True(Data.circleStar > 13);
        Game.Hand.Seconds(1);
        Game.Hand.Click(page.Widget("Close"));
        playing.CloseReward("RewardPopView");
        Game.WaitUntil(() => page.Widget("CircleFinished").ActiveSelf, "the day is done");
    }

    [Fact]
    public void A_chest_can_be_touched_before_the_server_has_told_of_the_tasks()
    {
        var window = Play(static _ => { });
        // Puts the model back to where it is before the first answer. Data can't be used from here
        // on, as its members would be read from null.
        HotFixMode.GameModel.GetModel<TaskModel>().taskData = null;
        Game.Hand.Click(window.Widget("Content").Find("0")!.Widget("Chests").Widget("4"));
        Assert.Empty(Game.Hand.Errors);
    }

    [Fact]
    public void A_tab_that_comes_back_doesnt_celebrate_again()
    {
        // 20 points make the first daily chest ready, and 26 circle tasks with four open chests
        // leave one to claim without ending the day. So each tab has something to celebrate once.
        var window = Play(static book =>
        {
            book.PointsOf(TaskKind.Daily).Active = 20;
            (book.PointsOf(TaskKind.Circle).Active, book.PointsOf(TaskKind.Circle).Claimed, book.CircleStars) = (26, 0b1111, 7);
        });
        Game.Hand.Click(window.Widget("Content").Find("0")!.Widget("Chests").Widget("0").Widget("ready"));
        playing.CloseReward("RewardPopView");
        Turn("3");
        Game.Hand.Click(window.Widget("Content").Find("3")!.Widget("CircleTaskItem").Widget("receive").GetChild(1));
        playing.CloseReward("TaskRewardView");
        foreach (string tab in (string[])["0", "3"])
        {
            // Both tabs are left and entered again here. Only active effects count, since those
            // that have played may stay in the window switched off.
            Turn(tab);
            Assert.Empty(window.GetComponentsInChildren<ParticleEffect>(includeInactive: false));
        }

        void Turn(string tab)
        {
            Game.Hand.Click(window.Widget("TopBtns").Find(tab)!);
            Game.Hand.Seconds(0.5);
        }
    }

    [Fact]
    public void Two_quick_clicks_swap_a_circle_task_once_while_it_is_free()
    {
        // With one refresh on the book the next swap is free, and the one after it costs 10.
        var window = Play(static book => book.CircleRefreshes = 1);
        Game.Hand.Click(window.Widget("TopBtns").Find("3")!);
        Game.Hand.Seconds(0.5);
        var page = window.Widget("Content").Find("3")!;
        Assert.Equal("Free", page.Widget("CircleRefreshDiamond").ReadText());
        // Sent straight through the model, so that the click below follows before the game has had
        // time to show the new task.
        HotFixMode.GameModel.GetModel<TaskModel>().SendTaskCircle();
        // When the answer is quicker than this click, the next task has its price, and the player is asked first.
        Game.Hand.Click(page.Widget("CircleRefreshImage"));
        Game.WaitUntil(static () => Data.circleTimes == 2, "there is another task");
        // The wait ends as soon as the count is 2. A second swap would come later, so it gets a
        // second to show itself before the count is read again.
        Game.Hand.Seconds(1);
        Assert.Equal(2, Data.circleTimes);
        Assert.Equal("10", page.Widget("CircleRefreshDiamond").ReadText());
    }

    /// <summary>The answer comes a moment before the new task, and until then the button still says that it is free.</summary>
    [Fact]
    public void No_click_between_an_answer_and_the_new_circle_task_pays_for_another()
    {
        Play(static book => book.CircleRefreshes = 1);
        var model = HotFixMode.GameModel.GetModel<TaskModel>();
        // This one never reaches the server, so only the answer comes.
        HotFixMode.Network.Resume(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
        // The model now believes that it has asked for a swap, while the server still counts one
        // refresh.
        model.SendTaskCircle();
        HotFixMode.Network.EndResuming();
        // Pushes the bare answer without touching the TaskBook, which makes the gap between answer
        // and new task last as long as the test needs.
        Game.Meanwhile(() => server.Change(playing.Player.roleId, static role => role.Push(MessageID.MSG_TASK_CIRCLE_ACK, new Msg_RefreshCircleAck())));
        Game.HearServer();
        // The model must hold this request back. If it went out, the server would swap the task
        // and circleTimes would become 2.
        model.SendTaskCircle();
        Game.HearServer();
        Assert.Equal(1, Data.circleTimes);
    }

    /// <summary>Opens the window for a role whose tasks are all done.</summary>
    private SceneObject Play(Action<TaskBook> change)
    {
        // Everything runs twice on the same role, so tasks that enter the book after the first
        // pass are finished too. The change must therefore bear repeating: assign values, don't
        // add to them.
        for (int i = 0; i < 2; i++)
        {
            server.Prepare(role =>
            {
                (role.Get<Profile>().Stage, role.Get<Profile>().BestStage) = (100, 100);
                var book = role.Get<TaskBook>();
                // Progress is taken from each task's own configuration, so that it agrees with the
                // finished status.
                foreach (var task in book.Tasks)
                    (task.Status, task.Progress) = ((int)ETaskStatus.ETS_FINISH, server.Tables.Find<TaskConfig>((int)task.TaskID)!.cond_progress);
                // Comes last, so that a test can override what was set above.
                change(book);
            });
        }
        playing = new PlayingGame(server);
        return playing.Open(Game.WaitForView("MainView"), "task", "TaskView");
    }
}
