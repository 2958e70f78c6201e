/*
 * Runs the page of the circle tasks: one task with its stars, the chest that is being filled or
 * opened, and the price of a new task. Refresh redraws all of it from the task model, and on the
 * way ShowChest and ShowRefresh store starsNeeded and refreshCost for the click handlers. Claiming
 * a task goes through FlyStar, which lets the stars fly first, then sends the claim and refreshes
 * at the end. While it runs, the field flying keeps a refresh from showing the same stars again.
 */
using System.Globalization;
using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>One circle task at a time. Six fill a chest, and the stars that they bring make it better.</summary>
internal sealed class CircleTaskPage : TaskPageBase
{
    private const int TasksOfChest = TaskModel.TasksOfCircleChest;
    /// <summary>
    /// One bit for each chest: with 5 chests it would be 11111 in binary, or 31.
    /// </summary>
    private const int AllClaimed = (1 << TaskModel.Chests) - 1;
    private const float FlightTime = 0.5f;
    /// <summary>
    /// In milliseconds, like the two below, while FlightTime is in seconds. It must outlast the
    /// flight, 700 against 500, so that the stars have landed before the claim is sent.
    /// </summary>
    private const int FlightPause = 700;
    private const int RiseTime = 1200;
    private const int AnswerTime = 300;

    /// <summary>
    /// Indexed by Chest, so it needs an entry for every chest.
    /// </summary>
    private static readonly string[] chestSprites = ["xiang1", "xiang1", "xiang3", "xiang3", "xiang5"];

    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    /// <summary>
    /// Starts at -1, which no chest has, so the first drawing never counts as a rise in quality.
    /// </summary>
    private int chestShown = -1;
    private int qualityShown;
    private int starsNeeded;
    private int refreshCost;

    /// <summary>The task whose stars are on their way, so that no other news brings them back; null for none.</summary>
    private TaskItem? flying;

    public CircleTaskPage(SceneObject page)
    {
        sceneObject = page;
        OnClick("Close", OnClickChest);
        OnClick("CircleObjectImage", () => EXTool.PushItemExplainView(FindExtra()?.object_id ?? 0, false));
        OnClick("CircleRefreshImage", OnClickRefresh);
    }

    /// <summary>
    /// Only to be used once taskData is there; Refresh checks that before it draws.
    /// </summary>
    private TaskModel.TaskData Data => taskModel.taskData!;

    private bool IsDayDone => Data.circleActive >= TaskModel.CircleTasksOfDay;

    /// <summary>The tasks that fill the chest which is being filled.</summary>
    private int NextGoal => Math.Min(Data.circleActive / TasksOfChest + 1, TaskModel.Chests) * TasksOfChest;

    /// <summary>The chest that is to be opened next, from 0 on.</summary>
    private int Chest => BitOperations.TrailingZeroCount(~Data.circleAward);

    /// <summary>
    /// With six tasks to a chest, chest 0 is full from 6 tasks on and chest 1 from 12. Chests that
    /// are full but unopened are offered one after the other, the lowest first.
    /// </summary>
    private bool IsChestFull => Data.circleActive >= (Chest + 1) * TasksOfChest;

    public override void ShowTimeLeft() => SetText("CircleResetTime", HotFixMode.Localization.Get("Task_6") + TaskPage.GetTimeToMidnight());

    /// <summary>
    /// FlyStar returns without cleaning up when a wait gives false, so the mask, the effects and
    /// the flying task are reset here as well.
    /// </summary>
    public override void OnExit()
    {
        Show("LoopTaskMask", false);
        Show("UI_boxup", false);
        Show("UI_star1", false);
        flying = null;
        base.OnExit();
    }

    protected override void Refresh()
    {
        if (taskModel.taskData is null)
            return;
        taskModel.SaveTaskCircleKey(2);
        // Looks only at the bits of existing chests. Chest counts the set bits from the lowest up:
        // 00011 means that two are claimed and gives 2.
        bool isOver = (Data.circleAward & AllClaimed) == AllClaimed;
        Show("CircleFinished", isOver);
        Show("CircleUnFinished", !isOver);
        ShowTimeLeft();
        // With every chest claimed, Chest points past the last one, so nothing below may run.
        if (isOver)
            return;
        ShowSteps();
        ShowChest();
        ShowTask();
        ShowRefresh();
    }

    private void ShowSteps()
    {
        SetText("CircleStageTip", EXTool.Format("Task_15", NextGoal));
        SetText("CircleTaskProgressLabel", EXTool.Format("Task_17", Data.circleActive, NextGoal));
        // Shows the share of the current chest: 8 tasks give 2 of 6, a third. The finished day
        // needs its own case, because a multiple of six would leave the bar empty.
        Find<UISlicedFilledImage>("CircleProgress").fillAmount = IsDayDone ? 1 : Data.circleActive % TasksOfChest / (float)TasksOfChest;
        SetText("CurrentStarNumber", Data.circleStar.ToString(CultureInfo.InvariantCulture));
        if (FindExtra() is { } extra)
            TaskRow.ShowItem(sceneObject, "CircleObjectImage", extra.object_id, extra.object_amount);
    }

    /// <summary>What the task that fills the chest brings besides its own reward.</summary>
    private TaskActiveConfig? FindExtra() => FindQualities(NextGoal / TasksOfChest).Find(static row => row.quality == 1);

    /// <summary>
    /// The configuration counts chests from 1, while Chest counts from 0, hence the + 1 at the
    /// callers.
    /// </summary>
    private List<TaskActiveConfig> FindQualities(int chest) =>
        taskModel.taskActiveList.FindAll(row => row.type == (int)ETaskType.ETT_CYCLIC && row.active_index == chest);

    /// <summary>A full chest has its quality from the server, one that is being filled gets it from the stars.</summary>
    private void ShowChest()
    {
        var rows = FindQualities(Chest + 1);
        if (rows.Count == 0)
            return;
        // Relies on rows that rise by their stars. With rows at 0, 10 and 20 stars, 12 stars give
        // the quality of the row at 10.
        int quality = IsChestFull ? Data.boxQualitys.ElementAtOrDefault(Chest) : (rows.FindLast(row => row.star <= Data.circleStar) ?? rows[^1]).quality;
        // The next step above the present stars, 20 in that example. Once no row is higher, the
        // last one stays the measure.
        starsNeeded = (rows.Find(row => row.star > Data.circleStar) ?? rows[^1]).star;
        // Only a rise within the same chest plays the effect. A change to another chest just
        // stores the new values.
        if (chestShown == Chest && quality > qualityShown)
        {
            // Switched off first, so that it is switched on anew even if it still shows from an
            // earlier rise.
            Show("UI_boxup", false);
            Show("UI_boxup", true);
        }
        (chestShown, qualityShown) = (Chest, quality);

        SetText("Name", HotFixMode.Localization.Get(FormattableString.Invariant($"Signin_{quality + 13}")) + HotFixMode.Localization.Get("Task_22")
            + EXTool.Format("Task_16", (Chest + 1) * TasksOfChest));
        EXTool.SetQualityBG2(quality, Find<Image>("Frame"));
        if (AtlasLoader.LoadSprite("Task", chestSprites[Chest]) is { } sprite)
            Find<Image>("Close").Sprite = sprite;
        Find("Close")!.GetComponent<Sway>()!.Enabled = IsChestFull;
        Show("UI_dailingqu", IsChestFull);
        SetText("StarText", IsChestFull ? HotFixMode.Localization.Get("Task_23") : FormattableString.Invariant($"{Data.circleStar}/{starsNeeded}"));
        // The check for 0 also keeps the division from failing to give a usable fill.
        Find<UISlicedFilledImage>("CircleFill").fillAmount = IsChestFull || starsNeeded == 0 ? 1 : Data.circleStar / (float)starsNeeded;
    }

    private void ShowTask()
    {
        // A finished day offers no task even if the model still holds one. "None" is shown only
        // when the day isn't done and there is no task or no configuration for it.
        var task = IsDayDone ? null : taskModel.FindTasks(ETaskType.ETT_CYCLIC).FirstOrDefault();
        var config = task is null ? null : taskModel.GetTaskConfig((int)task.TaskID);
        Show("CircleTaskFinished", IsDayDone);
        Show("None", config is null && !IsDayDone);
        Show("CircleTaskItem", config is not null);
        Show("CircleRefreshImage", config is not null);
        // The flying task shows no stars, since its clones are on their way to the counter.
        EXTool.ShowStars(Find("Star"), task == flying ? 0 : config?.star ?? 0);
        if (config is null)
            return;
        TaskRow.Show(Find("CircleTaskItem"), task!, config);
        TaskRow.Bind(Find("CircleTaskItem"), config, () => FlyStar(task!, config.star).Forget());
    }

    private void ShowRefresh()
    {
        var prices = playerModel.timesPriceList.FindAll(static row => row.ID == RisingPrice.NewTasks);
        // Takes the first row whose limit lies above the times used; the row with 0 is the price
        // after the last limit. With limits 3, 5 and 0, three times used give the row of 5, and
        // seven give the row of 0. The rows with limits must rise.
        if ((prices.Find(row => Data.circleTimes < row.times) ?? prices.Find(static row => row.times == 0)) is not { } price)
            return;
        refreshCost = price.object_num;
        SetText("CircleRefreshDiamond", refreshCost == 0 ? HotFixMode.Localization.Get("UI_Free") : refreshCost.ToString(CultureInfo.InvariantCulture));
    }

    private void OnClickRefresh()
    {
        // A free refresh is sent at once, a paid one only after the player agrees to the price.
        if (refreshCost == 0)
            taskModel.SendTaskCircle();
        else
            HotFixMode.UI.Ask(EXTool.Format("Task_20", refreshCost), taskModel.SendTaskCircle);
    }

    private void OnClickChest()
    {
        if (IsChestFull)
            taskModel.SendTaskActive((int)ETaskType.ETT_CYCLIC, Chest + 1, 0, true);
        else
            EXTool.TextTips("Task_21");
    }

    /// <summary>The task's stars fly to the others, then it is claimed. When they make the chest better, its reward waits for that.</summary>
    private async Task FlyStar(TaskItem task, int stars)
    {
        Show("LoopTaskMask", true);
        // Set before the first wait, so that a refresh during the flight already finds it.
        flying = task;
        var template = Find("UI_star")!;
        // Moving the template to the counter gives the goal in local coordinates, which each
        // clone's flight then reads.
        template.Transform.Position = Find("CircleStarIcon")!.Transform.Position;
        for (int i = 0; i < stars; i++)
        {
            var star = EXTool.Clone(template, i, show: false);
            // The n-th clone starts at the n-th star of the task, so "Star" needs at least as many
            // children as the task has stars.
            star.Transform.Position = Find("Star")!.GetChild(i).Transform.Position;
            Fly(star, star.Transform.LocalPosition, template.Transform.LocalPosition).Forget();
        }
        EXTool.ShowStars(Find("Star"), 0);
        // Worked out before the claim, because the answer may change both numbers. With 12 stars
        // and 20 needed, a task with 8 reaches the next step.
        bool isRising = Data.circleStar + stars >= starsNeeded;
        if (!await Wait(FlightPause))
            return;
        // Must come before the claim, so that the delay is set when the reward arrives. The model
        // takes seconds: 1200 becomes 1.2.
        if (isRising)
            taskModel.SetRewardViewDelayTime(RiseTime / 1000f);
        taskModel.SendTaskCommit(task.TaskID);
        if (!await Wait(isRising ? RiseTime : AnswerTime))
            return;
        Show("LoopTaskMask", false);
        flying = null;
        // When the claim was refused, the stars are still the task's.
        Refresh();
    }

    private async Task Fly(SceneObject star, Vector3 from, Vector3 goal)
    {
        _ = star.Transform.MoveAlong([from + new Vector3(60, -70, 0), from + new Vector3(150, 40, 0), from + new Vector3(40, 130, 0), goal], FlightTime);
        await Wait((int)(FlightTime * 1000));
        // The star may have been destroyed with the page during the wait, so this is checked
        // instead of the result of Wait.
        if (!star.Exists())
            return;
        star.Destroy();
        HotFixMode.Audio.PlayUISound("zhuxianjiangli.wav");
        Show("UI_star1", false);
        Show("UI_star1", true);
    }
}
