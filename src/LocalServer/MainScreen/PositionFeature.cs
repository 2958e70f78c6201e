namespace LocalServer.MainScreen;

/// <summary>Sends units into battle and opens the places where they can stand.</summary>
public sealed class PositionFeature(GameTables tables, RosterFeature units, Tasks tasks) : IFeature
{
    /// <summary>
    /// Position 0 takes the unit off. Whoever stood there changes places with a placed unit, or goes where the other came from. A devil
    /// may take its equal's position, but never fight beside it.
    /// </summary>
    [Request(MessageID.MSG_HERO_POS_REQ)]
    public Msg_HeroPosAck Place(Role role, Msg_HeroPosReq request)
    {
        var roster = role.Get<Roster>();
        var unit = roster.Get(request.guid);
        int position = (int)request.pos;
        if (position != 0)
        {
            Refusal.Unless(roster.Positions.Contains(position), MessageRetCode.MRC_UNLOCK_HERO_POS);
            bool isTwin = units.IsDevil(unit) && roster.Units.Exists(other => other != unit && other.heroid == unit.heroid && other.pos != 0 && other.pos != position);
            Refusal.Unless(!isTwin, MessageRetCode.MRC_POS_SAME_HERO);
            if (roster.Units.Find(other => other.pos == position && other != unit) is { } occupant)
                occupant.pos = unit.pos;
        }
        unit.pos = position;
        tasks.Note(role, new Deed(TaskCondition.FillBattlePositions, roster.Units.Count(other => other.pos != 0)));
        return new Msg_HeroPosAck();
    }

    [Request(MessageID.MSG_HERO_PLACE_REQ)]
    public Msg_HeroPlaceAck List(Role role, Msg_HeroPlaceReq request) => new() { places = [.. role.Get<Roster>().Positions] };

    [Request(MessageID.MSG_HERO_PLACEUNLOCK_REQ)]
    public Msg_HeroPlaceUnlockAck Open(Role role, Msg_HeroPlaceUnlockReq request)
    {
        var row = tables.Find<BattlePlacesConfig>((int)request.place) ?? throw new Refusal(MessageRetCode.MRC_UNLOCK_HERO_POS);
        var profile = role.Get<Profile>();
        Refusal.Unless(profile.Level >= row.level && profile.BestStage >= row.best_stage, MessageRetCode.MRC_HERO_PLACE_CONDTITION);
        Refusal.Unless(role.Get<Roster>().Positions.Add(row.ID), MessageRetCode.MRC_HERO_PLACE_UNLOCKED);
        if (row.cost > 0)
            Money.Spend(role, (EItemType)row.consume_type, row.cost);
        return new Msg_HeroPlaceUnlockAck { place = request.place };
    }
}
