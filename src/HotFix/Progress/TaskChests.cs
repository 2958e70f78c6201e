using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>The activity points of a kind of tasks, and the five chests that they open.</summary>
internal sealed class TaskChests
{
    private readonly TaskModel taskModel = HotFixMode.GameModel.GetModel<TaskModel>();
    private readonly SceneObject row;
    private readonly ETaskType kind;
    private readonly SceneObject[] chests;
    private int shownAward = -1;

    public TaskChests(SceneObject row, ETaskType kind)
    {
        this.row = row;
        this.kind = kind;
        chests = [.. Enumerable.Range(0, TaskModel.Chests).Select(index => EXTool.GetReferceKey(row, index.ToString(CultureInfo.InvariantCulture))!)];
        for (int i = 0; i < TaskModel.Chests; i++)
            Prepare(i);
    }

    private int Points => kind == ETaskType.ETT_DAILY ? taskModel.taskData!.dailyActive : taskModel.taskData!.weeklyActive;

    private int Award => kind == ETaskType.ETT_DAILY ? taskModel.taskData!.dailyAward : taskModel.taskData!.weeklyAward;

    public void Refresh()
    {
        EXTool.SetText(row, "points", Points.ToString(CultureInfo.InvariantCulture));
        if (EXTool.GetReferceKey<UISlicedFilledImage>(row, "progress") is { } bar)
            bar.fillAmount = Points / (float)(TaskModel.Chests * TaskModel.PointsOfChest);
        for (int i = 0; i < TaskModel.Chests; i++)
        {
            bool isClaimed = IsClaimed(Award, i);
            Show(i, "Open", isClaimed);
            Show(i, "ready", IsReady(i));
            Show(i, "Close", !isClaimed && !IsReady(i));
            if (isClaimed && shownAward >= 0 && !IsClaimed(shownAward, i))
            {
                Show(i, "button_renwu", false);
                Show(i, "button_renwu", true);
            }
        }
        shownAward = Award;
    }

    /// <summary>Puts away what has burst, or it would do so again when the page comes back.</summary>
    public void Leave()
    {
        for (int i = 0; i < TaskModel.Chests; i++)
            Show(i, "button_renwu", false);
    }

    private static bool IsClaimed(int award, int index) => EXTool.GetbitValue((uint)award, index) == 1;

    /// <summary>On a slow line a chest may be touched before the server has told of any points.</summary>
    private bool IsReady(int index) => taskModel.taskData is not null && !IsClaimed(Award, index) && Points >= (index + 1) * TaskModel.PointsOfChest;

    private void Show(int index, string key, bool isShown) => EXTool.TrySetActive(EXTool.GetReferceKey(chests[index], key), isShown);

    /// <summary>A chest that is ready opens when it is touched; any other shows what is in it while it is held down.</summary>
    private void Prepare(int index)
    {
        if (taskModel.taskActiveList.Find(row => row.type == (int)kind && row.active_index == index + 1) is { } config)
        {
            TaskRow.ShowItem(chests[index], "item", config.object_id, config.object_amount);
            EXTool.SetText(chests[index], "label", config.active.ToString(CultureInfo.InvariantCulture));
        }
        var touch = UIEventListener.Get(chests[index], "button.wav");
        touch.onDown = _ => Show(index, "Preview", !IsReady(index));
        touch.onUp = _ => Show(index, "Preview", false);
        touch.onClick = _ =>
        {
            if (IsReady(index))
                taskModel.SendTaskActive((int)kind, index + 1, 0, true);
        };
    }
}
