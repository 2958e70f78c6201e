/*
 * Shows the rewards of a claim in a popup. OnEnter sets the list and the task first, because
 * ShowSource, which the reward list gets as its Decorate callback, compares each entry with that
 * task. Only a circle task with several rewards gets a special order and wider spacing.
 */
using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>What a task paid. Parameters: the rewards, and the task unless several were claimed at once.</summary>
[UIView("Task")]
public sealed class TaskRewardView : UIView
{
    private const int CircleTask = (int)ETaskType.ETT_CYCLIC;
    private const float WideSpacing = 50;
    private const float RowSpacing = 10;

    private readonly TaskModel taskModel = HotFixMode.GameModel.GetModel<TaskModel>();
    private readonly RewardList rewards;
    private List<ObjectItem> itemList = [];
    private TaskConfig? taskConfig;

    public TaskRewardView(SceneObject sceneObject) : base(sceneObject) => rewards = new RewardList(sceneObject) { Decorate = ShowSource };

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        // Unless the sorting below replaces it, this is the caller's own list, and OnExit empties
        // it.
        itemList = (List<ObjectItem>)parameters[0]!;
        taskConfig = parameters[1] as TaskConfig;
        bool hasExtras = taskConfig?.type == CircleTask && itemList.Count > 1;
        // True sorts before false, so the task's own reward leads; the others keep their order.
        if (hasExtras)
            itemList = [.. itemList.OrderByDescending(IsOwnReward)];
        if (rewards.Content.GetComponent<GridGroup>() is { } grid)
            grid.CellSpacing = new Vector2(hasExtras ? WideSpacing : 0, RowSpacing);
        rewards.Clear();
        rewards.Show(itemList).Forget();
        openWithAni(OpenAnimationEnum.Scale);
    }

    public override void OnExit()
    {
        base.OnExit();
        rewards.Clear();
        itemList.Clear();
    }

    protected override void OnClickClose(SceneObject go)
    {
        HotFixMode.UI.RemoveUI<TaskRewardView>(isDestroy: false);
        SendViewEvent(UINotifyEventArg.UINotifyEvent.RewardPopClose);
    }

    /// <summary>
    /// Needs a task, so callers test its type first. Number and object must both match: if the task
    /// pays 10 of an object, an entry of 30 is an extra.
    /// </summary>
    private bool IsOwnReward(ObjectItem entry) => entry.objectId == taskConfig!.objectId && entry.count == taskConfig.objectNum;

    /// <summary>Says which chest of the circle gave what the task itself doesn't pay.</summary>
    private void ShowSource(SceneObject cell, ObjectItem entry)
    {
        bool isExtra = taskConfig?.type == CircleTask && !IsOwnReward(entry);
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "desc"), isExtra);
        if (!isExtra || entry.objectId == taskConfig!.objectId)
            return;
        // Matched by object alone, so the first circle chest with that object names the source.
        if (taskModel.taskActiveList.Find(row => row.type == CircleTask && row.object_id == entry.objectId) is { } chest)
            EXTool.SetText(cell, "desc", EXTool.Format("Task_27", chest.active));
    }
}
