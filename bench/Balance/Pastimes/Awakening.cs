/*
 * Goes through the team's devils and sends an awakening or a fusion for each one that can be paid
 * for. Those without a form come first, the least awake leading; after them come the others, the
 * farthest grown leading. Form 2 at level 0 sorts as 78, just ahead of form 1 at level 10 with 79.
 */
using LocalServer;

namespace Bench.Balance.Pastimes;

using static Models;

/// <summary>Awakens the team's devils and fuses those who are fully awake.</summary>
internal sealed class Awakening : Pastime
{
    private const int FullyAwake = 10;
    private const int LastForm = 3;

    public override int Every => 20;

    public override int EveryForNewcomer => 600;

    public override TaskCondition Fulfils => TaskCondition.AwakenDevil;

    public override void Do(Player me)
    {
        if (!me.Habits.GrowsDevils)
            return;
        var reserve = new Reserve();
        // Great stones are few: they go to one devil after the other, so that his next form comes soon.
        foreach (var devil in Fighters.OrderBy(static devil => devil.evolv == 0 ? devil.awakelv : 100 - (devil.evolv * 11) - devil.awakelv).ToArray())
        {
            // From level 10 on the next step is a fusion, which also needs a form below 3 and a
            // best stage that has reached FusionStage.
            bool fuses = devil.awakelv >= FullyAwake;
            if (devil.Growth() is not { } price || (fuses && (devil.evolv >= LastForm || BestStage < Self.defaultParam[GameParameter.FusionStage])))
                continue;
            if (Has(CoinEnum.Magina) < price.magicka_cost || (price.object_id != 0 && Self.GetCoinNumber(price.object_id) < price.object_cost))
                continue;
            // Asked last, so that no material is taken for a devil whose magina or second price is
            // missing.
            if (reserve.Take(price.card_cost, devil) is not { } material)
                continue;
            if (fuses)
                Devils.SendDevilHeti(new Msg_HeroFuseReq { guid = devil.guid, costguids = material });
            else
                Devils.SendDevilAwake(new Msg_HeroAwakeReq { guid = devil.guid, costguids = material });
            // The answer has to be in before the note below reads the new form, and before the
            // next devil's price is compared with the purse.
            me.HearServer();
            if (fuses)
                me.Diary.Note($"form {devil.evolv} of {devil.Row().initial_id}");
        }
    }
}
