/*
 * Runs one shop page from the first request to the purchase. OnStart hides the list and asks the
 * server for goods; the answer comes back through HandleEventNotify to ShowGoods, which fills the
 * list and starts the count for the refresh button. The answer to a purchase leads to
 * CountPurchase, which raises the count on the page without asking for the goods again. OnUpdate
 * drives what changes in between: running descriptions, prices after a change of money, and the
 * time left until a free refresh.
 */
using System.Globalization;
using System.Numerics;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>
/// The page of a small shop. The window around it calls <see cref="OnStart"/> when it has made it, <see cref="OnUpdate"/> in each
/// frame, and <see cref="OnExit"/> at its end.
/// </summary>
public abstract class ShopViewBase : UIPart
{
    /// <summary>
    /// Seconds in which one cell unfolds. With 0.05 seconds between starts, about six cells are
    /// moving at the same time.
    /// </summary>
    private const float DropTime = 0.3f;

    /// <summary>New goods come one after another, so many seconds apart.</summary>
    private const float DropPause = 0.05f;

    private readonly ShopModel shopModel = HotFixMode.GameModel.GetModel<ShopModel>();
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly ShopConfig shopConfigData;
    private readonly UICircularScrollView scrollView;
    private readonly SceneObject? FreshButton;

    /// <summary>Descriptions that are too long for their line, by the cell that shows them.</summary>
    private readonly Dictionary<SceneObject, TextMove> textMoveDic = [];

    /// <summary>
    /// ShowGoods sets its FilledAt, and ShowRefresh counts with it. IsPaid holds the result of the
    /// latest count, which OnUpdate and the refresh button both rely on.
    /// </summary>
    private readonly ShopRefresh refresh;

    /// <summary>The second half of a double click would pay for what the first half got for nothing.</summary>
    private readonly ClickPause refreshPause = new(1);

    private readonly Every second = new(1);

    private List<StoreItem> shopList = [];
    /// <summary>
    /// Set when money changes and cleared by ShowPrices, so that several changes within one frame
    /// cost a single redraw.
    /// </summary>
    private bool arePricesOld;

    /// <summary>The goods that were asked for last.</summary>
    private uint bought;

    /// <param name="go">The object of the page, which ends with it.</param>
    protected ShopViewBase(SceneObject go, ShopType type)
    {
        sceneObject = go;
        ShopID = (int)type;
        // The enum value is the row id, so Castle looks up row 2. A shop without a row fails here,
        // before any field that depends on its settings is used.
        shopConfigData = shopModel.GetShopDataByID(ShopID) ?? throw new VarnokException($"The shop {type} has no row in its table");
        refresh = new ShopRefresh(shopConfigData.cd_time);
        FreshButton = Find("FreshButton");
        OnMoney(() => arePricesOld = true);
        scrollView = Find<UICircularScrollView>("Scroll View");
    }

    public int ShopID { get; }

    /// <summary>Whether the list leaves some room below its last line.</summary>
    protected bool isExpand { get; init; } = true;

    public virtual void OnStart()
    {
        // The button and the list stay hidden until ShowGoods has data for them; before that there
        // is neither a refresh time nor a row to draw.
        EXTool.TrySetActive(FreshButton, false);
        scrollView.Owner.SetActive(false);
        BeginShown();
        shopModel.SendStoreData(ShopID);
    }

    public void OnExit()
    {
        EndShown();
        if (sceneObject.Exists())
            sceneObject.Destroy();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        // The model raises the answers for all shops alike, so the page picks its own by shopid.
        if (ViewNews.ShopData.TryRead(news, out var data) && data.shopid == ShopID)
            ShowGoods(data);
        else if (ViewNews.ShopBuy.TryRead(news, out var answer) && answer.shopid == ShopID)
            CountPurchase();
        // Nobody knows what became of a purchase whose answer went down with the line.
        else if (news.notifyEvnet == UINotifyEvent.ConnectRoleSuccess)
            shopModel.SendStoreData(ShopID);
    }

    public void OnUpdate()
    {
        foreach (var text in textMoveDic.Values)
            text.OnUpdate();
        if (arePricesOld)
            ShowPrices();
        // Counting is only needed while a refresh costs something. The count that reaches 0 also
        // clears IsPaid, so the button turns free once and the counting stops.
        if (refresh.IsPaid && second.HasPassed())
            ShowRefresh();
    }

    private void ShowGoods(Msg_StoreDataAck data)
    {
        // The clock must be set before ShowRefresh below, which subtracts this time from the end
        // of the pause.
        playerModel.ServerNowTime = (long)data.current;
        var before = shopList;
        // The list has to be replaced before ShowList, because InitScrollViewItem reads its rows
        // by index. The old one is kept for the comparison below.
        shopList = [.. data.storeitems.OrderBy(static goods => goods.pos)];
        scrollView.Owner.SetActive(true);
        scrollView.Init(InitScrollViewItem);
        scrollView.ShowList(shopList.Count, isExpand);
        // Only other ids, or the same ids in another order, count as new goods. Data that comes
        // again after a reconnection with the same goods is redrawn without the animation.
        if (!shopList.Select(static goods => goods.id).SequenceEqual(before.Select(static goods => goods.id)))
            DropIn();
        refresh.FilledAt = (long)(shopConfigData.cyclicality != 0 ? data.lasttime : data.lasttime2);
        EXTool.TrySetActive(FreshButton, true);
        OnClick(EXTool.GetReferceKey(FreshButton, "btn"), OnClickFreshButton);
        ShowRefresh();
    }

    /// <summary>More or less of a currency makes goods payable or too dear. The rest of their row runs on.</summary>
    private void ShowPrices()
    {
        arePricesOld = false;
        // A row without a cell is skipped; InitScrollViewItem draws its price when it gets one.
        foreach (var (i, goods) in shopList.Index())
            if (scrollView.GetCell(i) is { } cell)
                ShowPrice(cell, goods);
    }

    private void DropIn()
    {
        for (int i = 0; scrollView.GetCell(i) is { } cell; i++)
        {
            // The cell starts at height 0 with full width and unfolds downwards or upwards to
            // scale 1. The third cell, i = 2, waits 0.1 seconds.
            cell.Transform.LocalScale = Vector3.UnitX + Vector3.UnitZ;
            _ = cell.Transform.ScaleTo(1, DropTime).With(Ease.Overshoot).After(i * DropPause).InRealTime();
        }
    }

    /// <summary>How long it is until other goods are free, and what they cost before.</summary>
    private void ShowRefresh()
    {
        // With a pause of 3600, goods filled at 1000 and a clock at 4000, 600 seconds are left and
        // the button shows its price; from 4600 on it is free.
        long left = refresh.Count(playerModel.ServerNowTime);
        foreach (var (key, isShown) in new[] { ("Free", left == 0), ("Refresh", left > 0), ("refreshtime", left > 0) })
            EXTool.TrySetActive(EXTool.GetReferceKey(FreshButton, key), isShown);
        if (EXTool.GetReferceKey<Image>(FreshButton, "btn") is { } button)
            button.Sprite = AtlasLoader.LoadSprite(AtlasLoader.CommonAtlas, left == 0 ? "btn_green" : "btn_blue");
        // A free refresh needs neither price nor time, and the time text was hidden above.
        if (left == 0)
            return;
        if (EXTool.GetReferceKey<Image>(FreshButton, "currency") is { } currency)
            currency.Sprite = AtlasLoader.LoadSprite(AtlasLoader.CommonAtlas, shopConfigData.cost_type.ToString(CultureInfo.InvariantCulture));
        EXTool.SetText(FreshButton, "currencynum", shopConfigData.cost_number.ToString(CultureInfo.InvariantCulture));
        EXTool.SetText(FreshButton, "refreshtime", $"{HotFixMode.Localization.Get("Contract_FormatFreeTime")}<color=#2AEE5D>{EXTool.FormatTime(left)}</color>");
    }

    private void OnClickFreshButton()
    {
        if (!refreshPause.IsOver())
            return;
        // Money is only checked when the refresh costs something. If OpenGetWayView returns true,
        // nothing is sent.
        if (refresh.IsPaid && EXTool.OpenGetWayView(shopConfigData.cost_type, shopConfigData.cost_number))
            return;
        shopModel.SendStoreRefresh(ShopID);
    }

    private void InitScrollViewItem(SceneObject cell, int i)
    {
        var goods = shopList[i];
        int item = (int)goods.object_id;
        EXTool.SetText(cell, "name", shopModel.GetShopCallText(item, 0));
        if (playerModel.GetTypeObjectConfigByID(item) is { } config)
            EXTool.ShowIcon(EXTool.GetReferceKey<Image>(cell, "objecticon"), EXTool.GetReferceKey(cell, "skeleton"), config);
        EXTool.SetObjectNum(EXTool.GetReferceKey<Text>(cell, "num"), (int)goods.object_number);
        EXTool.SetQualityBG(item, EXTool.GetReferceKey<Image>(cell, "frame"));
        OnClick(EXTool.GetReferceKey(cell, "frame"), () => EXTool.PushItemExplainView(item, isCurrencyShowView: false));
        ShowDescription(cell, shopModel.GetShopCallText(item, 1));

        // With a limit of 3, the third purchase hides the button and shows the veil. CountPurchase
        // relies on this comparison after raising the count.
        bool isSoldOut = goods.buy >= goods.buy_number;
        var button = EXTool.GetReferceKey(cell, "btn");
        SoldOut.Show(cell, "SoldoutTip", isSoldOut);
        EXTool.TrySetActive(button, !isSoldOut);
        ShowPrice(cell, goods);
        OnClick(button, () => OnClickShopBuy(goods));
    }

    private static void ShowPrice(SceneObject cell, StoreItem goods) =>
        CostButton.ShowExact(EXTool.GetReferceKey(cell, "btn"), (int)goods.currency_type, (int)goods.price);

    /// <summary>A description that is wider than its line runs through it, and again when it is touched.</summary>
    private void ShowDescription(SceneObject cell, string text)
    {
        // A cell can be filled again with other goods. Without the removal, OnUpdate would go on
        // moving the former text in it.
        textMoveDic.Remove(cell);
        var line = EXTool.GetReferceKey(cell, "textmask");
        var desc = EXTool.GetReferceKey(cell, "desc");
        if (line is null || desc is null)
            return;
        EXTool.SetText(cell, "desc", text);
        float room = line.Transform.Width;
        desc.Transform.SetSize(room, desc.Transform.Height);
        // An earlier text may have left the description shifted, so it goes back to its start
        // before the new one is measured.
        desc.Transform.AnchoredPosition = default;
        float width = EXTool.GetTextLen(desc);
        if (width <= room)
            return;
        var moving = textMoveDic[cell] = new TextMove();
        moving.OnStart(line, desc, width, room);
        // The mover is looked up at the touch instead of being captured, so a cell whose present
        // text fits its line simply does nothing.
        OnClick(EXTool.GetReferceKey(cell, "click"), () => textMoveDic.GetValueOrDefault(cell)?.OnReset());
    }

    private void OnClickShopBuy(StoreItem goods)
    {
        if (EXTool.OpenGetWayView((int)goods.currency_type, goods.price))
            return;
        // CountPurchase finds the goods by this id. One field is enough, because the covered
        // request lets no second purchase start before the answer.
        bought = goods.id;
        shopModel.SendStoreBuy(new Msg_StoreBuyReq { shopid = (uint)ShopID, guid = goods.id, num = 1 });
    }

    private void CountPurchase()
    {
        int index = shopList.FindIndex(goods => goods.id == bought);
        // The goods may have been replaced while the answer was on its way; then there is no row
        // to count on.
        if (index < 0)
            return;
        var goods = shopList[index];
        goods.buy++;
        scrollView.UpdateCell(index);
        if (EXTool.IsBox((int)goods.object_id))
            EXTool.PopRewardView([new ItemData { ItemID = (int)goods.object_id, ItemNum = (int)goods.object_number }]);
        else
            EXTool.TextTips("Contract_Compound_Buy_Success");
    }
}
