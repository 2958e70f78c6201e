/*
 * Fills the first tab with nine lines of attributes and the skill panel. Entering and refreshing
 * both let the base store the devil first and then redraw everything through Show, so no values
 * are kept between calls.
 */
using System.Globalization;

namespace HotFix.Kestrav;

using static CharacterAttributeEnum;

/// <summary>The first tab: what the devil's skill does, and his finer numbers.</summary>
public sealed class DevilDetailView : DevilDetailChildViewBase
{
    public override void OnEnter(params object?[] param)
    {
        base.OnEnter(param);
        Show();
    }

    public override void OnRefresh(params object?[] param)
    {
        // Replaces only the devil; the panel stored on entry is used again.
        base.OnRefresh(param);
        Show();
    }

    private void Show()
    {
        ShowNumbers();
        SkillPanel.Show(EXTool.GetReferceKey(gameObject, "skillattr"), devilData);
    }

    private void ShowNumbers()
    {
        var rows = EXTool.GetReferceKey(gameObject, "attribute")!;
        // Line i goes to child i of the panel, so this order must match the children there. Attack
        // range comes straight from the table row, without bonuses.
        string[] texts =
        [
            Label("Devil_Detail_Atk_Speed") + Value(AttackInterval).ToString(CultureInfo.InvariantCulture),
            Label("Devil_Detail_Def_Pen") + Percent(IgnoreDef),
            Label("Devil_Detail_Move_Speed") + EXTool.GetBigLongNumber(Value(MoveSpeed)),
            Label("Devil_Detail_Atk_Range") + EXTool.GetBigLongNumber(devilData.config.attackDis),
            Label("Devil_Detail_Crit_Rate") + Percent(Crit),
            Label("Devil_Detail_Crit_Dmg") + Percent(CritHurt),
            Label("Devil_Detail_Crit_Res") + Percent(CritResist),
            Label("Devil_Detail_Dmg_Redu") + Percent(DamageReduction),
            EXTool.Format("Devil_Detail_Additional_Damage",
                Percent(DamageAmplify), Percent(BossDamageAmplify), Percent(MonsterDamageAmplify), Percent(SkillAdditionalDamage)),
        ];
        for (int i = 0; i < texts.Length; i++)
            EXTool.SetText(rows.GetChild(i), "value", texts[i]);
    }

    private static string Label(string key) => HotFixMode.Localization.Get(key);

    /// <summary>
    /// With isServer false, gold levels count during a stage battle, so the numbers can differ
    /// between battle types.
    /// </summary>
    private long Value(CharacterAttributeEnum type) => devilData.GetFinialAttribute(type, isServer: false);

    /// <summary>
    /// Turns units of 1/10000 into percent: 1250 becomes 0.125, then 12.5.
    /// </summary>
    private string Percent(CharacterAttributeEnum type) => EXTool.GetFloatValue(Value(type) / 10000f * 100, 1) + "%";
}
