/*
 * Leaves summoning and merging to QuickPlay, with one merge a turn for a newcomer and two for
 * others.
 */
using GameTests;

namespace Bench.Balance.Pastimes;

/// <summary>Summons and merges with both hands.</summary>
internal sealed class Merging : Pastime
{
    public override int Every => 1;

    public override int EveryForNewcomer => 3;

    public override void Do(Player me)
    {
        QuickPlay.SummonAndMerge(merges: me.IsNew ? 1 : 2);
        me.HearServer();
    }
}
