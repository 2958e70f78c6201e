/*
 * Draws the keys and the two rewarded videos of the valley's lobby and turns presses on their
 * buttons into requests. The Show methods only read magickData and the models, so the main part of
 * the class can call them at each second tick and after each answer. Buying or watching changes no
 * numbers here: the request leaves through magicVallyModel, and the display follows when a success
 * event arrives.
 */
namespace HotFix.Kestrav;

/// <summary>How a player comes to more keys, and to magina: by waiting, for diamonds, and for watching videos.</summary>
public sealed partial class MagicVallyView
{
    /// <summary>Seconds until the next video of a kind can be watched.</summary>
    private long GetVideoTimeLeft(int kind, int wait) =>
        magickData?.ads.FindLast(video => video.type == kind) is { } last ? Math.Min(wait, (long)last.adlasttime - playerModel.ServerNowTime + wait) : 0;

    private void ShowKeys()
    {
        if (magickData is not { } data)
            return;
        SetText("MagicKeyNumber", FormattableString.Invariant($"{data.times}/{magicVallyModel.totalKeyTimes}"));
        ShowKeyTime();
    }

    private void ShowKeyTime()
    {
        Show("MagicKeyTime", magicVallyModel.needKeyCountDown);
        if (magicVallyModel.needKeyCountDown)
            SetText("MagicKeyTime", EXTool.FormatTime2(magicVallyModel.keyAutoAddLeftTime));
    }

    private void ShowVideos()
    {
        if (magickData is not { } data)
            return;
        Show("AdvShow", data.times == 0);
        // With a pause of 60, say, a video watched 10 seconds ago has 60 - 10 = 50 seconds left.
        // Zero or less means ready, and Math.Min holds the wait to the pause if the last time lies
        // ahead of the server's clock.
        long key = GetVideoTimeLeft(MagicVallyModel.KeyVideo, ModeRules.ValleyKeyVideoPause);
        Show("can", key <= 0);
        Show("AdvShowLeftText", key > 0);
        SetText("AdvShowLeftText", EXTool.FormatTime2(key));
        long magina = GetVideoTimeLeft(MagicVallyModel.MaginaVideo, ModeRules.ValleyMaginaVideoPause);
        Show("AdDisplayactive", magina <= 0);
        Show("AdDisplayunactive", magina > 0);
        SetText("AdDisplayTime", EXTool.FormatTime2(magina));
    }

    private void BuyKey()
    {
        // Price rows are keyed by the number of the purchase about to be made: after 2 purchases,
        // row 3 gives the price. Without that row the press does nothing.
        if (magickData is not { } data || !playerModel.pieceAmountDic.TryGetValue((int)data.buytimes + 1, out var row))
            return;
        if (row.magicka_diamond == ModeRules.NotForSale)
            EXTool.TextTips("Magic_Vally_45");
        else
            HotFixMode.UI.Ask(EXTool.Format("Magic_Vally_44", row.magicka_diamond), magicVallyModel.SendMagicBuy);
    }

    private void WatchForKey()
    {
        if (GetVideoTimeLeft(MagicVallyModel.KeyVideo, ModeRules.ValleyKeyVideoPause) <= 0)
            Watch(HotFixMode.Localization.Get("Magic_Vally_54"), MagicVallyModel.KeyVideo);
    }

    private void WatchForMagina()
    {
        if (GetVideoTimeLeft(MagicVallyModel.MaginaVideo, ModeRules.ValleyMaginaVideoPause) <= 0 && playerModel.LevelAward is { } row)
            Watch(EXTool.Format("Magic_Vally_51", EXTool.GetBigLongNumber(row.magicka)), MagicVallyModel.MaginaVideo);
    }

    /// <summary>
    /// The request is sent from the ad's own callback, not when the question is answered, so
    /// agreeing alone brings no reward.
    /// </summary>
    private void Watch(string question, int kind) => HotFixMode.UI.Ask(question, () => HotFixMode.Ads.ShowRewardVideioAd(() =>
    {
        HotFixMode.UI.CloseDialog<DialogOKCancelView>();
        magicVallyModel.SendMagicAdsReq(kind);
    }), buttons: DialogOKCancelViewType.Ad);
}
