namespace HotFix.Kestrav;

/// <summary>The player's tasks.</summary>
[GameModel]
public sealed class TaskModel : GameModel
{
    /// <summary>The chests of the daily, weekly and circle tasks.</summary>
    public List<TaskActiveConfig> taskActiveList = [];

    private Dictionary<int, TaskConfig> tasks = [];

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
        TaskData = null;
    }

    public override void OnReconnected(RoleLoginAck answer) => InitTaskData(answer.TaskData);

    public void InitTaskData(TaskLoginData? data) => TaskData = data;

    public TaskConfig? GetTaskConfig(uint id) => tasks.GetValueOrDefault((int)id);
}
