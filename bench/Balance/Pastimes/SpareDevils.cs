/*
 * Gathers spare devils into one request of at most 30. Retired ones come first: free as material,
 * raised before, and worth no more than the weakest fighter. Common ones beyond the number kept of
 * each type fill the rest.
 */
using LocalServer;

namespace Bench.Balance.Pastimes;

using static Models;

/// <summary>Takes devils apart: those who have left the team for good, and more common ones than anybody needs as material.</summary>
internal sealed class SpareDevils : Pastime
{
    private const int MostAtOnce = 30;
    private const int KeptOfAKind = 12;
    private const int KeptWithoutStones = 4;

    public override int Every => 20;

    /// <summary>
    /// Zero means not at all for a newcomer, except every 20 seconds while a first step asks for
    /// it.
    /// </summary>
    public override int EveryForNewcomer => 0;

    public override TaskCondition Fulfils => TaskCondition.TakeDevilApart;

    public override void Do(Player me)
    {
        if (!me.Habits.GrowsDevils)
            return;
        // Without fighters this is 0, where Min alone would throw.
        double weakest = Fighters.Select(Taste.Worth).DefaultIfEmpty().Min();
        var retired = Board.heroes.Values.Where(hero => MaterialRules.IsFree(hero, hero.Row()) && (hero.soullv > 0 || hero.awakelv > 1) && Taste.Worth(hero) <= weakest);
        bool lacksStones = Fighters.Any(static devil =>
            devil.Growth() is { object_id: (int)CoinEnum.AwakeningStone } price && Has(CoinEnum.AwakeningStone) < price.object_cost);
        // Of 15 common ones of a type 3 are surplus, or 11 while a fighter lacks awakening stones.
        var surplus = new Reserve().Common.GroupBy(static hero => hero.Row().type).SelectMany(kind => kind.Skip(lacksStones ? KeptWithoutStones : KeptOfAKind));
        ulong[] spare = [.. retired.Concat(surplus).Take(MostAtOnce).Select(static hero => hero.guid)];
        if (spare.Length == 0)
            return;
        Devils.SendDevilDecompose(spare);
        me.HearServer();
    }
}
