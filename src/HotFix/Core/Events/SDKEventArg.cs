namespace HotFix.Kestrav;

/// <summary>An event of the platform's SDK; the first parameter is its whole JSON object.</summary>
public sealed class SDKEventArg : GameEventArgs<SDKEventArg>
{
    public SDKNotifyEvent notify;

    public object?[] param = [];

    public enum SDKNotifyEvent
    {
        SDKLoginSuccess = 0,
        WatchRewardVideoSuccess = 1,
        SDKLogOut = 2,
        SDKRealNameData = 3,
        RewardVideoAdNotReady = 4,
        ShareAppToFacebookSuccess = 5,
        ShareAppToFacebookFail = 6,
    }
}
