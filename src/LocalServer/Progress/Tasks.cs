namespace LocalServer.Progress;

/// <summary>Gives roles their tasks and moves them on. Features tell it what players do.</summary>
public sealed class Tasks(GameTables tables, TimeProvider clock, Random random) : IRoleLoginPart, IRoleRoutine
{
    public void Fill(Role role, RoleLoginAck answer)
    {
        Renew(role, out _);
        var state = Describe(role, [], []);
        answer.TaskData = new TaskLoginData
        {
            DailyActive = state.DailyActive, WeeklyActive = state.WeeklyActive, CircleActive = state.CircleActive, NewerActive = state.NewerActive,
            DailyAward = state.DailyAward, WeeklyAward = state.WeeklyAward, CircleAward = state.CircleAward, NewerAward = state.NewerAward,
            CircleStar = state.CircleStar, CircleTimes = state.CircleTimes, BoxQualitys = state.BoxQualitys, WeekEndTime = state.WeekEndTime,
            TaskLists = role.Get<TaskBook>().Tasks,
        };
    }

    public void Visit(Role role)
    {
        if (role.Get<TaskBook>().Day != clock.Today)
            Tell(role, Renew(role, out ulong[] removed), removed);
    }

    /// <summary>Counts what the player has done, and says which tasks it moved on.</summary>
    public void Note(Role role, params ReadOnlySpan<Deed> deeds)
    {
        var book = role.Get<TaskBook>();
        var changed = new HashSet<TaskItem>();
        foreach (var deed in deeds)
        {
            TaskRules.Remember(book, deed);
            foreach (var task in book.Tasks)
                if (tables.Find<TaskRule>((int)task.TaskID) is { } rule && TaskRules.MoveOn(task, rule, deed))
                    changed.Add(task);
            if (deed.Condition == TaskCondition.ReachStage)
                changed.UnionWith(GiveNew(role));
        }
        if (changed.Count > 0)
            Tell(role, changed, []);
    }

    /// <summary>Adds every task that is due and that the role hasn't got.</summary>
    /// <param name="swapped">The circle task that the player paid to be rid of.</param>
    public List<TaskItem> GiveNew(Role role, TaskItem? swapped = null)
    {
        var book = role.Get<TaskBook>();
        int best = role.Get<Profile>().BestStage;
        var known = book.Tasks.ToDictionary(task => (int)task.TaskID);
        int noviceStage = TaskRules.NoviceStage(book.PointsOf(TaskKind.Novice));
        var due = tables.Rows<TaskConfig>().Where(row => !known.ContainsKey(row.ID) && tables.Find<TaskRule>(row.ID) is { } rule && rule.best_stage <= best
            && (TaskKind)row.type switch
            {
                TaskKind.Novice => noviceStage > 0 && (row.position - 1) / TaskRules.ChestsOfNoviceStage == noviceStage - 1,
                TaskKind.Circle => false,
                _ => IsOpen(rule, best) && (rule.after == 0 || known.GetValueOrDefault(rule.after)?.Status == (int)ETaskStatus.ETS_COMMIT),
            }).ToList();
        if (PickCircleTask(book, best, swapped) is { } circle)
            due.Add(circle);

        List<TaskItem> given = [.. due.Select(row => TaskRules.Begin(tables.Find<TaskRule>(row.ID)!, (TaskKind)row.type, book))];
        // Nobody can sign in a second time today for a task that has only just opened.
        if (role.Get<SignIns>().LastDay == clock.Today)
            foreach (var task in given.Where(task => KindOf(task) is TaskKind.Daily or TaskKind.Weekly))
                TaskRules.MoveOn(task, tables.Find<TaskRule>((int)task.TaskID)!, new Deed(TaskCondition.SignIn));
        book.Tasks.AddRange(given);
        return given;
    }

    public void FinishAll(Role role)
    {
        var open = role.Get<TaskBook>().Tasks.Where(task => task.Status == (int)ETaskStatus.ETS_ACCEPT).ToArray();
        foreach (var task in open)
            (task.Progress, task.Status) = (tables.Find<TaskRule>((int)task.TaskID)!.progress, (int)ETaskStatus.ETS_FINISH);
        Tell(role, open, []);
    }

    public void Tell(Role role, IEnumerable<TaskItem> changed, ulong[] removed) =>
        role.Push(MessageID.MSG_TASK_CHANGE_NTY, Describe(role, changed, removed));

    public TaskKind KindOf(TaskItem task) => (TaskKind)(tables.Find<TaskConfig>((int)task.TaskID)?.type ?? 0);

    /// <summary>Begins a new day and, on Mondays, a new week.</summary>
    private List<TaskItem> Renew(Role role, out ulong[] removed)
    {
        var book = role.Get<TaskBook>();
        removed = [];
        if (book.Day == clock.Today)
            return GiveNew(role);

        var (before, ended) = (book.Before, Close(book));
        removed = [.. ended.Tasks.Select(task => (ulong)task.TaskID)];
        (book.Before, book.Day, book.Monday) = (ended, clock.Today, clock.Monday);
        return [.. before is null ? [] : Reopen(book, before), .. GiveNew(role)];
    }

    /// <summary>Takes out of the book what ends with its day, and with its week if that is over.</summary>
    private TaskBook Close(TaskBook book)
    {
        bool IsOver(TaskKind kind) => kind is TaskKind.Daily or TaskKind.Circle || (kind == TaskKind.Weekly && book.Monday != clock.Monday);
        var ended = new TaskBook
        {
            Day = book.Day, Monday = book.Monday, Tasks = [.. book.Tasks.Where(task => IsOver(KindOf(task)))],
            Points = book.Points.Where(points => IsOver(points.Key)).ToDictionary(),
            CircleStars = book.CircleStars, CircleRefreshes = book.CircleRefreshes, CircleChestQualities = book.CircleChestQualities,
        };
        book.Tasks.RemoveAll(ended.Tasks.Contains);
        foreach (var kind in ended.Points.Keys)
            book.Points.Remove(kind);
        (book.CircleStars, book.CircleRefreshes, book.CircleChestQualities) = (0, 0, new int[book.CircleChestQualities.Length]);
        return ended;
    }

    /// <summary>Puts back what was closed only because the machine's clock was wrong for a moment.</summary>
    private List<TaskItem> Reopen(TaskBook book, TaskBook before)
    {
        bool IsBack(TaskKind kind) => kind == TaskKind.Weekly ? before.Monday == book.Monday : before.Day == book.Day;
        List<TaskItem> tasks = [.. before.Tasks.Where(task => IsBack(KindOf(task)))];
        book.Tasks.AddRange(tasks);
        foreach (var (kind, points) in before.Points.Where(points => IsBack(points.Key)))
            book.Points[kind] = points;
        if (before.Day == book.Day)
            (book.CircleStars, book.CircleRefreshes, book.CircleChestQualities) = (before.CircleStars, before.CircleRefreshes, before.CircleChestQualities);
        return tasks;
    }

    /// <summary>There is one circle task at a time, until the day has had all of its.</summary>
    private TaskConfig? PickCircleTask(TaskBook book, int best, TaskItem? swapped)
    {
        if (book.PointsOf(TaskKind.Circle).Active >= TaskRules.CircleTasksOfDay || book.Tasks.Any(task => KindOf(task) == TaskKind.Circle))
            return null;
        var choice = tables.Rows<TaskConfig>().Where(row =>
            row.type == (int)TaskKind.Circle && row.ID != swapped?.TaskID
            && tables.Find<TaskRule>(row.ID) is { } rule && rule.best_stage <= best && IsOpen(rule, best)).ToArray();
        return choice.Length == 0 ? null : random.Draw(choice, row => tables.Find<TaskRule>(row.ID)!.weight);
    }

    /// <summary>Nobody is asked for what he can't do yet. First steps needn't ask: each part comes when the ones before have led to all that it wants.</summary>
    private bool IsOpen(TaskRule rule, int best) =>
        tables.Find<UnlockConfig>(TaskRules.FunctionFor(rule.condition)) is not { } function || function.best_stage <= best;

    private TaskChangeNty Describe(Role role, IEnumerable<TaskItem> changed, ulong[] removed)
    {
        var book = role.Get<TaskBook>();
        var (daily, weekly) = (book.PointsOf(TaskKind.Daily), book.PointsOf(TaskKind.Weekly));
        var (circle, novice) = (book.PointsOf(TaskKind.Circle), book.PointsOf(TaskKind.Novice));
        List<TaskItem> present = [.. changed];
        return new TaskChangeNty
        {
            DailyActive = daily.Active, WeeklyActive = weekly.Active, CircleActive = circle.Active, NewerActive = novice.Active,
            DailyAward = daily.Claimed, WeeklyAward = weekly.Claimed, CircleAward = circle.Claimed, NewerAward = novice.Claimed,
            CircleStar = book.CircleStars, CircleTimes = book.CircleRefreshes, BoxQualitys = book.CircleChestQualities,
            WeekEndTime = (ulong)clock.StartOf(clock.Monday + GameTime.DaysOfWeek),
            ChangeLists = present,
            // Clients remove last: what comes again at once must not be named.
            RemoveLists = [.. removed.Where(id => !present.Exists(task => task.TaskID == id))],
        };
    }
}
