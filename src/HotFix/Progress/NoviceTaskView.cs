/*
 * Shows one stage of novice tasks in tabs and sends the player's claims to TaskModel. TakeLists
 * copies the tasks from the model and has to run before IsUnlocked, ShowSum and ShowTaskList,
 * which read the copies. OnClickTab changes the selection and draws it, while notifications reach
 * RefreshUI, which draws the selected tab again. The stage is fixed at construction, so a window
 * whose stage has passed closes itself instead of being redrawn.
 */
using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>
/// The novice tasks of the present stage: four parts that open one after the other, each with its tasks and a gift, and the way to
/// the stage's reward.
/// </summary>
[UIView("NoviceTask")]
public sealed class NoviceTaskView : UIView
{
    private readonly TaskModel mTaskModel = HotFixMode.GameModel.GetModel<TaskModel>();
    private readonly SceneObject[] tabs;
    private readonly List<TaskItem>[] lists = new List<TaskItem>[TaskModel.NoviceTabs];
    private readonly SceneObject task;
    private readonly SceneObject sum;
    /// <summary>
    /// The hidden template from which ShowTaskList clones its rows. It stays among the rows'
    /// siblings, so it counts as a child there.
    /// </summary>
    private readonly SceneObject taskitem;

    /// <summary>The stage for which the window was built.</summary>
    private readonly int stage;

    private readonly TabGroup parts;

    /// <summary>A gift was just paid: the next change moves on to the next part.</summary>
    private bool isRecvPack;

    public NoviceTaskView(SceneObject sceneObject) : base(sceneObject)
    {
        stage = mTaskModel.noviceTaskStage;
        task = Find("task")!;
        sum = EXTool.GetReferceKey(task, "sum")!;
        taskitem = EXTool.GetReferceKey(EXTool.GetReferceKey(task, "tasklist"), "taskitem")!;
        taskitem.SetActive(false);
        OnClick(EXTool.GetReferceKey(task, "devilbtn"), static () => HotFixMode.UI.Open<NoviceTaskDevilView>());
        // Gift is read at the click, not here, so the explanation follows the tab that is selected
        // then.
        OnClick(EXTool.GetReferceKey(sum, "item"), () => Explain(Gift?.object_id));
        OnClick(EXTool.GetReferceKey(sum, "receive"), OnClickActiveReceive);
        OnClick(EXTool.GetReferceKey(sum, "cannot"), static () => EXTool.TextTips("Novice_Task_13"));

        var tab = Find("tab")!;
        tabs = [.. Enumerable.Range(0, TaskModel.NoviceTabs).Select(index => tab.Find(index.ToString(CultureInfo.InvariantCulture))!)];
        for (int i = 0; i < tabs.Length; i++)
        {
            foreach (string key in (string[])["off", "title"])
                EXTool.SetText(tabs[i], key, EXTool.Format("Novice_Task_3", EXTool.GetChineseNumber(i + 1)));
        }
        parts = new TabGroup(this, tabs) { Clicked = OnClickTab };
        EXTool.SetText(Find("Win"), "title", GetStageText("Novice_Task_Title_", stage));
        EXTool.SetText(task, "Text", GetStageText("Novice_Task_Desc_", stage));
        ShowOnly(Find("image"), stage);
    }

    /// <summary>
    /// The model keeps tasks and gifts by position, not by tab; novicePosArr translates the
    /// selected tab's index.
    /// </summary>
    private int Position => mTaskModel.novicePosArr[parts.Selected];

    private TaskActiveConfig? Gift => mTaskModel.GetNoviceReward(Position);

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        OnClickBeside("mask");
        openWithAni(OpenAnimationEnum.Scale);
        TakeLists();
        ShowDevilBtn();
        // Starts with the last tab that is open. The search finds at least tab 0, which needs no
        // unlocking, and it relies on the lists taken above.
        OnClickTab(Array.FindLastIndex(tabs, tab => IsUnlocked(Array.IndexOf(tabs, tab))));
        HotFixMode.UI.RedPoint.UpdateChildrenUIRedPoint(RedPointConst.NoviceTask);
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        switch ((arg as UINotifyEventArg)?.notifyEvnet)
        {
            case UINotifyEvent.TaskActiveReward:
                // Stays set until a refresh finds the gift marked as claimed, which may be this
                // one or a later one.
                isRecvPack = true;
                RefreshUI();
                break;
            case UINotifyEvent.TaskChangeNotify2 or UINotifyEvent.FlushTask:
                RefreshUI();
                break;
        }
    }

    /// <summary>Shows the one child that belongs to a stage.</summary>
    internal static void ShowOnly(SceneObject? parent, int stage)
    {
        for (int i = 1; i <= TaskModel.NoviceStages; i++)
            EXTool.TrySetActive(parent?.Find(i.ToString(CultureInfo.InvariantCulture)), i == stage);
    }

    internal static string GetStageText(string key, int stage) => HotFixMode.Localization.Get(key + stage.ToString(CultureInfo.InvariantCulture));

    private static void Explain(int? item)
    {
        if (item is { } id)
            EXTool.PushItemExplainView(id, false);
    }

    private void TakeLists()
    {
        // Each list is a copy, so sorting leaves the model's own order alone. A position without
        // tasks gives an empty list, which keeps any tab but the first locked.
        for (int i = 0; i < lists.Length; i++)
        {
            lists[i] = [.. mTaskModel.noviceTaskServerDataDic.GetValueOrDefault(mTaskModel.novicePosArr[i]) ?? []];
            TaskModel.SortTaskList(lists[i]);
            EXTool.TrySetActive(EXTool.GetReferceKey(tabs[i], "lock"), !IsUnlocked(i));
        }
    }

    /// <summary>
    /// The first tab is open from the start. A later one needs tasks of its own and the claimed
    /// gift of the position before it: a tab at position 3 waits for gift 2.
    /// </summary>
    private bool IsUnlocked(int tab) => tab == 0 || (lists[tab].Count > 0 && mTaskModel.IsNoviceClaimed(mTaskModel.novicePosArr[tab] - 1));

    private void RefreshUI()
    {
        // The lists in the model belong to another stage now, so the window for the devil goes too
        // and nothing more is drawn.
        if (mTaskModel.noviceTaskStage != stage)
        {
            HotFixMode.UI.RemoveUI<NoviceTaskDevilView>(isDestroy: true);
            OnClickClose(sceneObject);
            return;
        }
        TakeLists();
        ShowDevilBtn();
        ShowSum();
        ShowTaskList();
        // Moves on only after a paid gift that the model confirms; other changes leave the player
        // on the tab. On the last tab the flag is cleared and the selection stays.
        if (!isRecvPack || !mTaskModel.IsNoviceClaimed(Position))
            return;
        isRecvPack = false;
        if (parts.Selected < tabs.Length - 1)
            OnClickTab(parts.Selected + 1);
    }

    private void ShowDevilBtn()
    {
        // Ready means that all tasks are finished and all rewards received. Stages 3 and 5 have
        // their own pair of texts.
        bool isReady = mTaskModel is { noviceTaskAllFinished: true, noviceRewardAllReceived: true };
        string key = stage is 3 or 5 ? isReady ? "Novice_Task_21" : "Novice_Task_22" : isReady ? "Novice_Task_17" : "Novice_Task_16";
        EXTool.SetText(EXTool.GetReferceKey(task, "devilbtn"), "Text", HotFixMode.Localization.Get(key));
    }

    private void OnClickTab(int tab)
    {
        if (tab == parts.Selected)
            return;
        // Refused before Select, so the old tab stays selected and drawn.
        if (!IsUnlocked(tab))
        {
            EXTool.TextTips("Novice_Task_6");
            return;
        }
        parts.Select(tab);
        ShowSum();
        ShowTaskList();
    }

    private void ShowSum()
    {
        if (Gift is not { } gift)
            return;
        int size = lists[parts.Selected].Count;
        // The points count through all stages, so those of earlier stages and tabs are taken off.
        // This counts on earlier tabs having as many tasks as this one. In stage 1 with 5 tasks a
        // tab, the third tab starts at 10: 13 points show 3 of 5, 8 points show 0, and 20 points
        // show 5.
        int before = TaskModel.PointsOfNoviceStage * (stage - 1) + size * parts.Selected;
        int done = Math.Clamp(mTaskModel.taskData!.noviceActive - before, 0, size);
        bool isClaimed = mTaskModel.IsNoviceClaimed(Position);
        EXTool.SetText(sum, "title", EXTool.Format("Novice_Task_4", EXTool.GetChineseNumber(parts.Selected + 1)));
        TaskRow.ShowItem(sum, "item", gift.object_id, gift.object_amount);
        TaskRow.ShowProgress(sum, done, size);
        // The three conditions exclude each other, so exactly one of these is meant to be visible.
        EXTool.TrySetActive(EXTool.GetReferceKey(sum, "received"), isClaimed);
        EXTool.TrySetActive(EXTool.GetReferceKey(sum, "receive"), !isClaimed && done >= size);
        EXTool.TrySetActive(EXTool.GetReferceKey(sum, "cannot"), !isClaimed && done < size);
    }

    private void ShowTaskList()
    {
        var parent = taskitem.Parent!;
        var list = lists[parts.Selected];
        // Runs over the longer of tasks and existing rows, the template not counted, so that
        // leftover rows get hidden. After a tab with 5 tasks, one with 3 hides rows 3 and 4.
        for (int i = 0; i < Math.Max(list.Count, parent.ChildCount - 1); i++)
        {
            var row = parent.Find(i.ToString(CultureInfo.InvariantCulture)) ?? EXTool.Clone(taskitem, i, show: false);
            row.SetActive(i < list.Count);
            if (i >= list.Count || mTaskModel.GetTaskConfig((int)list[i].TaskID) is not { } config)
                continue;
            // The click runs after the loop has ended, and i is shared by all its passes, so the
            // handler captures this local instead.
            uint id = list[i].TaskID;
            TaskRow.Show(row, list[i], config, EXTool.Format("Novice_Task_7", EXTool.GetChineseNumber(config.show_order)));
            TaskRow.Bind(row, config, () => mTaskModel.SendTaskCommit(id));
        }
    }

    private void OnClickActiveReceive()
    {
        mTaskModel.SendTaskActive((int)ETaskType.ETT_NEWER, Position, 0, false);
        // Only position 1 raises this event, together with the request rather than at its answer.
        if (Position == 1)
            SendViewEvent(UINotifyEvent.ChapterOneFinish);
    }
}
