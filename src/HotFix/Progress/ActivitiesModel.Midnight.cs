namespace HotFix.Kestrav;

/// <summary>Watches for the server's midnight, when everything that counts days must be asked for again.</summary>
public sealed partial class ActivitiesModel
{
    /// <summary>So many seconds after midnight the server has surely turned its page.</summary>
    private const int Grace = 2;

    private Every? watch;
    private long nextDayTimeStamp;

    public void OnUpdate()
    {
        if (watch?.HasPassed() == true)
            HanleUpdateInterval();
    }

    /// <summary>The first midnight after a moment.</summary>
    private static long FindMidnightAfter(long time) => EXTool.GetTimeStamp(EXTool.GetServerNowTime(time).Date.AddDays(1));

    private void BeginWatch()
    {
        nextDayTimeStamp = FindMidnightAfter(Player.ServerNowTime);
        watch = new Every(1);
    }

    private void EndWatch() => (watch, nextDayTimeStamp) = (null, 0);

    /// <summary>Looks whether another day is on. The clock may also have been changed, forwards or back.</summary>
    private void HanleUpdateInterval()
    {
        long now = Player.ServerNowTime;
        if (now > nextDayTimeStamp + Grace || FindMidnightAfter(now + Grace) < nextDayTimeStamp)
            BeginDay();
    }

    private void BeginDay()
    {
        nextDayTimeStamp = FindMidnightAfter(Player.ServerNowTime);
        SendActList(true);
        HotFixMode.GameModel.GetModel<MallModel>().InitServerData();
        // An open window asks for itself when it opens again.
        if (HotFixMode.UI.GetUIView("MagicVallyView") is null)
            HotFixMode.GameModel.GetModel<MagicVallyModel>().SendMagicData();
        HotFixMode.GameModel.GetModel<ChaosCastleModel>().AskForKeys();
        Player.SendLevelRanking();
        if (HotFixMode.UI.GetUIView<SigninView>() is null)
            HotFixMode.GameModel.GetModel<SigninModel>().SendSignin();
        SendViewEvent(UINotifyEventArg.UINotifyEvent.ResetAt12Point);
    }
}
