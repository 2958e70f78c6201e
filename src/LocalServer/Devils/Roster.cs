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

    /// <summary>The form in which each awakening of a devil was paid, for those who were handed some in another form than theirs.</summary>
    public Dictionary<ulong, int[]> PaidForms = [];

    /// <summary>The form whose price was paid for an awakening.</summary>
    public int PaidFormOf(HeroItem devil, int awakening) =>
        PaidForms.GetValueOrDefault(devil.guid) is { } forms && awakening < forms.Length ? forms[awakening] : devil.evolv;

    /// <summary>Lets the second devil have the first one's awakenings, with what was paid for them.</summary>
    public void HandOver(HeroItem giver, HeroItem heir)
    {
        int[] forms = [.. Enumerable.Range(0, giver.awakelv).Select(awakening => PaidFormOf(giver, awakening))];
        foreach (ulong gone in PaidForms.Keys.Where(guid => guid == giver.guid || guid == heir.guid || Find(guid) is null).ToArray())
            PaidForms.Remove(gone);
        if (forms.Any(form => form != heir.evolv))
            PaidForms[heir.guid] = forms;
        (giver.awakelv, heir.awakelv) = (0, giver.awakelv);
    }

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
