/*
 * Flattens the reward lines into one entry for each item, keeps beside it the flag of its line,
 * and feeds the scroll list from these entries. The same entries are then summed by item id into
 * the texts under "Objects". OnEnter has to fill decomList and souls before it shows the list,
 * since the cell callback reads both.
 */
namespace HotFix.Kestrav;

/// <summary>What devils have left: the totals of the four things that they are made of, and below every part with its reason.</summary>
[UIView("Devil")]
public sealed class DevilDecomRewardView(SceneObject sceneObject) : UIView(sceneObject)
{
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();

    private List<(uint Flag, ItemData Item)> decomList = [];

    /// <summary>The souls that came back, for when they are more than an item's number can say.</summary>
    private double souls;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        decomList = [.. ((List<ResolveReward>)parameters[0]!).SelectMany(static line => line.rewards.Select(item => (line.flag, item)))];
        // The second parameter is optional: without a double there, a capped soul entry shows
        // int.MaxValue, its own number.
        souls = parameters is [_, double all] ? all : int.MaxValue;
        var list = Find<UICircularScrollView>("Scroll View");
        list.Init(ShowScrollViewItem);
        list.ShowList(decomList.Count);
        for (int i = 0; i < DecomposedItems.Ids.Length; i++)
        {
            int id = DecomposedItems.Ids[i];
            // Added as doubles, because a sum of ints throws on overflow: two entries of
            // 2,147,483,647 make 4,294,967,294.
            double total = decomList.Where(entry => entry.Item.ItemID == id).Sum(static entry => (double)entry.Item.ItemNum);
            // The texts are named by position in Ids, "0" first, so a new order there moves the
            // totals; a missing text is skipped.
            if (Find("Objects")!.Find(FormattableString.Invariant($"{i}"))?.GetComponent<Text>() is { } text)
                text.Value = GetName(id) + ": " + EXTool.GetBigLongNumber(total);
        }
    }

    private void ShowScrollViewItem(SceneObject go, int index)
    {
        var (flag, item) = decomList[index];
        EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(go, "Icon"), item.ItemID);
        EXTool.SetQualityBG(item.ItemID, EXTool.GetReferceKey<Image>(go, "Frame"));
        EXTool.SetText(go, "Number", EXTool.GetBigLongNumber(item is { ItemID: (int)CoinEnum.Soul, ItemNum: int.MaxValue } ? souls : item.ItemNum));
        EXTool.SetText(go, "ExtraText", HotFixMode.Localization.Get(FormattableString.Invariant($"Devil_Decom_RetCode_{flag}")));
        EXTool.SetText(go, "name", GetName(item.ItemID));
    }

    private string GetName(int id) => playerModel.GetTypeObjectConfigByID(id) is { } row ? HotFixMode.Localization.Get(row.name) : "";
}
