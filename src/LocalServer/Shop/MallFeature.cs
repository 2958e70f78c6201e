/*
 * Lists the mall's goods and sells them for the currency in their row. List and Buy both read a
 * role's purchases through Bought, which first clears a count whose period is over, so the number
 * shown and the limit applied agree. Goods with a product number leave Buy without payment, and
 * the order that the client then creates is turned down by Refuse.
 */
using System.Globalization;

namespace LocalServer.Shop;

/// <summary>How often a role has bought each of the mall's goods, and when it last did.</summary>
public sealed class MallPurchases : IRoleState
{
    public static string Name => "mall";

    /// <summary>
    /// By the goods' ID. Bought adds an entry at the first look, so even listing a store creates
    /// some.
    /// </summary>
    public Dictionary<int, Purchases> Goods = [];
}

/// <summary>
/// A class, so that Buy can change the stored entry through the reference that Bought returns.
/// </summary>
public sealed class Purchases
{
    /// <summary>
    /// Counts within the running day, week or month; for goods without such a period it counts all
    /// purchases.
    /// </summary>
    public int Count;

    /// <summary>The number of the day.</summary>
    public int LastDay;
}

/// <summary>Sells for diamonds. What costs money can be looked at.</summary>
public sealed class MallFeature(GameTables tables, Rewards rewards, TimeProvider clock) : IFeature
{
    private DateOnly Today => DateOnly.FromDayNumber(clock.Today);

    /// <summary>
    /// Each row needs at least one item and one number, since the first of each is shown by itself.
    /// Goods with more than one item slot also give their own ID as gift_bag.
    /// </summary>
    [Request(MessageID.MSG_SHOP_LIST_REQ)]
    public Msg_ShopListAck List(Role role, Msg_ShopListReq request) => new()
    {
        current = (ulong)clock.Seconds,
        lists = [.. tables.Rows<MallGoods>().Where(goods => goods.store == request.store_id).Select(goods => new ShopItem
        {
            store_id = request.store_id, id = (uint)goods.ID, name = NameFor(role.Get<Profile>().Language, goods), name_call = "0",
            cyclicality = (uint)goods.cyclicality, buy_number = (uint)goods.buy_number, currency = (uint)goods.currency, price = (uint)goods.price,
            product_id = (uint)goods.product, discount = goods.discount.ToString(CultureInfo.InvariantCulture), @object = (uint)goods.items[0],
            object_number = (uint)goods.numbers[0], gift_bag = goods.items.Length > 1 ? (uint)goods.ID : 0, limit_number = (uint)goods.first_number,
            limit_time = (uint)goods.first_times, privileges = [.. goods.privileges.Where(static privilege => privilege != 0).Select(static privilege => (uint)privilege)],
            priv_time = (uint)goods.days, havebuy = (uint)Bought(role, goods).Count, icon = goods.icon, items1s = [.. ContentOf(goods)],
        })],
    };

    /// <summary>What costs money is neither paid nor given here: the client goes on and creates an order.</summary>
    [Request(MessageID.MSG_SHOP_BUY_REQ)]
    public Msg_ShopBuyAck Buy(Role role, Msg_ShopBuyReq request)
    {
        var goods = tables.Find<MallGoods>((int)request.id);
        // Only single purchases are taken, and the goods have to belong to the store that the
        // client names.
        Refusal.Unless(goods is not null && goods.store == request.store_id && request.num == 1, MessageRetCode.MRC_INVALID_SHOPID);
        var bought = Bought(role, goods!);
        // A buy_number of 0 sets no limit. With 3, counts of 0, 1 and 2 pass and a count of 3 is
        // refused.
        Refusal.Unless(goods!.buy_number == 0 || bought.Count < goods.buy_number, MessageRetCode.MRC_SHOP_BUY_LIMIT);
        if (goods.product != 0)
            return new Msg_ShopBuyAck { store_id = request.store_id };
        // Paid before anything is counted or given, so an exception here leaves both undone.
        Money.Spend(role, (EItemType)goods.currency, goods.price);
        (bought.Count, bought.LastDay) = (bought.Count + 1, Today.DayNumber);

        // The client adds the level's bonus on magina to the number that it shows, so it gets the plain one.
        var content = ContentOf(goods).ToList();
        // Only magina gets the bonus, and fractions are cut off: 10 with a bonus of 0.25 gives 12.
        foreach (var item in content)
            rewards.Give(role, item.ItemID, Math.Floor(item.ItemNum * (1 + (item.ItemID == (int)EItemType.EIT_MONEY_MAGICKA ? MaginaBonus(role) : 0))));
        return new Msg_ShopBuyAck { store_id = request.store_id, items = content };
    }

    [Request(MessageID.MSG_PAYMENT_LIST_REQ)]
    public Msg_PaymentDataListAck ListPrices(Role role, Msg_Request request) => new()
    {
        lists = [.. tables.Rows<Product>().Select(static product => new PaymentData
        {
            product_id = (uint)product.ID, rmb = product.rmb, diamond = (uint)product.diamond, vip_exp = (uint)product.diamond,
        })],
    };

    [Request(MessageID.MSG_PRIVILEGE_LIST_REQ)]
    public Msg_PrivilegeListAck ListPrivileges(Role role, Msg_Request request) => new()
    {
        current = (ulong)clock.Seconds,
        lists = [.. tables.Rows<Privilege>().Select(static privilege => new Msg_PrivilegeData
        {
            id = (uint)privilege.ID, priv_object = (uint)privilege.item, priv_number = (uint)privilege.number,
            items = [.. Pair(privilege.gifts, privilege.giftNumbers)],
        })],
    };

    /// <summary>No platform takes money for this server. The client finds its order by the number.</summary>
    [Request(MessageID.MSG_CREATE_PAYMENT_REQ)]
    public CreatePaymentAck Refuse(Role role, CreatePaymentReq request) =>
        new() { RetCode = (uint)MessageRetCode.MRC_ORDER_NO_MONEY_TAKEN, OrderID = request.OrderID };

    private static IEnumerable<ItemData> ContentOf(MallGoods goods) => Pair(goods.items, goods.numbers);

    /// <summary>
    /// Zip stops at the shorter array, and slots with item 0 are left out: items 5, 0 with numbers
    /// 10, 0 yield just ten of item 5.
    /// </summary>
    private static IEnumerable<ItemData> Pair(int[] items, int[] numbers) =>
        items.Zip(numbers, static (item, number) => new ItemData { ItemID = item, ItemNum = number }).Where(static item => item.ItemID != 0);

    /// <summary>
    /// Any number but 0 and 1 gets the English name. The language is the one sent at the last
    /// login.
    /// </summary>
    private static string NameFor(int language, MallGoods goods) => language switch { 0 => goods.name_chs, 1 => goods.name_cht, _ => goods.name_en };

    /// <summary>
    /// The share added on top, from the row for the role's level: a ratio of 10,000 gives 1, which
    /// doubles the amount. RowOf counts rows from 1, hence the step back.
    /// </summary>
    private double MaginaBonus(Role role)
    {
        var levels = tables.Rows<PlayerLevelAwardConfig>();
        return levels[PlayerLevelAwardConfig.RowOf(role.Get<Profile>().Level, levels.Count) - 1].ratio / 10_000;
    }

    /// <summary>
    /// Returns the role's entry for these goods, with the count cleared if its period has ended.
    /// LastDay stays until the next purchase; that does no harm, as the count is 0 by then.
    /// </summary>
    private Purchases Bought(Role role, MallGoods goods)
    {
        var all = role.Get<MallPurchases>().Goods;
        if (!all.TryGetValue(goods.ID, out var bought))
            all[goods.ID] = bought = new Purchases();
        var last = DateOnly.FromDayNumber(bought.LastDay);
        // Weeks are whole sevens of day numbers, and day 0 was a Monday: days 13 and 14 fall into
        // weeks 1 and 2, so a Sunday's purchase is cleared on Monday. Months are compared with
        // their year, or a purchase would still count twelve months later.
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
