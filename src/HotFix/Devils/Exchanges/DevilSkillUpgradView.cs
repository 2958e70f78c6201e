/*
 * Compares the skill at its present level with the level that the chosen devils would pay for, and
 * sends them as the cost. InitData sets the cap, the present values and the number of levels that
 * can be bought at once; ShowPreview derives the target level and its price from the steps filled
 * so far. When the answer for this devil arrives, growData and nextGrowData go to the success
 * window as before and after.
 */
namespace HotFix.Kestrav;

/// <summary>Raises a devil's skill, by one level for each full tub.</summary>
[UIView("Devil")]
public sealed class DevilSkillUpgradView(SceneObject sceneObject) : MaterialView(sceneObject, "skill", "Devil_Skill_Select_material_Normaltips")
{
    private const string Orange = "<color=#E68C2B>";

    private readonly SkillModel skillModel = HotFixMode.GameModel.GetModel<SkillModel>();

    private SkillGrowAttributeConfig growData = new();
    private SkillGrowAttributeConfig nextGrowData = new();
    private int skillMaxLv;

    /// <summary>
    /// Tells the two limits apart: at level 8 with 2 steps and a cap of 10 the skill itself is at
    /// its end, with a cap of 12 the base's text stands.
    /// </summary>
    protected override string FullText =>
        devilData.skillLevel + devilCardCostData.Steps < skillMaxLv ? base.FullText : "Devil_Skill_Select_material_full_tips";

    protected override string Question => "Devil_Skill_Select_material_upgrad_tips";

    private int SkillId => devilData.config.skillID;

    private string SkillName => HotFixMode.Localization.Get(skillModel.GetSkillConfigData(SkillId)?.name ?? "");

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        base.HandleEventNotify(sender, arg);
        // An answer about another devil is ignored.
        if (!ViewNews.DevilSkillUpgrad.TryRead(arg, out var answer)
            || answer.guid != devilData.guid)
            return;
        HotFixMode.UI.RemoveUI(this, isDestroy: true);
        HotFixMode.UI.Open<DevilSkillUpgradSuccessView>(devilData, growData, nextGrowData);
    }

    protected override void InitData()
    {
        // Without an awakening row the cap is the present level, which leaves no level to buy.
        skillMaxLv = characterModel.GetAwakeConfig(devilData.item.evolv, devilData.awakeLv)?.skillv_max ?? devilData.skillLevel;
        // Has to be set before either side is drawn, since ShowLevel compares with it.
        growData = skillModel.GetSkillGrowAttributeConfigData(SkillId, devilData.skillLevel) ?? growData;
        SkillPanel.Show(Find("skillattr"), devilData);
        // The tighter limit wins: at level 8 with a cap of 10 and 5 levels allowed at once, 2
        // remain.
        ShowMaterials(skillModel.GetSkillLevelExpendData(devilData.skillLevel)?.card_cost ?? 0,
            Math.Min(skillMaxLv - devilData.skillLevel, skillModel.CountSkillLevelsAtOnce(devilData.skillLevel)));
        ShowLevel(left, growData, FormattableString.Invariant($" Lv.{devilData.skillLevel}"), color: null);
        ShowPreview();
    }

    /// <summary>The next level can always be seen: in orange until it is paid for.</summary>
    protected override void ShowPreview()
    {
        bool isReady = devilCardCostData.cardIsEnough;
        int steps = devilCardCostData.Steps;
        // At least one level ahead, but not past the cap: level 4 shows 5 with no steps and 7 with
        // 3; at a cap of 10, level 10 shows itself.
        int level = Math.Min(skillMaxLv, devilData.skillLevel + Math.Max(1, steps));
        string color = isReady ? DevilNumbers.Green : Orange;
        nextGrowData = skillModel.GetSkillGrowAttributeConfigData(SkillId, level) ?? growData;
        ShowLevel(right, nextGrowData, FormattableString.Invariant($" Lv.{color}{level}</color>"), color);
        // Without a full tub the steps before the unfinished one are what the price is for.
        int paid = isReady ? steps : Math.Max(1, steps) - 1;
        SetCurrency(0, (int)CoinEnum.Magina, skillModel.GetSkillLevelMagikaExpend(devilData.skillLevel, devilData.skillLevel + paid));
    }

    protected override void Send(ulong[] guids) => devilModel.SendDevilSkillUpgrad(new Msg_HeroSkillLvReq { guid = devilData.guid, costguids = guids });

    /// <param name="color">The colour of what differs from the present level.</param>
    private void ShowLevel(SceneObject side, SkillGrowAttributeConfig level, string title, string? color)
    {
        EXTool.SetText(side, "skillname", SkillName + title);
        // Zip pairs the lines by position, so GetLines must give the same lines in the same order
        // for both levels. A value of 120 against 100 is coloured, an equal one stays plain, as
        // does the whole left side, which passes no colour.
        foreach (var (line, now) in SkillPanel.GetLines(level).Zip(SkillPanel.GetLines(growData)))
        {
            var widget = EXTool.GetReferceKey(side, line.Key);
            string value = line.Format(line.Value);
            EXTool.TrySetActive(widget, line.IsShown);
            EXTool.SetText(widget, "value", line.Name + (color is null || line.Value == now.Value ? value : $"{color}{value}</color>"));
        }
    }
}
