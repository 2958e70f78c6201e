namespace HotFix.Kestrav;

/// <summary>The novice tasks: five stages of four tabs, each with a chest, and a devil at the end of each stage.</summary>
public sealed partial class TaskModel
{
    public const int NoviceStages = 5;

    /// <summary>At the end of this one the player chooses his devil.</summary>
    public const int StageWithChoice = 2;

    /// <summary>The chests of a stage, the last being the stage's own reward.</summary>
    public const int NoviceChests = 5;

    public const int NoviceTabs = 4;
    public const int PointsOfNoviceStage = 20;
    private const int TasksOfTab = 5;

    private static readonly string[] tabBadges =
        [RedPointConst.NoviceTaskTab1, RedPointConst.NoviceTaskTab2, RedPointConst.NoviceTaskTab3, RedPointConst.NoviceTaskTab4];

    /// <summary>The stage of the novice tasks, 1 to 5; 0 when all are done.</summary>
    public int noviceTaskStage { get; private set; }

    /// <summary>The points that end it, counted from the first stage on.</summary>
    public int noviceTaskTotalActive { get; private set; }

    /// <summary>The tasks of each tab of the stage, by its position.</summary>
    public Dictionary<int, List<TaskItem>> noviceTaskServerDataDic { get; } = [];

    /// <summary>The positions of the stage's four tabs.</summary>
    public int[] novicePosArr { get; } = new int[NoviceTabs];

    /// <summary>Nothing in the stage is left to do. Only then <see cref="noviceRewardAllReceived"/> means something.</summary>
    public bool noviceTaskAllFinished { get; private set; }

    /// <summary>All tasks and tab chests of the stage are claimed.</summary>
    public bool noviceRewardAllReceived { get; private set; }

    public bool IsNoviceClaimed(int position) => EXTool.GetbitValue((uint)(taskData?.noviceAward ?? 0), position - 1) == 1;

    /// <summary>What the chest at a position holds.</summary>
    public TaskActiveConfig? GetNoviceReward(int position) =>
        taskActiveList.Find(row => row.type == (int)ETaskType.ETT_NEWER && row.active_index == position);

    private void HandleNovice()
    {
        noviceTaskStage = Enumerable.Range(1, NoviceStages).FirstOrDefault(stage => !IsNoviceClaimed(stage * NoviceChests));
        noviceTaskTotalActive = noviceTaskStage == 0 ? 0 : GetNoviceReward(noviceTaskStage * NoviceChests)?.active ?? 0;
        if (noviceTaskStage > 0)
        {
            HandleNoviceTaskData();
            HandleNoviceDevilData();
        }
        HandleNoviceTaskRed();
    }

    private void HandleNoviceTaskData()
    {
        noviceTaskServerDataDic.Clear();
        for (int tab = 0; tab < NoviceTabs; tab++)
        {
            int position = NoviceChests * (noviceTaskStage - 1) + tab + 1;
            novicePosArr[tab] = position;
            noviceTaskServerDataDic[position] = taskData!.taskList.FindAll(task =>
                GetTaskConfig((int)task.TaskID) is { type: (int)ETaskType.ETT_NEWER } row && row.position == position);
        }
    }

    private void HandleNoviceDevilData()
    {
        var tabs = noviceTaskServerDataDic.Values;
        noviceTaskAllFinished = tabs.All(static tasks => tasks.Count > 0 && !tasks.Exists(static task => task.Status == (int)ETaskStatus.ETS_ACCEPT));
        noviceRewardAllReceived = !noviceTaskAllFinished
            || (tabs.All(static tasks => tasks.TrueForAll(static task => task.Status == (int)ETaskStatus.ETS_COMMIT)) && Array.TrueForAll(novicePosArr, IsNoviceClaimed));
    }

    /// <summary>Badges at what can be claimed now. The tabs open one after the other.</summary>
    private void HandleNoviceTaskRed()
    {
        int points = taskData!.noviceActive - PointsOfNoviceStage * (noviceTaskStage - 1);
        bool isReady = noviceTaskStage > 0 && noviceTaskAllFinished && noviceRewardAllReceived;
        SetBadge(RedPointConst.NoviceTaskDevil, isReady ? 1 : 0);
        for (int tab = 0; tab < NoviceTabs; tab++)
            SetBadge(tabBadges[tab], noviceTaskStage == 0 ? 0 : CountInTab(tab, points));
    }

    private int CountInTab(int tab, int points)
    {
        int position = novicePosArr[tab];
        var tasks = noviceTaskServerDataDic[position];
        if (tasks.Count == 0 || IsNoviceClaimed(position))
            return 0;
        int finished = tasks.Count(static task => task.Status == (int)ETaskStatus.ETS_FINISH);
        if (points >= TasksOfTab * (tab + 1))
            return finished + 1;
        return tab == 0 || IsNoviceClaimed(position - 1) ? finished : 0;
    }
}
