namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The six battle positions: who stands on them, and which are open.</summary>
public sealed partial class CompoundModel
{
    /// <summary>Placements whose answers are on their way, in the order in which the server gives them.</summary>
    private readonly Queue<PlaceRequest> placements = [];

    private sealed record PlaceRequest(ulong Guid, int Position, bool IsFromPosition);

    /// <summary>Places a unit, or takes it off with position 0. Nothing else can be touched until the answer comes.</summary>
    /// <param name="isDragBattleHero">It was dragged away from a position, and goes back there when the server refuses.</param>
    public void SendAddPos(ulong guid, uint pos, bool isDragBattleHero)
    {
        placements.Enqueue(new PlaceRequest(guid, (int)pos, isDragBattleHero));
        HotFixMode.Network.SendCovered(MessageID.MSG_HERO_POS_REQ, new Msg_HeroPosReq { guid = guid, pos = pos });
    }

    /// <summary>The server has been asked to send the unit to another place, and hasn't answered yet.</summary>
    public bool IsOnTheWay(ulong guid) => placements.Any(request => request.Guid == guid);

    public void SendUnlockPlace(int placeID) =>
        HotFixMode.Network.Send(MessageID.MSG_HERO_PLACEUNLOCK_REQ, new Msg_HeroPlaceUnlockReq { place = (uint)placeID });

    public void SendHeroPlace() => HotFixMode.Network.Send(MessageID.MSG_HERO_PLACE_REQ, new Msg_HeroPlaceReq());

    private void ListenToPlaces()
    {
        NetworkManager.AddListener(MessageID.MSG_HERO_POS_ACK, RecceiveAddPos);
        NetworkManager.Notice<Msg_HeroPlaceUnlockAck>(MessageID.MSG_HERO_PLACEUNLOCK_ACK, RecieveUnlockPlace);
        NetworkManager.Notice<Msg_HeroPlaceAck>(MessageID.MSG_HERO_PLACE_ACK, RecieveHeroPlace);
    }

    private void RecieveHeroPlace(Msg_HeroPlaceAck answer)
    {
        unlockPlaces = [.. answer.places];
        SendViewEvent(UINotifyEvent.GetAllUnlockPlace);
    }

    private void RecieveUnlockPlace(Msg_HeroPlaceUnlockAck answer)
    {
        if (!unlockPlaces.Contains((int)answer.place))
            unlockPlaces.Add((int)answer.place);
        ViewNews.BattlePlaceUnlocking.Raise(this, answer.place);
    }

    private void RecceiveAddPos(MessageRecvData data)
    {
        bool isRefused = !data.TryRead(out Msg_HeroPosAck _);
        if (placements.TryDequeue(out var request))
        {
            if (isRefused)
                GiveUp(request);
            else
                AddBattleDic(request);
        }
    }

    private void GiveUp(PlaceRequest request)
    {
        ViewNews.Back.Raise(this, request.IsFromPosition);
        RemoveConsumed(request.Guid);
    }

    /// <summary>
    /// A unit that went into a merge has still stood on its position for the new one to take over. That comes to nothing, so it
    /// leaves, and the new unit stands on the board.
    /// </summary>
    private void RemoveConsumed(ulong merged)
    {
        if (!consumed.Remove(merged, out ulong old))
            return;
        if (battleHero.TryGetValue(old, out var hero))
            TakeOff(hero);
        RemoveHeroFromDic(old);
        SendViewEvent(UINotifyEvent.UpdateHeroList);
    }

    private void AddBattleDic(PlaceRequest request)
    {
        if (!heroes.TryGetValue(request.Guid, out var hero))
            return;
        if (request.Position == 0)
            TakeOff(hero);
        else
            Place(hero, request.Position);
        if (request.Position == 1)
            GuideManager.SendGuideStepEvent(GuideStepConst.BATTLE_POS1);
        SendViewEvent(UINotifyEvent.Succeed);
    }

    private void TakeOff(HeroItem hero)
    {
        int old = hero.pos;
        hero.pos = 0;
        battleHero.Remove(hero.guid);
        ViewNews.RemoveBattlePlace.Raise(this, (hero.guid, 0));
        TellPlacement(0, hero, old);
    }

    /// <summary>Whoever stands there changes places with a placed unit, and goes to the board for one that comes from there.</summary>
    private void Place(HeroItem hero, int position)
    {
        int old = hero.pos;
        var occupant = battleHero.Values.FirstOrDefault(other => other.pos == position && other != hero);
        hero.pos = position;
        battleHero[hero.guid] = hero;
        if (occupant is not null)
        {
            occupant.pos = old;
            if (old == 0)
            {
                battleHero.Remove(occupant.guid);
                bool isConsumed = consumed.GetValueOrDefault(hero.guid) == occupant.guid;
                ViewNews.RemoveBattlePlace.Raise(this, (occupant.guid, isConsumed ? position : 0));
                if (isConsumed)
                {
                    consumed.Remove(hero.guid);
                    RemoveHeroFromDic(occupant.guid);
                    SendViewEvent(UINotifyEvent.UpdateHeroSize);
                }
            }
        }
        TellPlacement(occupant?.guid ?? 0, hero, old);
        // Whoever went into the merge may have changed places with somebody before its answer came.
        RemoveConsumed(hero.guid);
    }

    private void TellPlacement(ulong displaced, HeroItem hero, int old)
    {
        ViewNews.AddBattlePlace.Raise(this, (displaced, hero.guid, old, hero.pos));
        SendViewEvent(UINotifyEvent.UpdataFightValue);
    }
}
