/*
 * Opens the task window on its daily tab and leads from tab buttons to pages. A click goes from
 * the TabGroup to OnClickTopBtn, which either selects the tab or tells when it opens; CreatePage
 * makes the page for an index. The number of a tab, its button, its content and its TaskShowState
 * is the same, so these must stay in step.
 */
using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>The task window: daily and weekly tasks with their chests, achievements, and the circle tasks.</summary>
[UIView("Task")]
public sealed class TaskView : UIView, IUpdate
{
    private readonly TaskModel taskModel = HotFixMode.GameModel.GetModel<TaskModel>();
    private readonly TabGroup tabs;
    private readonly Every minute = new(60);

    public TaskView(SceneObject sceneObject) : base(sceneObject)
    {
        // The buttons are found by their names "0" to "3" under "TopBtns".
        SceneObject[] buttons = [.. Enumerable.Range(0, 4).Select(index => GetChild("TopBtns", index))];
        tabs = new TabGroup(this, buttons, CreatePage) { Clicked = OnClickTopBtn };
    }

    public TaskShowState currentState => (TaskShowState)tabs.Selected;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        OnClickBeside("Mask");
        // A locked circle tab is hidden altogether, while the weekly and achievement tabs stay
        // visible under a lock.
        GetChild("TopBtns", (int)TaskShowState.Circle).SetActive(taskModel.CheckFunctionUnlock(TaskShowState.Circle));
        Show("lock1", !taskModel.CheckFunctionUnlock(TaskShowState.Weekly));
        Show("lock2", !taskModel.CheckFunctionUnlock(TaskShowState.Achieve));
        tabs.Select((int)TaskShowState.Daily);
        foreach (string badge in (string[])[RedPointConst.TaskDaily, RedPointConst.TaskWeekly, RedPointConst.TaskAchieveFinished, RedPointConst.TaskCircle])
            HotFixMode.UI.RedPoint.UpdateUIRedPoint(badge);
        openWithAni(OpenAnimationEnum.Scale);
    }

    public void OnUpdate()
    {
        // A page that isn't a TaskPageBase has no time to refresh and is skipped.
        if (minute.HasPassed())
            (tabs.Page as TaskPageBase)?.ShowTimeLeft();
    }

    /// <summary>Turns to a tab, unless it opens later.</summary>
    public void OnClickTopBtn(int index)
    {
        var state = (TaskShowState)index;
        // Both must hold for the tip: without an unlock row there is no stage to name, and the tab
        // is selected.
        if (!taskModel.CheckFunctionUnlock(state) && TaskModel.GetUnlockConfig(state) is { } row)
            EXTool.TextTips(EXTool.Format("UnlockTip_Desc2", row.best_stage));
        else
            tabs.Select(index);
    }

    private SceneObject GetChild(string key, int index) => Find(key)!.Find(index.ToString(CultureInfo.InvariantCulture))!;

    private SubUIView CreatePage(int index)
    {
        var page = GetChild("Content", index);
        return (TaskShowState)index switch
        {
            TaskShowState.Daily => new TaskPage(page, ETaskType.ETT_DAILY),
            TaskShowState.Weekly => new TaskPage(page, ETaskType.ETT_WEEKLY),
            TaskShowState.Achieve => new TaskPage(page, ETaskType.ETT_SUCCESS),
            _ => new CircleTaskPage(page),
        };
    }
}
