using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>What the game asks each role once a day, and the thanks for rating it.</summary>
public sealed partial class PlayerModel
{
    private const string DateForm = "yyyy-MM-dd";

    /// <summary>0 the game isn't rated, 1 it is, 2 and the thanks were given.</summary>
    public int commentAward;

    /// <summary>The role was asked for its rating today.</summary>
    public bool todayShow;

    private string TimeKey => GlobalVariable.roleId + "time";

    private string GradeKey => GlobalVariable.roleId + "Grade";

    private string BindingKey => GlobalVariable.roleId + "BindingAccount";

    private DateTime Today => EXTool.GetServerNowTime(ServerNowTime).Date;

    /// <summary>Lets the questions of the day begin anew when the server's date has changed.</summary>
    /// <param name="init">The role has just logged in: find out what it was asked already.</param>
    public void DecideTime(bool init)
    {
        var settings = GameEngine.Current.Settings;
        if (DateTime.TryParseExact(settings.GetString(TimeKey), DateForm, CultureInfo.InvariantCulture, DateTimeStyles.None, out var last) && last == Today)
        {
            if (init)
                DecideGrade();
            return;
        }
        todayShow = false;
        settings.SetInt(GradeKey, 0);
        settings.SetInt(BindingKey, 0);
        settings.SetString(TimeKey, Today.ToString(DateForm, CultureInfo.InvariantCulture));
    }

    /// <summary>Counts a good moment of the role; true when it is the one to ask for a rating.</summary>
    public bool CountForRating()
    {
        if (commentAward == 2)
            return false;
        DecideTime(init: false);
        if (todayShow || EXTool.FunctionUnlockState(GameFunction.Rating) is not (FunctionUnlockEnum.Unlocked or FunctionUnlockEnum.FirstLock))
            return false;
        var settings = GameEngine.Current.Settings;
        bool wasCounted = settings.Has(GradeKey);
        int count = wasCounted ? settings.GetInt(GradeKey) + 1 : 1;
        settings.SetInt(GradeKey, count);
        return todayShow = wasCounted && count >= defaultParam[GameParameter.ChecksUntilRating];
    }

    /// <summary>True once a day.</summary>
    public bool MayAskForBinding()
    {
        DecideTime(init: false);
        var settings = GameEngine.Current.Settings;
        if (settings.GetInt(BindingKey) != 0)
            return false;
        settings.SetInt(BindingKey, 1);
        return true;
    }

    public void SendAppCommentDataReq() =>
        HotFixMode.Network.Send(MessageID.MSG_APP_COMMENT_DATA_REQ, new Msg_AppCommentDataReq { RoleID = roleId });

    public void SendAppCommentAwardReq(int type) =>
        HotFixMode.Network.SendCovered(MessageID.MSG_APP_COMMENT_AWARD_REQ, new Msg_AppCommentAwardReq { RoleID = roleId, CommentType = type });

    private void DecideGrade()
    {
        var settings = GameEngine.Current.Settings;
        todayShow = settings.Has(GradeKey) && settings.GetInt(GradeKey) >= defaultParam[GameParameter.ChecksUntilRating];
    }

    private void ReceiveCommentData(MessageRecvData data)
    {
        var answer = data.Read<Msg_AppCommentDataAck>();
        if (answer.RetCode == 0)
            commentAward = answer.Received;
    }

    private void ReceiveCommentAward(Msg_AppCommentAwardAck answer)
    {
        commentAward = answer.items.Count > 0 ? 2 : 1;
        if (answer.items.Count == 0)
            return;
        EXTool.PopRewardView(answer.items);
        SendViewEvent(UINotifyEvent.GradeSucceed);
    }
}
