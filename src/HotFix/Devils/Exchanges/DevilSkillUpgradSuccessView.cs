namespace HotFix.Kestrav;

/// <summary>A skill has risen. It is opened with the devil and what the skill did before and does now.</summary>
[UIView("Devil")]
public sealed class DevilSkillUpgradSuccessView(SceneObject sceneObject) : GainView(sceneObject)
{
    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        if (parameters is not [DevilData devil, SkillGrowAttributeConfig before, SkillGrowAttributeConfig now])
            return;
        ShowBanner("jineng");
        var skill = HotFixMode.GameModel.GetModel<SkillModel>().GetSkillConfigData(devil.config.skillID);
        EXTool.SetSkillIconTexture(Find<Image>("icon"), skill?.icon ?? "");
        SetText("name", HotFixMode.Localization.Get(skill?.name ?? ""));
        Write(sceneObject, "levelval", FormattableString.Invariant($"{HotFixMode.Localization.Get("Devil_Growth_SkillLevel")}<color=#FFC320>{devil.skillLevel}</color>"),
            Gain(devil.skillLevel - before.level));
        foreach (var (line, old) in SkillPanel.GetLines(now).Zip(SkillPanel.GetLines(before)))
        {
            var widget = EXTool.GetReferceKey(Find("attr"), line.Key);
            EXTool.TrySetActive(widget, line.IsShown);
            int gain = line.Value - old.Value;
            // An effect always says what it gained, even nothing: it is what the player raised the skill for.
            bool isTold = gain != 0 || line.IsEffect;
            Write(widget, "value", line.Name + line.Format(line.Value), isTold ? (gain < 0 ? "-" : "+") + line.Format(Math.Abs(gain)) : "");
        }
        Begin("successroot", opensAt: 1);
    }
}
