using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>Lists what a gift code brought.</summary>
[UIView("Setting")]
public sealed class ConversionAwardView : UIView
{
    private readonly SceneObject goods;

    public ConversionAwardView(SceneObject sceneObject) : base(sceneObject)
    {
        goods = Find("goods")!;
        OnClick("exitBtn", () => OnClickClose(sceneObject));
        OnClick("sureBtn", () => OnClickClose(sceneObject));
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        goods.SetActive(false);
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.GiftCodeConversion, param: [List<ItemData> items, ..] })
            ShowGifts(items);
    }

    public void ShowGifts(List<ItemData> items)
    {
        var list = goods.Parent!;
        while (list.ChildCount > 1)
            list.GetChild(1).DestroyNow();
        foreach (var item in items)
        {
            var cell = EXTool.Clone(goods, item.ItemID, show: false);
            EXTool.ShowActRewardItem(cell, item);
            EXTool.SetText(cell, "Text", item.ItemNum.ToString(CultureInfo.InvariantCulture));
            OnClick(cell, () => EXTool.PushItemExplainView(item.ItemID, isCurrencyShowView: false));
        }
    }
}
