/*
 * Sends the player's wishes about devils to the server and applies the answers to the model.
 * Nothing about a devil changes at the sending: a Receive method writes the new values first and
 * only then raises news, because the views read the model when they hear it. Requests that use up
 * devils go through Spend, which notes them in spentGuids until the answer. That answer has to end
 * in TakeSpent, which removes them, or in Forget, which keeps them; otherwise IsSpending stays
 * true and Spend sends nothing more.
 */
namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>What the player does with devils, and what comes of it.</summary>
public sealed partial class DevilModel
{
    /// <summary>
    /// The devils that the request on its way uses up. There is one at a time: otherwise an answer could take somebody whom the next
    /// request has promised.
    /// </summary>
    private ulong[]? spentGuids;

    /// <summary>A request that uses up devils waits for its answer; another one wouldn't be sent.</summary>
    public bool IsSpending => spentGuids is not null;

    public override void RegisterNetListen()
    {
        base.RegisterNetListen();
        NetworkManager.Notice<Msg_HeroLevelAck>(MessageID.MSG_HERO_LEVEL_ACK, ReceiveLevel);
        NetworkManager.Notice<Msg_HeroLockAck>(MessageID.MSG_HERO_LOCK_ACK, ReceiveLock);
        NetworkManager.Answer<Msg_HeroSoulRcAck>(MessageID.MSG_HERO_SOULRC_ACK, ReceiveRecycling);
        // Skill, awakening and fusion hand over Forget as well, because they are sent through
        // Spend; recycling and inheritance note no devils and need none.
        NetworkManager.Answer<Msg_HeroSkillLvAck>(MessageID.MSG_HERO_SKILLLV_ACK, ReceiveSkill, Forget);
        NetworkManager.Answer<Msg_HeroAwakeAck>(MessageID.MSG_HERO_AWAKE_ACK, ReceiveAwakening, Forget);
        NetworkManager.Answer<Msg_HeroFuseAck>(MessageID.MSG_HERO_FUSE_ACK, ReceiveFusion, Forget);
        NetworkManager.Answer<Msg_HeroInheritAck>(MessageID.MSG_HERO_INHERIT_ACK, ReceiveInheritance);
        // Reads its message itself, so ReceiveDecomposition has to look at the result and call
        // Forget on its own.
        NetworkManager.AddListener(MessageID.MSG_HERO_RESOLVE_ACK, ReceiveDecomposition);
        NetworkManager.Notice<FuncChangeNty>(MessageID.MSG_FUNC_CHANGE_NTF, ReceiveTime);
    }

    public void SendDevilUpgred(Msg_HeroLevelReq req) => HotFixMode.Network.Send(MessageID.MSG_HERO_LEVEL_REQ, req);

    public void SendDevilLock(Msg_HeroLockReq req)
    {
        HotFixMode.Network.Send(MessageID.MSG_HERO_LOCK_REQ, req);
        // Plays at the sending, for locking and unlocking alike, without waiting for the answer.
        HotFixMode.Audio.PlayUISound("unlock.wav");
    }

    public void SendDevilRecycleSoul(ulong guid) => HotFixMode.Network.Send(MessageID.MSG_HERO_SOULRC_REQ, new Msg_HeroSoulRcReq { guid = guid });

    public void SendDevilSkillUpgrad(Msg_HeroSkillLvReq req) => Spend(MessageID.MSG_HERO_SKILLLV_REQ, req, req.costguids);

    public void SendDevilAwake(Msg_HeroAwakeReq req) => Spend(MessageID.MSG_HERO_AWAKE_REQ, req, req.costguids);

    public void SendDevilHeti(Msg_HeroFuseReq req) => Spend(MessageID.MSG_HERO_FUSE_REQ, req, req.costguids);

    public void SendDevilInherit(Msg_HeroInheritReq req) => HotFixMode.Network.Send(MessageID.MSG_HERO_INHERIT_REQ, req);

    public void SendDevilDecompose(ulong[] guids) => Spend(MessageID.MSG_HERO_RESOLVE_REQ, new Msg_HeroResolveReq { guids = guids }, guids);

    private void Spend<T>(MessageID id, T request, ulong[] guids) where T : class
    {
        // The request is dropped without a word; a caller that wants to tell the player can ask
        // IsSpending beforehand.
        if (IsSpending)
            return;
        // A copy, so the caller may change its array afterwards. It is noted before the sending,
        // so that the answer finds it.
        spentGuids = [.. guids];
        HotFixMode.Network.Send(id, request);
    }

    /// <summary>
    /// Ignores the answer; the type parameter lets one method serve as handler for each kind of it.
    /// </summary>
    private void Forget<T>(T answer) => spentGuids = null;

    /// <summary>Removes the devils that the answered request has used up, and tells who they were.</summary>
    private ulong[] TakeSpent()
    {
        // Without a noted request this is empty, and nobody is removed.
        ulong[] gone = spentGuids ?? [];
        spentGuids = null;
        foreach (ulong guid in gone)
            compoundModel.RemoveHeroFromDic(guid);
        return gone;
    }

    /// <summary>
    /// Raised even when nobody is gone. The growth view takes it as a reason to sort its list anew.
    /// </summary>
    private void TellWhoIsGone(ulong[] gone) => ViewNews.DevilDestroy.Raise(this, gone.ToList());

    private void ReceiveLevel(Msg_HeroLevelAck answer)
    {
        // An unknown devil or another type changes nothing in the model, but the news below is
        // still raised.
        if (GetDevil(answer.guid) is { } devil && answer.type is GrowthFormulas.Gold or GrowthFormulas.Soul)
        {
            (answer.type == GrowthFormulas.Gold ? ref devil.item.goldlv : ref devil.item.soullv) = (int)answer.level;
            // Needs the new level, which the line above has just written. The answer carries the
            // level reached and not the gain: 12 means level 12.
            devil.CalculateGrowthAttributes((int)answer.type);
        }
        // Comes after the writing, since the row compares the level it remembers with the one in
        // the model.
        ViewNews.DevilUpgrad.Raise(this, answer);
        SendViewEvent(UINotifyEvent.UpdataFightValue);
    }

    private void ReceiveLock(Msg_HeroLockAck answer)
    {
        // Does nothing for an unknown guid, though the news still goes out.
        GetDevil(answer.guid)?.item.islock = (int)answer.flag;
        ViewNews.DevilLock.Raise(this, answer);
    }

    private void ReceiveRecycling(Msg_HeroSoulRcAck answer)
    {
        GetDevil(answer.guid)?.ResetSoulAttribute();
        ViewNews.DevilRecycleSoul.Raise(this, answer);
        SendViewEvent(UINotifyEvent.UpdataFightValue);
    }

    private void ReceiveSkill(Msg_HeroSkillLvAck answer)
    {
        // Taken before the devil is looked up, so the request is closed even if that devil is no
        // longer known.
        ulong[] gone = TakeSpent();
        if (GetDevil(answer.guid) is { } devil)
        {
            devil.item.skilllv = (int)answer.skilllv;
            ViewNews.DevilSkillUpgrad.Raise(this, answer);
            HotFixMode.Event.Trigger(this, new BattleEventArg { notifyEvnet = BattleEventArg.BattleNotifyEvent.UpgradeDevilSkill, param = devil });
        }
        // Comes last, so listeners hear of the new skill level before the list of those used up.
        TellWhoIsGone(gone);
    }

    private void ReceiveAwakening(Msg_HeroAwakeAck answer)
    {
        ulong[] gone = TakeSpent();
        SetAwakening(answer.guid, (int)answer.awake);
        ViewNews.DevilAwake.Raise(this, answer);
        TellWhoIsGone(gone);
    }

    /// <summary>The devil's new shape comes as a notice of its own, which the merge board takes.</summary>
    private void ReceiveFusion(Msg_HeroFuseAck answer)
    {
        ulong[] gone = TakeSpent();
        SendViewEvent(UINotifyEvent.DevilHeti);
        TellWhoIsGone(gone);
    }

    private void ReceiveInheritance(Msg_HeroInheritAck answer)
    {
        // The first devil falls back to 0 and the second receives the awakening. Neither is
        // removed, so there is no TakeSpent here.
        SetAwakening(answer.guid1, 0);
        SetAwakening(answer.guid2, (int)answer.awake);
        ViewNews.DevilInherit.Raise(this, answer);
        SendViewEvent(UINotifyEvent.UpdataFightValue);
    }

    private void ReceiveDecomposition(MessageRecvData data)
    {
        var answer = data.Read<Msg_HeroResolveAck>();
        // Any result but 0 means that nobody was taken apart: the devils stay, and the next
        // request may go out.
        if (answer.result != 0)
        {
            Forget(answer);
            return;
        }
        // Added up before TakeSpent removes the devils, as their soul levels are needed. A devil
        // at soul level 5 adds the cost of 5 levels from 0; one that can't be found adds 0.
        double souls = (spentGuids ?? []).Sum(guid => GetDevil(guid) is { } devil ? GetGrowthCost(0, devil.soulLv, GrowthFormulas.Soul) : 0);
        HotFixMode.UI.Open<DevilDecomRewardView>(answer.lists, souls);
        ViewNews.DecomposeDevilSuccess.Raise(this, TakeSpent());
    }

    private void SetAwakening(ulong guid, int level)
    {
        // An unknown guid is passed over, so an inheritance can still update the other devil.
        if (GetDevil(guid) is not { } devil)
            return;
        devil.item.awakelv = level;
        // Follows the change of level, since the awakening has altered what the strength was based
        // on.
        devil.MarkStrength();
    }
}
