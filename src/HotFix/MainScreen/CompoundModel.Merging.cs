namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>Summoning units and merging two into one.</summary>
public sealed partial class CompoundModel
{
    /// <summary>Merges whose answers are on their way, in the order in which the server gives them.</summary>
    private readonly Queue<MergeRequest> merges = [];

    /// <summary>
    /// Units that went into a merge on their battle position: they stand there until the new unit takes their place. Keys are the
    /// new units.
    /// </summary>
    private readonly Dictionary<ulong, ulong> consumed = [];

    /// <summary>How many units the role had summoned at the last summon.</summary>
    public int compoundIndex;

    /// <summary>The next egg is the first one, which is explained.</summary>
    public bool isHand;

    /// <summary>The last merge that found an egg.</summary>
    public Msg_HeroComAck? heroComAck;

    private sealed record MergeRequest(ulong Guid1, ulong Guid2, int Position, bool IsByHand);

    public void SendHeroCall() => HotFixMode.Network.Send(MessageID.MSG_HERO_CALL_REQ, new Msg_HeroCallReq());

    /// <param name="comPos">The battle position on which they are merged, 0 for the board.</param>
    /// <param name="type">1 when the player merged them, 0 when the game did.</param>
    public void SendHeroCom(ulong guid1, ulong guid2, int comPos, int type)
    {
        merges.Enqueue(new MergeRequest(guid1, guid2, comPos, type != 0));
        var request = new Msg_HeroComReq { guid1 = guid1, guid2 = guid2 };
        // The player goes on doing other things while they merge by themselves.
        if (compoundController.isAuto)
            HotFixMode.Network.Send(MessageID.MSG_HERO_COM_REQ, request);
        else
            HotFixMode.Network.SendCovered(MessageID.MSG_HERO_COM_REQ, request);
    }

    private void ListenToMerging()
    {
        NetworkManager.AddListener(MessageID.MSG_HERO_CALL_ACK, ReceiveHeroCall);
        NetworkManager.AddListener(MessageID.MSG_HERO_COM_ACK, ReceiveHeroCom);
    }

    private void ReceiveHeroCall(MessageRecvData data)
    {
        var answer = data.Read<Msg_HeroCallAck>();
        if (answer.result != 0)
        {
            // While the game summons by itself it may ask once too often.
            if (compoundController.isAuto)
                return;
            if (answer.result == (uint)MessageRetCode.MRC_NOT_ENOUGH_HERO_SIZE)
                SendUpdateHeroList();
            else
                EXTool.ErrorCodeTips(answer.result);
            return;
        }
        compoundIndex = (int)answer.times;
        TakeEnergy(answer.call, answer.lastrecovertime);
        if (answer.call == 0)
            GuideManager.SendTirggerEvent(GuideTriggerConst.FIRST_CALL_TIME_ZERO);
        var hero = new HeroItem { guid = answer.gmid, heroid = (int)answer.heroid };
        AddHeroToDic(hero);
        ViewNews.SummonHreo.Raise(this, (hero, compoundIndex));
    }

    private void ReceiveHeroCom(MessageRecvData data)
    {
        var answer = data.Read<Msg_HeroComAck>();
        if (!merges.TryDequeue(out var request))
            request = new MergeRequest(answer.guid1, answer.guid2, 0, IsByHand: false);
        if (answer.result == 0)
            TakeMerged(answer, request);
        else
        {
            if (answer.result == (uint)MessageRetCode.MRC_HRRO_COM_GUIDNOT)
                SendUpdateHeroList();
            else
                EXTool.ErrorCodeTips(answer.result);
            GiveUp(request);
        }
    }

    private void GiveUp(MergeRequest request) =>
        ViewNews.CompoundRefused.Raise(this, (request.Guid1, request.Guid2, request.Position));

    private void TakeMerged(Msg_HeroComAck answer, MergeRequest request)
    {
        if (answer.first)
            SendViewEvent(UINotifyEvent.FirstCompoundDevil);
        else if (answer.ads != 0)
        {
            heroComAck = answer;
            isHand |= answer.first2;
            SendViewEvent(UINotifyEvent.AdsEgg);
        }
        GuideManager.SendGuideStepEvent(GuideStepConst.COMPOUND_DEVIL);
        if (answer.total >= player.defaultParam[GameParameter.MergesUntilGuide])
            GuideManager.SendTirggerEvent(GuideTriggerConst.TRIGGER_MERGE_DEMON);

        foreach (ulong input in (ulong[])[answer.guid1, answer.guid2])
        {
            if (request.Position != 0 && battleHero.ContainsKey(input))
                consumed[answer.guid3] = input;
            else
            {
                // He may have been on his way to a position when he went into the merge.
                if (battleHero.TryGetValue(input, out var placed))
                    TakeOff(placed);
                RemoveHeroFromDic(input);
            }
        }
        var hero = new HeroItem { guid = answer.guid3, heroid = (int)answer.heroid };
        AddHeroToDic(hero);
        // Written down first: once he has been presented, nobody of his kind is new.
        HotFixMode.GameModel.GetModel<HandbookModel>().HandleNewHeroGet([hero]);
        ViewNews.CompoundHero.Raise(this, (answer, hero, (int)answer.rewardid, (int)answer.rewardnum, request.Position, request.IsByHand));
        SendViewEvent(UINotifyEvent.UpdateHeroSize);
    }
}
