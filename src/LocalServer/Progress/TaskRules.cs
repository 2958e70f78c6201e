namespace LocalServer.Progress;

/// <param name="Amount">How often, or how high for what is reached and not counted.</param>
/// <param name="Parameter">What the task asks for at least, such as the grade that came out of a merge.</param>
public readonly record struct Deed(TaskCondition Condition, int Amount = 1, int Parameter = 0);

/// <summary>How deeds move tasks on.</summary>
public static class TaskRules
{
    /// <summary>The novice tasks come in stages of four tabs; the fifth chest is the stage's own.</summary>
    public const int ChestsOfNoviceStage = TaskModel.NoviceChests;

    public const int NoviceStages = TaskModel.NoviceStages;
    public const int TasksOfCircleStage = 6;
    public const int CircleTasksOfDay = 30;

    /// <summary>These have a height. All others are counted.</summary>
    public static bool IsReached(TaskCondition condition) => condition is TaskCondition.ReachStage or TaskCondition.FillBattlePositions
        or TaskCondition.OwnDevils or TaskCondition.WearArtifacts or TaskCondition.ReachGoldLevel;

    /// <summary>The function of the game without which nobody can do it; 0 for what everybody can.</summary>
    public static int FunctionFor(TaskCondition condition) => condition switch
    {
        TaskCondition.Rebirth => GameFunction.Rebirth,
        TaskCondition.RaiseSoulLevel => GameFunction.SoulPower,
        TaskCondition.RaiseContract => GameFunction.Research,
        TaskCondition.SpinWheel => GameFunction.LuckyWheel,
        TaskCondition.SignIn => GameFunction.SignIn,
        TaskCondition.UseBattleSpeedUp => GameFunction.FasterBattles,
        TaskCondition.UseAutomaticMerging => GameFunction.AutomaticMerging,
        TaskCondition.FightInValley => GameFunction.Valley,
        TaskCondition.WinCastleRoom => GameFunction.Castles,
        TaskCondition.FightInArena => GameFunction.Arena,
        TaskCondition.WearArtifacts or TaskCondition.StrengthenArtifact or TaskCondition.TakeArtifactApart or TaskCondition.WashArtifact => GameFunction.Artifacts,
        TaskCondition.Exchange => GameFunction.Mall,
        TaskCondition.SignInAtGuild => GameFunction.Guild,
        TaskCondition.Chat => GameFunction.Chat,
        TaskCondition.ClaimDailyTask => GameFunction.DailyTasks,
        _ => 0,
    };

    public static void Remember(TaskBook book, Deed deed)
    {
        if (!book.Deeds.TryGetValue(deed.Condition, out var done))
            book.Deeds[deed.Condition] = done = [];
        int before = done.GetValueOrDefault(deed.Parameter);
        done[deed.Parameter] = IsReached(deed.Condition) ? Math.Max(before, deed.Amount) : before + deed.Amount;
    }

    /// <returns>True when the task has changed.</returns>
    public static bool MoveOn(TaskItem task, TaskRule rule, Deed deed)
    {
        if (task.Status != (int)ETaskStatus.ETS_ACCEPT || rule.condition != deed.Condition || deed.Parameter < rule.parameter)
            return false;
        return SetProgress(task, rule, IsReached(deed.Condition) ? Math.Max(task.Progress, deed.Amount) : task.Progress + deed.Amount);
    }

    /// <summary>A new task. Only what comes again and again begins at nothing, and even there a height once reached counts.</summary>
    public static TaskItem Begin(TaskRule rule, TaskKind kind, TaskBook book)
    {
        var task = new TaskItem { TaskID = (uint)rule.ID, Status = (int)ETaskStatus.ETS_ACCEPT };
        bool countsEverything = kind is TaskKind.Achievement or TaskKind.Novice || IsReached(rule.condition);
        if (countsEverything && book.Deeds.TryGetValue(rule.condition, out var done))
            SetProgress(task, rule, done.Where(deed => deed.Key >= rule.parameter).Sum(deed => deed.Value));
        return task;
    }

    /// <summary>The stage whose own chest isn't claimed yet, from 1 on; 0 when all are.</summary>
    public static int NoviceStage(TaskPoints novice) =>
        Enumerable.Range(1, NoviceStages).FirstOrDefault(stage => !novice.IsClaimed(stage * ChestsOfNoviceStage));

    private static bool SetProgress(TaskItem task, TaskRule rule, int progress)
    {
        int before = task.Progress;
        task.Progress = Math.Min(progress, rule.progress);
        if (task.Progress >= rule.progress)
            task.Status = (int)ETaskStatus.ETS_FINISH;
        return task.Progress != before;
    }
}
