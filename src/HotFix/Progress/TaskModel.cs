namespace HotFix.Kestrav;

/// <summary>The player's tasks.</summary>
[GameModel]
public sealed class TaskModel : GameModel
{
    /// <summary>The chests of the daily, weekly and circle tasks.</summary>
    public List<TaskActiveConfig> taskActiveList = [];

    private Dictionary<int, TaskConfig> tasks = [];

    public override void OnInit()
    {
        base.OnInit();
        tasks = HotFixMode.DataTable.LoadRowsById<TaskConfig>();
        taskActiveList = [.. HotFixMode.DataTable.LoadRows<TaskActiveConfig>()];
    }

    public TaskConfig? GetTaskConfig(uint id) => tasks.GetValueOrDefault((int)id);
}
