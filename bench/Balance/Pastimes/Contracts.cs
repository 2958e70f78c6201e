/*
 * Raises up to eight contract levels in a round, the cheapest on offer each time. A contract is on
 * offer if stage, level and the contract before it allow it, and if its price fits the budget for
 * its currency.
 */
using LocalServer;

namespace Bench.Balance.Pastimes;

using static Models;

/// <summary>Signs the cheapest next level, as long as enough is left for the devils.</summary>
internal sealed class Contracts : Pastime
{
    private const int MostAtOnce = 8;

    public override int Function => GameFunction.Research;

    public override int EveryForNewcomer => 300;

    public override TaskCondition Fulfils => TaskCondition.RaiseContract;

    public override void Do(Player me)
    {
        var contracts = HotFixMode.GameModel.GetModel<ContractModel>();
        for (int i = 0; i < MostAtOnce; i++)
        {
            // Chosen anew in each pass, since the last purchase changed levels and purse. MinBy
            // gives null when nothing is on offer, which ends the round.
            var next = contracts.ContractConfigDic.Values.Where(IsOffered).MinBy(Price);
            if (next is null)
                return;
            contracts.SendContractUpgrad(next.ID);
            me.HearServer();
        }

        double Price(ContractConfig row) => contracts.GetCurrentConsumeValue(row, contracts.GetLevel(row.ID));
        bool IsOffered(ContractConfig row) =>
            BestStage >= row.best_stage && Self.playerLevel >= row.level && contracts.GetLevel(row.ID) < row.max_level
            && (row.front_jur == 0 || contracts.GetLevel(row.front_jur) >= row.front_level) && Price(row) <= Budget((CoinEnum)row.consume_type);
    }

    /// <summary>
    /// A limit for one price, not for the round: with 1000 magina a level may cost 500, and with
    /// 500 left the next may cost 250.
    /// </summary>
    private static double Budget(CoinEnum coin) => coin switch
    {
        CoinEnum.Magina => Has(coin) * 0.5,
        CoinEnum.CompoundAnima => Has(coin) * 0.8,
        _ => Mall.FreeDiamonds,
    };
}
