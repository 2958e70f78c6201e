using System.Numerics;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>On which side of the keys the offer of a video hangs.</summary>
public enum CastleKeyPluginAdverDirection
{
    Up = 0,
    Bottom = 1,
}

/// <summary>
/// The keys of the castles in a corner of their screens: how many there are, when the next one comes back, another one for diamonds,
/// and when none is left one for a video. The screen around it calls <see cref="OnUpdate"/> in each frame and <see cref="OnExit"/> at its end.
/// </summary>
public sealed class CastleKeyPlugin : UIPart
{
    private const int KeyItem = 503;

    private readonly ChaosCastleModel castleModel = HotFixMode.GameModel.GetModel<ChaosCastleModel>();
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly Every second = new(1);
    private readonly SceneObject? curAdverDialog;

    public CastleKeyPlugin(SceneObject go, CastleKeyPluginAdverDirection dir)
    {
        sceneObject = go;
        bool isAbove = dir == CastleKeyPluginAdverDirection.Up;
        EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(go, "key"), KeyItem);
        Show("adverup", isAbove);
        Show("adverbottom", !isAbove);
        curAdverDialog = Find(isAbove ? "adverup" : "adverbottom")?.Find("adverdialog");
        Find("time")!.Transform.LocalPosition = new Vector3(isAbove ? 127 : 140, 3, 0);
        OnClick("addbtn", OnClickAddKey);
        OnClick(curAdverDialog, OnClickAdverDialog);
        BeginShown();
        Refresh();
    }

    /// <summary>A video can earn a key now.</summary>
    private bool IsVideoReady => castleModel is { castleData.times: 0, HasVideos: true, VideoClock.IsRunning: false };

    public void OnUpdate()
    {
        if (second.HasPassed())
            Refresh();
    }

    public void OnExit() => EndShown();

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is UINotifyEventArg
            {
                notifyEvnet: UINotifyEvent.ChaosCastleStart or UINotifyEvent.ChaosCastleBuyKey or UINotifyEvent.ChaosCastleKeyAds
                or UINotifyEvent.ChaosCastleKeyTimeData or UINotifyEvent.ChaosCastleAdsTimeData
            })
            Refresh();
    }

    private void Refresh()
    {
        ulong held = castleModel.castleData?.times ?? 0;
        SetText("keynum", FormattableString.Invariant($"{held}/{castleModel.castleKeyMaxNumber}"));
        Show("time", castleModel.KeyClock.IsRunning);
        SetText("time", EXTool.FormatTime2(castleModel.KeyClock.SecondsLeft));
        SetAdverDialog();
    }

    /// <summary>Offers a key for a video, or tells when the next one is offered.</summary>
    private void SetAdverDialog()
    {
        bool isShown = castleModel is { castleData.times: 0, HasVideos: true };
        EXTool.TrySetActive(curAdverDialog, isShown);
        if (!isShown || curAdverDialog is null)
            return;
        var wait = curAdverDialog.Find("no");
        EXTool.TrySetActive(curAdverDialog.Find("can"), IsVideoReady);
        EXTool.TrySetActive(wait, !IsVideoReady);
        if (wait?.GetComponentInChildren<Text>() is { } left)
            left.Value = EXTool.FormatTime2(castleModel.VideoClock.SecondsLeft);
    }

    private void OnClickAdverDialog()
    {
        if (IsVideoReady)
            HotFixMode.UI.Ask("ChaosCastle_Desc43", () => HotFixMode.Ads.ShowRewardVideioAd(Claim), buttons: DialogOKCancelViewType.Ad);
    }

    private void Claim()
    {
        HotFixMode.UI.CloseDialog<DialogOKCancelView>();
        castleModel.SendCastleAds();
    }

    private void OnClickAddKey()
    {
        int purchase = (int)(castleModel.castleData?.buytimes ?? 0) + 1;
        if (playerModel.pieceAmountDic.GetValueOrDefault(purchase) is not { castle_diamond: var price })
            return;
        if (price == ModeRules.NotForSale)
            EXTool.TextTips("ChaosCastle_Desc24");
        else
            HotFixMode.UI.Ask(EXTool.Format("ChaosCastle_Desc1", price), () => Buy(price));
    }

    private void Buy(double price)
    {
        if (!EXTool.OpenGetWayView((int)CoinEnum.Diamond, price))
            castleModel.SendCastleBuy();
    }
}
