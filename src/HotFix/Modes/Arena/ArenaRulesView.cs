/*
 * Fills three pages of explanation with figures from the tables in ArenaModel and PlayerModel.
 * OnEnter writes all the pages through ShowLeague, ShowFight and ShowScore, then selects the first
 * tab. Changing tabs afterwards only shows one page and hides the others; no figure is read again.
 * The pages with lists repeat one item through RowCopies: hide all copies, then show one by its
 * number for each line.
 */
namespace HotFix.Kestrav;

/// <summary>The rules of the arena, with the numbers that the tables have.</summary>
[UIView("Arena")]
public sealed class ArenaRulesView : UIView
{
    private const int Attack = 1;
    private const int Health = 2;
    private const int One = 10000;
    private const int SecondsInHour = 3600;

    /// <summary>
    /// The index here is the tab's index. Each name finds the tab itself and, with "ScrollView"
    /// added, the page that OnEnter fills, so a renamed entry must change in both places.
    /// </summary>
    private static readonly string[] Pages = ["league", "battle", "score"];

    /// <summary>The promotion out of each division, by the division that it leads to.</summary>
    private static readonly (string Key, string Text)[] Promotions = [("rewardB", "Arena_33"), ("rewardA", "Arena_34"), ("rewardS", "Arena_35")];

    private readonly ArenaModel arenaModel = HotFixMode.GameModel.GetModel<ArenaModel>();
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly TabGroup tabs;

    public ArenaRulesView(SceneObject sceneObject) : base(sceneObject)
    {
        tabs = new TabGroup(this, [.. Pages.Select(page => Find(page)!)], static _ => null)
        {
            Selecting = chosen =>
            {
                for (int i = 0; i < Pages.Length; i++)
                    Show(Pages[i] + "ScrollView", i == chosen);
            },
        };
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        ShowLeague(Find("leagueScrollView")!);
        ShowFight(Find("battleScrollView")!);
        ShowScore(Find("scoreScrollView")!);
        tabs.Select(0);
    }

    /// <summary>
    /// Levels and Promotions are paired by position, so the table's order matters. Zip stops at the
    /// shorter list: a fourth level still has its number in the intro but gets no reward line.
    /// </summary>
    private void ShowLeague(SceneObject page)
    {
        var levels = arenaModel.arenaLevelList;
        EXTool.SetText(page, "intro", EXTool.Format("Arena_RulesLeague", [.. levels.Select(static row => (object)row.promotion)]));
        foreach (var (level, (key, text)) in levels.Zip(Promotions))
        {
            // Flattens the pairs into count, name, count, name, so two rewards give the text four
            // arguments.
            object[] rewards = [.. level.promotion_object_ids.Zip(level.promotion_object_amounts, (id, count) => new object[] { count, GetName(id) }).SelectMany(static pair => pair)];
            EXTool.SetText(page, key, EXTool.Format(text, rewards));
        }
    }

    private string GetName(int id) => playerModel.GetTypeObjectConfigByID(id) is { } item ? EXTool.GetObjectName(item) : "";

    private void ShowFight(SceneObject page)
    {
        var lines = new RowCopies(EXTool.GetReferceKey(page, "item")!);
        lines.HideAll();
        double attack = 1;
        for (int i = 0; i < arenaModel.arenaBuffList.Count; i++)
        {
            var effect = arenaModel.arenaBuffList[i];
            double value = effect.buff_value / One;
            // Attack rows build on each other, and the product grows before its line is written:
            // two rows of 0.5 show 1.5 and then 2.25. Health rows stand alone.
            if (effect.buff_type == Attack)
                attack *= 1 + value;
            var line = lines.Show(i);
            EXTool.SetText(line, "time", EXTool.FormatTime2(effect.time));
            EXTool.SetText(line, "text", effect.buff_type switch
            {
                Attack => EXTool.Format("Arena_RulesAttack", attack),
                Health when value < 0 => EXTool.Format("Arena_RulesMoreHealth", 1 - value),
                Health => EXTool.Format("Arena_RulesHealth", EXTool.ToPercent((float)(1 - value))),
                _ => HotFixMode.Localization.Get("Arena_RulesEnd"),
            });
        }
    }

    /// <summary>One line for each pace at which a fight is won, and one for a defeat; rivals above the player stand in the first column.</summary>
    private void ShowScore(SceneObject page)
    {
        var above = arenaModel.arenaScoreLit.FindAll(static row => row.ranking == 1);
        var below = arenaModel.arenaScoreLit.FindAll(static row => row.ranking == 0);
        // Each line needs a row from both lists. Stopping at zero also keeps above[^1] and
        // below[^1] from failing.
        int count = Math.Min(above.Count, below.Count);
        if (count == 0)
            return;
        var lines = new RowCopies(EXTool.GetReferceKey(page, "item")!);
        lines.HideAll();
        for (int i = 0; i < count; i++)
            Write(i, i < count - 1 ? EXTool.Format("Arena_RulesWithin", above[i].time) : HotFixMode.Localization.Get("Arena_RulesLater"), above[i].win, below[i].win);
        Write(count, HotFixMode.Localization.Get("Arena_RulesLost"), above[^1].lose, below[^1].lose);
        // Whole hours, rounded down: 5400 seconds give 1. Without a row for the ticket it is 0.
        int hours = playerModel.timeCDList.Find(static row => row.ID == WaitingTime.ArenaTicket)?.cd_time / SecondsInHour ?? 0;
        EXTool.SetText(page, "tickets", EXTool.Format("Arena_RulesTickets", HotFixMode.GameModel.GetModel<VipModel>().GetVipPropertyValue(VipProperty.ArenaTickets), hours));

        void Write(int number, string text, int first, int second)
        {
            var line = lines.Show(number);
            EXTool.SetText(line, "text", text);
            EXTool.SetText(line, "above", ArenaWidgets.GetChange(first));
            EXTool.SetText(line, "below", ArenaWidgets.GetChange(second));
        }
    }
}
