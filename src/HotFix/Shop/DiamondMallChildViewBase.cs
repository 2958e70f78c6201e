/*
 * Fills a cell for each of the goods and takes the purchase from the button to the order. A press
 * runs Buy, which for diamonds goes through the mall model first, and then Pay, which sends the
 * order only if OpenGetWayView returns false.
 */
namespace HotFix.Kestrav;

/// <summary>A page with goods for diamonds.</summary>
public abstract class DiamondMallChildViewBase(uint storeId) : MallGoodsPage(storeId)
{
    protected override void ShowScrollViewItem(SceneObject cell, ShopItem goods)
    {
        EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(cell, "icon"), goods.icon).Forget();
        EXTool.SetText(cell, "name", MallModel.GetName(goods));
        EXTool.SetText(cell, "desc", GetDescription(goods));
        CostButton.Show(EXTool.GetReferceKey(cell, "buyBtn"), (int)goods.currency, goods.price);
        OnClickBuy(EXTool.GetReferceKey(cell, "buyBtn"), () => Buy(goods));
        OnClick(EXTool.GetReferceKey(cell, "icon"), () => EXTool.PushItemExplainView((int)goods.@object, isCurrencyShowView: false));

        bool isLimited = goods.buy_number != 0, isSoldOut = IsSoldOut(goods);
        // The text follows the cycle of the limit: cyclicality 0 takes "Mall_Desc21", 2 takes
        // "Mall_Desc23".
        ShowNote(cell, "limitTips", isLimited, EXTool.Format(FormattableString.Invariant($"Mall_Desc{goods.cyclicality + 21}"), goods.buy_number));
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "leftNum"), isLimited && !isSoldOut);
        // With a limit of 5 and 3 bought, 2 are left.
        EXTool.SetText(cell, "leftNum", isSoldOut ? "" : EXTool.Format("Mall_Desc20", goods.buy_number - goods.havebuy));
        SoldOut.Show(cell, "sellout", isSoldOut);
        ShowDiscount(cell, "discount", goods);
    }

    /// <summary>What the goods are, where the name doesn't say it; else nothing.</summary>
    private static string GetDescription(ShopItem goods)
    {
        if (goods.@object == (uint)CoinEnum.CompoundAnima)
            return EXTool.Format("Mall_Desc19", goods.object_number);
        if (goods.@object != (uint)CoinEnum.Magina)
            return "";
        // The ratio counts in ten-thousandths: 20,000 on 300 pieces gives a bonus of 600. The cast
        // drops a fraction, and a bonus of 0 takes the text that doesn't mention one.
        int bonus = (int)(MallModel.GetMaginaRatio() / 10_000 * goods.object_number);
        return bonus == 0 ? EXTool.Format("Mall_PlainMagina", goods.object_number) : EXTool.Format("Mall_Desc18", goods.object_number, bonus);
    }

    private void Buy(ShopItem goods)
    {
        // Pay is handed over as a callback here; other currencies pay at once.
        if (goods.currency == (uint)CoinEnum.Diamond)
            mallModel.HandleMallDiamondBuy(MallModel.GetName(goods), GetDescription(goods), Pay);
        else
            Pay();

        void Pay()
        {
            if (!EXTool.OpenGetWayView((int)goods.currency, goods.price))
                SendBuy(goods);
        }
    }
}
