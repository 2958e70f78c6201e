namespace Bench.Balance;

using static Models;

/// <summary>The devils behind the team whom nobody has grown: the common ones are material for all, the rare ones only for their like.</summary>
internal sealed class Reserve
{
    private const int CommonRarity = 3;
    private const int LastForm = 3;
    private const int NeededTwins = 1;

    /// <summary>With so many in reserve, rare ones are common, too.</summary>
    private const int Crowd = 60;

    private readonly List<HeroItem> all =
    [
        .. Board.heroes.Values.Where(static hero => MaterialRules.IsFree(hero, hero.Row()) && hero is { soullv: 0, awakelv: 0, evolv: 0 })
            .OrderBy(static hero => hero.Row().quality),
    ];

    private readonly HashSet<int> team = [.. Fighters.Select(static devil => devil.Row().initial_id)];

    /// <summary>The last fusion asks for the devil's own like, so nobody else gets them.</summary>
    private readonly HashSet<HeroItem> twins;

    public Reserve()
    {
        var waiting = Fighters.Where(static devil => devil.evolv is > 0 and < LastForm).Select(static devil => devil.Row().initial_id).ToHashSet();
        twins = [.. all.Where(hero => waiting.Contains(hero.Row().initial_id)).GroupBy(static hero => hero.Row().initial_id).SelectMany(static twins => twins.Take(NeededTwins))];
    }

    public IEnumerable<HeroItem> Common =>
        all.Where(hero => !twins.Contains(hero) && (hero.Row().quality <= CommonRarity || team.Contains(hero.Row().initial_id) || all.Count > Crowd));

    public IEnumerable<HeroItem> Rare => all.Where(static hero => hero.Row().quality > CommonRarity);

    /// <summary>Takes out whom a rule asks for, as material for this devil.</summary>
    /// <returns>Null when there are too few.</returns>
    public ulong[]? Take(int rule, HeroItem devil)
    {
        const int SameRarity = 2;
        if (Devils.GetCardCostData(rule) is not { } cost)
            return null;
        HeroItem[] chosen = [.. (cost.cost_hero >= SameRarity ? all.OrderBy(twins.Contains) : Common).Where(hero => MaterialRules.Fits(cost, hero, hero.Row(), devil.Row())).Take(cost.hero_number)];
        if (chosen.Length < cost.hero_number)
            return null;
        all.RemoveAll(chosen.Contains);
        return [.. chosen.Select(static hero => hero.guid)];
    }
}
