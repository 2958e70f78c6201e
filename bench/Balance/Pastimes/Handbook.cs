/*
 * Sends one claim for each milestone that the model calls claimable, and hears the server after
 * each.
 */
namespace Bench.Balance.Pastimes;

/// <summary>Claims the milestones of the collection.</summary>
internal sealed class Handbook : Pastime
{
    public override void Do(Player me)
    {
        var book = HotFixMode.GameModel.GetModel<HandbookModel>();
        // The copy keeps the loop valid if an answer changes the dictionary.
        foreach (var milestone in book.hbConfigIdenDic.Values.Where(book.IsClaimable).ToArray())
        {
            book.SendCollectReward((uint)milestone.identification, (uint)milestone.kind);
            me.HearServer();
        }
    }
}
