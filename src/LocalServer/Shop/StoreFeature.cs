namespace LocalServer.Shop;

/// <summary>What lies in the small shops for a role.</summary>
public sealed class Shelves : IRoleState
{
    public static string Name => "shelves";

    public Dictionary<int, Shelf> Shops = [];
}

public sealed class Shelf
{
    /// <summary>How often each of the goods has been bought.</summary>
    public Dictionary<int, int> Goods = [];

    /// <summary>When it was last filled without paying, in seconds of the server clock.</summary>
    public long FilledAt;
}

/// <summary>Runs the contract, castle and knockout shops: a few goods, others for a price or after a while.</summary>
public sealed class StoreFeature(GameTables tables, Rewards rewards, ArtifactFeature artifacts, TimeProvider clock, Random random) : IFeature
{
    /// <summary>Clients take their clock from this answer, so it isn't refused: an unknown shop is an empty one.</summary>
    [Request(MessageID.MSG_STORE_DATA_REQ)]
    public Msg_StoreDataAck Show(Role role, Msg_StoreDataReq request) =>
        Describe((int)request.shopid, tables.Find<ShopConfig>((int)request.shopid) is null ? new Shelf() : ShelfOf(role, (int)request.shopid));

    /// <summary>The new goods follow the answer as if they had been asked for.</summary>
    [Request(MessageID.MSG_STORE_FRESH_REQ)]
    public Msg_StoreFreshAck Refresh(Role role, Msg_StoreFreshReq request)
    {
        int shop = (int)request.shopid;
        var shelf = ShelfOf(role, shop);
        var row = tables.Find<ShopConfig>(shop)!;
        if (clock.Seconds - shelf.FilledAt < row.cd_time)
            Money.Spend(role, (EItemType)row.cost_type, row.cost_number);
        else
            shelf.FilledAt = clock.Seconds;
        Fill(shelf, shop);
        role.Push(MessageID.MSG_STORE_DATA_ACK, Describe(shop, shelf));
        return new Msg_StoreFreshAck { shopid = request.shopid };
    }

    [Request(MessageID.MSG_STORE_BUY_REQ)]
    public Msg_StoreBuyAck Buy(Role role, Msg_StoreBuyReq request)
    {
        var shelf = ShelfOf(role, (int)request.shopid);
        int id = (int)request.guid;
        var goods = shelf.Goods.ContainsKey(id) ? tables.Find<StoreGoods>(id) : null;
        Refusal.Unless(goods is not null, MessageRetCode.MRC_INVALID_SHOPID);
        Refusal.Unless(request.num == 1 && shelf.Goods[id] < goods!.buy_number, MessageRetCode.MRC_SHOP_BUY_LIMIT);
        Money.Spend(role, (EItemType)goods!.currency, goods.price);
        shelf.Goods[id]++;
        int found = artifacts.Choose(goods.item);
        var reward = rewards.Give(role, found, goods.number);
        // Who buys "some artifact" sees at once which one it is.
        if (found != goods.item)
            role.PushAhead(MessageID.MSG_BOXRAND_TIME_NTF, new Msg_BoxRandTimeNtf { itemid = (uint)goods.item, num = (uint)goods.number, rewards = [reward] });
        return new Msg_StoreBuyAck { shopid = request.shopid };
    }

    private Shelf ShelfOf(Role role, int shop)
    {
        Refusal.Unless(tables.Find<ShopConfig>(shop) is not null, MessageRetCode.MRC_INVALID_SHOPID);
        var shops = role.Get<Shelves>().Shops;
        if (!shops.TryGetValue(shop, out var shelf))
            Fill(shops[shop] = shelf = new Shelf(), shop);
        shelf.FilledAt = Math.Min(shelf.FilledAt, clock.Seconds);
        return shelf;
    }

    private void Fill(Shelf shelf, int shop)
    {
        shelf.Goods.Clear();
        var stock = tables.Rows<StoreGoods>().Where(goods => goods.shop == shop).ToList();
        int places = tables.Find<ShopRule>(shop)!.shelf;
        while (shelf.Goods.Count < places && stock.Count > 0)
        {
            var next = random.Draw(stock, goods => goods.weight);
            stock.Remove(next);
            shelf.Goods[next.ID] = 0;
        }
    }

    private Msg_StoreDataAck Describe(int shop, Shelf shelf) => new()
    {
        shopid = (uint)shop, lasttime = (ulong)shelf.FilledAt, lasttime2 = (ulong)shelf.FilledAt, current = (ulong)clock.Seconds,
        storeitems = [.. shelf.Goods.Select(entry => (Goods: tables.Find<StoreGoods>(entry.Key), Bought: entry.Value)).Where(entry => entry.Goods is not null)
            .Select((entry, place) => new StoreItem
            {
                id = (uint)entry.Goods!.ID, shop_id = (uint)shop, object_id = (uint)entry.Goods.item, object_number = (uint)entry.Goods.number,
                buy_number = (uint)entry.Goods.buy_number, currency_type = (uint)entry.Goods.currency, price = (uint)entry.Goods.price,
                pos = (uint)place, buy = (uint)entry.Bought, discount_rate = "0",
            })],
    };
}
