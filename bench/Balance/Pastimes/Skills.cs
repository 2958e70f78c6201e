/*
 * Sends one skill request for each awakened or fused fighter, lowest skill first, if he is below
 * his limit and both magina and material cards are there. Whoever fails a test is skipped, and the
 * next still gets his chance.
 */
using LocalServer;

namespace Bench.Balance.Pastimes;

using static Models;

/// <summary>Raises the team's skills as far as their awakening allows.</summary>
internal sealed class Skills : Pastime
{
    public override int Every => 20;

    /// <summary>
    /// Falls to 20 seconds while a first step asks for RaiseSkill.
    /// </summary>
    public override int EveryForNewcomer => 600;

    public override TaskCondition Fulfils => TaskCondition.RaiseSkill;

    public override void Do(Player me)
    {
        if (!me.Habits.GrowsDevils)
            return;
        var reserve = new Reserve();
        var prices = HotFixMode.DataTable.LoadRows<SkillLevelExpendConfig>().ToDictionary(static row => row.level);
        // The array fixes the order before the requests change the levels it is sorted by.
        foreach (var devil in Fighters.Where(static devil => devil.awakelv > 0 || devil.evolv > 0).OrderBy(static devil => devil.skilllv).ToArray())
        {
            if (devil.Growth() is not { } limit || devil.skilllv >= limit.skillv_max)
                continue;
            // A level without a price row can't be raised. Magina is read again for each devil,
            // after the answer to the one before.
            if (!prices.TryGetValue(devil.skilllv, out var price) || Has(CoinEnum.Magina) < price.magika_expend)
                continue;
            if (reserve.Take(price.card_cost, devil) is not { } material)
                continue;
            Devils.SendDevilSkillUpgrad(new Msg_HeroSkillLvReq { guid = devil.guid, costguids = material });
            me.HearServer();
        }
    }
}
