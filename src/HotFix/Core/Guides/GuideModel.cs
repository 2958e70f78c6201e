namespace HotFix.Kestrav;

/// <summary>The guides that lead a new player, and which of them the role still has before it.</summary>
[GameModel]
public sealed class GuideModel : GameModel
{
    public GuideModel() => guideManager = new GuideManager(this);

    public GuideManager guideManager { get; }

    /// <summary>Every guide with its steps.</summary>
    public List<GuideConfig> guideConfigList { get; private set; } = [];

    /// <summary>The unfinished guides in the server's order.</summary>
    public List<GuideData> leftGuideList { get; private set; } = [];

    /// <summary>A feature is being shown for the first time; what else wants to ask the player something waits.</summary>
    public bool isGuide;

    public override void OnInit()
    {
        base.OnInit();
        guideConfigList = [.. HotFixMode.DataTable.LoadRows<GuideConfig>()];
        var steps = HotFixMode.DataTable.LoadRows<GuideStepConfig>().ToLookup(static step => step.guide);
        foreach (var guide in guideConfigList)
            guide.guideStepList = [.. steps[guide.ID]];
    }

    public override void RegisterNetListen()
    {
        base.RegisterNetListen();
        NetworkManager.AddListener(MessageID.MSG_GUIDE_LIST_ACK, RecvGuideList);
    }

    public override void OnRoleLogin() => guideManager.OnInit();

    public override void OnRoleLogout()
    {
        guideManager.OnDestroy();
        leftGuideList = [];
        isGuide = false;
    }

    /// <summary>Tells the server again of every guide that it has missed the end of while the line was broken.</summary>
    public override void OnReconnected(RoleLoginAck answer)
    {
        foreach (uint id in answer.gids)
            if (guideConfigList.Exists(guide => guide.ID == id) && !leftGuideList.Exists(guide => guide.id == id))
                SendGuideFinished((int)id);
    }

    /// <summary>Takes the guides that the role hasn't finished, in their order, in place of those it had.</summary>
    public void LoadLeftGuides(uint[] guideArray) =>
        leftGuideList = [.. guideArray
            .Select(id => guideConfigList.Find(guide => guide.ID == id))
            .OfType<GuideConfig>()
            .Select(static guide => new GuideData(guide))];

    public void RemoveGuide(int id) => leftGuideList.RemoveAll(guide => guide.id == id);

    /// <summary>Whether the player has done a guide's step. Without guides nobody could, so all of them count as done.</summary>
    public bool CheckGuideStepFinished(int stepId)
    {
        if (GameMode.Instance.CloseGuide)
            return true;
        var running = guideManager.currentGuide;
        foreach (var guide in leftGuideList)
        {
            if (guide.id == running?.id && running.currentGuideStep?.ID >= stepId)
                return true;
            if (guide.config.guideStepList.Exists(step => step.ID == stepId))
                return false;
        }
        return true;
    }

    public void SendGuideList() => HotFixMode.Network.Send(MessageID.MSG_GUIDE_LIST_REQ, new Msg_Request());

    public void SendGuideFinished(int id) => HotFixMode.Network.Send(MessageID.MSG_GUIDE_FINISH_REQ, new Msg_GuideFinishReq { id = (uint)id });

    /// <summary>Lets the server's log know how far players get.</summary>
    public void SendGuideStepLog(uint stepId) => HotFixMode.Network.Send(MessageID.MSG_ROLE_GUIDE_LOG_REQ, new Msg_RoleGuideReq { GuideID = stepId });

    private void RecvGuideList(MessageRecvData data) => LoadLeftGuides(data.Read<Msg_GuideListAck>().ids);
}
