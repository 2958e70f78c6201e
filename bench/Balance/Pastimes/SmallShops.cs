/*
 * Serves three shops by one routine: show the shelf, buy from it, and have it refilled once the
 * shop's cooldown has passed. The subclasses only fix the shop's number, its currency and the
 * function that has to be open.
 */
using LocalServer;
using LocalServer.Shop;

namespace Bench.Balance.Pastimes;

using static Models;

/// <summary>Buys what a small shop's currency can pay, the dearest first, and has it filled anew when that is free.</summary>
internal abstract class SmallShop(int shop, CoinEnum currency) : Pastime
{
    public override int EveryForNewcomer => 0;

    public override void Do(Player me)
    {
        string name = $"{currency} shop";
        var store = me.Server.Part<StoreFeature>();
        me.Ask(name, role => store.Show(role, new Msg_StoreDataReq { shopid = (uint)shop }));
        var shelf = me.See(role => role.Get<Shelves>().Shops[shop]);
        // Taken as an array, so that purchases may change the shelf while the loop runs.
        var goods = shelf.Goods.Select(sold => (Row: me.Server.Tables.Find<StoreGoods>(sold.Key)!, Sold: sold.Value))
            .OrderByDescending(static sold => sold.Row.price).ToArray();
        // Sold is what was bought before: with 2 of a buy_number of 5, at most three requests
        // follow. The purse is checked before each, so cheaper goods still get their turn when the
        // dearest are out of reach.
        foreach (var (row, sold) in goods)
            for (int i = sold; i < row.buy_number && Has(currency) >= row.price; i++)
                me.Ask(name, role => store.Buy(role, new Msg_StoreBuyReq { shopid = (uint)shop, guid = (ulong)row.ID, num = 1 }));
        // Comes after buying, so the new goods wait for the next turn.
        if (me.Server.Clock.Seconds - shelf.FilledAt >= me.Server.Tables.Find<ShopConfig>(shop)!.cd_time)
            me.Ask(name, role => store.Refresh(role, new Msg_StoreFreshReq { shopid = (uint)shop }));
    }
}

/// <summary>The one beside the board, where merge anima counts.</summary>
internal sealed class ContractShop() : SmallShop(1, CoinEnum.CompoundAnima)
{
    public override int Function => GameFunction.Research;
}

internal sealed class CastleShop() : SmallShop(2, CoinEnum.ChaosCoin)
{
    public override int Function => GameFunction.Castles;
}

internal sealed class KnockoutShop() : SmallShop(3, CoinEnum.KnockoutScore)
{
    public override int Function => GameFunction.Arena;
}
