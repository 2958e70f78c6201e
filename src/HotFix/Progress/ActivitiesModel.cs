using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>
/// What is on for a while: the list of activities, how far the role is in each, and the badges of their tabs. The server owns all of
/// it; between its answers the model counts along, so that a badge lights up when a goal is reached.
/// </summary>
[GameModel]
public sealed partial class ActivitiesModel : GameModel, IUpdate
{
    private const int Levels = 1, Stages = 2;

    /// <summary>A notice that money was paid in.</summary>
    private const uint ChargeChanged = 2;

    /// <summary>The badges of the first eight activities of the list. Those behind them have none.</summary>
    public readonly string[] activitiesTabRed =
    [
        RedPointConst.ActivitiesTab0, RedPointConst.ActivitiesTab1, RedPointConst.ActivitiesTab2, RedPointConst.ActivitiesTab3,
        RedPointConst.ActivitiesTab4, RedPointConst.ActivitiesTab5, RedPointConst.ActivitiesTab6, RedPointConst.ActivitiesTab7,
    ];

    private readonly Dictionary<EActinvtyID, ActivityRecord> records = [];

    /// <summary>Claims without an answer yet. Answers don't say what they belong to, but they come in this order.</summary>
    private readonly List<(EActinvtyID Kind, uint Key)> pending = [];

    private readonly NotifySubscription news;

    /// <summary>The next list brings questions about everything on it.</summary>
    private bool isRoleLogin;

    public ActivitiesModel() => news = new NotifySubscription(HandleEventNotify);

    /// <summary>What is on, in the order of the tabs.</summary>
    public List<ActivityData> actLists { get; private set; } = [];

    /// <summary>The server has said that there is nothing now. Before its first answer nobody knows.</summary>
    public bool IsNothingOn { get; private set; }

    /// <summary>The friends who came through the player's invitations, as the platform counts them.</summary>
    public int inviteCount { get; private set; }

    private static PlayerModel Player => HotFixMode.GameModel.GetModel<PlayerModel>();

    public override void RegisterNetListen()
    {
        NetworkManager.Notice<Msg_ActList>(MessageID.MSG_ACT_LIST_ACK, RecvActList);
        NetworkManager.Notice<Msg_ActChargeFundBuyNtf>(MessageID.MSG_ACT_CHARGEFUND_BUY_NTF, RecvChargeFundBuyNty);
        NetworkManager.Notice<Msg_ActDataRefreshNtf>(MessageID.MSG_ACT_DATA_REFRESH_NTF, RecvActDataRefreshNty);
        ActivityReader.Listen(RecvData);
        for (var kind = EActinvtyID.EAI_LOGIN_SUM; kind <= EActinvtyID.EAI_INVITE_REWARD; kind++)
        {
            var claimed = kind;
            NetworkManager.Answer<Msg_ActOptAck>(ActivityReader.AnswerFor(kind) + 1, answer => RecvOpt(claimed, answer), _ => EndClaim(claimed));
        }
    }

    public override void OnRoleLogin()
    {
        base.OnRoleLogin();
        SendActList(true);
        news.SwitchOn();
        BeginWatch();
        ReadInvitedCount();
    }

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        news.SwitchOff();
        EndWatch();
        actLists = [];
        records.Clear();
        pending.Clear();
        (inviteCount, isRoleLogin, IsNothingOn) = (0, false, false);
    }

    /// <summary>What was on its way is lost, and nobody knows on which side of the server.</summary>
    public override void OnReconnected(RoleLoginAck answer)
    {
        pending.Clear();
        SendActList(true);
    }

    public override void OnLanguageChanged() => SendActList(true);

    /// <summary>Asks for what is on.</summary>
    /// <param name="_isRoleLogin">Asks for everything about it, too.</param>
    public void SendActList(bool _isRoleLogin)
    {
        // An opening window asks for the list alone; that must not make the model forget the rest.
        isRoleLogin |= _isRoleLogin;
        HotFixMode.Network.Send(MessageID.MSG_ACT_LIST_REQ, new Msg_Request { data = 1 });
    }

    public void SendActData(uint actid, uint subid) =>
        HotFixMode.Network.Send(MessageID.MSG_ACT_DATA_REQ, new Msg_ActDataReq { activityid = actid, subid = subid });

    /// <summary>Claims a row, unless that is on its way already.</summary>
    public void Claim(ActivityRecord record, ActivityRow row)
    {
        if (pending.Contains((record.Kind, row.Key)))
            return;
        pending.Add((record.Kind, row.Key));
        if (record.Kind == EActinvtyID.EAI_INVITE_REWARD)
            SendActOpt((uint)record.Kind, record.Subid, (uint)inviteCount, row.Key);
        else
            SendActOpt((uint)record.Kind, record.Subid, row.Key, 1);
    }

    /// <summary>What the server has told of an activity last; null when it hasn't yet.</summary>
    public ActivityRecord? FindRecord(EActinvtyID kind, uint subid) => records.GetValueOrDefault(kind) is { } record && record.Subid == subid ? record : null;

    public ActivityRowState GetState(ActivityRecord record, ActivityRow row)
    {
        if (row.IsClaimed)
            return ActivityRowState.Received;
        return GetProgress(record, row) < row.Goal ? ActivityRowState.InProgress : ActivityRowState.Ready;
    }

    /// <summary>Lights the badge of an activity's tab when something can be claimed there.</summary>
    public void HandleActRed(EActinvtyID actEnum, uint subid)
    {
        int place = actLists.FindIndex(activity => activity.activityid == (uint)actEnum && activity.subid == subid);
        if (place < 0 || place >= activitiesTabRed.Length || FindRecord(actEnum, subid) is not { } record)
            return;
        bool waits = actEnum != EActinvtyID.EAI_INVITE_REWARD && record.IsActive
            && record.Rows.Exists(row => !row.IsClaimed && GetProgress(record, row) >= row.Goal);
        HotFixMode.UI.RedPoint.SetInvoke(activitiesTabRed[place], waits ? 1 : 0);
    }

    /// <summary>Asks the platform how many friends came. Where it doesn't know, the last number stays.</summary>
    public void ReadInvitedCount()
    {
        if (int.TryParse(Platform.Dispatch(Platform.SdkFuncID.GetInvitedCount), NumberStyles.Integer, CultureInfo.InvariantCulture, out int count))
            inviteCount = Math.Max(0, count);
    }

    internal static UINotifyEvent NewsOf(EActinvtyID kind) => UINotifyEvent.ActLoginSum + (kind - EActinvtyID.EAI_LOGIN_SUM);

    private void SendActOpt(uint actid, uint subid, uint parma, uint type) => HotFixMode.Network.Send(
        MessageID.MSG_ACT_OPT_REQ, new Msg_ActOptReq { activityid = actid, subid = subid, type = type, parma = parma });

    /// <summary>How far the role is towards a row's goal. What a fund counts that this game doesn't know is no number: then only the server can say.</summary>
    private double GetProgress(ActivityRecord record, ActivityRow row) => record.Kind switch
    {
        EActinvtyID.EAI_EXPEND_SUM => row.Spent,
        EActinvtyID.EAI_INVITE_REWARD => inviteCount,
        EActinvtyID.EAI_CHARGE_FUND => row.Counted switch
        {
            Levels => Player.playerLevel,
            Stages => HotFixMode.GameModel.GetModel<BattleModel>().currentBestLevel,
            _ => double.NaN,
        },
        _ => record.Progress,
    };

    private void RecvActList(Msg_ActList answer)
    {
        Player.ServerNowTime = answer.currtime;
        actLists = [.. answer.lists.OrderBy(static activity => activity.sequence)];
        IsNothingOn = actLists.Count == 0;
        // Positions have moved, and with them what each badge means.
        foreach (string badge in activitiesTabRed)
            HotFixMode.UI.RedPoint.SetInvoke(badge, 0);
        foreach (var record in records.Values)
            HandleActRed(record.Kind, record.Subid);
        SendViewEvent(UINotifyEvent.ActList);
        if (!isRoleLogin)
            return;
        isRoleLogin = false;
        AskForAll(static _ => true);
    }

    private void AskForAll(Func<EActinvtyID, bool> isMeant)
    {
        foreach (var activity in actLists.Where(activity => isMeant((EActinvtyID)activity.activityid)))
            SendActData(activity.activityid, activity.subid);
    }

    private void RecvData(ActivityRecord record)
    {
        records[record.Kind] = record;
        Refresh(record);
    }

    private void RecvOpt(EActinvtyID kind, Msg_ActOptAck answer)
    {
        EXTool.PopRewardView(answer.rewards);
        if (EndClaim(kind) is not { } key || !records.TryGetValue(kind, out var record))
            return;
        if (record.Rows.Find(row => row.Key == key) is { } claimed)
            claimed.IsClaimed = true;
        HandleActRed(kind, record.Subid);
        new News<ActHandleType>(NewsOf(kind)).Raise(this, ActHandleType.ActOpt);
    }

    /// <summary>Takes the oldest claim of that kind off the list: it was answered.</summary>
    private uint? EndClaim(EActinvtyID kind)
    {
        int oldest = pending.FindIndex(claim => claim.Kind == kind);
        if (oldest < 0)
            return null;
        uint key = pending[oldest].Key;
        pending.RemoveAt(oldest);
        return key;
    }

    private void RecvChargeFundBuyNty(Msg_ActChargeFundBuyNtf notice)
    {
        if (FindRecord(EActinvtyID.EAI_CHARGE_FUND, notice.subid) is { } record)
            record.IsActive = true;
        ViewNews.ActChargeFund.Raise(this, ActHandleType.ChargeFundBuySuccess);
        HandleActRed(EActinvtyID.EAI_CHARGE_FUND, notice.subid);
    }

    private void RecvActDataRefreshNty(Msg_ActDataRefreshNtf notice)
    {
        if (notice.type == ChargeChanged)
            AskForAll(static kind => kind is EActinvtyID.EAI_CHARGE_SUM or EActinvtyID.EAI_CHARGE_CONTINUE);
    }

    /// <summary>Counts along with what the player does.</summary>
    private void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg { notifyEvnet: var change })
            return;
        if (change == UINotifyEvent.UpdateMaxFightValue)
            Advance(EActinvtyID.EAI_SPRINT_POEWER, Player.serverRoleLoginAck?.maxfightval ?? 0);
        else if (ViewNews.UpdateBestLevel.TryRead(arg, out int stage))
            Advance(EActinvtyID.EAI_SPRINT_STAGE, stage);
        else if (ViewNews.CoinChangeNotify.TryRead(arg, out var money) && money.Change < 0)
            Spend(money.Coin, -money.Change);
        if (change is UINotifyEvent.UpdateBestLevel or UINotifyEvent.PlayerLevelChangeNotify && records.TryGetValue(EActinvtyID.EAI_CHARGE_FUND, out var fund))
            Refresh(fund);
    }

    private void Advance(EActinvtyID kind, double progress)
    {
        if (!records.TryGetValue(kind, out var record))
            return;
        record.Progress = progress;
        Refresh(record);
    }

    private void Spend(CoinEnum coin, double amount)
    {
        if (!records.TryGetValue(EActinvtyID.EAI_EXPEND_SUM, out var record) || record.Rows.FindAll(row => row.Counted == (int)coin) is not { Count: > 0 } rows)
            return;
        foreach (var row in rows)
            row.Spent += Math.Truncate(amount);
        Refresh(record);
    }

    private void Refresh(ActivityRecord record)
    {
        new News<ActHandleType>(NewsOf(record.Kind)).Raise(this, ActHandleType.ActData);
        HandleActRed(record.Kind, record.Subid);
    }
}
