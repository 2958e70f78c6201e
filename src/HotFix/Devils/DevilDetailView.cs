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
        base.OnRefresh(param);
        Show();
    }

    private void Show()
    {
        ShowNumbers();
        ShowSkill();
    }

    private void ShowNumbers()
    {
        var rows = EXTool.GetReferceKey(gameObject, "attribute")!;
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

    private void ShowSkill()
    {
        var root = EXTool.GetReferceKey(gameObject, "skillattr");
        int id = devilData.config.skillID;
        if (skillModel.GetSkillConfigData(id) is not { } skill)
            return;
        var level = skillModel.GetSkillGrowAttributeConfigData(id, devilData.skillLevel);
        int most = characterModel.GetAwakeConfig(devilData.item.evolv, devilData.awakeLv)?.skillv_max ?? devilData.skillLevel;
        EXTool.SetText(root, "skillname", EXTool.Format("Devil_Detail_Skill_Name_Level", Label(skill.name), devilData.skillLevel, most));
        EXTool.SetText(root, "skilldesc", skillModel.GetDevilSkillCallText(skill.des, skill.description_call, id, devilData.skillLevel));
        EXTool.SetSkillIconTexture(EXTool.GetReferceKey<Image>(root, "icon"), skill.icon);
        SetValue("mpcost", "Devil_Detail_Mp_Cost", EXTool.GetBigLongNumber(level?.mpCost ?? 0));
        SetValue("skillcd", "Devil_Detail_Skill_Cd", EXTool.GetFloatValue((level?.cdTime ?? 0) / 100f, 2) + Label("Contract_Item_Unit_Miao"));
        SetValue("skillrange", "Devil_Detail_Skill_Range", EXTool.GetBigLongNumber(devilData.config.skillDis));
        EXTool.TrySetActive(EXTool.GetReferceKey(root, "frame"), skill.skill_frame != 0);
        EXTool.SetDevilFrame(EXTool.GetReferceKey<Image>(root, "frame"), skill.skill_frame);

        void SetValue(string key, string label, string value) => EXTool.SetText(EXTool.GetReferceKey(root, key), "value", Label(label) + value);
    }

    private static string Label(string key) => HotFixMode.Localization.Get(key);

    private long Value(CharacterAttributeEnum type) => devilData.GetFinialAttribute(type, isServer: false);

    private string Percent(CharacterAttributeEnum type) => EXTool.GetFloatValue(Value(type) / 10000f * 100, 1) + "%";
}
