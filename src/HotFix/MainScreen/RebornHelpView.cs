/*
 * Breaks the bonus souls of a rebirth down by source. Each bonus is in ten-thousandths and fills
 * two texts, its percentage and the souls it adds to the base reward.
 */
using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>Where the souls of a rebirth come from. Parameter: what the stages alone pay.</summary>
[UIView("Reborn")]
public sealed class RebornHelpView(SceneObject sceneObject) : UIView(sceneObject)
{
    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        // Without a number the added souls are all 0, but the percentages are still right.
        double baseReward = parameters is [double given, ..] ? given : 0;
        (string Source, string Group, int Part)[] bonuses =
        [
            ("Devil", "", GlobalVariable.soulDropPassiveReward), ("ShenQi", "", GlobalVariable.soulDropArtifactReward),
            ("ShenQiFu", "", GlobalVariable.soulDropSubArtifactReward), ("Shop", "", GlobalVariable.soulDropShopReward),
            ("Devil", "2", GlobalVariable.rebirthPassiveSoulReward), ("ShenQiFu", "2", GlobalVariable.rebirthArtifactSoulReward),
            ("Shop", "2", GlobalVariable.rebirthShopSoulReward),
        ];
        foreach (var (source, group, part) in bonuses)
        {
            // The group ends the key, as in "DevilAddPercent2". Whole division cuts the percentage
            // but not the souls: 250 on a base of 2000 shows +2% and 50 souls.
            SetText($"{source}AddPercent{group}", FormattableString.Invariant($"+{part / 100}%"));
            SetText($"{source}AddNumber{group}", EXTool.GetBigLongNumber(baseReward * part / 10000));
        }
        SetText("Content3Des", HotFixMode.Localization.Get("Reborn_22"));
        // Divided as a float, so 250 shows 2.5% here.
        SetText("Content3Des2", $"<color=#56DB6F>{(GlobalVariable.soulBuffReward / 100f).ToString(CultureInfo.InvariantCulture)}%</color>");
    }
}
