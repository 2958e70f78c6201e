/*
 * Lists the player's group by rank and scrolls to the player's own row. OnEnter draws an empty
 * list from what the lobby knows and asks the server; the answer arrives as a notification and
 * runs the same Init again. Init stores the entries, and the scroll view then calls
 * InitScrollViewItem to fill its cells from them by index.
 */
using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>Everybody in the player's group.</summary>
[UIView("Arena")]
public sealed class ArenaRankingView : UIView
{
    private const int RateDecimals = 2;
    private const int RowsAbove = 4;
    private static readonly string[] Titles = ["Arena_6", "Arena_7", "Arena_8", "Arena_9"];

    private readonly ArenaModel arenaModel = HotFixMode.GameModel.GetModel<ArenaModel>();
    private readonly UICircularScrollView circularScrollView;
    private List<AreanRankData> ranks = [];

    public ArenaRankingView(SceneObject sceneObject) : base(sceneObject)
    {
        circularScrollView = Find<UICircularScrollView>("ScrollView");
        circularScrollView.Init(InitScrollViewItem);
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        // The window stands while the answer is on its way.
        Init(new Msg_ArenaRankListAck { grade = arenaModel.arenaOpenData?.grade ?? 0, num = arenaModel.arenaOpenData?.num ?? 0 });
        arenaModel.SendArenaRanking();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (ViewNews.ArenaRanking.TryRead(arg, out var answer))
            Init(answer);
    }

    private void Init(Msg_ArenaRankListAck answer)
    {
        // Grades count from 1, so grade 1 takes the first title. Grade 0 or one above 4 finds none
        // and leaves the text as it is.
        if (Titles.ElementAtOrDefault((int)answer.grade - 1) is { } title)
            EXTool.SetText(Find("Win"), "title", EXTool.Format(title, answer.num));
        // Has to be replaced before ShowList, since the cells read their entries from this field.
        ranks = answer.lists;
        circularScrollView.ShowList(ranks.Count);
        ShowOwn(ranks.FindIndex(IsOwn));
    }

    /// <summary>
    /// The entry is matched by name and number of fights together. Before the arena data is there,
    /// nothing matches.
    /// </summary>
    private bool IsOwn(AreanRankData entry) =>
        entry.name == HotFixMode.GameModel.GetModel<PlayerModel>().roleName && entry.total == arenaModel.arenaOpenData?.total;

    /// <summary>Moves the list until the player sees himself, with some of those who stand above him.</summary>
    private void ShowOwn(int index)
    {
        if (circularScrollView.GetCell(0) is not { } cell || Find("ScrollView")?.GetComponent<ScrollView>() is not { } scroll)
            return;
        float row = cell.Transform.Height + circularScrollView.m_Spacing;
        // The furthest the list can scroll. With 20 rows of 90, a spacing of 10 and a viewport of
        // 500 it is 2000 - 10 - 500 = 1490; a list shorter than the viewport gives 0.
        float longest = Math.Max(0, (row * ranks.Count) - circularScrollView.m_Spacing - scroll.Viewport.Rect.Height);
        // With rows 100 apart, index 10 scrolls to 600, leaving four rows above. An index up to 4,
        // or -1 when the player is not listed, stays at the top.
        scroll.ContentPosition = new Vector2(0, Math.Clamp((index - RowsAbove) * row, 0, longest));
    }

    private void InitScrollViewItem(SceneObject cell, int index)
    {
        var entry = ranks[index];
        // Without fights there is nothing to divide by, so a fixed text stands in; 3 wins in 4
        // fights give 75.
        string rate = entry.total == 0 ? "00.00" : EXTool.GetFloatValue(entry.win * 100f / entry.total, RateDecimals);
        EXTool.SetText(cell, "rankNum", FormattableString.Invariant($"{index + 1}"));
        EXTool.SetText(cell, "union", string.IsNullOrEmpty(entry.gang) ? HotFixMode.Localization.Get("Arena_11") : entry.gang);
        EXTool.SetText(cell, "name", entry.name);
        EXTool.SetText(cell, "level", FormattableString.Invariant($"{entry.score}"));
        EXTool.SetText(cell, "win", EXTool.Format("Arena_10", entry.total, entry.win, rate));
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "own"), IsOwn(entry));
        // The first three places show a medal instead of a number. Each medal is switched on or
        // off explicitly, so a cell filled before keeps nothing from its former row.
        for (int medal = 1; medal <= 3; medal++)
            EXTool.TrySetActive(EXTool.GetReferceKey(cell, FormattableString.Invariant($"medal{medal}")), medal == index + 1);
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "rankNum"), index >= 3);
    }
}
