using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The letters that the player has got, and what is asked about them.</summary>
[GameModel]
public sealed class InboxModel : GameModel
{
    private static string SeenKey => FormattableString.Invariant($"{HotFixMode.GameModel.GetModel<AccountModel>().roleId}_SeenMail");

    /// <summary>The kinds of letters.</summary>
    public Dictionary<int, InboxConfig> dic = [];

    public List<MailItem> mails = [];

    /// <summary>
    /// The letters whose claims aren't answered yet, 0 for all of them. Answers come in the order of the claims and don't say which
    /// letter they are about.
    /// </summary>
    private readonly Queue<ulong> claims = [];

    public override void OnInit()
    {
        isLoadCompleted = false;
        base.OnInit();
        dic = HotFixMode.DataTable.LoadRowsById<InboxConfig>();
        isLoadCompleted = true;
        Destinations.Register<InboxView>(JumpFunction.JumpTarget.InboxView);
        FunctionLock.Register(GameFunction.Mail, static button => new InboxLock(button));
    }

    public override void RegisterNetListen()
    {
        NetworkManager.Notice<Msg_MailDataAck>(MessageID.MSG_MAIL_DATA_ACK, answer =>
        {
            mails = answer.MailLists;
            ShowBadge();
            SendViewEvent(UINotifyEvent.RecieveAllEmail);
        });
        NetworkManager.AddListener(MessageID.MSG_MAIL_RECEIVE_ACK, data => ReceiveReward(data.Read<Msg_MailReceiveAck>()));
        NetworkManager.Notice<MailChangeNty>(MessageID.MSG_MAIL_CHANGE_NTY, ReceiveChange);
    }

    public override void OnRoleLogout()
    {
        mails = [];
        claims.Clear();
    }

    /// <summary>Claims that went down with the line are never answered; the list tells what came of them.</summary>
    public override void OnReconnected(RoleLoginAck answer)
    {
        claims.Clear();
        SendOpenInbox();
    }

    /// <summary>Asks for all letters. <see cref="UINotifyEvent.RecieveAllEmail"/> follows.</summary>
    public void SendOpenInbox() => HotFixMode.Network.Send(MessageID.MSG_MAIL_DATA_REQ, new Msg_MailDataReq());

    /// <summary>Takes what lies in a letter, or in all of them for 0. What was emptied is thrown away.</summary>
    public void SendGetSingleReward(ulong guid)
    {
        claims.Enqueue(guid);
        HotFixMode.Network.Send(MessageID.MSG_MAIL_RECEIVE_REQ, new Msg_MailReceiveReq { Guid = guid });
    }

    public void SendDeleteMail(ulong guid) => HotFixMode.Network.Send(MessageID.MSG_MAIL_DELETE_REQ, new Msg_MailDeleteReq { Guid = guid });

    public InboxConfig? GetInboxConfig(int id) => dic.GetValueOrDefault(id);

    private void ReceiveReward(Msg_MailReceiveAck answer)
    {
        bool isKnown = claims.TryDequeue(out ulong guid);
        if (answer.RetCode != 0)
            return;
        // Some letters have nothing but news.
        if (answer.Items.Count > 0)
            EXTool.PopRewardView(answer.Items, DevilSource.Letter);
        if (isKnown)
            SendDeleteMail(guid);
    }

    private void ReceiveChange(MailChangeNty notice)
    {
        foreach (ulong guid in notice.RemoveLists)
        {
            int index = mails.FindIndex(mail => mail.Guid == guid);
            if (index >= 0)
                mails.RemoveAt(index);
        }
        foreach (var mail in notice.ChangeLists)
            if (!mails.Exists(known => known.Guid == mail.Guid))
                mails.Add(mail);
        ShowBadge();
        ViewNews.UpdateMail.Raise(this, notice);
    }

    /// <summary>Remembers what lies in the open window: letters that were seen aren't new any more, also after the next login.</summary>
    public void NoteSeen()
    {
        if (mails.Count > 0)
            GameEngine.Current.Settings.SetString(SeenKey, mails.Max(static mail => mail.Guid).ToString(CultureInfo.InvariantCulture));
        ShowBadge();
    }

    private void ShowBadge()
    {
        // Later letters have higher numbers.
        _ = ulong.TryParse(GameEngine.Current.Settings.GetString(SeenKey), CultureInfo.InvariantCulture, out ulong seen);
        HotFixMode.UI.RedPoint.SetInvoke(RedPointConst.Gift, mails.Count(mail => mail.Guid > seen));
    }
}
