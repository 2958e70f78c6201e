/*
 * Fills one row with a task's name, reward, progress and buttons, and gives those buttons their
 * clicks. Show writes the contents through ShowItem and ShowProgress, which can also be called
 * alone for another place with the same keys. Nothing is stored between calls: what Show draws
 * comes from its arguments.
 */
using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>Shows a task in a row of the template "UI/View/Task/TaskRow".</summary>
internal static class TaskRow
{
    /// <param name="prefix">Stands before the name, in gold.</param>
    public static void Show(SceneObject? row, TaskItem task, TaskConfig config, string prefix = "")
    {
        string name = TaskModel.HandleLocalizationLabel(config, config.name, config.name_call);
        ShowItem(row, "item", config.objectId, config.objectNum);
        EXTool.SetText(row, "name", prefix.Length == 0 ? name : $"<color=#FFE98A>{prefix}</color>{name}");
        EXTool.SetText(row, "des", TaskModel.HandleLocalizationLabel(config, config.description, config.description_call));
        ShowProgress(row, task.Progress, config.cond_progress);
        // Each of the three widgets belongs to one status, so no two of them are visible together,
        // and a status other than these three hides them all.
        EXTool.TrySetActive(EXTool.GetReferceKey(row, "go"), task.Status == (int)ETaskStatus.ETS_ACCEPT);
        EXTool.TrySetActive(EXTool.GetReferceKey(row, "receive"), task.Status == (int)ETaskStatus.ETS_FINISH);
        EXTool.TrySetActive(EXTool.GetReferceKey(row, "received"), task.Status == (int)ETaskStatus.ETS_COMMIT);
    }

    /// <summary>Binds the row's buttons: what the reward is, the way to the task, and the claim.</summary>
    public static void Bind(SceneObject? row, TaskConfig config, Action claim)
    {
        OnClick("item", () => EXTool.PushItemExplainView(config.objectId, false));
        // A newer task also hands over its own ID; other types pass 0.
        OnClick("go", () => JumpFunction.ToTarget((JumpFunction.JumpTarget)config.switchParam, config.type == (int)ETaskType.ETT_NEWER ? config.ID : 0).Forget());
        OnClick("receive", claim);

        void OnClick(string key, Action action)
        {
            // A template without this widget is passed over.
            if (EXTool.GetReferceKey(row, key) is { } widget)
                UIEventListener.Get(widget, "button.wav").onClick = _ => action();
        }
    }

    public static void ShowItem(SceneObject? place, string key, int item, double amount)
    {
        var cell = EXTool.GetReferceKey(place, key);
        EXTool.ShowActRewardItem(cell, new ItemData { ItemID = item, ItemNum = (int)amount });
        // The text is written after the cell is filled, from the amount before its cast to int:
        // 9999 stays "9999", while 10000 goes through GetBigLongNumber.
        if (EXTool.GetReferceKey<Text>(cell, "num") is { } text)
            text.Value = amount < 10_000 ? amount.ToString(CultureInfo.InvariantCulture) : EXTool.GetBigLongNumber(amount);
    }

    /// <summary>How far something is; the bar turns green when it is done.</summary>
    public static void ShowProgress(SceneObject? place, int done, int all)
    {
        EXTool.SetText(place, "progresstext", FormattableString.Invariant($"{done}/{all}"));
        if (EXTool.GetReferceKey<UISlicedFilledImage>(place, "TaskProgress") is not { } bar)
            return;
        // The cast keeps the fraction, so 3 of 4 gives 0.75 and not 0; an all of zero leaves the
        // bar empty instead of dividing by it.
        bar.fillAmount = all > 0 ? done / (float)all : 0;
        if (AtlasLoader.LoadSprite(AtlasLoader.CommonAtlas, done >= all ? "bar_green" : "bar_gold") is { } sprite)
            bar.sprite = sprite;
    }
}
