/*
 * Turns finished tasks into rewards and points, and opens the chests that these lead to. Claim
 * pays tasks and adds their points, or counts them towards the next circle chest; OpenChest then
 * checks the points, or for a novice the tasks themselves, and pays the chest. Refresh swaps the
 * circle task for another at a price that depends on how often that was done. All three work on
 * the role's TaskBook, let Tasks.GiveNew hand out what comes next, and pass the changes to
 * Tasks.Tell.
 */
namespace LocalServer.Progress;

/// <summary>Pays for finished tasks and opens the chests of their activity points.</summary>
public sealed class TaskFeature(GameTables tables, Tasks tasks, Rewards rewards, Drops drops) : IFeature
{
    /// <summary>One task, or every finished one of a kind.</summary>
    [Request(MessageID.MSG_TASK_COMMIT_REQ)]
    public Msg_TaskCommitAck Claim(Role role, Msg_TaskCommitReq request)
    {
        var book = role.Get<TaskBook>();
        // A single task is picked whatever its status, so that the checks below can name the
        // reason for a refusal; TaskType only matters when TaskID is 0. Locked novice tasks drop
        // out either way: position 3 waits for chest 2, while position 6 begins a stage and waits
        // for none. The copy is needed because the loop changes book.Tasks.
        var claimed = book.Tasks.Where(task => (request.TaskID != 0 ? task.TaskID == request.TaskID : IsClaimable(task)) && !IsLocked(book, task)).ToList();
        Refusal.Unless(claimed.Count > 0, MessageRetCode.MRC_TASK_INVALID_ID);
        Refusal.Unless(claimed[0].Status != (int)ETaskStatus.ETS_COMMIT, MessageRetCode.MRC_TASK_ALREAY_COMMIT);
        Refusal.Unless(claimed[0].Status == (int)ETaskStatus.ETS_FINISH, MessageRetCode.MRC_TASK_NOT_FINISHED);

        // Sums up by item, so three tasks with 10, 20 and 30 of the same one lead to a single gift
        // of 60.
        var items = new SortedDictionary<int, double>();
        var extras = new List<TaskActiveConfig>();
        var removed = new List<ulong>();
        var given = new List<TaskItem>();
        for (int i = 0; i < claimed.Count; i++)
        {
            // Reading by index lets claimed grow during the loop, which a foreach wouldn't
            // survive.
            var task = claimed[i];
            var row = tables.Find<TaskConfig>((int)task.TaskID)!;
            items[row.objectId] = items.GetValueOrDefault(row.objectId) + row.objectNum;
            task.Status = (int)ETaskStatus.ETS_COMMIT;
            if ((TaskKind)row.type == TaskKind.Circle)
            {
                if (CloseCircleTask(book, row) is { } extra)
                    extras.Add(extra);
                // Only circle tasks leave the book. The others stay as committed, which is what
                // IsNoviceChestOpen looks for.
                book.Tasks.Remove(task);
                removed.Add(task.TaskID);
            }
            else
            {
                AddPoints(book.PointsOf((TaskKind)row.type), row);
            }
            var next = tasks.GiveNew(role);
            given.AddRange(next);
            // An achievement's next step may be done already.
            if (request.TaskID == 0)
                claimed.AddRange(next.Where(IsClaimable));
        }
        // Union names a task once even if it was given and claimed in the same call; circle tasks
        // that are already gone are only told as removed.
        tasks.Tell(role, claimed.Union(given).Where(book.Tasks.Contains), [.. removed]);
        // Noted after the loop, so nothing that this deed finishes is paid by the same request.
        int daily = claimed.Count(task => tasks.KindOf(task) == TaskKind.Daily);
        if (daily > 0)
            tasks.Note(role, new Deed(TaskCondition.ClaimDailyTask, daily));
        return new Msg_TaskCommitAck
        {
            TaskID = request.TaskID,
            Items = [.. items.Select(item => rewards.Give(role, item.Key, item.Value)), .. extras.Select(extra => rewards.Give(role, extra.object_id, extra.object_amount))],
        };

        bool IsClaimable(TaskItem task) => task.Status == (int)ETaskStatus.ETS_FINISH && tasks.KindOf(task) == (TaskKind)request.TaskType;
    }

    /// <summary>Another circle task, for diamonds.</summary>
    [Request(MessageID.MSG_TASK_CIRCLE_REQ)]
    public Msg_RefreshCircleAck Refresh(Role role, Msg_RefreshCircleReq request)
    {
        var book = role.Get<TaskBook>();
        var old = book.Tasks.Find(task => tasks.KindOf(task) == TaskKind.Circle) ?? throw new Refusal(MessageRetCode.MRC_TASK_INVALID_ID);
        var prices = tables.Rows<TimesPriceConfig>().Where(row => row.ID == RisingPrice.NewTasks).ToArray();
        // Takes the first row whose times lies above the refreshes so far, so the rows must rise;
        // times 0 is the open end. With rows of 3, 10 and 0, refreshes 0 to 2 cost the first
        // price, 3 to 9 the second and later ones the third.
        var price = prices.FirstOrDefault(row => book.CircleRefreshes < row.times) ?? prices.First(row => row.times == 0);
        if (price.object_num > 0)
            Money.Spend(role, (EItemType)price.object_id, price.object_num);
        book.CircleRefreshes++;
        // The old task must be out before GiveNew runs, which also learns which one it was.
        book.Tasks.Remove(old);
        tasks.Tell(role, tasks.GiveNew(role, old), [old.TaskID]);
        return new Msg_RefreshCircleAck();
    }

    [Request(MessageID.MSG_TASK_ACTIVE_REQ)]
    public Msg_ActiveBoxAck OpenChest(Role role, Msg_ActiveBoxReq request)
    {
        var book = role.Get<TaskBook>();
        var kind = (TaskKind)request.Type;
        int chest = request.ActIndex;
        // A circle chest that isn't filled yet, or a number outside the array, has quality 0. That
        // fits any row below, so an unfilled chest gets as far as the check of its points.
        int quality = kind == TaskKind.Circle ? book.CircleChestQualities.ElementAtOrDefault(chest - 1) : 1;
        var row = tables.Rows<TaskActiveConfig>().FirstOrDefault(row => row.type == request.Type && row.active_index == chest && (row.quality == quality || quality == 0))
            ?? throw new Refusal(MessageRetCode.MRC_TASK_INVALID_BOX_ID);
        var points = book.PointsOf(kind);
        Refusal.Unless(!points.IsClaimed(chest), MessageRetCode.MRC_TASK_ACTBOX_RECEIVED);
        // Novice chests depend on the state of their tasks, not on points.
        Refusal.Unless(kind == TaskKind.Novice ? IsNoviceChestOpen(book, chest) : points.Active >= row.active, MessageRetCode.MRC_TASK_ACTBOX_ACT_LESS);

        points.Claim(chest);
        var (item, count) = row.box_id == 0 ? (row.object_id, row.object_amount) : ChooseFrom(row.box_id, chest, request.ItemID);
        tasks.Tell(role, tasks.GiveNew(role), []);
        return new Msg_ActiveBoxAck { Items = [rewards.Give(role, item, count)] };
    }

    /// <summary>A novice's next part opens with the gift of the one before.</summary>
    private bool IsLocked(TaskBook book, TaskItem task) =>
        tables.Find<TaskConfig>((int)task.TaskID) is { type: (int)TaskKind.Novice } row && (row.position - 1) % TaskRules.ChestsOfNoviceStage > 0
        && !book.PointsOf(TaskKind.Novice).IsClaimed(row.position - 1);

    /// <summary>A day's and a week's points end with the last chest, those of a novice go on.</summary>
    private void AddPoints(TaskPoints points, TaskConfig row)
    {
        // The cap is the highest number of points that a chest of this kind asks for: with 100 as
        // the highest, 95 + 10 stays at 100. A kind without chests has a cap of 0 and collects
        // nothing.
        int most = (TaskKind)row.type == TaskKind.Novice ? int.MaxValue
            : tables.Rows<TaskActiveConfig>().Where(chest => chest.type == row.type).Select(static chest => chest.active).DefaultIfEmpty().Max();
        points.Active = Math.Min(points.Active + tables.Find<TaskRule>(row.ID)!.points, most);
    }

    /// <summary>Six circle tasks fill a chest; the stars that they brought say how good it is.</summary>
    /// <returns>What the sixth brings besides its own reward: as much as the plainest chest.</returns>
    private TaskActiveConfig? CloseCircleTask(TaskBook book, TaskConfig row)
    {
        var circle = book.PointsOf(TaskKind.Circle);
        // For the circle, Active counts tasks and not points.
        circle.Active++;
        book.CircleStars += row.star;
        if (circle.Active % TaskRules.TasksOfCircleStage != 0)
            return null;
        // Task 6 fills chest 1 and task 30 chest 5, the last place in CircleChestQualities; a
        // further one would be out of range.
        int chest = circle.Active / TaskRules.TasksOfCircleStage;
        var qualities = tables.Rows<TaskActiveConfig>().Where(quality => quality.type == (int)TaskKind.Circle && quality.active_index == chest).ToArray();
        // The rows must rise by stars, as the last one within reach wins: with 0, 10 and 15, a
        // role with 12 stars gets the second. The first row must be within anybody's reach, since
        // Last throws when none fits.
        book.CircleChestQualities[chest - 1] = qualities.Last(quality => quality.star <= book.CircleStars).quality;
        // The last chest of the day goes on showing what it earned.
        if (chest < book.CircleChestQualities.Length)
            book.CircleStars = 0;
        return qualities[0];
    }

    /// <summary>A tab's chest opens with the tasks of the tab, the stage's own with everything else of the stage.</summary>
    private bool IsNoviceChestOpen(TaskBook book, int chest)
    {
        var points = book.PointsOf(TaskKind.Novice);
        int stage = TaskRules.NoviceStage(points);
        // Stage 2 begins at chest 6: 6 to 9 are its tabs and 10 is its own. Chests of other stages
        // stay shut.
        int first = ((stage - 1) * TaskRules.ChestsOfNoviceStage) + 1;
        if (stage == 0 || chest < first || chest >= first + TaskRules.ChestsOfNoviceStage)
            return false;
        var tabs = Enumerable.Range(first, TaskRules.ChestsOfNoviceStage - 1);
        // The stage's own chest also needs the chests of its tabs to be claimed, not just their
        // tasks.
        return chest == stage * TaskRules.ChestsOfNoviceStage ? tabs.All(tab => points.IsClaimed(tab) && IsDone(tab)) : IsDone(chest);

        // Finished isn't enough, the reward must have been taken. A tab without tasks in the book
        // counts as done.
        bool IsDone(int tab) => book.Tasks.Where(task => tables.Find<TaskConfig>((int)task.TaskID) is { type: (int)TaskKind.Novice } row && row.position == tab)
            .All(task => task.Status == (int)ETaskStatus.ETS_COMMIT);
    }

    private (int Item, double Count) ChooseFrom(int list, int chest, int wish)
    {
        if (chest != TaskModel.StageWithChoice * TaskRules.ChestsOfNoviceStage)
            return drops.Draw(list);
        // The wish comes from the client, so it must be on the chest's list; it brings exactly
        // one.
        Refusal.Unless(drops.Holds(list, wish), MessageRetCode.MRC_INVALID_ITEMID);
        return (wish, 1);
    }
}
