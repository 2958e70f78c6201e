/*
 * Works out the wanted team from scratch each turn, but seats at most one hero: the first of that
 * team whose pos is 0, which means that he stands nowhere. The team is therefore reached over
 * several turns.
 */
using GameTests;

namespace Bench.Balance.Pastimes;

using static Models;

/// <summary>Opens battle positions and gives them to the best: no devil twice, no more than two of a fighting kind.</summary>
internal sealed class Positions : Pastime
{
    private const int MostOfAKind = 2;

    public override int Every => 1;

    public override int EveryForNewcomer => 15;

    public override void Do(Player me)
    {
        QuickPlay.OpenPosition();
        var team = ChooseTeam();
        if (team.Find(static hero => hero.pos == 0) is not { } next)
            return;
        var others = Board.battleHero.Values;
        // Find gives 0 when each unlocked place is taken, so 0 stands for none here and below.
        int empty = Board.unlockPlaces.Find(place => others.All(hero => hero.pos != place));
        // The place of a twin comes first, so that the two never stand together; then an empty
        // one; then that of the least worthy hero outside the wanted team.
        int place = others.FirstOrDefault(hero => AreTwins(hero, next))?.pos ?? (empty != 0 ? empty : others.Where(hero => !team.Contains(hero)).MinBy(Taste.Worth)?.pos ?? 0);
        if (place == 0)
            return;
        Board.SendAddPos(next.guid, (uint)place, isDragBattleHero: false);
        me.HearServer();
    }

    private static List<HeroItem> ChooseTeam()
    {
        List<HeroItem> team = [];
        HeroItem[] all = [.. Board.heroes.Values.OrderByDescending(Taste.Worth)];
        // Devils choose first, by worth. A third of the same type is passed over, even if he is
        // worth more than the next.
        foreach (var devil in all.Where(static hero => Characters.CheckIsDevil(hero.heroid)))
            if (team.Count < Board.unlockPlaces.Count && !team.Exists(other => AreTwins(other, devil))
                && team.Count(other => other.Row().type == devil.Row().type) < MostOfAKind)
                team.Add(devil);
        // Places still open go by worth alone, to devils beyond the limit of their type or to
        // heroes who aren't devils. Twins stay excluded.
        foreach (var hero in all)
            if (team.Count < Board.unlockPlaces.Count && !team.Contains(hero) && !team.Exists(other => AreTwins(other, hero)))
                team.Add(hero);
        return team;
    }

    private static bool AreTwins(HeroItem one, HeroItem other) => Characters.CheckIsDevil(one.heroid) && one.Row().initial_id == other.Row().initial_id;
}
