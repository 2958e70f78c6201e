namespace LocalServer.Devils;

/// <summary>Everybody whom a role owns: merge units and devils, on the board, in reserve or in battle.</summary>
public sealed class Roster : IRoleState
{
    public static string Name => "roster";

    public List<HeroItem> Units = [];
    public ulong LastGuid;
    public int Summons;
    public int Merges;

    /// <summary>A devil has hatched before.</summary>
    public bool HasHatched;

    /// <summary>Battle positions that are open.</summary>
    public SortedSet<int> Positions = [1];

    /// <summary>Every kind that was ever owned, for the handbook.</summary>
    public SortedSet<int> EverOwned = [];

    public HeroItem Add(int hero)
    {
        EverOwned.Add(hero);
        var unit = new HeroItem { guid = ++LastGuid, heroid = hero };
        Units.Add(unit);
        return unit;
    }

    public HeroItem? Find(ulong guid) => Units.Find(unit => unit.guid == guid);

    /// <exception cref="Refusal">The role has nobody with this number.</exception>
    public HeroItem Get(ulong guid) => Find(guid) ?? throw new Refusal(MessageRetCode.MRC_INVALID_GUID);
}
