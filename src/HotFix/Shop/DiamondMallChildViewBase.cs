using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>A page with the goods of one of the mall's stores.</summary>
public abstract class DiamondMallChildViewBase(uint storeId) : SubUIView
{
    private const double buyBtnClickInterval = 0.5;

    private UICircularScrollView scrollView = null!;
    private double buyBtnClickTime = double.MinValue;

    protected MallModel mallModel { get; } = HotFixMode.GameModel.GetModel<MallModel>();

    /// <summary>The store's list as it is now: midnight and a change of language bring another.</summary>
    private IReadOnlyList<ShopItem> Goods => mallModel.GetGoods(storeId);

    public override void OnEnter(params object?[] param)
    {
        base.OnEnter(param);
        scrollView = Find<UICircularScrollView>("Scroll View");
        scrollView.Init(ShowScrollViewItem);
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
            case UINotifyEvent.MallGoodsChanged when news.param is [uint store] && store == storeId:
                ShowGoods();
                break;
            case UINotifyEvent.MallItemBuy when news.param is [uint store, ..] && store == storeId:
            case UINotifyEvent.CoinChangeNotify when news.param is [CoinEnum coin, ..] && Goods.Any(goods => goods.currency == (uint)coin):
            case UINotifyEvent.PlayerLevelChangeNotify:
                scrollView.UpdateList();
                break;
        }
    }

    /// <summary>What the goods are, where the name doesn't say it; else nothing.</summary>
    private static string GetDescription(ShopItem goods)
    {
        if (goods.@object == (uint)CoinEnum.CompoundAnima)
            return EXTool.Format("Mall_Desc19", goods.object_number);
        if (goods.@object != (uint)CoinEnum.Magina)
            return "";
        int bonus = (int)(MallModel.GetMaginaRatio() / 10_000 * goods.object_number);
        return bonus == 0 ? EXTool.Format("Mall_PlainMagina", goods.object_number) : EXTool.Format("Mall_Desc18", goods.object_number, bonus);
    }

    private void ShowGoods()
    {
        Show("empty", Goods.Count == 0);
        scrollView.ShowList(Goods.Count);
        scrollView.UpdateList();
    }

    private void ShowScrollViewItem(SceneObject cell, int index)
    {
        if (Goods.ElementAtOrDefault(index) is not { } goods)
            return;
        EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(cell, "icon"), goods.icon).Forget();
        EXTool.SetText(cell, "name", MallModel.GetName(goods));
        EXTool.SetText(cell, "desc", GetDescription(goods));
        CostButton.Show(EXTool.GetReferceKey(cell, "buyBtn"), (int)goods.currency, goods.price);
        OnClick(EXTool.GetReferceKey(cell, "buyBtn"), () => OnClickBuy(goods));

        bool isLimited = goods.buy_number != 0, isSoldOut = isLimited && goods.havebuy >= goods.buy_number;
        ShowNote(cell, "limitTips", isLimited, EXTool.Format(FormattableString.Invariant($"Mall_Desc{goods.cyclicality + 21}"), goods.buy_number));
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "leftNum"), isLimited && !isSoldOut);
        EXTool.SetText(cell, "leftNum", isSoldOut ? "" : EXTool.Format("Mall_Desc20", goods.buy_number - goods.havebuy));
        var soldOut = EXTool.GetReferceKey(cell, "sellout");
        EXTool.TrySetActive(soldOut, isSoldOut);
        if (EXTool.GetReferceKey<Image>(soldOut, "SellOut") is { } stamp)
            stamp.Sprite = LocalizationSprite.LoadSprite("shop_pic4");
        int.TryParse(goods.discount, CultureInfo.InvariantCulture, out int discount);
        ShowNote(cell, "discount", discount != 0, EXTool.ToPercent(discount / 10_000f));
    }

    private static void ShowNote(SceneObject cell, string key, bool isShown, string text)
    {
        var note = EXTool.GetReferceKey(cell, key);
        EXTool.TrySetActive(note, isShown);
        EXTool.SetText(note, "Text", text);
    }

    private void OnClickBuy(ShopItem goods)
    {
        double now = GameEngine.Current.Clock.RealTime;
        if (now - buyBtnClickTime < buyBtnClickInterval)
            return;
        buyBtnClickTime = now;
        if (goods.currency == (uint)CoinEnum.Diamond)
            mallModel.HandleMallDiamondBuy(MallModel.GetName(goods), GetDescription(goods), Buy);
        else
            Buy();

        void Buy()
        {
            if (!EXTool.OpenGetWayView((int)goods.currency, goods.price))
                mallModel.SendMallItemBuy(new Msg_ShopBuyReq { store_id = storeId, id = goods.id, num = 1 }, isSDK: false);
        }
    }
}
