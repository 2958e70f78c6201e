/*
 * Fills one tab of the task window from TaskModel. Refresh takes a sorted list and gives its
 * length to the scroll view, whose callback ShowTask fills a row by its index in that same list.
 * Clicks only send claims; the rows change once the model's event makes the base class call
 * Refresh again.
 */
namespace HotFix.Kestrav;

/// <summary>The tasks of the day, of the week, or the achievements. What the server changes is taken from the model anew.</summary>
internal sealed class TaskPage : TaskPageBase
{
    private const long Hour = 3600;
    private const long Day = 24 * Hour;

    private readonly ETaskType kind;
    private readonly UICircularScrollView scroll;
    private readonly TaskChests? chests;
    private List<TaskItem> tasks = [];

    public TaskPage(SceneObject page, ETaskType kind)
    {
        sceneObject = page;
        this.kind = kind;
        scroll = Find<UICircularScrollView>("List");
        scroll.Init(ShowTask);
        // Without a "Chests" object in the page the field stays null, hence the null checks at its
        // uses.
        if (Find("Chests") is { } row)
            chests = new TaskChests(row, kind);
        OnClick("AllRewardBtn", OnClickAll);
    }

    /// <summary>How long the day of the server still is, in whole hours.</summary>
    public static string GetTimeToMidnight() =>
        FormattableString.Invariant($"{24 - EXTool.GetServerNowTime(Now).Hour}{Text("Common_2")}");

    public override void ShowTimeLeft() => SetText("ResetTime", kind switch
    {
        ETaskType.ETT_DAILY => Text("Task_6") + "\n" + GetTimeToMidnight(),
        ETaskType.ETT_WEEKLY => Text("Task_6") + "\n" + GetTimeToWeekEnd((long)(taskModel.taskData?.weekEndTime ?? 0) - Now),
        _ => "",
    });

    public override void OnExit()
    {
        chests?.Leave();
        base.OnExit();
    }

    private bool CanClaim => tasks.Exists(static task => task.Status == (int)ETaskStatus.ETS_FINISH);

    private static long Now => (long)HotFixMode.GameModel.GetModel<PlayerModel>().ServerNowTime;

    private static string Text(string key) => HotFixMode.Localization.Get(key);

    private void OnClickAll()
    {
        if (CanClaim)
            taskModel.SendTaskCommitOneKey((uint)kind);
        else
            EXTool.TextTips("Task_Nothing");
    }

    protected override void Refresh()
    {
        if (taskModel.taskData is null)
            return;
        // A new list with claimable tasks first. It must be set before ShowList, as ShowTask reads
        // it.
        tasks = taskModel.FindTasks(kind);
        scroll.ShowList(tasks.Count);
        Show("None", tasks.Count == 0);
        chests?.Refresh();
        ButtonFace.Show(Find("AllRewardBtn"), "green", CanClaim);
        ShowTimeLeft();
    }

    private static string GetTimeToWeekEnd(long seconds)
    {
        // Whole hours, rounded down: 93600 seconds give 1 day and 2 hours, 3599 give 0 hours. A
        // week end that has passed or isn't known counts as 0.
        var (days, rest) = Math.DivRem(Math.Max(0, seconds), Day);
        string hours = FormattableString.Invariant($"{rest / Hour}{Text("Common_2")}");
        return days > 0 ? FormattableString.Invariant($"{days}{Text("Common_3")}{hours}") : hours;
    }

    private void ShowTask(SceneObject row, int index)
    {
        // An index past the list, or a task missing from the table, leaves the row untouched.
        if (tasks.ElementAtOrDefault(index) is not { } task || taskModel.GetTaskConfig((int)task.TaskID) is not { } config)
            return;
        TaskRow.Show(row, task, config, kind == ETaskType.ETT_SUCCESS ? FormattableString.Invariant($"Lv.{config.show_level} ") : "");
        // The click holds the task, not the index, so a new order can't make it claim another one.
        TaskRow.Bind(row, config, () => taskModel.SendTaskCommit(task.TaskID));
    }
}
