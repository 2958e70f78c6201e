/*
 * Shows items in cells copied from "goods". They arrive through a GiftCodeConversion event or a
 * direct call of ShowGifts, and OnEnter hides the cells so that the view starts empty.
 */
using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>Lists what a gift code brought.</summary>
[UIView("Setting")]
public sealed class ConversionAwardView : UIView
{
    private readonly RowCopies goods;

    public ConversionAwardView(SceneObject sceneObject) : base(sceneObject) => goods = new RowCopies(Find("goods")!);

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        goods.HideAll();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (ViewNews.GiftCodeConversion.TryRead(arg, out var items))
            ShowGifts(items);
    }

    public void ShowGifts(List<ItemData> items)
    {
        // Without this, a list shorter than the one before would leave old cells standing behind
        // its end.
        goods.HideAll();
        foreach (var (i, item) in items.Index())
        {
            var cell = goods.Show(i);
            EXTool.ShowActRewardItem(cell, item);
            EXTool.SetText(cell, "Text", item.ItemNum.ToString(CultureInfo.InvariantCulture));
            OnClick(cell, () => EXTool.PushItemExplainView(item.ItemID, isCurrencyShowView: false));
        }
    }
}
