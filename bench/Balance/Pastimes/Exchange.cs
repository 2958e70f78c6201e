/*
 * Draws from the exchange's boxes in three steps: the free draws whose pause is over, then
 * artifacts for honour, then each box in Boxes for as long as its coin lasts. The loops have empty
 * bodies because Draw does the work in their conditions, and its false ends them, so a refused
 * draw isn't repeated.
 */
using LocalServer;
using LocalServer.Shop;

namespace Bench.Balance.Pastimes;

using static Models;

/// <summary>Turns books, devils' souls, shards and honour into devils and artifacts.</summary>
internal sealed class Exchange : Pastime
{
    private const uint Book = 5011;
    private const uint HonourForFree = 5031;
    private const uint HonourArtifact = 5034;

    /// <summary>The boxes that a full purse opens, what each costs, and how many draws that is.</summary>
    private static readonly (uint Box, CoinEnum Coin, int Price, uint Draws)[] Boxes =
    [
        (5012, CoinEnum.SummonBook, 10, 10), (5014, CoinEnum.GodSummonBook, 10, 10), (5021, CoinEnum.FiveStarDevilSoul, 50, 1), (5022, CoinEnum.SixStarDevilSoul, 50, 1),
        (5100, CoinEnum.BlueShenqiChip, 40, 1), (5200, CoinEnum.PurpleShenqiChip, 40, 1), (5300, CoinEnum.RedShenqiChip, 40, 1), (5400, CoinEnum.GoldenShenqiChip, 40, 1),
        (5500, CoinEnum.SuitShenqiChip, 40, 1), (5001, CoinEnum.ColorShenqiChip, 10, 1), (5032, CoinEnum.HonorScore, 1200, 1),
    ];

    public override int Function => GameFunction.Mall;

    public override void Do(Player me)
    {
        foreach (uint free in new[] { Book, HonourForFree })
        {
            // The pause is in seconds, like the server's clock. A box never drawn from counts as
            // last drawn at 0.
            int pause = me.Server.Tables.Find<ExchangeOfficeConfig>((int)free)!.cd_time;
            if (me.See(role => role.Get<FreeDraws>().Last.GetValueOrDefault((int)free)) + pause < me.Server.Clock.Seconds)
                Draw(me, free);
        }
        // Comes before Boxes, where honour is spent too: that box gets its turn only with what
        // this loop leaves, for instance when the wardrobe is full.
        while (Wardrobe.HasRoom && Has(CoinEnum.HonorScore) >= 200 && Draw(me, HonourArtifact))
        {
        }
        foreach (var (box, coin, price, draws) in Boxes)
        {
            // With 25 summon books at a price of 10 this orders ten draws twice and leaves 5
            // books.
            while (Has(coin) >= price && Draw(me, box, draws))
            {
            }
        }
    }

    private static bool Draw(Player me, uint box, uint draws = 1) =>
        me.Ask($"box {box}", role => me.Server.Part<ExchangeFeature>().Draw(role, new Msg_LuckBoxReq { boxid = box, num = draws }));
}
