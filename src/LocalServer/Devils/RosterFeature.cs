namespace LocalServer.Devils;

/// <summary>Keeps the units and devils that a role is given, and lists them.</summary>
public sealed class RosterFeature(GameTables tables, Tasks tasks) : IFeature, IRoleLoginPart, IItemKeeper
{
    /// <summary>So many surely fit into an answer beside everything else. The others follow it as notices.</summary>
    private const int MostInAnswer = 1000;

    public void Fill(Role role, RoleLoginAck answer) => answer.herolists = ListAll(role);

    public bool Keeps(TypeObjectConfig item) => item.kind == (int)EItemType.EIT_HERO;

    /// <summary>Clients read a notice by its first unit, so new ones come in a notice of their own.</summary>
    public void Keep(Role role, TypeObjectConfig item, double count)
    {
        var roster = role.Get<Roster>();
        role.Push(MessageID.MSG_HERO_CHANGE_NTY, new HeroChangeNty
        {
            ChangeLists = [.. Enumerable.Range(0, (int)Math.Min(count, ExchangeOfficeConfig.MostDraws)).Select(_ => roster.Add(item.ID))],
        });
        tasks.Note(role, new Deed(TaskCondition.OwnDevils, CountDevils(roster)));
    }

    [Request(MessageID.MSG_HERO_LIST_REQ)]
    public Msg_HeroListAck List(Role role, Msg_Request request) => new() { lists = ListAll(role) };

    /// <summary>Who isn't there any more is simply not locked: this answer has no other way to say so.</summary>
    [Request(MessageID.MSG_HERO_LOCK_REQ)]
    public Msg_HeroLockAck Lock(Role role, Msg_HeroLockReq request)
    {
        if (role.Get<Roster>().Find(request.guid) is not { } unit || !IsDevil(unit))
            return new Msg_HeroLockAck { guid = request.guid };
        unit.islock = request.flag == 0 ? 0 : 1;
        return new Msg_HeroLockAck { guid = unit.guid, flag = (uint)unit.islock };
    }

    public CharacterConfig RowOf(HeroItem unit) => tables.Find<CharacterConfig>(unit.heroid) ?? throw new Refusal(MessageRetCode.MRC_HRRO_COM_DATAERROR);

    /// <summary>How many different devils there are.</summary>
    public int CountDevils(Roster roster) => roster.Units.Where(IsDevil).DistinctBy(unit => unit.heroid).Count();

    /// <summary>A unit that no table knows any more is neither devil nor merge unit; it stays with the role, should it come back.</summary>
    public bool IsDevil(HeroItem unit) => tables.Find<CharacterConfig>(unit.heroid) is { IsDevil: true };

    public bool IsMergeUnit(HeroItem unit) => tables.Find<CharacterConfig>(unit.heroid) is { IsMergeUnit: true };

    /// <summary>Devils in reserve come last: they are missed least for a moment.</summary>
    private List<HeroItem> ListAll(Role role)
    {
        var units = role.Get<Roster>().Units;
        if (units.Count <= MostInAnswer)
            return units;
        var pieces = units.OrderBy(unit => unit.pos == 0 && IsDevil(unit)).Chunk(MostInAnswer).ToArray();
        foreach (var more in pieces.Skip(1))
            role.Push(MessageID.MSG_HERO_CHANGE_NTY, new HeroChangeNty { ChangeLists = [.. more] });
        return [.. pieces[0]];
    }
}
