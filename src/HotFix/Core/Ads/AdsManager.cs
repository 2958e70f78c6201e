namespace HotFix.Kestrav;

/// <summary>
/// Plays rewarded videos, and sees to it that none was watched in vain: a feature keeps a marker when it claims its reward and
/// drops it when the server has paid. What is still marked when the main screen opens or a broken line stands again is claimed
/// anew, also after a restart.
/// </summary>
public sealed class AdsManager : GameFrameworkModule
{
    /// <summary>The markers in the order in which their claims are repeated.</summary>
    private static readonly string[] Markers =
    [
        GlobalVariable.GetFuncTimeAdsView_AdsCacheKey, GlobalVariable.WatchAdsView_AdsCacheKey, GlobalVariable.TurntableView_AdsCacheKey,
        GlobalVariable.MagicVallyView_AdsCacheKey1, GlobalVariable.MagicVallyView_AdsCacheKey2, GlobalVariable.CastleKeyPlugin_AdsCacheKey,
    ];

    private readonly Dictionary<string, Action<int>> claims = [];
    private VideoDelegate? watchSuccessCompleted;

    public delegate void VideoDelegate();

    private static SettingsStore Settings => GameEngine.Current.Settings;

    public void OnInit() => HotFixMode.Event.AddListener<SDKEventArg>(HandleSDKEvnetNotify);

    public override void OnClose() => HotFixMode.Event.RemoveListener<SDKEventArg>(HandleSDKEvnetNotify);

    /// <summary>Without a platform that plays videos, their rewards are gifts.</summary>
    public bool HasVideos => GlobalVariable.useSDK;

    /// <summary>Plays a video and calls back when it was watched. Where no platform plays videos, the reward comes at once.</summary>
    public void ShowRewardVideioAd(VideoDelegate? success)
    {
        watchSuccessCompleted = success;
        if (HasVideos)
            Platform.Dispatch(Platform.SdkFuncID.WatchRewardVideo);
        else
            success?.Invoke();
    }

    /// <summary>Says how a marked claim is repeated; the marker's value is handed back. For the OnInit of the feature's model.</summary>
    public void RegisterClaim(string marker, Action<int> claim) => claims[marker] = claim;

    /// <summary>Marks a claim that is about to be sent.</summary>
    public void KeepClaim(string marker, int value = 1) => Settings.SetInt(marker, value);

    /// <summary>The server has paid.</summary>
    public void DropClaim(string marker) => Settings.Delete(marker);

    /// <summary>Repeats every claim that the server hasn't confirmed.</summary>
    public void CheckAdsCachePack()
    {
        foreach (string marker in Markers)
            if (Settings.Has(marker) && claims.TryGetValue(marker, out var claim))
                claim(Settings.GetInt(marker));
    }

    private void HandleSDKEvnetNotify(object? sender, IEventArgs? arg)
    {
        switch ((arg as SDKEventArg)?.notify)
        {
            case SDKEventArg.SDKNotifyEvent.WatchRewardVideoSuccess:
                watchSuccessCompleted?.Invoke();
                break;
            case SDKEventArg.SDKNotifyEvent.RewardVideoAdNotReady:
                EXTool.TextTips("Ads_10");
                HotFixMode.UI.CloseDialog<DialogOKCancelView>();
                foreach (var view in HotFixMode.UI.allUIView.Values.Where(static view => view is IVideoOffer).ToArray())
                    HotFixMode.UI.RemoveUI(view, isDestroy: true);
                break;
        }
    }
}
