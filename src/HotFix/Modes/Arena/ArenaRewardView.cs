using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>What a week in each division pays, and the way up into the next.</summary>
[UIView("Arena")]
public sealed class ArenaRewardView : UIView
{
    private const int OpenEnd = 9999999;
    private const int One = 10000;
    private const int Slots = 3;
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
        SetText("resetTime", day == 0 ? HotFixMode.Localization.Get("Arena_LastDay") : EXTool.Format("Arena_60", 7 - day));
        tabs.Select((int)Math.Clamp(arenaModel.arenaOpenData?.grade ?? 1, 1, Levels.Length) - 1);
    }

    private void ShowLevel(int chosen)
    {
        for (int i = 0; i < Levels.Length; i++)
            Show("Reward" + Levels[i], i == chosen);
        if (!isInit[chosen])
            InitScroll(Find("Reward" + Levels[chosen])!, chosen + 1);
        isInit[chosen] = true;
        UpdateAdvanceReward(chosen + 1);
    }

    private void InitScroll(SceneObject scroll, int type)
    {
        var rows = new RowCopies(EXTool.GetReferceKey(scroll, "item")!);
        rows.HideAll();
        var rewards = playerModel.rankingConfigList.FindAll(row => row.type == type);
        for (int i = 0; i < rewards.Count; i++)
        {
            var (row, reward) = (rows.Show(i), rewards[i]);
            EXTool.SetText(row, "rankingText", reward.number_max == 1 ? EXTool.Format("Arena_61", 1)
                : reward.number_max == OpenEnd ? EXTool.Format("Arena_63", EXTool.ToPercent(reward.percent_max / (float)One))
                : EXTool.Format("Arena_62", reward.number_min, reward.number_max));
            ShowItem(row, 1, reward.settlement_object_id1, reward.settlement_object_amount1);
            ShowItem(row, 2, reward.settlement_object_id2, reward.settlement_object_amount2);
            ShowItem(row, 3, reward.settlement_object_id3, reward.settlement_object_amount3);
        }
    }

    private static void ShowItem(SceneObject row, int slot, int id, int amount)
    {
        string number = slot.ToString(CultureInfo.InvariantCulture);
        EXTool.TrySetActive(EXTool.GetReferceKey(row, "ItemIcon" + number), id > 0);
        EXTool.TrySetActive(EXTool.GetReferceKey(row, "rewardNum" + number), id > 0);
        EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(row, "ItemIcon" + number), id);
        EXTool.SetText(row, "rewardNum" + number, EXTool.GetBigLongNumber(amount));
    }

    /// <summary>Nobody moves up from the highest division.</summary>
    private void UpdateAdvanceReward(int index)
    {
        var panel = Find("advanceReward");
        var level = arenaModel.arenaLevelList.Find(row => row.level == index);
        EXTool.TrySetActive(panel, index < Levels.Length && level is not null);
        Show("highest", index == Levels.Length);
        if (level is null || index == Levels.Length)
            return;
        ArenaWidgets.ShowDivision(EXTool.GetReferceKey(panel, "from"), (uint)index);
        ArenaWidgets.ShowDivision(EXTool.GetReferceKey(panel, "to"), (uint)index + 1);
        for (int i = 0; i < Slots; i++)
            ArenaWidgets.ShowReward(EXTool.GetReferceKey(panel, FormattableString.Invariant($"icon{i + 1}")), level.promotion_object_ids[i], level.promotion_object_amounts[i]);
    }
}
