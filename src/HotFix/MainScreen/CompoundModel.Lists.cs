namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>What the server tells of all units at once: changes, grants, and the whole list anew.</summary>
public sealed partial class CompoundModel
{
    public void SendHeroMaxSize() => HotFixMode.Network.Send(MessageID.MSG_HERO_MAXSIZE_REQ, new Msg_HeroMaxSizeReq());

    public void SendUpdateHeroList() => HotFixMode.Network.Send(MessageID.MSG_HERO_LIST_REQ, new Msg_Request());

    /// <summary>
    /// Answers that were under way are lost with the line: what waited for them is free again, and who stands where is taken from
    /// the server.
    /// </summary>
    public override void OnReconnected(RoleLoginAck answer)
    {
        while (placements.TryDequeue(out var request))
            ViewNews.Back.Raise(this, request.IsFromPosition);
        while (merges.TryDequeue(out var request))
            GiveUp(request);
        foreach (ulong merged in consumed.Keys.ToArray())
            RemoveConsumed(merged);
        if (answer.herolists.Count > 0)
            TakePlacements(answer.herolists);
        SendUpdateHeroList();
        SendHeroMaxSize();
        SendHeroPlace();
    }

    private void ListenToLists()
    {
        NetworkManager.Notice<HeroChangeNty>(MessageID.MSG_HERO_CHANGE_NTY, ReceiveNewCom);
        NetworkManager.Notice<Msg_HeroListAck>(MessageID.MSG_HERO_LIST_ACK, RecvUpdateHeroList);
        NetworkManager.Notice<Msg_HeroMaxSizeAck>(MessageID.MSG_HERO_MAXSIZE_ACK, ReceiveHeroMaxSize);
    }

    /// <summary>The first record tells whether the notice is about changes or about new units.</summary>
    private void ReceiveNewCom(HeroChangeNty notice)
    {
        if (notice.ChangeLists is not [var first, ..])
            return;
        if (heroes.ContainsKey(first.guid))
            notice.ChangeLists.ForEach(Update);
        else
        {
            notice.ChangeLists.ForEach(AddHeroToDic);
            ViewNews.SaveAdsRewaed.Raise(this, notice.ChangeLists);
        }
        HotFixMode.GameModel.GetModel<HandbookModel>().HandleNewHeroGet(notice.ChangeLists);
    }

    private void Update(HeroItem news)
    {
        if (!heroes.TryGetValue(news.guid, out var hero))
        {
            AddHeroToDic(news);
            return;
        }
        bool isEvolved = news.evolv > hero.evolv;
        hero.Take(news);
        if (devilModel.GetDevil(news.guid) is not { } devil)
            return;
        devil.MarkStrength();
        devil.Init(false);
        if (!isEvolved)
            return;
        devilModel.InitzoariumAttributes(hero, devil);
        SendViewEvent(UINotifyEvent.DevilItemUpdate);
    }

    /// <summary>The whole list: the records that are known stay the ones that everybody holds.</summary>
    private void RecvUpdateHeroList(Msg_HeroListAck answer)
    {
        if (answer.lists.Count == 0)
            return;
        var known = heroes;
        List<HeroItem> evolved = [];
        heroes = [];
        foreach (var news in answer.lists)
        {
            if (heroes.ContainsKey(news.guid))
                continue;
            if (!known.Remove(news.guid, out var hero))
            {
                AddHeroToDic(news);
                continue;
            }
            heroes.Add(news.guid, hero);
            int position = hero.pos;
            if (news.evolv > hero.evolv)
                evolved.Add(hero);
            hero.Take(news);
            // Who stands where is settled by placements, whose answers may still be under way.
            hero.pos = position;
        }
        // One that stands in battle may have gone into a merged unit; it leaves when that takes its place.
        foreach (var gone in known.Values.Where(gone => !consumed.ContainsValue(gone.guid)))
        {
            if (battleHero.ContainsKey(gone.guid))
                TakeOff(gone);
            devilModel.RemoveDevil(gone);
        }
        // A lost answer may have raised somebody.
        devilModel.devilList.ForEach(static devil => devil.Init());
        foreach (var hero in evolved)
            if (devilModel.GetDevil(hero.guid) is { } devil)
                devilModel.InitzoariumAttributes(hero, devil);
        if (evolved.Count > 0)
            SendViewEvent(UINotifyEvent.DevilItemUpdate);
        SendViewEvent(UINotifyEvent.UpdateHeroList);
    }

    private void TakePlacements(List<HeroItem> list)
    {
        var positions = list.Where(static hero => hero.pos != 0).ToDictionary(static hero => hero.guid, static hero => hero.pos);
        foreach (var news in list.Where(news => !heroes.ContainsKey(news.guid)))
        {
            // The role was played elsewhere meanwhile. Newcomers take their positions below, like everybody else.
            news.pos = 0;
            AddHeroToDic(news);
        }
        // Where somebody stands is open, although it may have been closed when the line broke.
        unlockPlaces = [.. unlockPlaces.Union(positions.Values)];
        SendViewEvent(UINotifyEvent.GetAllUnlockPlace);
        foreach (var hero in GetBattleHeros())
            if (positions.GetValueOrDefault(hero.guid) != hero.pos)
                TakeOff(hero);
        foreach (var (guid, position) in positions)
            if (heroes[guid].pos != position)
                Place(heroes[guid], position);
    }

    private void ReceiveHeroMaxSize(Msg_HeroMaxSizeAck answer)
    {
        heroMaxSize = (int)answer.size;
        compoundController.SetMaximum((int)answer.times);
        SendViewEvent(UINotifyEvent.HeroMaxSizeNotify);
    }
}
