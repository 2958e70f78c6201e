namespace HotFix.Kestrav;

/// <summary>The player's tasks.</summary>
[GameModel]
public sealed class TaskModel : GameModel
{
    /// <summary>The chests of the daily, weekly and circle tasks.</summary>
    public List<TaskActiveConfig> taskActiveList = [];

    private const int NoviceTasks = 5;
    private const int NoviceStages = 5;
    private const int NoviceChests = 5;
    private const int Claimed = 3;

    private Dictionary<int, TaskConfig> tasks = [];

    /// <summary>The stage of the novice tasks, 1 to 5; 0 when all are done.</summary>
    public int noviceTaskStage { get; private set; }

    /// <summary>The points that end it, counted from the first stage on.</summary>
    public int noviceTaskTotalActive { get; private set; }

    /// <summary>The state of all tasks as the server told it last.</summary>
    public TaskLoginData? TaskData { get; private set; }

    public override void OnInit()
    {
        base.OnInit();
        tasks = HotFixMode.DataTable.LoadRowsById<TaskConfig>();
        taskActiveList = [.. HotFixMode.DataTable.LoadRows<TaskActiveConfig>()];
    }

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        InitTaskData(null);
    }

    public override void OnReconnected(RoleLoginAck answer) => InitTaskData(answer.TaskData);

    public void InitTaskData(TaskLoginData? data)
    {
        TaskData = data;
        int stage = Enumerable.Range(1, NoviceStages).FirstOrDefault(step => data is not null && (data.NewerAward >> (step * NoviceChests - 1) & 1) == 0);
        noviceTaskStage = stage;
        noviceTaskTotalActive = taskActiveList.Find(row => row.type == NoviceTasks && row.active_index == NoviceChests * stage)?.active ?? 0;
        HotFixMode.GameModel.GetModel<CompoundModel>().isOneTaskUnlock = data?.TaskLists
            .Find(task => GetTaskConfig(task.TaskID) is { type: NoviceTasks, position: 1 }) is { Status: Claimed };
    }

    public TaskConfig? GetTaskConfig(uint id) => tasks.GetValueOrDefault((int)id);
}
