/*
 * Shows the weekly rewards of each division under its own tab, opening at the player's division.
 * Choosing a tab runs ShowLevel, which shows that division's list, builds its rows on the first
 * visit only, and refills the one panel about moving up that the tabs share. Tabs count from 0 and
 * divisions from 1, so the index is shifted by one on the way.
 */
namespace HotFix.Kestrav;

/// <summary>What a week in each division pays, and the way up into the next.</summary>
[UIView("Arena")]
public sealed class ArenaRewardView : UIView
{
    private const int Slots = 3;
    /// <summary>
    /// The order carries meaning: position plus one is the division's number, and the letters also
    /// complete the names of the scene objects.
    /// </summary>
    private static readonly string[] Levels = ["C", "B", "A", "S"];

    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly ArenaModel arenaModel = HotFixMode.GameModel.GetModel<ArenaModel>();
    private readonly bool[] isInit = new bool[Levels.Length];
    private readonly TabGroup tabs;

    public ArenaRewardView(SceneObject sceneObject) : base(sceneObject)
    {
        tabs = new TabGroup(this, [.. Levels.Select(level => Find("level" + level)!)], static _ => null) { Selecting = ShowLevel };
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        // A week ends with its Sunday.
        int day = (int)EXTool.GetServerNowTime(playerModel.ServerNowTime).DayOfWeek;
        // DayOfWeek gives 0 for Sunday, the last day. Monday is 1 and leaves 6 days, Saturday
        // leaves 1.
        SetText("resetTime", day == 0 ? HotFixMode.Localization.Get("Arena_LastDay") : EXTool.Format("Arena_60", 7 - day));
        // Without arena data, or with grade 0, the first tab opens; grade 4 opens the last, index
        // 3.
        tabs.Select((int)Math.Clamp(arenaModel.arenaOpenData?.grade ?? 1, 1, Levels.Length) - 1);
    }

    private void ShowLevel(int chosen)
    {
        for (int i = 0; i < Levels.Length; i++)
            Show("Reward" + Levels[i], i == chosen);
        if (!isInit[chosen])
            InitScroll(Find("Reward" + Levels[chosen])!, chosen + 1);
        isInit[chosen] = true;
        // Needed on each choice, unlike the rows, because the panel still holds the division
        // chosen before.
        UpdateAdvanceReward(chosen + 1);
    }

    private void InitScroll(SceneObject scroll, int type)
    {
        var rows = new RowCopies(EXTool.GetReferceKey(scroll, "item")!);
        // Hidden first, so only rows that get a reward below are seen.
        rows.HideAll();
        var rewards = playerModel.rankingConfigList.FindAll(row => row.type == type);
        for (int i = 0; i < rewards.Count; i++)
        {
            var (row, reward) = (rows.Show(i), rewards[i]);
            EXTool.SetText(row, "rankingText", RankingWidgets.GetPlaces(reward, "Arena_61", "Arena_62", "Arena_63"));
            RankingWidgets.ShowItems(row, reward, "rewardNum");
        }
    }

    /// <summary>Nobody moves up from the highest division.</summary>
    private void UpdateAdvanceReward(int index)
    {
        var panel = Find("advanceReward");
        var level = arenaModel.arenaLevelList.Find(row => row.level == index);
        // Shown only where a higher division exists and the table has a row for this one.
        EXTool.TrySetActive(panel, index < Levels.Length && level is not null);
        Show("highest", index == Levels.Length);
        if (level is null || index == Levels.Length)
            return;
        ArenaWidgets.ShowDivision(EXTool.GetReferceKey(panel, "from"), (uint)index);
        ArenaWidgets.ShowDivision(EXTool.GetReferceKey(panel, "to"), (uint)index + 1);
        // Both lists in the table row need at least three entries, as they are read by index
        // without a check. Icon names count from 1.
        for (int i = 0; i < Slots; i++)
            ArenaWidgets.ShowReward(EXTool.GetReferceKey(panel, FormattableString.Invariant($"icon{i + 1}")), level.promotion_object_ids[i], level.promotion_object_amounts[i]);
    }
}
