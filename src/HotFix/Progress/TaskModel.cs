namespace HotFix.Kestrav;

/// <summary>The player's tasks.</summary>
[GameModel]
public sealed class TaskModel : GameModel
{
    private Dictionary<int, TaskConfig> tasks = [];

    public override void OnInit()
    {
        base.OnInit();
        tasks = HotFixMode.DataTable.LoadRowsById<TaskConfig>();
    }

    public TaskConfig? GetTaskConfig(uint id) => tasks.GetValueOrDefault((int)id);
}
