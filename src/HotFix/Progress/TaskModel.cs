namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>
/// The role's tasks: achievements, daily, weekly, circle and novice tasks with the chests of their points. The server owns them; the
/// model keeps a copy, which changes in place, so views may hold on to a <see cref="TaskItem"/>.
/// </summary>
[GameModel]
public sealed partial class TaskModel : GameModel
{
    public const int TasksOfCircleChest = 6;
    public const int CircleTasksOfDay = Chests * TasksOfCircleChest;
    private const int BoxShowTime = 500;

    /// <summary>The chests of all kinds of tasks.</summary>
    public List<TaskActiveConfig> taskActiveList = [];

    public Dictionary<int, TaskConfig> taskConfigDic = [];

    /// <summary>The role's tasks; null until a role has come.</summary>
    public TaskData? taskData;

    /// <summary>Whether the player knows of the circle tasks: 0 not yet, 1 he was told, 2 he has seen them.</summary>
    public int circleTaskEnter;

    /// <summary>Milliseconds that the next reward popup waits, for a show that comes first.</summary>
    public int delayTime;

    private readonly NotifySubscription news;

    /// <summary>What was claimed and isn't answered yet; the answers come in this order. A second quick click doesn't claim again.</summary>
    private readonly Queue<(uint Task, uint Kind)> claimedTasks = [];
    private readonly Queue<(int Kind, int Chest)> claimedChests = [];

    private bool isDelayed;

    /// <summary>Another circle task is on its way. The next one may cost more, so a second quick click doesn't ask for it.</summary>
    private bool isSwapping;

    public TaskModel() => news = new NotifySubscription(HandleEventNotify);

    public override void OnInit()
    {
        isLoadCompleted = false;
        base.OnInit();
        taskConfigDic = HotFixMode.DataTable.LoadRowsById<TaskConfig>();
        taskActiveList = [.. HotFixMode.DataTable.LoadRows<TaskActiveConfig>()];
        isLoadCompleted = true;
        FunctionLock.Register(GameFunction.FirstSteps, static button => new NoviceTaskLock(button));
        Destinations.Register<TaskView>(JumpFunction.JumpTarget.TaskView);
        Destinations.Register(JumpFunction.JumpTarget.CircleTaskView, static async () =>
        {
            await HotFixMode.UI.Push<TaskView>(UILayer.Low, allowMulti: false);
            HotFixMode.UI.GetUIView<TaskView>()?.OnClickTopBtn((int)TaskShowState.Circle);
            return true;
        });
    }

    public override void RegisterNetListen()
    {
        NetworkManager.Notice<TaskChangeNty>(MessageID.MSG_TASK_CHANGE_NTY, ReceiveTaskNotify);
        NetworkManager.Answer<Msg_TaskCommitAck>(MessageID.MSG_TASK_COMMIT_ACK, answer => ReceiveTaskCommit(answer).Forget(), _ =>
        {
            claimedTasks.TryDequeue(out var _);
            delayTime = 0;
        });
        NetworkManager.Answer<Msg_RefreshCircleAck>(MessageID.MSG_TASK_CIRCLE_ACK, static _ => { }, _ => isSwapping = false);
        NetworkManager.Answer<Msg_ActiveBoxAck>(MessageID.MSG_TASK_ACTIVE_ACK, answer => OpenTaskActiveReward(answer).Forget(), _ =>
        {
            claimedChests.TryDequeue(out var _);
            SendViewEvent(UINotifyEvent.TaskActiveRefused);
        });
    }

    public override void OnRoleLogin() => news.SwitchOn();

    public override void OnRoleLogout()
    {
        news.SwitchOff();
        taskData = null;
        noviceTaskServerDataDic.Clear();
        Array.Clear(novicePosArr);
        noviceTaskStage = noviceTaskTotalActive = circleTaskEnter = delayTime = 0;
        noviceTaskAllFinished = noviceRewardAllReceived = isDelayed = false;
        lastDailyBoxActive = lastDailyBoxAward = lastWeeklyBoxActive = lastWeeklyBoxAward = -1;
    }

    public override void OnReconnected(RoleLoginAck answer) => InitTaskData(answer.TaskData);

    /// <summary>Takes all tasks, as a login tells them.</summary>
    public void InitTaskData(TaskLoginData? data)
    {
        taskData ??= new TaskData();
        isSwapping = false;
        delayTime = 0;
        claimedTasks.Clear();
        claimedChests.Clear();
        if (data is not null)
        {
            taskData.dailyActive = data.DailyActive;
            taskData.weeklyActive = data.WeeklyActive;
            taskData.circleActive = data.CircleActive;
            taskData.noviceActive = data.NewerActive;
            taskData.dailyAward = data.DailyAward;
            taskData.weeklyAward = data.WeeklyAward;
            taskData.circleAward = data.CircleAward;
            taskData.noviceAward = data.NewerAward;
            taskData.circleStar = data.CircleStar;
            taskData.weekEndTime = data.WeekEndTime;
            taskData.circleTimes = data.CircleTimes;
            taskData.taskList = data.TaskLists;
            taskData.boxQualitys = data.BoxQualitys;
        }
        HandleNovice();
        foreach (var kind in (ETaskType[])[ETaskType.ETT_SUCCESS, ETaskType.ETT_DAILY, ETaskType.ETT_WEEKLY, ETaskType.ETT_CYCLIC])
            HandleTaskRed((int)kind);
        // The badges were cleared when the last role left.
        lastDailyBoxActive = lastDailyBoxAward = lastWeeklyBoxActive = lastWeeklyBoxAward = -1;
        HandleAllBoxRed();
        circleTaskEnter = GameEngine.Current.Settings.GetInt(GlobalVariable.circleTaskEnterSaveKey);
        ShowCircleEnter();
        if (taskData.taskList.Find(task => GetTaskConfig((int)task.TaskID) is { type: (int)ETaskType.ETT_NEWER, position: 1 }) is { } first)
            HotFixMode.GameModel.GetModel<CompoundModel>().isOneTaskUnlock |= first.Status == (int)ETaskStatus.ETS_COMMIT;
        SendViewEvent(UINotifyEvent.FlushTask);
    }

    /// <summary>Claims a finished task.</summary>
    public void SendTaskCommit(uint taskId) => Commit(taskId, 0);

    /// <summary>Claims every finished task of a kind.</summary>
    public void SendTaskCommitOneKey(uint taskType) => Commit(0, taskType);

    /// <summary>Lets the next reward popup wait for a show.</summary>
    public void SetRewardViewDelayTime(float seconds) => delayTime = (int)(seconds * 1000);

    /// <summary>Opens a chest. <see cref="UINotifyEvent.TaskActiveReward"/> follows, or <see cref="UINotifyEvent.TaskActiveRefused"/>.</summary>
    /// <param name="itemID">The reward that the player chose, else 0.</param>
    /// <param name="isDelayed">The chest is seen opening first.</param>
    public void SendTaskActive(int type, int rewardIndex, int itemID, bool isDelayed)
    {
        if (claimedChests.Contains((type, rewardIndex)))
            return;
        claimedChests.Enqueue((type, rewardIndex));
        this.isDelayed = isDelayed;
        HotFixMode.Network.Send(MessageID.MSG_TASK_ACTIVE_REQ, new Msg_ActiveBoxReq { Type = type, ActIndex = rewardIndex, ItemID = itemID });
    }

    /// <summary>Asks for another circle task.</summary>
    public void SendTaskCircle()
    {
        if (isSwapping)
            return;
        isSwapping = true;
        HotFixMode.Network.Send(MessageID.MSG_TASK_CIRCLE_REQ, new Msg_RefreshCircleReq { RoleID = RoleId });
    }

    public TaskConfig? GetTaskConfig(int id) => taskConfigDic.GetValueOrDefault(id);

    /// <summary>The role's tasks of a kind, in their order.</summary>
    public List<TaskItem> FindTasks(ETaskType kind)
    {
        var tasks = taskData?.taskList.FindAll(task => GetTaskConfig((int)task.TaskID)?.type == (int)kind) ?? [];
        SortTaskList(tasks);
        return tasks;
    }

    /// <summary>What can be claimed comes first, then what is to do, and what was claimed last.</summary>
    /// <remarks>Equal ones keep their order, so that no row jumps while a player reads.</remarks>
    public static void SortTaskList(List<TaskItem> list)
    {
        TaskItem[] sorted = [.. list.OrderByDescending(Rank)];
        list.Clear();
        list.AddRange(sorted);
    }

    /// <summary>The name or the description of a task, with its placeholders filled as the table says.</summary>
    public static string HandleLocalizationLabel(TaskConfig config, string key, IReadOnlyList<int> codes)
    {
        if (codes is [] or [0] || codes.Count > 5)
            return HotFixMode.Localization.Get(key);
        object?[] values = [.. codes.Select(code => code switch
        {
            0 => null,
            81 => config.cond_progress,
            82 => config.cond_param1,
            83 => config.cond_param2,
            84 => config.cond_param3,
            85 => config.cond_param4,
            _ => (object)HotFixMode.Localization.Get(FormattableString.Invariant($"text_call_{code}")),
        })];
        return Array.TrueForAll(values, static value => value is null) ? HotFixMode.Localization.Get(key) : EXTool.Format(key, values);
    }

    public bool CheckFunctionUnlock(TaskShowState state) => GameMode.Instance.UnlockAllFunctions
        || (GetUnlockConfig(state) is { } row && HotFixMode.GameModel.GetModel<BattleModel>().currentBestLevel >= row.best_stage);

    /// <summary>The function that opens a tab of the task window.</summary>
    public static UnlockConfig? GetUnlockConfig(TaskShowState state) =>
        HotFixMode.GameModel.GetModel<PlayerModel>().unlockDic.GetValueOrDefault(state switch
        {
            TaskShowState.Daily => GameFunction.DailyTasks,
            TaskShowState.Weekly => GameFunction.WeeklyTasks,
            TaskShowState.Achieve => GameFunction.Achievements,
            TaskShowState.Circle => GameFunction.CircleTasks,
            _ => 0,
        });

    private static ulong RoleId => HotFixMode.GameModel.GetModel<PlayerModel>().roleId;

    private static int Rank(TaskItem task) => task.Status == (int)ETaskStatus.ETS_COMMIT ? -1 : task.Status;

    private void Commit(uint taskId, uint taskType)
    {
        if (claimedTasks.Contains((taskId, taskType)))
            return;
        claimedTasks.Enqueue((taskId, taskType));
        HotFixMode.Network.Send(MessageID.MSG_TASK_COMMIT_REQ, new Msg_TaskCommitReq { RoleID = RoleId, TaskID = taskId, TaskType = taskType });
    }

    private void ReceiveTaskNotify(TaskChangeNty notice)
    {
        taskData ??= new TaskData();
        taskData.dailyActive = notice.DailyActive;
        taskData.weeklyActive = notice.WeeklyActive;
        taskData.circleActive = notice.CircleActive;
        taskData.noviceActive = notice.NewerActive;
        taskData.dailyAward = notice.DailyAward;
        taskData.weeklyAward = notice.WeeklyAward;
        taskData.circleAward = notice.CircleAward;
        taskData.noviceAward = notice.NewerAward;
        taskData.circleStar = notice.CircleStar;
        taskData.circleTimes = notice.CircleTimes;
        taskData.boxQualitys = notice.BoxQualitys;
        if (notice.WeekEndTime != 0)
            taskData.weekEndTime = notice.WeekEndTime;
        foreach (var change in notice.ChangeLists)
            TakeChange(change);
        if (notice.RemoveLists.Length > 0)
        {
            // The old task is gone. Before this the button still shows the old price.
            isSwapping = false;
            foreach (ulong id in notice.RemoveLists)
                Remove(id);
            SendViewEvent(UINotifyEvent.TaskRemoveAllNotify);
        }
        HandleNovice();
        HandleAllBoxRed();
        SendViewEvent(UINotifyEvent.TaskChangeNotify2);
    }

    private void TakeChange(TaskItem change)
    {
        var held = taskData!.taskList.Find(task => task.TaskID == change.TaskID);
        // One deed may bring the same news more than once.
        bool isFinishedNow = change.Status == (int)ETaskStatus.ETS_FINISH && held?.Status != change.Status;
        if (held is not null)
            (held.Progress, held.Status) = (change.Progress, change.Status);
        else
            taskData.taskList.Add(change);
        var row = GetTaskConfig((int)change.TaskID);
        if (row is not null)
            HandleTaskRed(row.type);
        SendViewEvent(UINotifyEvent.TaskChangeNotify);
        if (isFinishedNow && row is { type: (int)ETaskType.ETT_SUCCESS })
        {
            string text = FormattableString.Invariant($"Lv.{row.show_level} {HandleLocalizationLabel(row, row.name, row.name_call)}");
            HotFixMode.UI.PushDialog(UIManager.DialogType.Success, null, text).Forget();
        }
    }

    private void Remove(ulong id)
    {
        int index = taskData!.taskList.FindIndex(task => task.TaskID == id);
        if (index < 0)
            return;
        taskData.taskList.RemoveAt(index);
        if (GetTaskConfig((int)id) is { } row)
            HandleTaskRed(row.type);
    }

    private async Task ReceiveTaskCommit(Msg_TaskCommitAck answer)
    {
        claimedTasks.TryDequeue(out var _);
        if (answer.Items.Count == 0)
            return;
        var role = taskData;
        if (delayTime > 0)
            await GameEngine.Current.Scheduler.Delay(delayTime);
        // Nobody hears of it after leaving.
        if (role != taskData)
            return;
        EXTool.PopRewardView(answer.Items, answer.TaskID);
        delayTime = 0;
    }

    private async Task OpenTaskActiveReward(Msg_ActiveBoxAck answer)
    {
        claimedChests.TryDequeue(out var _);
        var role = taskData;
        if (isDelayed)
            await GameEngine.Current.Scheduler.Delay(BoxShowTime);
        if (role != taskData)
            return;
        EXTool.PopRewardView(answer.Items);
        SendViewEvent(UINotifyEvent.TaskActiveReward);
    }

    private void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg { notifyEvnet: UINotifyEvent.UpdateBestLevel } || circleTaskEnter != 0 || !CheckFunctionUnlock(TaskShowState.Circle))
            return;
        HandleTaskRed((int)ETaskType.ETT_CYCLIC);
        SaveTaskCircleKey(1);
    }
}
