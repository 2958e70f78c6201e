namespace HotFix.Kestrav;

/// <summary>A page with gift packs. Some cost diamonds, others money; some bring more the first time.</summary>
public abstract class GiftMallChildViewBase(uint storeId) : MallGoodsPage(storeId)
{
    protected override void ShowScrollViewItem(SceneObject cell, ShopItem goods)
    {
        var button = EXTool.GetReferceKey(cell, "BuyBtn");
        EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(cell, "PropIcon"), goods.icon).Forget();
        EXTool.SetText(cell, "PropName", ChangeItemName(goods));
        if (goods.product_id == 0)
            CostButton.Show(button, (int)goods.currency, goods.price);
        else
            CostButton.ShowMoney(button, mallModel.paymentDic.GetValueOrDefault((int)goods.product_id)?.rmb ?? 0);
        OnClickBuy(button, () => SendBuy(goods));
        OnClick(cell, () => HotFixMode.UI.Open<DetailsView>(cell, goods));

        bool isSoldOut = IsSoldOut(goods), isFirst = !isSoldOut && goods.havebuy < goods.limit_time;
        SoldOut.Show(cell, "SellOutBg", isSoldOut);
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "ExplainBtn"), !isSoldOut);
        ShowDiscount(cell, "Discount", goods, !isSoldOut);
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "FirstPay"), isFirst);
        if (EXTool.GetReferceKey<Image>(cell, "FirstPay") is { } flag)
            flag.Sprite = LocalizationSprite.LoadSprite("shouchong");
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "Double"), isFirst && goods.limit_number == goods.object_number);
        ShowNote(cell, "Tip", isFirst || (!isSoldOut && goods.buy_number != 0), isFirst ? GetFirstTip(goods) : GetLimit(goods));
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "RemainingQuantity"), !isSoldOut && goods.buy_number != 0);
        EXTool.SetText(cell, "RemainingQuantity", EXTool.Format("Mall_Desc20", goods.buy_number - (long)goods.havebuy));
    }

    /// <summary>What a pack is called.</summary>
    protected virtual string ChangeItemName(ShopItem goods) => MallModel.GetName(goods);

    /// <summary>What is in a pack.</summary>
    protected static string GetContents(ShopItem goods) =>
        HotFixMode.GameModel.GetModel<PlayerModel>().GetTypeObjectConfigByID((int)goods.@object) is { } item ? EXTool.GetObjectName(item) : "";

    /// <summary>How much the first purchase brings.</summary>
    private static string GetFirstTip(ShopItem goods) => EXTool.Format("Mall_17", goods.object_number + (long)goods.limit_number, GetContents(goods));

    /// <summary>How often the pack can be bought; nothing once its better times are over.</summary>
    private static string GetLimit(ShopItem goods) =>
        goods.limit_time == 0 ? EXTool.Format(FormattableString.Invariant($"Mall_{goods.cyclicality + 11}"), goods.buy_number) : "";
}

/// <summary>Packs of which nobody gets many.</summary>
public sealed class GiftMallRestView() : GiftMallChildViewBase(storeId: 4);

/// <summary>Diamonds for money.</summary>
public sealed class GiftMallDiamView() : GiftMallChildViewBase(storeId: 3)
{
    /// <summary>Nobody needs more than the number.</summary>
    protected override string ChangeItemName(ShopItem goods) => FormattableString.Invariant($"{goods.object_number}{GetContents(goods)}");
}

/// <summary>What spares one's fingers.</summary>
public sealed class GiftMallConvView() : GiftMallChildViewBase(storeId: 5);

/// <summary>Cards that help for a month.</summary>
public sealed class GiftMalMonthView() : GiftMallChildViewBase(storeId: 6);
