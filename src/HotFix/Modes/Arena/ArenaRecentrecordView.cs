/*
 * Lists the player's recent fights. OnEnter clears the list and asks the server; the answer comes
 * as a notification, is turned round and stored, and the scroll view fills its cells from it by
 * index.
 */
using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>The player's last fights, the newest first.</summary>
[UIView("Arena")]
public sealed class ArenaRecentrecordView : UIView
{
    private readonly ArenaModel arenaModel = HotFixMode.GameModel.GetModel<ArenaModel>();
    private readonly UICircularScrollView circularScrollView;
    private List<ArenaRecord> records = [];

    public ArenaRecentrecordView(SceneObject sceneObject) : base(sceneObject)
    {
        circularScrollView = Find<UICircularScrollView>("ScrollView");
        circularScrollView.Init(InitScrollViewItem);
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        circularScrollView.ShowList(0);
        // Hidden until the answer is there, so that waiting does not look like having no fights.
        Show("empty", false);
        arenaModel.SendArenaRecord();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (ViewNews.ArenaRecord.TryRead(arg, out var answer))
            Init(answer.records);
    }

    private void Init(List<ArenaRecord> answer)
    {
        // Turned round so that index 0 is the last record of the answer. The result is a new list,
        // and the answer keeps its own order.
        records = [.. Enumerable.Reverse(answer)];
        circularScrollView.ShowList(records.Count);
        Show("empty", records.Count == 0);
    }

    private void InitScrollViewItem(SceneObject cell, int index)
    {
        var record = records[index];
        EXTool.SetText(cell, "result", HotFixMode.Localization.Get(record.win == 1 ? "Arena_50" : "Arena_51"));
        // The score shown includes the change: 1200 with 15 added appears as 1215, next to the
        // change itself.
        EXTool.SetText(cell, "level", EXTool.Format("Arena_53", EXTool.GetBigLongNumber(record.score + (double)record.add), ArenaWidgets.GetChange(record.add)));
        EXTool.SetText(cell, "enemyName", EXTool.Format("Arena_52", record.name, EXTool.GetBigLongNumber(record.soul)));
        // Capped before the cast, because a larger timestamp would turn negative as a long.
        EXTool.SetText(cell, "time", EXTool.GetServerNowTime((long)Math.Min(record.timestamp, long.MaxValue)).ToString("HH:mm:ss", CultureInfo.InvariantCulture));
    }
}
