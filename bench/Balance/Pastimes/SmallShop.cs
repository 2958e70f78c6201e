using LocalServer;
using LocalServer.Shop;

namespace Bench.Balance.Pastimes;

using static Models;

/// <summary>Buys what merge anima can pay from the shop beside the board, the dearest first, and has it filled anew.</summary>
internal sealed class SmallShop : Pastime
{
    private const int Shop = 1;
    private const int SecondsToFill = 8 * 3600;

    /// <summary>Keys and turns are for places where this player doesn't go yet.</summary>
    private const int FirstKey = 521;
    private const int LastKey = 525;

    public override int Function => GameFunction.Research;

    public override void Do(Player me)
    {
        var store = me.Server.Part<StoreFeature>();
        me.Ask("small shop", role => store.Show(role, new Msg_StoreDataReq { shopid = Shop }));
        var shelf = me.See(static role => role.Get<Shelves>().Shops[Shop]);
        var goods = shelf.Goods.Select(sold => (Row: me.Server.Tables.Find<StoreGoods>(sold.Key)!, Sold: sold.Value))
            .OrderByDescending(static sold => sold.Row.price).ToArray();
        foreach (var (row, sold) in goods.Where(static sold => sold.Row.item is < FirstKey or > LastKey))
            for (int i = sold; i < row.buy_number && Has(CoinEnum.CompoundAnima) >= row.price; i++)
                me.Ask("small shop", role => store.Buy(role, new Msg_StoreBuyReq { shopid = Shop, guid = (ulong)row.ID, num = 1 }));
        if (me.Server.Clock.Seconds - shelf.FilledAt >= SecondsToFill)
            me.Ask("small shop", role => store.Refresh(role, new Msg_StoreFreshReq { shopid = Shop }));
    }
}
