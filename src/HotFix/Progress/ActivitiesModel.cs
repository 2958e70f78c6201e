namespace HotFix.Kestrav;

/// <summary>Watches for the server's midnight, when everything that counts days must be asked for again.</summary>
[GameModel]
public sealed class ActivitiesModel : GameModel, IUpdate
{
    private const int Second = 1, TwoMinutes = 120, TenMinutes = 600;

    /// <summary>So many seconds after midnight the server has surely turned its page.</summary>
    private const int Grace = 2;

    private bool mUpdate;
    private long nextDayTimeStamp;
    private float updateInterval;
    private float jishiTime;

    private static PlayerModel Player => HotFixMode.GameModel.GetModel<PlayerModel>();

    public override void OnRoleLogin()
    {
        base.OnRoleLogin();
        nextDayTimeStamp = FindNextMidnight();
        HanleUpdateInterval();
        mUpdate = true;
    }

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        mUpdate = false;
        (nextDayTimeStamp, updateInterval, jishiTime) = (0, 0, 0);
    }

    /// <summary>The server's clock was set: midnight may be near, or over.</summary>
    public override void OnServerTimes(ServerTimes times)
    {
        if (mUpdate)
            HanleUpdateInterval();
    }

    public void OnUpdate()
    {
        if (!mUpdate)
            return;
        if (jishiTime >= updateInterval)
        {
            jishiTime -= updateInterval;
            HanleUpdateInterval();
        }
        jishiTime += GameEngine.Current.Clock.DeltaTime;
    }

    /// <summary>Looks at the clock, the more often the nearer midnight is.</summary>
    private void HanleUpdateInterval()
    {
        long left = nextDayTimeStamp - Player.ServerNowTime;
        updateInterval = left switch
        {
            >= 1800 or < -Grace => TenMinutes,
            >= 180 => TwoMinutes,
            _ => Second,
        };
        if (left < -Grace)
            BeginDay();
    }

    private void BeginDay()
    {
        nextDayTimeStamp = FindNextMidnight();
        Player.SendLevelRanking();
        // An open window asks for itself when it opens again.
        if (HotFixMode.UI.GetUIView<SigninView>() is null)
            HotFixMode.GameModel.GetModel<SigninModel>().SendSignin();
        SendViewEvent(UINotifyEventArg.UINotifyEvent.ResetAt12Point);
    }

    private static long FindNextMidnight() => EXTool.GetTimeStamp(EXTool.GetServerNowTime(Player.ServerNowTime).Date.AddDays(1));
}
