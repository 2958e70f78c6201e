namespace LocalServer.MainScreen;

/// <summary>The heart of the game: summoning units and merging them, up to the devil that hatches from two of the last grade.</summary>
public sealed class MergeFeature(
    GameTables tables, RosterFeature units, SummonEnergyFeature energy, Contracts contracts, Tasks tasks, EggFeature eggs, Random random) : IFeature
{
    private const int Hatching = 1;
    private const int MergeAnima = 5;

    [Request(MessageID.MSG_HERO_CALL_REQ)]
    public Msg_HeroCallAck Summon(Role role, Msg_HeroCallReq request)
    {
        var roster = role.Get<Roster>();
        int onBoard = roster.Units.Count(unit => unit.pos == 0 && units.IsMergeUnit(unit));
        Refusal.Unless(onBoard < contracts.Value(role, GameParameter.BoardPlaces), MessageRetCode.MRC_NOT_ENOUGH_HERO_SIZE);
        energy.Spend(role);

        // A new player is shown how two alike merge, so nobody better comes before that.
        int better = roster.Merges == 0 ? 0 : contracts.Value(role, GameParameter.BetterSummon);
        int grade = SummonRules.GradeOfSummon(roster.Merges, better, tables.Rows<SummonRule>(), random);
        var unit = roster.Add(UnitOfGrade(grade));
        tasks.Note(role, new Deed(TaskCondition.Summon));
        var (points, growth) = energy.Now(role);
        return new Msg_HeroCallAck
        {
            heroid = (uint)unit.heroid, gmid = unit.guid, times = (uint)++roster.Summons, call = points, lastrecovertime = growth,
        };
    }

    /// <summary>One of the two may stand in battle: its place stays empty until the client puts the new unit there.</summary>
    [Request(MessageID.MSG_HERO_COM_REQ)]
    public Msg_HeroComAck Merge(Role role, Msg_HeroComReq request)
    {
        var roster = role.Get<Roster>();
        var first = roster.Find(request.guid1);
        var second = roster.Find(request.guid2);
        if (first is null || second is null || first == second)
            throw new Refusal(MessageRetCode.MRC_HRRO_COM_GUIDNOT);
        Refusal.Unless(first.heroid == second.heroid, MessageRetCode.MRC_HRRO_COM_IDERROR);
        var row = units.RowOf(first);
        Refusal.Unless(row.IsMergeUnit, MessageRetCode.MRC_HRRO_COM_KIND);
        bool hatches = row.grade >= SummonRules.HighestGrade;
        Refusal.Unless(first.pos == 0 || (second.pos == 0 && !hatches), MessageRetCode.MRC_HRRO_COM_POSED);
        Refusal.Unless(second.pos == 0 || !hatches, MessageRetCode.MRC_HRRO_COM_POSED);

        bool isFirstDevil = hatches && !roster.HasHatched;
        int hero = isFirstDevil ? tables.Parameters[GameParameter.FirstDevil]
            : hatches ? SummonRules.Hatch(Hatching, tables.Rows<ProbabilityConfig>(), random)
            : UnitOfGrade(SummonRules.GradeOfMerge(row.grade, contracts.Value(role, GameParameter.MergeSkipsGrade), random));
        roster.HasHatched |= hatches;
        // The client notes it, too, but only when it hears this answer.
        if (isFirstDevil)
            role.Get<ClientFlags>().Values[HandbookModel.Flag] = 2;
        roster.Units.Remove(first);
        roster.Units.Remove(second);
        var unit = roster.Add(hero);
        double anima = Math.Floor(RewardFor(hero) * (1 + (contracts.Value(role, GameParameter.MoreAnima) / 10_000.0)));
        Money.Earn(role, (EItemType)MergeAnima, anima);
        int newGrade = units.RowOf(unit) is { IsMergeUnit: true } grown ? grown.grade : SummonRules.HighestGrade + 1;
        tasks.Note(role, new Deed(TaskCondition.Merge), new Deed(TaskCondition.MergeUpToGrade, 1, newGrade));
        if (hatches)
            tasks.Note(role, new Deed(TaskCondition.HatchDevil), new Deed(TaskCondition.OwnDevils, units.CountDevils(roster)));
        var (egg, isFirstEgg) = hatches ? default : eggs.MayAppear(role, roster.Merges);
        return new Msg_HeroComAck
        {
            ads = (uint)egg, first2 = isFirstEgg,
            heroid = (uint)hero, first = isFirstDevil, rewardid = MergeAnima, rewardnum = (uint)anima,
            guid1 = first.guid, guid2 = second.guid, guid3 = unit.guid, total = (uint)++roster.Merges,
        };
    }

    /// <summary>How much fits on the board and into the summon energy.</summary>
    [Request(MessageID.MSG_HERO_MAXSIZE_REQ)]
    public Msg_HeroMaxSizeAck Measure(Role role, Msg_HeroMaxSizeReq request) => new()
    {
        size = (uint)contracts.Value(role, GameParameter.BoardPlaces), times = (uint)contracts.Value(role, GameParameter.SummonEnergy),
    };

    private int UnitOfGrade(int grade) => tables.Rows<CharacterConfig>().First(row => row.IsMergeUnit && row.grade == grade).ID;

    /// <summary>The number that is shown over the new unit; a devil brings as much as a unit of the last grade.</summary>
    private int RewardFor(int hero)
    {
        var rows = tables.Rows<CompoundConfig>();
        return (rows.FirstOrDefault(row => row.hero == hero) ?? rows[^1]).reward;
    }
}
