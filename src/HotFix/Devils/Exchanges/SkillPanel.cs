namespace HotFix.Kestrav;

/// <summary>What a devil's skill is and does: its picture, its words and its numbers.</summary>
internal static class SkillPanel
{
    private static SkillModel Skills => HotFixMode.GameModel.GetModel<SkillModel>();

    /// <summary>Fills a panel with the skill as it is now.</summary>
    public static void Show(SceneObject? panel, DevilData devil)
    {
        int id = devil.config.skillID;
        if (Skills.GetSkillConfigData(id) is not { } skill)
            return;
        var level = Skills.GetSkillGrowAttributeConfigData(id, devil.skillLevel);
        int most = HotFixMode.GameModel.GetModel<CharacterModel>().GetAwakeConfig(devil.item.evolv, devil.awakeLv)?.skillv_max ?? devil.skillLevel;
        ShowWords(panel, "skillname", "skilldesc", skill, devil.skillLevel);
        EXTool.SetText(panel, "skillname", EXTool.Format("Devil_Detail_Skill_Name_Level", Label(skill.name), devil.skillLevel, most));
        SetValue("mpcost", "Devil_Detail_Mp_Cost", EXTool.GetBigLongNumber(level?.mpCost ?? 0));
        SetValue("skillcd", "Devil_Detail_Skill_Cd", Seconds(level?.cdTime ?? 0));
        SetValue("skillrange", "Devil_Detail_Skill_Range", EXTool.GetBigLongNumber(devil.config.skillDis));

        void SetValue(string key, string label, string value) => EXTool.SetText(EXTool.GetReferceKey(panel, key), "value", Label(label) + value);
    }

    /// <summary>Shows only who the skill is: picture, name and words.</summary>
    public static void ShowWords(SceneObject? panel, string name, string description, SkillConfig skill, int level, bool withFrame = true)
    {
        EXTool.SetText(panel, name, Label(skill.name));
        EXTool.SetText(panel, description, Skills.GetDevilSkillCallText(skill.des, skill.description_call, skill.ID, level));
        EXTool.SetSkillIconTexture(EXTool.GetReferceKey<Image>(panel, "icon"), skill.icon);
        EXTool.TrySetActive(EXTool.GetReferceKey(panel, "frame"), withFrame && skill.skill_frame != 0);
        EXTool.SetDevilFrame(EXTool.GetReferceKey<Image>(panel, "frame"), skill.skill_frame);
    }

    /// <summary>Hundredths of a second as text.</summary>
    public static string Seconds(int hundredths) => EXTool.GetFloatValue(hundredths / 100f, 2) + Label("Contract_Item_Unit_Miao");

    /// <summary>Ten-thousandths as a percentage with one decimal.</summary>
    public static string Percent(int share) => (share / 10000.0).ToString("p1", System.Globalization.CultureInfo.InvariantCulture).Replace(" ", "", StringComparison.Ordinal);

    /// <summary>What a level changes, line by line. An effect that the skill doesn't have is 0.</summary>
    public static SkillLine[] GetLines(SkillGrowAttributeConfig level)
    {
        int[] effects = [.. level.buffCoefficient.Where(static value => value != 0).Select(Math.Abs)];
        return
        [
            new("mpcost", "Devil_Detail_Mp_Cost", level.mpCost, static value => EXTool.GetBigLongNumber(value)),
            new("cdtime", "Devil_Detail_Skill_Cd", level.cdTime, Seconds),
            new("skillcoefficient", "Devil_Detail_Skill_Coefficient", level.coefficient, Percent),
            new("buffcoefficient1", "Devil_Detail_Buff_Coefficient1", effects.ElementAtOrDefault(0), Percent),
            new("buffcoefficient2", "Devil_Detail_Buff_Coefficient2", effects.ElementAtOrDefault(1), Percent),
        ];
    }

    private static string Label(string key) => HotFixMode.Localization.Get(key);
}

/// <summary>One number of a skill's level.</summary>
/// <param name="Key">The widget that shows it.</param>
/// <param name="Label">The key of its name.</param>
internal sealed record SkillLine(string Key, string Label, int Value, Func<int, string> Format)
{
    /// <summary>Every skill costs magic and takes its time; the others are strong, have effects, or both.</summary>
    public bool IsShown => Value != 0 || Key is "mpcost" or "cdtime";

    public bool IsEffect => Key is "buffcoefficient1" or "buffcoefficient2";

    public string Name => HotFixMode.Localization.Get(Label);
}
