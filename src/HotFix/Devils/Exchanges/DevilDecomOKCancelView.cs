/*
 * Adds up what the chosen devils yield, shows it as one line for each id in DecomposedItems, and
 * sends their guids when the player confirms.
 */
namespace HotFix.Kestrav;

/// <summary>Tells what the chosen devils will leave, and asks before they go.</summary>
[UIView("Devil")]
public sealed class DevilDecomOKCancelView : UIView
{
    private readonly DevilModel devilModel = HotFixMode.GameModel.GetModel<DevilModel>();
    /// <summary>
    /// Each id starts with an entry of zero, so OnEnter can read all of them even if no devil
    /// yields that item, and AddObject can tell by the keys which items are shown.
    /// </summary>
    private readonly Dictionary<int, (double Min, double Max)> amounts = DecomposedItems.Ids.ToDictionary(static id => id, static _ => (0.0, 0.0));

    private List<DevilData> devilList = [];

    public DevilDecomOKCancelView(SceneObject sceneObject) : base(sceneObject) => OnClick("confrimbtn", OnClickConfirm);

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        devilList = (List<DevilData>)parameters[0]!;
        devilList.ForEach(AddYield);
        for (int i = 0; i < DecomposedItems.Ids.Length; i++)
        {
            int id = DecomposedItems.Ids[i];
            var (min, max) = amounts[id];
            var line = Find("Reward")!.Find(FormattableString.Invariant($"{i}"))!;
            EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(line, "Icon"), id);
            // Equal bounds are written as one number. Two devils that each leave 2 to 4 of an item
            // give "4–8", while two that each leave exactly 3 give "6".
            string least = min == max ? "" : EXTool.GetBigLongNumber(min) + "–";
            EXTool.SetText(line, "Number", $"{least}{EXTool.GetBigLongNumber(max)}");
            EXTool.TrySetActive(EXTool.GetReferceKey(line, "some"), max > 0);
        }
    }

    /// <summary>What a devil is made of. Which stones have woken him up only the server knows, as he may have changed his form since.</summary>
    private void AddYield(DevilData devil)
    {
        // Form and quality together pick the row, and the first match counts. A devil without a
        // row adds nothing to the sums but is still sent on confirming.
        if (devilModel.devilDecomConfigList.Find(row => row.advance == devil.advanced && row.qulity == devil.quality) is { } parts)
        {
            AddObject(parts.object_id, parts.object_min, parts.object_max);
            // The reward may fail to come, so its lower bound is 0 and only the upper one grows.
            AddObject(parts.reward_id, 0, parts.reward_number);
        }
    }

    private void AddObject(int id, double min, double max)
    {
        // An id that has no line in this view is passed over.
        if (amounts.TryGetValue(id, out var sum))
            amounts[id] = (sum.Min + min, sum.Max + max);
    }

    private void OnClickConfirm()
    {
        devilModel.SendDevilDecompose([.. devilList.Select(static devil => devil.guid)]);
        OnClickClose(sceneObject);
    }
}
