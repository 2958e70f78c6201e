namespace HotFix.Kestrav;

/// <summary>What the badges of the task window count.</summary>
public sealed partial class TaskModel
{
    /// <summary>The chests of a day, of a week and of the circle tasks.</summary>
    public const int Chests = 5;

    /// <summary>What each chest of a day or a week takes.</summary>
    public const int PointsOfChest = 20;

    private int lastDailyBoxActive = -1, lastDailyBoxAward = -1, lastWeeklyBoxActive = -1, lastWeeklyBoxAward = -1;

    /// <summary>Keeps what the player knows of the circle tasks.</summary>
    public void SaveTaskCircleKey(int state)
    {
        if (state == circleTaskEnter)
            return;
        circleTaskEnter = state;
        GameEngine.Current.Settings.SetInt(GlobalVariable.circleTaskEnterSaveKey, state);
        ShowCircleEnter();
    }

    /// <summary>Counts the tasks of a kind that can be claimed. Novice tasks are counted tab by tab.</summary>
    private void HandleTaskRed(int kind)
    {
        string? badge = (ETaskType)kind switch
        {
            ETaskType.ETT_SUCCESS => RedPointConst.TaskAchieveFinished,
            ETaskType.ETT_DAILY => RedPointConst.TaskDailyFinished,
            ETaskType.ETT_WEEKLY => RedPointConst.TaskWeeklyFinished,
            ETaskType.ETT_CYCLIC when CheckFunctionUnlock(TaskShowState.Circle) => RedPointConst.TaskCircleFinished,
            _ => null,
        };
        if (badge is null)
            return;
        bool isOver = kind == (int)ETaskType.ETT_CYCLIC && taskData!.circleActive >= CircleTasksOfDay;
        SetBadge(badge, isOver ? 0 : taskData!.taskList.Count(task =>
            task.Status == (int)ETaskStatus.ETS_FINISH && GetTaskConfig((int)task.TaskID)?.type == kind));
    }

    private void HandleAllBoxRed()
    {
        var data = taskData!;
        if ((data.dailyActive, data.dailyAward) != (lastDailyBoxActive, lastDailyBoxAward))
            SetBadge(RedPointConst.TaskDailyBox, CountReadyChests(data.dailyActive, data.dailyAward));
        if ((data.weeklyActive, data.weeklyAward) != (lastWeeklyBoxActive, lastWeeklyBoxAward))
            SetBadge(RedPointConst.TaskWeeklyBox, CountReadyChests(data.weeklyActive, data.weeklyAward));
        (lastDailyBoxActive, lastDailyBoxAward) = (data.dailyActive, data.dailyAward);
        (lastWeeklyBoxActive, lastWeeklyBoxAward) = (data.weeklyActive, data.weeklyAward);
    }

    /// <summary>The last chest opens at 100 points. The server counts no further, so a much higher number means nothing.</summary>
    private static int CountReadyChests(int points, int award)
    {
        int open = points / PointsOfChest;
        return open is < 1 or > Chests ? 0 : Enumerable.Range(0, open).Count(chest => EXTool.GetbitValue((uint)award, chest) == 0);
    }

    private void ShowCircleEnter() => SetBadge(RedPointConst.TaskCircleEnter, circleTaskEnter == 1 ? 1 : 0);

    private static void SetBadge(string path, int count) => HotFixMode.UI.RedPoint.SetInvoke(path, count);
}
