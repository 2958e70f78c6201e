namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The role's days of signing in. The sign-in window shows the record itself, not a copy.</summary>
[GameModel]
public sealed class SigninModel : GameModel
{
    /// <summary>Kinds of requests: the gift of today, or that of so many days in all.</summary>
    public const int Today = 1, Total = 0;

    /// <summary>Requests without an answer yet. Answers don't say what they belong to, but they come in this order.</summary>
    private readonly Queue<(int Type, int Day)> pending = [];

    /// <summary>Null until the server has told it.</summary>
    public Msg_SignDataAck? dataAck;

    public Dictionary<int, SigninConfig> dic = [];

    /// <summary>The request that was answered last.</summary>
    public int signType, signDay;

    /// <summary>Today's gift is taken, and none of those for days in all is waiting.</summary>
    public bool IsDone => dataAck is { today: 1 } record && !record.lists.Exists(entry => record.total >= entry.day && entry.status == 0);

    /// <summary>Today's gift came last, or is on its way: some servers tell of a devil before they answer.</summary>
    public bool IsTakingToday => signType == Today || pending.Any(static request => request.Type == Today);

    public override void OnInit()
    {
        base.OnInit();
        LoadSigninConfig();
        Destinations.Register<SigninView>(JumpFunction.JumpTarget.SigninView);
    }

    public override void RegisterNetListen()
    {
        NetworkManager.Answer<Msg_SignDataAck>(MessageID.MSG_SIGN_DATA_ACK, RecieveSignin);
        NetworkManager.Answer<Msg_SignSignedAck>(MessageID.MSG_SIGN_SIGNED_ACK, RecieveSigninReward, _ => pending.TryDequeue(out var _));
    }

    public override void OnRoleLogout()
    {
        pending.Clear();
        dataAck = null;
        (signType, signDay) = (0, 0);
    }

    /// <summary>What was on its way is lost, and nobody knows on which side of the server.</summary>
    public override void OnReconnected(RoleLoginAck answer)
    {
        pending.Clear();
        SendSignin();
    }

    public SigninConfig? GetInboxConfig(int id) => dic.GetValueOrDefault(id);

    public void SendSignin() => HotFixMode.Network.Send(MessageID.MSG_SIGN_DATA_REQ, new Msg_Request());

    /// <summary>Takes a gift, unless that is on its way already.</summary>
    /// <param name="day">For a gift of days in all: how many.</param>
    public void SendSigninReward(int type, int day)
    {
        if (pending.Contains((type, day)))
            return;
        pending.Enqueue((type, day));
        HotFixMode.Network.SendCovered(MessageID.MSG_SIGN_SIGNED_REQ, new Msg_SignSignedReq { type = (uint)type, day = type == Total ? (uint)day : 0 });
    }

    public void UpdateSignRedPoint() => HotFixMode.UI.RedPoint.SetInvoke(RedPointConst.Sign, dataAck is null || IsDone ? 0 : 1);

    private void LoadSigninConfig()
    {
        isLoadCompleted = false;
        dic = HotFixMode.DataTable.LoadRowsById<SigninConfig>();
        isLoadCompleted = true;
    }

    private void RecieveSignin(Msg_SignDataAck answer)
    {
        dataAck = answer;
        UpdateSignRedPoint();
        SendViewEvent(UINotifyEvent.RecieveSignData);
    }

    private void RecieveSigninReward(Msg_SignSignedAck answer)
    {
        if (!pending.TryDequeue(out var request) || dataAck is null)
            return;
        (signType, signDay) = request;
        if (signType == Today)
        {
            dataAck.day++;
            dataAck.total++;
            (dataAck.today, dataAck.heroid) = (1, answer.heroid);
        }
        else if (dataAck.lists.Find(entry => entry.day == signDay) is { } claimed)
        {
            claimed.status = 1;
        }
        UpdateSignRedPoint();
        ViewNews.UpdateSignDate.Raise(this, (signType, answer.heroid, answer.items));
    }
}
