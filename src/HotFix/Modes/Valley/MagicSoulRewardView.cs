/*
 * Builds the valley's price list in two titled sections, the damage marks and then the bosses, by
 * cloning two template children and filling in their texts. With true as first parameter, what the
 * last fight reached is coloured and the list scrolls to its best damage mark. That relies on the
 * model's lastHarm, startLevel and currentLevel still describing that fight.
 */
using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>What damage pays in the valley, and every beaten boss. Parameter: whether to mark what the last fight has reached.</summary>
[UIView("MagicVally")]
public sealed class MagicSoulRewardView : UIView
{
    private const string Reached = "<color=#F5F477>{0}</color>";

    private readonly MagicVallyModel magicVallyModel = HotFixMode.GameModel.GetModel<MagicVallyModel>();
    private readonly SceneObject titleShow;
    private readonly SceneObject damgeItem;
    private bool isShow;

    public MagicSoulRewardView(SceneObject sceneObject) : base(sceneObject)
    {
        titleShow = Find("TitleShow")!;
        damgeItem = Find("DamageItem")!;
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        // Only a first parameter that is the bool true matches; null, false or no parameters turn
        // the marking off.
        isShow = parameters is [true, ..];
        AddTitle("Magic_Vally_25");
        var marks = magicVallyModel.magicDamageConfigList;
        // The list must ascend for this: marks of 100, 500 and 1000 with a harm of 700 give 500. A
        // harm below the first mark gives null, and no damage line is marked.
        var best = marks.FindLast(mark => mark.damgeAmount <= magicVallyModel.lastHarm);
        string damage = HotFixMode.Localization.Get("Magic_Vally_39");
        foreach (var mark in marks)
        {
            var line = AddLine("damgeItem", $"-{damage}[{EXTool.GetBigLongNumber(mark.damgeAmount)}]", mark.soulReward, mark.damgeAmount == best?.damgeAmount);
            if (isShow && mark == best)
                MoveTo(line).Forget();
        }
        AddTitle("Magic_Vally_26");
        // currentLevel itself is left out: a fight from level 3 to level 5 marks 3 and 4.
        foreach (var boss in magicVallyModel.magicDataDic.Values)
            AddLine("soulLv", EXTool.Format("Magic_Vally_41", boss.level), boss.rewardSoul,
                boss.level >= magicVallyModel.startLevel && boss.level < magicVallyModel.currentLevel);
        titleShow.SetActive(false);
        damgeItem.SetActive(false);
    }

    private void AddTitle(string text) => Write(EXTool.Clone(titleShow, "DamageTitile", show: false), "Text", HotFixMode.Localization.Get(text));

    /// <summary>Brings the line into the middle of the list, once it has its place.</summary>
    private async Task MoveTo(SceneObject line)
    {
        var scroll = Find<ScrollView>("Scroll View");
        if (!await Wait(1))
            return;
        float middle = scroll.Viewport.Height / 2;
        // A line at Y -900 in a viewport 400 high gives 900 - 200 = 700, within the limit of 1100
        // for content 1500 high. The inner Max is needed for short lists, as Math.Clamp throws
        // when its upper bound is below the lower.
        scroll.ContentPosition = new Vector2(0, Math.Clamp(-line.Transform.LocalPosition.Y - middle, 0, Math.Max(0, scroll.Content.Transform.Height - 2 * middle)));
    }

    private SceneObject AddLine(string name, string condition, double pay, bool isReached)
    {
        isReached &= isShow;
        var line = EXTool.Clone(damgeItem, name, show: false);
        line.Find("reached")?.SetActive(isReached);
        Write(line, "DamageShow", isReached ? Reached.Replace("{0}", condition) : condition);
        string amount = EXTool.GetBigLongNumber(pay);
        Write(line, "SoulNumber", isReached ? Reached.Replace("{0}", amount) : amount);
        return line;
    }

    private static void Write(SceneObject line, string child, string text)
    {
        if (line.Find(child)?.GetComponent<Text>() is { } widget)
            widget.Value = text;
    }
}
