/*
 * Raises the fighter with the lowest level by one batch, hears the answer and chooses anew, until
 * the rounds are used up or Raise returns false. The subclasses supply the level and its maximum,
 * the kind, the coin, and the sizes of batch and turn.
 */
namespace Bench.Balance.Pastimes;

using static Models;

/// <summary>Buys levels for whoever of the team has fewest, while the purse lasts.</summary>
internal abstract class Levels(int kind, CoinEnum coin, int levelsAtOnce, int times) : Pastime
{
    public override void Do(Player me)
    {
        for (int i = 0; i < (me.IsNew ? 1 : times) && Raise(me); i++)
        {
        }
    }

    protected abstract int LevelOf(HeroItem devil);

    protected abstract int MostOf(HeroAwakeConfig growth);

    private bool Raise(Player me)
    {
        // MinBy gives null when nobody is below his maximum, and that ends the turn.
        if (Fighters.Where(devil => LevelOf(devil) < Most(devil)).MinBy(LevelOf) is not { } next)
            return false;
        int levels = Math.Min(levelsAtOnce, Most(next) - LevelOf(next));
        // Shrinks the batch until the purse covers it. At level 95 of 100 a batch of 10 starts as
        // 5; if it falls to 0, not even one level can be paid.
        while (levels > 0 && GrowthFormulas.Cost(LevelOf(next), levels, kind, Self.defaultParam) > Has(coin))
            levels--;
        if (levels == 0)
            return false;
        Devils.SendDevilUpgred(new Msg_HeroLevelReq { guid = next.guid, type = (uint)kind, level = (ulong)levels });
        // The next round reads levels and coins again, so the answer has to be in by then.
        me.HearServer();
        return true;
    }

    /// <summary>
    /// Without a growth row the maximum is 0, which keeps the devil out of the choice.
    /// </summary>
    private int Most(HeroItem devil) => devil.Growth() is { } growth ? MostOf(growth) : 0;
}

internal sealed class GoldLevels() : Levels(GrowthFormulas.Gold, CoinEnum.Gold, levelsAtOnce: 10, times: 6)
{
    public override int Every => 1;

    public override int EveryForNewcomer => 15;

    protected override int LevelOf(HeroItem devil) => devil.goldlv;

    protected override int MostOf(HeroAwakeConfig growth) => growth.goldlv_max;
}

internal sealed class SoulLevels() : Levels(GrowthFormulas.Soul, CoinEnum.Soul, levelsAtOnce: 5, times: 20)
{
    public override int Every => 5;

    public override int EveryForNewcomer => 15;

    protected override int LevelOf(HeroItem devil) => devil.soullv;

    protected override int MostOf(HeroAwakeConfig growth) => growth.soullv_max;
}
