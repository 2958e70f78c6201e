/*
 * Plays the novice tasks through their windows, from single tasks over the gift of each part to
 * the devil that ends a stage. Play prepares a role on the server in the state a test starts from
 * and only then starts the game, so it has to be called before any view is looked for. Row and
 * ClaimButton find the places to click. As answers arrive later than clicks, the tests wait for a
 * visible or modelled result before they go on.
 */
using LocalServer.Player;
using LocalServer.Progress;

namespace GameTests.Progress;

/// <summary>The first steps, played from the banner on the main screen to the devil at the end of a stage.</summary>
public sealed class NoviceTaskTests : PlayedTest
{
    private static TaskModel Model => HotFixMode.GameModel.GetModel<TaskModel>();

    [Fact]
    public void A_stage_is_played_part_by_part_and_ends_with_a_devil()
    {
        Play(stage: 1);
        var window = playing.Open(Game.WaitForView("MainView"), "novicetask", "NoviceTaskView");
        var task = window.Widget("task");
        var gift = task.Widget("sum");
        Game.Hand.Click(window.Widget("tab").Find("1")!);
        Game.WaitUntil(static () => HotFixMode.UI.GetUIView<AutoTipView>() is not null, "the player is told that the part is closed");
        // The title of the first part is still there, so the closed tab has not been entered.
        Assert.Equal("Step 1 gift", gift.Widget("title").GetComponent<Text>()!.Value);

        for (int part = 1; part <= 4; part++)
        {
            for (int i = 0; i < 5; i++)
            {
                // What can be claimed always comes first.
                Game.Hand.Click(ClaimButton(Row(task, 0)));
                // A copy for this round, since a for loop shares one variable among all the
                // closures made in it. The third claim, with i at 2, waits for 3/5.
                int done = i + 1;
                playing.CloseReward("TaskRewardView", "ConfirmBtn");
                Game.WaitUntil(() => gift.Widget("progresstext").GetComponent<Text>()!.Value == $"{done}/5", "the gift has come nearer");
            }
            Game.Hand.Click(ClaimButton(gift));
            playing.CloseReward("RewardPopView", "ConfirmBtn");
            int claimed = part;
            // The next part opens with this gift, so its tasks must not be clicked earlier.
            Game.WaitUntil(() => Model.IsNoviceClaimed(claimed), "the gift is claimed");
        }

        var prize = playing.Open(task, "devilbtn", "NoviceTaskDevilView");
        Game.Hand.Click(prize.Widget("stage1").Widget("receive"));
        Game.Hand.Seconds(1);
        Game.Hand.Click(prize.Widget("Win").Widget("close"));
        // Closing the win panel leaves the window itself open; it goes once the devil has been
        // welcomed.
        Assert.NotNull(Game.FindView("NoviceTaskDevilView"));
        playing.WelcomeDevil();
        Game.WaitUntil(() => Model.noviceTaskStage == 2, "the next stage has begun");
        Assert.Null(Game.FindView("NoviceTaskDevilView"));
        Assert.Null(Game.FindView("NoviceTaskView"));
    }

    [Fact]
    public void The_second_stage_lets_the_player_choose_his_devil()
    {
        Play(stage: 2, isClaimed: true);
        var window = playing.Open(Game.WaitForView("MainView"), "novicetask", "NoviceTaskView");
        var prize = playing.Open(window.Widget("task"), "devilbtn", "NoviceTaskDevilView");
        var panel = prize.Widget("stage2");
        // Nothing is chosen yet, so this click can bring only a tip; the choice and the real claim
        // follow.
        Game.Hand.Click(panel.Widget("cannot"));
        Game.WaitUntil(static () => HotFixMode.UI.GetUIView<AutoTipView>() is not null, "the player is told to choose first");
        Game.Hand.Click(panel.Widget("items").Widget("2"));
        Game.Hand.Seconds(0.5);
        Game.Hand.Click(panel.Widget("receive"));
        playing.WelcomeDevil();
        Game.WaitUntil(() => HotFixMode.GameModel.GetModel<CompoundModel>().heroes.Values.Any(static hero => hero.heroid == 103001), "the chosen one has moved in");
        Assert.Equal(3, Model.noviceTaskStage);
    }

    [Fact]
    public void A_refused_reward_keeps_nobody_in_its_window()
    {
        ulong role = Play(stage: 1, isClaimed: true);
        var window = playing.Open(Game.WaitForView("MainView"), "novicetask", "NoviceTaskView");
        var prize = playing.Open(window.Widget("task"), "devilbtn", "NoviceTaskDevilView");
        // The window already shows the reward as ready when the server forgets the claimed gifts.
        // The client still sends its request, and the server refuses it.
        server.Change(role, static role => role.Get<TaskBook>().PointsOf(TaskKind.Novice).Claimed = 0);
        Game.Hand.Click(prize.Widget("stage1").Widget("receive"));
        Game.WaitUntil(static () => HotFixMode.UI.GetUIView<AutoTipView>() is not null, "the player is told why");
        // The refusal must not leave the window locked, so closing has to work straight after the
        // tip.
        Game.Hand.Click(prize.Widget("close"));
        Game.WaitUntil(() => Game.FindView("NoviceTaskDevilView") is null, "the window is closed");
    }

    /// <summary>
    /// The rows are named by their index and lie beside the template "taskitem", whose parent is
    /// therefore the container to search.
    /// </summary>
    private static SceneObject Row(SceneObject task, int index) => task.Widget("tasklist").Widget("taskitem").Parent!.Find($"{index}")!;

    /// <summary>It lies on the frame of what can be claimed.</summary>
    private static SceneObject ClaimButton(SceneObject place) => place.Widget("receive").GetChild(1);

    /// <summary>Plays with a role on this novice stage whose tasks are all done, or even claimed with all gifts.</summary>
    private ulong Play(int stage, bool isClaimed = false)
    {
        // Each login gives the tasks of the stage that is due.
        ulong id = 0;
        // Five gifts, one bit each, belong to a stage, and those of earlier stages count as taken:
        // stage 1 gives (1 << 0) - 1 = 0, stage 2 gives (1 << 5) - 1 = 31.
        int claimed = (1 << (stage - 1) * 5) - 1;
        // The first round marks the earlier stages as claimed, so that the login of the second
        // brings the tasks of the wanted stage, which are then filled in.
        for (int i = 0; i < 2; i++)
        {
            id = server.Prepare(role =>
            {
                (role.Get<Profile>().Stage, role.Get<Profile>().BestStage) = (30, 30);
                var book = role.Get<TaskBook>();
                foreach (var task in book.Tasks)
                    (task.Status, task.Progress) = ((int)(isClaimed ? ETaskStatus.ETS_COMMIT : ETaskStatus.ETS_FINISH), server.Tables.Find<TaskConfig>((int)task.TaskID)!.cond_progress);
                var points = book.PointsOf(TaskKind.Novice);
                // A stage is worth 20 points, one for each of its 20 tasks: stage 2 starts with 20
                // points and has 40 once all is claimed.
                points.Active = (isClaimed ? stage : stage - 1) * 20;
                // Sets the gifts of the four parts but not the fifth bit, which is the devil still
                // to be claimed. For stage 2 that is 31 | 480 = 511.
                points.Claimed = claimed | (isClaimed && i == 1 ? 0b1111 << (stage - 1) * 5 : 0);
            });
        }
        playing = new PlayingGame(server);
        return id;
    }
}
