namespace LocalServer.Progress;

/// <summary>The tasks that a role has, and everything that later ones will count.</summary>
public sealed class TaskBook : IRoleState
{
    public static string Name => "tasks";

    public List<TaskItem> Tasks = [];

    /// <summary>What the role has done in all: for each condition, how often with which parameter, or the highest value.</summary>
    public Dictionary<TaskCondition, Dictionary<int, int>> Deeds = [];

    /// <summary>Activity points and claimed chests (one bit each) by kind of task.</summary>
    public Dictionary<TaskKind, TaskPoints> Points = [];

    public int CircleStars;
    public int CircleRefreshes;
    public int[] CircleChestQualities = new int[5];

    /// <summary>The numbers of the day and of the Monday for which the book was last renewed.</summary>
    public int Day;
    public int Monday;

    /// <summary>What ended when it was last renewed.</summary>
    public TaskBook? Before;

    public TaskPoints PointsOf(TaskKind kind) => Points.TryGetValue(kind, out var points) ? points : Points[kind] = new TaskPoints();
}

public sealed class TaskPoints
{
    public int Active;
    public int Claimed;

    /// <param name="chest">1 for the first one.</param>
    public bool IsClaimed(int chest) => (Claimed >> (chest - 1) & 1) != 0;

    public void Claim(int chest) => Claimed |= 1 << (chest - 1);
}

/// <summary>The kinds of tasks; the values stand in the column "type" of the task table.</summary>
public enum TaskKind
{
    Achievement = 1,
    Daily = 2,
    Weekly = 3,
    Circle = 4,
    Novice = 5,
}
