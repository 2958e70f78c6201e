/*
 * Draws the wheel from the model's state and turns clicks into requests to the model. OnEnter asks
 * for the day; the answer comes back through HandleEventNotify, which takes over turnServerData
 * and calls Refresh. That object is shared with the model, so a spin or refill booked there is
 * seen here as soon as the matching part is drawn again. The Show methods read it without a check
 * and must not run before it has arrived. While a spin is shown, mLaunchState keeps the launch
 * button away, and Refresh follows when it ends.
 */
using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>
/// The lucky wheel: six rewards around a devil whose horn points at what the player wins, and extra rewards for many spins. It
/// shows nothing of the wheel until the server has told how it stands.
/// </summary>
[UIView("Turntable")]
public sealed partial class TurntableView : UIView, IUpdate
{
    private const int Totals = 4;

    private static readonly Color ClaimedColor = new(138 / 255f, 137 / 255f, 141 / 255f);
    private static readonly Color UnclaimedColor = new(1, 246 / 255f, 224 / 255f);

    private readonly TurntableModel mTurntableModel = HotFixMode.GameModel.GetModel<TurntableModel>();
    private readonly SceneObject center;
    private readonly SceneObject bottom;
    private readonly SceneObject turnMainRoot;
    private readonly SceneObject turnAgainRoot;
    private readonly Text resetTimeText;
    private readonly Text turnTimeText;
    private readonly Text recoverTimeText;
    /// <summary>
    /// Carries the button's caption and, while a video is being waited for, the countdown.
    /// </summary>
    private readonly Text launchAdsLabel;
    private readonly SceneObject recoverTimeRoot;
    private readonly SceneObject launchbtn;
    private readonly SceneObject launchgraybtn;
    private readonly SceneObject[] sumRoots;
    private readonly SceneObject[] sumEffRoots;
    private readonly WheelSector[] turnMainRewards;
    private readonly LaunchLabelScaleAni launchLabelScaleAni;
    private readonly Every jishiTime = new(1);
    /// <summary>
    /// Spin sets Launching and LaunchEnd; ShowTurnMainRoot chooses the others from the turns and
    /// videos that are left.
    /// </summary>
    private LaunchState mLaunchState;

    /// <summary>The sectors of the next spin; fewer when the day has no more.</summary>
    private List<TurntableConfig> list = [];

    /// <summary>The model's state; null until the server has told it to this window.</summary>
    private Msg_DialDataAck? turnServerData;

    public TurntableView(SceneObject sceneObject) : base(sceneObject)
    {
        (center, bottom) = (Find("center")!, Find("bottom")!);
        (turnMainRoot, turnAgainRoot, recoverTimeRoot) = (In(center, "turnmainroot"), In(center, "turnagainroot"), In(center, "recovertimeroot"));
        (resetTimeText, turnTimeText, recoverTimeText) = (GetTime("resettimeroot"), GetTime("turntimeroot"), GetTime("recovertimeroot"));
        launchbtn = In(turnMainRoot, "launchbtn");
        launchgraybtn = In(turnMainRoot, "launchgraybtn");
        launchAdsLabel = GetText(launchbtn, "label");
        launchLabelScaleAni = new LaunchLabelScaleAni(launchAdsLabel.Owner, launchbtn);
        turnMainRewards = [.. FindAll(In(turnMainRoot, "reward"), TurntableConfig.Sectors).Select(static (widget, index) => new WheelSector(widget, index))];
        (sumRoots, sumEffRoots) = (FindAll(In(bottom, "sumroot"), Totals), FindAll(In(bottom, "sumeffroot"), Totals));
        (UI_zhuanpan, won) = (Find("UI_zhuanpan")!, Find("won")!);
        turnLaunchData = new TurnLaunch(this, In(turnMainRoot, "turnmain"));

        OnClick(launchbtn, OnClickLaunch);
        for (int i = 0; i < TurntableConfig.Sectors; i++)
        {
            // Each handler needs its own copy: the loop variable is shared, and by the time of a
            // click it would stand past the last sector.
            int index = i;
            OnClick(turnMainRewards[i].Widget, () => OnClickItem(index));
        }
        // Refresh shows the first two once there is data; the other two belong to ShowWin.
        foreach (var part in (SceneObject[])[center, bottom, UI_zhuanpan, won])
            part.SetActive(false);
    }

    /// <summary>What a click on the launch button does, and whether it can be clicked.</summary>
    private enum LaunchState
    {
        Launch,
        Launching,
        /// <summary>
        /// The disc has stopped and the prize is being looked at; a click does nothing.
        /// </summary>
        LaunchEnd,
        WatchAds,
        /// <summary>
        /// No turn is left and the next video can't be watched yet; a click only says so.
        /// </summary>
        AdsCountDown,
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        if (LocalizationSprite.LoadSprite("moneng") is { } title)
        {
            Find<Image>("bg2").Sprite = title;
            Find<Image>("bg2").SetNativeSize();
        }
        mTurntableModel.SendTurntableData();
    }

    public override void OnExit()
    {
        base.OnExit();
        // Leaving in the middle of a spin still hands over its reward. With no spin shown this
        // does nothing.
        EndSpin();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case UINotifyEvent.TurntableData:
                // Each answer is a new object in the model, so the reference has to be fetched
                // again; otherwise this window would go on reading the old day. A running spin
                // keeps its own day in spunDay.
                turnServerData = mTurntableModel.turnServerData;
                // A wheel that turns shows the news when it stands.
                if (turnClickData is null)
                    Refresh();
                break;
            case UINotifyEvent.TurntableClick when ViewNews.TurntableClick.TryRead(news, out var spin):
                // Spin books the turn through the model when it begins, so nothing is counted
                // here.
                Spin(spin).Forget();
                break;
            case UINotifyEvent.TurntableSum when turnServerData is not null:
                RefreshBottom();
                break;
            case UINotifyEvent.TurntableAds when turnServerData is not null:
                // The model has added the video's turns before it sends this news, so the spin
                // that the player watched it for is asked for at once.
                mTurntableModel.SendTurntableClick();
                break;
            case UINotifyEvent.UpdateTurnResetData:
                // Needs no state of the wheel. The model asks for the new day itself, and the
                // answer arrives as TurntableData.
                HotFixMode.UI.Tell("Turntable_Desc14");
                break;
            case UINotifyEvent.UpdateTurnRecoverData when turnServerData is not null:
                ShowTurnTimeRoot();
                ShowRecoverTimeRoot();
                ShowTurnMainRoot();
                break;
            case UINotifyEvent.UpdateTurnAdsData when turnServerData is not null:
                ShowTurnMainRoot();
                break;
        }
    }

    public void OnUpdate()
    {
        // Both the disc and the countdowns wait for the first answer; ShowTimes would fail on the
        // missing state.
        if (turnServerData is null)
            return;
        // The disc is followed in each frame, whereas the texts below change once a second.
        turnLaunchData.OnUpdate();
        if (jishiTime.HasPassed())
            ShowTimes();
    }

    private static SceneObject In(SceneObject place, string key) => EXTool.GetReferceKey(place, key)!;

    private static Text GetText(SceneObject place, string key) => EXTool.GetReferceKey<Text>(place, key)!;

    /// <summary>
    /// The parts are keyed by number from "0" on, so the place in the array equals the key.
    /// </summary>
    private static SceneObject[] FindAll(SceneObject place, int count) =>
        [.. Enumerable.Range(0, count).Select(index => In(place, index.ToString(CultureInfo.InvariantCulture)))];

    private Text GetTime(string root) => GetText(In(center, root), "time");

    private void Refresh()
    {
        // Everything is written before it becomes visible, so that the template's own contents
        // don't show for a moment.
        InitCenter();
        InitBottom();
        center.SetActive(true);
        bottom.SetActive(true);
    }

    private void InitCenter()
    {
        ShowTurnTimeRoot();
        ShowRecoverTimeRoot();
        ShowTurnMainRoot();
        // Fills list, which ShowTurnAgainRoot reads for its icon, and so has to come before it.
        ShowTurnMainReward();
        ShowTurnAgainRoot();
        ShowTimes();
    }

    private void ShowTurnTimeRoot()
    {
        // A day that has had all its spins shows 0, even if turns are left over.
        bool hasTurns = !mTurntableModel.isRunOut && turnServerData!.left > 0;
        turnTimeText.Value = EXTool.Format(hasTurns ? "Turntable_Desc8" : "Turntable_Desc9", hasTurns ? turnServerData!.left : 0, mTurntableModel.defaultTurnCount);
    }

    private void ShowRecoverTimeRoot()
    {
        // ShowTimes writes this text only while a refill is awaited; an old countdown would
        // otherwise remain.
        recoverTimeText.Value = "";
        bool isOver = mTurntableModel.isRunOut || turnServerData!.recover >= mTurntableModel.maxTimeRecoverCount;
        // A full wheel with refills to spare has nothing to wait for and hides the line. With 3 of
        // 5 turns it shows the countdown, and with all refills used the closing text.
        recoverTimeRoot.SetActive(isOver || turnServerData!.left < mTurntableModel.defaultTurnCount);
        if (isOver)
            recoverTimeText.Value = HotFixMode.Localization.Get("Turntable_Desc13");
        else
            ShowTimes();
    }

    /// <summary>The button is away as long as the wheel turns.</summary>
    private void ShowTurnMainRoot()
    {
        // News of a refill or a video can arrive during a spin and would bring the button back.
        // Spin leaves this state before it calls Refresh.
        if (mLaunchState == LaunchState.Launching)
            return;
        var data = turnServerData!;
        // Over means no more spins today, or neither a turn nor a video left: with 0 turns and 3
        // of 3 videos the grey button shows, with 1 turn it doesn't. A turn that comes back later
        // leads here again and lifts it.
        bool isOver = mTurntableModel.isRunOut || data.left == 0 && data.ads >= mTurntableModel.maxAdsRecoverCount;
        launchgraybtn.SetActive(isOver);
        if (isOver)
        {
            launchLabelScaleAni.Hide();
        }
        else if (data.left == 0 && data.adslasttime != 0)
        {
            // The model sets adslasttime back to 0 when the wait is over and sends
            // UpdateTurnAdsData, which leads here again and on to WatchAds.
            mLaunchState = LaunchState.AdsCountDown;
            launchLabelScaleAni.Stop();
            // Puts the countdown on the button now rather than at the next second.
            ShowTimes();
        }
        else
        {
            mLaunchState = data.left > 0 ? LaunchState.Launch : LaunchState.WatchAds;
            launchAdsLabel.Value = HotFixMode.Localization.Get(data.left > 0 ? "Turntable_Desc10" : "Turntable_Desc11");
            launchLabelScaleAni.Run();
        }
    }

    private void OnClickLaunch()
    {
        switch (mLaunchState)
        {
            case LaunchState.Launch:
                mTurntableModel.SendTurntableClick();
                break;
            case LaunchState.WatchAds:
                // The claim is handed over as a callback; the turns are added when the server has
                // answered it.
                HotFixMode.Ads.ShowRewardVideioAd(mTurntableModel.SendTurntableAds);
                break;
            case LaunchState.AdsCountDown:
                EXTool.TextTips("Turntable_Desc20");
                break;
        }
    }

    private void OnClickItem(int sector)
    {
        // After the day's last spin list can be shorter than the wheel, and an index into it could
        // fail.
        if (list.Count == TurntableConfig.Sectors)
            EXTool.PushItemExplainView(list[sector].object_id, false);
    }

    /// <summary>What the next spin can win. After the last one of the day the wheel stays as it is.</summary>
    private void ShowTurnMainReward()
    {
        // Rows are chosen by the number of the coming spin: after 4 spins those with time 5. They
        // are laid on the sectors in table order, so that order has to match their locations.
        list = mTurntableModel.turntableList.FindAll(row => row.time == turnServerData!.times + 1);
        if (list.Count != TurntableConfig.Sectors)
            return;
        for (int i = 0; i < TurntableConfig.Sectors; i++)
            turnMainRewards[i].Show(list[i], CountDoublings(list[i].location));
    }

    /// <summary>
    /// Counts the doublings already in force at a location. After 4 spins, entries for spins 3 and
    /// 4 count and one for 6 doesn't; those used up by a win have been removed from the day.
    /// </summary>
    private int CountDoublings(int location) =>
        turnServerData!.doubledatas.Count(doubling => doubling.location == location && doubling.times <= turnServerData.times);

    /// <summary>Tells of the next doubling.</summary>
    private void ShowTurnAgainRoot()
    {
        // Takes the first match in the server's order, so it is the nearest one only if the
        // doublings come sorted by times.
        var next = turnServerData!.doubledatas.Find(doubling => doubling.times > turnServerData.times);
        // The location becomes an index below, so it has to lie on the wheel, and list has to be
        // complete.
        bool isShown = next is not null && list.Count == TurntableConfig.Sectors && next.location is >= 1 and <= TurntableConfig.Sectors;
        turnAgainRoot.SetActive(isShown);
        if (!isShown)
            return;
        // Tells how many spins are still to go: a doubling at 7 after 4 spins gives 3.
        GetText(turnAgainRoot, "time").Value = EXTool.Format("Turntable_Desc5", next!.times - turnServerData.times);
        EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(turnAgainRoot, "object"), list[(int)next.location - 1].icon).Forget();
    }

    private void InitBottom()
    {
        for (int i = 0; i < Totals; i++)
        {
            // The table must have at least as many rows as there are places; a shorter one fails
            // here.
            var row = mTurntableModel.turntableSumList[i];
            EXTool.ShowActRewardItem(sumRoots[i], new ItemData { ItemID = row.object_id, ItemNum = row.object_number });
            GetText(sumRoots[i], "times").Value = EXTool.Format("Turntable_Desc16", row.time);
            OnClick(sumRoots[i], () => OnClickSumReward(row));
        }
        RefreshBottom();
    }

    private void RefreshBottom()
    {
        GetText(bottom, "sumtimes").Value = EXTool.Format("Turntable_Desc6", turnServerData!.times);
        for (int i = 0; i < Totals; i++)
        {
            var row = mTurntableModel.turntableSumList[i];
            // Claimed, ready and out of reach exclude one another, so exactly one of the three
            // marks below is visible at each place.
            bool isReady = !IsClaimed(row) && IsReached(row);
            In(sumRoots[i], "receive").SetActive(IsClaimed(row));
            In(sumRoots[i], "cannot").SetActive(!IsClaimed(row) && !IsReached(row));
            In(sumRoots[i], "redPoint").SetActive(isReady);
            sumEffRoots[i].SetActive(isReady);
            GetText(sumRoots[i], "times").Color = IsClaimed(row) ? ClaimedColor : UnclaimedColor;
        }
    }

    /// <summary>
    /// A reward is known by the number of spins it asks for. The model adds that number when the
    /// server confirms the claim, before TurntableSum is sent.
    /// </summary>
    private bool IsClaimed(TurntableSumConfig row) => turnServerData!.sumtimes.Contains((uint)row.time);

    private bool IsReached(TurntableSumConfig row) => turnServerData!.times >= row.time;

    private void OnClickSumReward(TurntableSumConfig row)
    {
        if (IsClaimed(row))
            EXTool.TextTips("Turntable_Desc17");
        else if (IsReached(row))
            mTurntableModel.SendTurntableSum(new Msg_DialSumReq { times = (uint)row.time });
        else
            EXTool.PushItemExplainView(row.object_id, false);
    }

    /// <summary>Writes the countdowns that run.</summary>
    private void ShowTimes()
    {
        // The model recalculates the spans once a second; one that doesn't run is left out, so its
        // text stays as it was last set.
        if (mTurntableModel.resetTimeRun)
            resetTimeText.Value = Write(mTurntableModel.span);
        if (mTurntableModel.recoverTimeRun)
        {
            var left = mTurntableModel.span1;
            // Two places are enough for the larger units: 1:05:09 becomes 01 and 05, while 0:05:09
            // becomes 05 and 09.
            var (large, small) = left.Hours >= 1 ? (left.Hours, left.Minutes) : (left.Minutes, left.Seconds);
            recoverTimeText.Value = EXTool.Format("Turntable_Desc12", WriteTwo(large), WriteTwo(small));
        }
        // With a turn left the label holds the launch caption, which a countdown must not
        // overwrite.
        if (turnServerData!.left == 0 && mTurntableModel.adsTimeRun)
            launchAdsLabel.Value = Write(mTurntableModel.span2);

        static string Write(TimeSpan left) => $"{WriteTwo(left.Hours)}:{WriteTwo(left.Minutes)}:{WriteTwo(left.Seconds)}";
        // A span can be below zero, because the model lets a moment count only from a second after
        // it; such parts are written as 00.
        static string WriteTwo(int value) => Math.Max(0, value).ToString("D2", CultureInfo.InvariantCulture);
    }
}
