using System.Globalization;
using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>
/// Introduces a new devil: he lands on his stand, and his panel tells who he is and lights his stars. It fills the template
/// "UI/Common/DevilInformation".
/// </summary>
/// <param name="widgets">Whose keys the panel's widgets are.</param>
/// <param name="shaken">What every star shakes; it rests at height 0.</param>
/// <param name="starEffect">Shown on every star; may be missing.</param>
internal sealed class DevilIntroduction(SceneObject widgets, SceneObject shaken, SceneObject? starEffect)
{
    private SceneObject[] Stars => [.. (EXTool.GetReferceKey(widgets, "stars")?.Children ?? default).Where(static star => star.ActiveSelf)];

    public void Show(CharacterConfig config, DevilData? devil)
    {
        EXTool.SetText(widgets, "name", devil?.name ?? "");
        EXTool.ShowDevilTypeIcon(EXTool.GetReferceKey<Image>(widgets, "typeImage"), config.type);
        EXTool.SetDevilQuality(EXTool.GetReferceKey<Image>(widgets, "rarityImage"), config.quality);
        foreach (var star in EXTool.GetReferceKey(widgets, "stars")?.Children ?? default)
            star.SetActive(int.TryParse(star.Name, CultureInfo.InvariantCulture, out int number) && number < config.star);
        ShowSkill(config, devil?.skillLevel ?? 0);
    }

    /// <summary>Lets the devil drop onto his stand, glad to be here.</summary>
    public static void Land(SceneObject figure, float height, float size)
    {
        var devil = figure.Transform;
        devil.LocalPosition = devil.LocalPosition with { Y = height + 260 };
        devil.LocalScale = new Vector3(size, size, 1);
        figure.Sequence().InRealTime()
            .Append(devil.MoveLocalY(height, 0.16f).With(Ease.In))
            .Append(devil.ScaleTo(new Vector3(size * 1.17f, size * 0.8f, 1), 0.07f))
            .Append(devil.ScaleTo(new Vector3(size, size, 1), 0.5f).With(Ease.Spring));
        EXTool.SkeletonAnimationCut(figure.GetComponent<SkeletonGraphic>(), "win", "idle");
    }

    /// <summary>Lights one star after the other; false when the panel is gone meanwhile.</summary>
    public async Task<bool> LightStars(int pause)
    {
        var stars = Stars;
        foreach (var star in stars)
            star.GetComponent<Image>()!.Color = Color.White.WithAlpha(0.15f);
        foreach (var star in stars)
        {
            await GameEngine.Current.Scheduler.Delay(pause);
            if (!shaken.Exists())
                return false;
            Light(star);
        }
        return true;
    }

    /// <summary>Removes what the stars still show.</summary>
    public void Clear()
    {
        foreach (var star in Stars)
            if (star.ChildCount > 0)
                EXTool.DestroyChildren(star);
    }

    private void Light(SceneObject star)
    {
        star.GetComponent<Image>()!.Color = Color.White;
        star.Transform.LocalScale = new Vector3(2.2f);
        star.Transform.ScaleTo(1, 0.22f).InRealTime();
        if (starEffect is not null)
        {
            var effect = starEffect.Clone(star);
            effect.Name = star.Name + "effect";
            effect.Transform.LocalPosition = Vector3.Zero;
            effect.SetActive(true);
        }
        HotFixMode.Audio.PlayUISound("xingxing.wav");
        shaken.Shake(1, 0.06f, 30, 15, 0.01f);
    }

    private void ShowSkill(CharacterConfig config, int level)
    {
        var skills = HotFixMode.GameModel.GetModel<SkillModel>();
        if (skills.GetSkillConfigData(config.skillID) is not { } skill || skills.GetSkillGrowAttributeConfigData(config.skillID, level) is not { } growth)
            return;
        var texts = HotFixMode.Localization;
        EXTool.SetText(widgets, "skillNname", texts.Get(skill.name));
        EXTool.SetText(widgets, "mpDescribe", FormattableString.Invariant($"{texts.Get("Devil_Detail_Mp_Cost")}{growth.mpCost}"));
        EXTool.SetText(widgets, "cdDescribe",
            texts.Get("Devil_Detail_Skill_Cd") + EXTool.GetFloatValue(growth.cdTime / 100f, 2) + texts.Get("Contract_Item_Unit_Miao"));
        EXTool.SetText(widgets, "distanceDescribe", FormattableString.Invariant($"{texts.Get("Devil_Detail_Skill_Range")}{config.skillDis}"));
        EXTool.SetText(widgets, "skillDescribe", skills.GetDevilSkillCallText(skill.des, skill.description_call, skill.ID, level));
        EXTool.SetSkillIconTexture(EXTool.GetReferceKey<Image>(widgets, "icon"), skill.icon);
    }
}
