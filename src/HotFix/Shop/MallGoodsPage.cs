/*
 * Lists one store's goods in a scroll view and carries a purchase from the click to the order.
 * Subclasses draw the cells and pass their buttons to OnClickBuy, from where SendBuy asks the
 * model. The model's answers come back as events, which HandleEventNotify filters by store.
 * OnEnter must run first, as it finds the scroll view that the other steps use.
 */
using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>A page with the goods of one of the mall's stores.</summary>
public abstract class MallGoodsPage(uint storeId) : SubUIView
{
    /// <summary>
    /// One pause for the whole page: a click on one button also holds back the others.
    /// </summary>
    private readonly ClickPause buyBtnPause = new(0.5);
    private UICircularScrollView scrollView = null!;

    protected MallModel mallModel { get; } = HotFixMode.GameModel.GetModel<MallModel>();

    /// <summary>The store's list as it is now: midnight and a change of language bring another.</summary>
    private IReadOnlyList<ShopItem> Goods => mallModel.GetGoods(storeId);

    public override void OnEnter(params object?[] param)
    {
        base.OnEnter(param);
        scrollView = Find<UICircularScrollView>("Scroll View");
        scrollView.Init((cell, index) =>
        {
            // The list may have become shorter since the cell was laid out; an index past its end
            // draws nothing.
            if (Goods.ElementAtOrDefault(index) is { } goods)
                ShowScrollViewItem(cell, goods);
        });
        OnMoney(scrollView.UpdateList, coin => Goods.Any(goods => goods.currency == (uint)coin));
        ShowGoods();
    }

    public override void OnRefresh(params object?[] param)
    {
        base.OnRefresh(param);
        ShowGoods();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            // A new list may have another length, so the count and the empty sign are set again,
            // too.
            case UINotifyEvent.MallGoodsChanged when ViewNews.MallGoodsChanged.TryRead(news, out uint changed) && changed == storeId:
                ShowGoods();
                break;
            // The model has already raised havebuy on the listed goods, so redrawing the cells is
            // enough.
            case UINotifyEvent.MallItemBuy when ViewNews.MallItemBuy.TryRead(news, out var sale) && sale.Store == storeId:
            case UINotifyEvent.MallItemBuyBySDKSuccess when ViewNews.MallItemBuyBySDKSuccess.TryRead(news, out var delivery) && delivery.Store == storeId:
            case UINotifyEvent.PlayerLevelChangeNotify:
                scrollView.UpdateList();
                break;
            // The server took a buy for money, which pays nothing yet: the order follows here.
            // Goods no longer listed get none.
            case UINotifyEvent.MallItemBuyBySDK when ViewNews.MallItemBuyBySDK.TryRead(news, out var accepted) && accepted.Store == storeId && Goods.FirstOrDefault(goods => goods.id == accepted.Goods) is { } sold:
                mallModel.SendCreatePayment((int)sold.id, (int)sold.product_id, MallModel.GetName(sold), sold.description);
                break;
        }
    }

    protected abstract void ShowScrollViewItem(SceneObject cell, ShopItem goods);

    /// <summary>
    /// A buy_number of 0 sets no limit; with 3, the third purchase sells the goods out.
    /// </summary>
    protected static bool IsSoldOut(ShopItem goods) => goods.buy_number != 0 && goods.havebuy >= goods.buy_number;

    protected static void ShowNote(SceneObject cell, string key, bool isShown, string text)
    {
        var note = EXTool.GetReferceKey(cell, key);
        EXTool.TrySetActive(note, isShown);
        EXTool.SetText(note, "Text", text);
    }

    /// <summary>What part of the usual price remains.</summary>
    protected static void ShowDiscount(SceneObject cell, string key, ShopItem goods, bool isShown = true)
    {
        // Text that is no number gives 0, which hides the note. "8000" gives the shares 0.8 and 8.
        int.TryParse(goods.discount, CultureInfo.InvariantCulture, out int discount);
        ShowNote(cell, key, isShown && discount != 0, EXTool.Format("Mall_Share", EXTool.ToPercent(discount / 10_000f), discount / 1000f));
    }

    /// <summary>Lets a button buy. A second click right after the first doesn't count.</summary>
    protected void OnClickBuy(SceneObject? button, Action buy) => OnClick(button, () =>
    {
        if (buyBtnPause.IsOver())
            buy();
    });

    /// <summary>
    /// A product_id other than 0 means money, so the answer arrives as MallItemBuyBySDK instead of
    /// MallItemBuy.
    /// </summary>
    protected void SendBuy(ShopItem goods) =>
        mallModel.SendMallItemBuy(new Msg_ShopBuyReq { store_id = storeId, id = goods.id, num = 1 }, isSDK: goods.product_id != 0);

    private void ShowGoods()
    {
        Show("empty", Goods.Count == 0);
        scrollView.ShowList(Goods.Count);
        scrollView.UpdateList();
    }
}
