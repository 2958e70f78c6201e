/*
 * Talks to the server through protocol messages alone, with no game running. The small helpers at
 * the end each send one request and return its answer or result code, where 0 means success.
 * Commands starting with @@ supply money or move the day on. The last test sends nothing and
 * checks the price table itself.
 */
using LocalServer;

namespace GameTests.Shop;

/// <summary>The shops and the mall, through the protocol.</summary>
public sealed class ShopTests : ProtocolTest
{
    [Fact]
    public void A_shop_sells_what_lies_there_and_fills_up_again()
    {
        Command("@@additem 5 10000");
        var shop = Shop();
        Assert.Equal(6, shop.storeitems.Count);
        var goods = shop.storeitems[0];
        // Buys exactly as many as allowed, so the next attempt must hit the limit.
        for (uint bought = 0; bought < goods.buy_number; bought++)
            Assert.Equal(0u, Buy(goods.id));
        Assert.Equal((uint)MessageRetCode.MRC_SHOP_BUY_LIMIT, Buy(goods.id));

        Assert.Equal(0u, Refresh());
        Assert.All(client.Told<Msg_StoreDataAck>(MessageID.MSG_STORE_DATA_ACK)!.storeitems, item => Assert.Equal(0u, item.buy));
        Assert.Equal(0u, Refresh());
        Assert.Equal(30, client.Told<CoinChangeNty>(MessageID.MSG_COIN_NTY)!.coinvalue);
    }

    [Fact]
    public void The_mall_sells_for_diamonds_and_counts_by_day()
    {
        Command("@@additem 4 1000");
        var book = client.Ask<Msg_ShopListAck>(MessageID.MSG_SHOP_LIST_REQ, new Msg_ShopListReq { store_id = 1 }).lists[0];
        Assert.Equal(("召唤书", 25u, 5u, 0u), (book.name, book.price, book.buy_number, book.havebuy));
        // Five books cost 125 of the 1000 diamonds, so the sixth fails because of the limit and
        // not for lack of money.
        for (int i = 0; i < 5; i++)
            Assert.Equal(13, BuyInMall(book.id).items[0].ItemID);
        Assert.Equal((uint)MessageRetCode.MRC_SHOP_BUY_LIMIT, BuyInMall(book.id).result);
        Command("@@nextday");
        Assert.Equal(0u, BuyInMall(book.id).result);
        Assert.NotEqual(0u, client.Ask<CreatePaymentAck>(MessageID.MSG_CREATE_PAYMENT_REQ, new CreatePaymentReq()).RetCode);
    }

    /// <summary>What is off is off the price that the same things have by themselves.</summary>
    [Fact]
    public void The_malls_discounts_are_true()
    {
        var goods = server.Tables.Rows<MallGoods>().Where(static row => row.product == 0).ToArray();
        // Unit prices per currency and item, taken from goods with a single item and no discount:
        // 100 for 10 pieces gives 10 each.
        var usual = goods.Where(static row => row.discount == 0 && row.items.Length == 1).ToLookup(static row => (row.currency, row.items[0]), static row => (double)row.price / row.numbers[0]);
        var reduced = goods.Where(static row => row.discount != 0).ToArray();
        // The check below would pass on an empty table, so there has to be something reduced.
        Assert.NotEmpty(reduced);
        // Discounts are in ten-thousandths. With a usual unit price of 10, 20 pieces at 5000 must
        // cost 200 * 5000 / 10000 = 100. An item that isn't sold singly at full price has no usual
        // price, and Max then throws.
        Assert.All(reduced, row => Assert.Equal(row.items.Zip(row.numbers, (item, number) => usual[(row.currency, item)].Max() * number).Sum() * row.discount / 10_000, row.price, 6));
    }

    private Msg_StoreDataAck Shop() => client.Ask<Msg_StoreDataAck>(MessageID.MSG_STORE_DATA_REQ, new Msg_StoreDataReq { shopid = 1 });

    private uint Buy(uint goods) => client.Ask<Msg_StoreBuyAck>(MessageID.MSG_STORE_BUY_REQ, new Msg_StoreBuyReq { shopid = 1, guid = goods, num = 1 }).result;

    private uint Refresh() => client.Ask<Msg_StoreFreshAck>(MessageID.MSG_STORE_FRESH_REQ, new Msg_StoreFreshReq { shopid = 1 }).result;

    private Msg_ShopBuyAck BuyInMall(uint goods) =>
        client.Ask<Msg_ShopBuyAck>(MessageID.MSG_SHOP_BUY_REQ, new Msg_ShopBuyReq { store_id = 1, id = goods, num = 1 });
}
