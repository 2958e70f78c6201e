namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>Work on artifacts, as the server does it.</summary>
public sealed partial class ArtifactModel
{
    private const int Anima = 12;

    /// <summary>
    /// Work waits for its answer. Another piece wouldn't be sent meanwhile: a second click must not pay twice, or name an artifact that
    /// is gone.
    /// </summary>
    public bool IsWorking { get; private set; }

    /// <summary>The artifact that was washed last.</summary>
    private ulong washed;

    /// <summary>The news that is being told now are of a washing, also when it has brought the same again.</summary>
    public bool IsWashed { get; private set; }

    public override void RegisterNetListen()
    {
        base.RegisterNetListen();
        AnswerWork<Msg_EquipStrengthAck>(MessageID.MSG_EQUIP_STRENGTH_ACK, RecvArtifactStren);
        AnswerWork<Msg_EquipResolveAck>(MessageID.MSG_EQUIP_RESOLVE_ACK, RecvArtifactDecompose);
        AnswerWork<Msg_EquipRecoverAck>(MessageID.MSG_EQUIP_RECOVER_ACK, RecvArtifacRepair);
        // What a washing has brought follows as a notice.
        AnswerWork<Msg_EquipWashAck>(MessageID.MSG_EQUIP_WASH_ACK, static _ => { });
        AnswerWork<Msg_EquipUseAck>(MessageID.MSG_EQUIP_USE_ACK, answer =>
        {
            if (Wear(answer.guid, 1))
                ViewNews.ArtifactUse.Raise(this, answer);
        });
        NetworkManager.Answer<Msg_EquipUnUseAck>(MessageID.MSG_EQUIP_UNUSE_ACK, answer =>
        {
            if (Wear(answer.guid, 0))
                SendViewEvent(UINotifyEvent.ArtifactUnUse);
        });
        AnswerWork<Msg_EquipPosBuyAck>(MessageID.MSG_EQUIP_POSBUY_ACK, RecvArtifactPosBuy);
        NetworkManager.Notice<EquipChangeNty>(MessageID.MSG_EQUIP_CHANGE_NTY, RecvArtifactNotify);
        NetworkManager.Answer<Msg_EquipLockAck>(MessageID.MSG_EQUIP_LOCK_ACK, RecvArtifactLock);
    }

    public void SendArtifactStren(Msg_EquipStrengthReq req) => Work(MessageID.MSG_EQUIP_STRENGTH_REQ, req);

    public void SendArtifactDecompose(Msg_EquipResolveReq req) => Work(MessageID.MSG_EQUIP_RESOLVE_REQ, req);

    public void SendArtifacRepair(Msg_EquipRecoverReq req) => Work(MessageID.MSG_EQUIP_RECOVER_REQ, req);

    public void SendArtifactUse(Msg_EquipUseReq req) => Work(MessageID.MSG_EQUIP_USE_REQ, req);

    public void SendArtifactUnUse(Msg_EquipUnUseReq req) => HotFixMode.Network.Send(MessageID.MSG_EQUIP_UNUSE_REQ, req);

    /// <summary>The artifact comes back as a notice, which may be all that answers.</summary>
    public void SendArtifactWash(Msg_EquipWashReq req)
    {
        washed = req.guid;
        Work(MessageID.MSG_EQUIP_WASH_REQ, req);
    }

    public void SendArtifactPosBuy(Msg_EquipPosBuyReq req) => Work(MessageID.MSG_EQUIP_POSBUY_REQ, req);

    public void SendArtifactLockRed(Msg_EquipLockReq req)
    {
        HotFixMode.Network.Send(MessageID.MSG_EQUIP_LOCK_REQ, req);
        HotFixMode.Audio.PlayUISound("unlock.wav");
    }

    /// <summary>Asks before diamonds are spent on a washing, unless the player has had enough of the question for today.</summary>
    public void HandleArtifactDiamondWash(string desc, NoneParamCallBack del)
    {
        if (GameEngine.Current.Settings.GetInt(GlobalVariable.artifactDiamondWash) == 0)
            AskBeforeWashing(desc, del).Forget();
        else
            del();
    }

    private static async Task AskBeforeWashing(string desc, NoneParamCallBack del)
    {
        await HotFixMode.UI.Push<ArtifactWashPopupView>(UILayer.Low, allowMulti: false, desc);
        HotFixMode.UI.GetUIView<ArtifactWashPopupView>()?.SetDel(del);
    }

    private void Work<T>(MessageID id, T request) where T : class
    {
        if (IsWorking)
            return;
        IsWorking = true;
        HotFixMode.Network.Send(id, request);
    }

    private void AnswerWork<T>(MessageID id, Action<T> handle) where T : class, new() => NetworkManager.Answer<T>(
        id,
        answer =>
        {
            IsWorking = false;
            handle(answer);
        },
        _ => IsWorking = false);

    private ArtifactData? Find(ulong guid) => artifactList.Find(artifact => artifact.Guid == guid);

    /// <summary>Brings the lists and sums up to date, and tells those whose strength has changed.</summary>
    private void Settle()
    {
        if (HandleListData())
            SendViewEvent(UINotifyEvent.UpdataFightValue);
    }

    private void RecvArtifactStren(Msg_EquipStrengthAck answer)
    {
        if (Find(answer.guid) is not { } artifact)
            return;
        int outcome = answer.broken == 1 ? 2 : answer.strengthlv > artifact.strenLv ? 0 : 1;
        artifact.strenLv = (int)answer.strengthlv;
        artifact.preStrenIsUse = artifact.item.IsUsing;
        if (answer.broken == 1)
            (artifact.item.IsUsing, artifact.item.IsBroken) = (0, 1);
        Settle();
        ViewNews.ArtifactStren.Raise(this, outcome);
    }

    private void RecvArtifactDecompose(Msg_EquipResolveAck answer)
    {
        artifactList.RemoveAll(artifact => answer.guids.Contains(artifact.Guid));
        Settle();
        answer.rewards.Insert(0, new Msg_Reward { objectid = Anima, objectnum = (int)answer.resolve12 });
        EXTool.TextTips("Artifact_Desc41");
        EXTool.PopRewardView(answer.rewards);
        SendViewEvent(UINotifyEvent.ArtifactDecompose);
    }

    /// <summary>What broke on somebody is put on again, unless something else has taken its place.</summary>
    private void RecvArtifacRepair(Msg_EquipRecoverAck answer)
    {
        if (Find(answer.guid) is not { } artifact)
            return;
        (artifact.item.IsUsing, artifact.item.IsBroken) = (0, 0);
        Settle();
        if (artifact.preStrenIsUse == 1 && HandleArtifactUse(artifact) == 0)
            SendArtifactUse(new Msg_EquipUseReq { guid = answer.guid });
        SendViewEvent(UINotifyEvent.ArtifactRepair);
        EXTool.TextTips("Artifact_Desc37");
    }

    private bool Wear(ulong guid, int isUsing)
    {
        if (Find(guid) is not { } artifact)
            return false;
        artifact.item.IsUsing = isUsing;
        Settle();
        return true;
    }

    private void RecvArtifactPosBuy(Msg_EquipPosBuyAck answer)
    {
        if (playerModel.serverRoleLoginAck is { } role)
            role.equipbuytimes++;
        SendViewEvent(UINotifyEvent.ArtifactPosBuy);
    }

    private void RecvArtifactLock(Msg_EquipLockAck answer)
    {
        if (Find(answer.guid) is { } artifact)
            artifact.item.islock = (int)answer.flag;
        SendViewEvent(UINotifyEvent.ArtifactLock);
    }

    /// <summary>New artifacts, washed ones, and those that are gone.</summary>
    private void RecvArtifactNotify(EquipChangeNty news)
    {
        IsWashed = news.ChangeLists.Exists(item => item.Guid == washed);
        if (IsWashed)
            (IsWorking, washed) = (false, 0);
        var known = artifactList.ToDictionary(static artifact => artifact.Guid);
        foreach (var item in news.ChangeLists)
            Renew(known, item);
        artifactList = [.. known.Values.Where(artifact => !news.RemoveLists.Contains(artifact.Guid))];
        Settle();
        HotFixMode.GameModel.GetModel<HandbookModel>().HandleNewArtifactGet(news.ChangeLists);
        SendViewEvent(UINotifyEvent.ArtifactNotify);
        IsWashed = false;
    }
}
