using System.Globalization;

namespace LocalServer.Shop;

/// <summary>How often a role has bought each of the mall's goods, and when it last did.</summary>
public sealed class MallPurchases : IRoleState
{
    public static string Name => "mall";

    public Dictionary<int, Purchases> Goods = [];
}

public sealed class Purchases
{
    public int Count;

    /// <summary>The number of the day.</summary>
    public int LastDay;
}

/// <summary>Sells for diamonds. Nothing here costs money.</summary>
public sealed class MallFeature(GameTables tables, Rewards rewards, TimeProvider clock) : IFeature
{
    private DateOnly Today => DateOnly.FromDayNumber(clock.Today);

    [Request(MessageID.MSG_SHOP_LIST_REQ)]
    public Msg_ShopListAck List(Role role, Msg_ShopListReq request) => new()
    {
        current = (ulong)clock.Seconds,
        lists = [.. tables.Rows<MallGoods>().Where(goods => goods.store == request.store_id).Select(goods => new ShopItem
        {
            store_id = request.store_id, id = (uint)goods.ID, name = NameFor(role.Get<Profile>().Language, goods), name_call = "0",
            cyclicality = (uint)goods.cyclicality, buy_number = (uint)goods.buy_number, currency = (uint)goods.currency, price = (uint)goods.price,
            discount = goods.discount.ToString(CultureInfo.InvariantCulture), @object = (uint)goods.item, object_number = (uint)goods.number,
            havebuy = (uint)Bought(role, goods).Count, icon = tables.Find<TypeObjectConfig>(goods.item)!.icon,
            items1s = [new ItemData { ItemID = goods.item, ItemNum = goods.number }],
        })],
    };

    [Request(MessageID.MSG_SHOP_BUY_REQ)]
    public Msg_ShopBuyAck Buy(Role role, Msg_ShopBuyReq request)
    {
        var goods = tables.Find<MallGoods>((int)request.id);
        Refusal.Unless(goods is not null && goods.store == request.store_id && request.num == 1, MessageRetCode.MRC_INVALID_SHOPID);
        var bought = Bought(role, goods!);
        Refusal.Unless(goods!.buy_number == 0 || bought.Count < goods.buy_number, MessageRetCode.MRC_SHOP_BUY_LIMIT);
        Money.Spend(role, (EItemType)goods.currency, goods.price);
        (bought.Count, bought.LastDay) = (bought.Count + 1, Today.DayNumber);

        // The client adds the level's bonus on magina to the number that it shows, so it gets the plain one.
        double bonus = goods.item == (int)EItemType.EIT_MONEY_MAGICKA ? MaginaBonus(role) : 0;
        rewards.Give(role, goods.item, Math.Floor(goods.number * (1 + bonus)));
        return new Msg_ShopBuyAck { store_id = request.store_id, items = [new ItemData { ItemID = goods.item, ItemNum = goods.number }] };
    }

    /// <summary>No platform takes money for this server.</summary>
    [Request(MessageID.MSG_CREATE_PAYMENT_REQ)]
    public CreatePaymentAck Refuse(Role role, CreatePaymentReq request) => throw new Refusal(MessageRetCode.MRC_SERVER_NOT_AVAILABLE);

    private static string NameFor(int language, MallGoods goods) => language switch { 0 => goods.name_chs, 1 => goods.name_cht, _ => goods.name_en };

    private double MaginaBonus(Role role)
    {
        var levels = tables.Rows<PlayerLevelAwardConfig>();
        return levels[Math.Min(role.Get<Profile>().Level, levels.Count) - 1].ratio / 10_000;
    }

    private Purchases Bought(Role role, MallGoods goods)
    {
        var all = role.Get<MallPurchases>().Goods;
        if (!all.TryGetValue(goods.ID, out var bought))
            all[goods.ID] = bought = new Purchases();
        var last = DateOnly.FromDayNumber(bought.LastDay);
        bool isOver = goods.cyclicality switch
        {
            1 => last != Today,
            2 => last.DayNumber / GameTime.DaysOfWeek != Today.DayNumber / GameTime.DaysOfWeek,
            3 => (last.Year, last.Month) != (Today.Year, Today.Month),
            _ => false,
        };
        if (isOver)
            bought.Count = 0;
        return bought;
    }
}
