/*
 * Lists the castles as cards in a scroll view and asks the server for the room behind a tapped
 * gate. OnEnter builds the list from the model's rows and progress and scrolls to the latest open
 * castle. A tap passes the checks of OnClickEnter and sends a request; the ChaosCastleData
 * notification then either redraws the cards or, if the model's EntersAtOnce is set, changes the
 * battle and lets ShowRooms put the doors in this view's place. Cards count from 0, but
 * GetProgress and the messages count castles from 1.
 */
using System.Numerics;
using HotFix.Kestrav.Battle;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The lobby of the castles: a gate for each with its master in it, the keys, and the way to the shop.</summary>
[UIView("ChaosCastle")]
public sealed class ChaosCastleView : UIView, IUpdate
{
    /// <summary>So that the masters fit into their gates; wings and tools must not stick out of the bars.</summary>
    private const float MasterScale = 0.86f;
    private const float ScaleBehindBars = 0.66f;

    private readonly ChaosCastleModel castleModel = HotFixMode.GameModel.GetModel<ChaosCastleModel>();
    private readonly BattleModel battleModel = HotFixMode.GameModel.GetModel<BattleModel>();
    private readonly SceneObject top;
    private readonly SceneObject bottom;
    private readonly UICircularScrollView castles;
    private readonly ScrollView scroll;
    private CastleKeyPlugin? castleKeyPlugin;

    public ChaosCastleView(SceneObject uiView) : base(uiView)
    {
        top = Find("top")!;
        bottom = Find("bottom")!;
        castles = EXTool.GetReferceKey<UICircularScrollView>(Find("center"), "Scroll View")!;
        // Sits on the same object as castles: that one fills the cards, this one holds the
        // position and can be locked.
        scroll = castles.Owner.GetComponent<ScrollView>()!;
        OnClick(EXTool.GetReferceKey(bottom, "shopbtn"), static () => HotFixMode.UI.Open<ChaosCastleShopBaseView>());
        ShowAmount(EXTool.GetReferceKey<Text>(bottom, "value"), CoinEnum.ChaosCoin);
        CastleRewards.Bind(EXTool.GetReferceKey(bottom, "icons"));
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        HotFixMode.Audio.PlayBackgroundMusic(SharedMusic.Map);
        // The cards below are drawn from what the model holds now; a ChaosCastleData notification
        // redraws them later.
        castleModel.AskForKeys();
        castleKeyPlugin = new CastleKeyPlugin(EXTool.GetReferceKey(top, "key")!, CastleKeyPluginAdverDirection.Up);
        // Init names the method that fills a card, so it comes before ShowList. ShowLatest comes
        // last, as it measures the first card and the content's height.
        castles.Init(InitScrollViewItem);
        castles.ShowList(castleModel.chaosCastleConfigList.Count);
        ShowLatest();
        GuideManager.SendTirggerEvent(GuideTriggerConst.OPEN_CHOAS_CASTLE);
    }

    public override void OnExit()
    {
        base.OnExit();
        castleKeyPlugin?.OnExit();
    }

    public void OnUpdate()
    {
        castleKeyPlugin?.OnUpdate();
        // What a guide points at must stay where it is.
        scroll.Vertical = !GuideManager.CheckGuidePlaying();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case UINotifyEvent.UpdateLevel:
                castles.UpdateList();
                break;
            // Must stand before the case without a condition, which is thereby left with the times
            // when EntersAtOnce is true.
            case UINotifyEvent.ChaosCastleData when !castleModel.EntersAtOnce:
                castles.UpdateList();
                break;
            case UINotifyEvent.ChaosCastleData:
                // The lobby isn't removed here but in ShowRooms, which is handed over as the
                // callback.
                HotFixMode.Battle.ChangeBattle(BattleType.ChaosCastle, ShowRooms);
                break;
        }
    }

    protected override void OnClickClose(SceneObject go)
    {
        base.OnClickClose(go);
        // Whoever goes back hears the main screen again.
        HotFixMode.UI.GetUIView<MainView>()?.OnResume();
    }

    private static void ShowRooms()
    {
        HotFixMode.UI.RemoveUI<ChaosCastleView>(isDestroy: true);
        // Unlike the lobby, the main screen is removed without being destroyed.
        HotFixMode.UI.RemoveUI<MainView>(isDestroy: false);
        HotFixMode.UI.Open<ChaosCastleSelectView>();
    }

    /// <summary>Moves the list until the gate that opened last stands below those before it.</summary>
    private void ShowLatest()
    {
        // Gives the number of the last open castle, counted from 1, or 0 when none is open or the
        // list is empty.
        int latest = Enumerable.Range(1, castleModel.chaosCastleConfigList.Count).LastOrDefault(castle => castleModel.GetProgress(castle).IsOpen);
        // Without a first card there is no height to reckon with, so the list stays where it is.
        if (castles.GetCell(0) is not { } gate)
            return;
        // Never below 0, since Math.Clamp throws when its upper bound is less than its lower one.
        float longest = Math.Max(0, scroll.Content.Transform.Height - scroll.Viewport.Height);
        // Leaves one row above the latest gate. With m_Row 1, cards 300 high and a spacing of 20,
        // castle 4 gives (3 - 1) * 320 = 640: castles 1 and 2 are scrolled past and 3 stands on
        // top. Castle 1 gives -320 and no open castle -640, and both are raised to 0.
        scroll.ContentPosition = new Vector2(0, Math.Clamp(((latest - 1) / castles.m_Row - 1) * (gate.Transform.Height + castles.m_Spacing), 0, longest));
    }

    /// <summary>
    /// A card can be filled more than once, so each mark is set to shown or hidden every time and
    /// nothing is left over from before.
    /// </summary>
    private void InitScrollViewItem(SceneObject card, int i)
    {
        var row = castleModel.chaosCastleConfigList[i];
        var progress = castleModel.GetProgress(i + 1);
        // Reaching best_stage exactly is enough; OnClickEnter compares in the same way.
        bool isStageMissing = battleModel.currentBestLevel < row.best_stage;
        bool isWaiting = progress is { IsOpen: true, IsUnderWay: false };

        EXTool.SetText(EXTool.GetReferceKey(card, "namebg"), "Text", EXTool.Format(row.name, i + 1));
        EXTool.SetText(EXTool.GetReferceKey(card, "tujianbg"), "Text", EXTool.Format("ChaosCastle_Desc16", row.level_min, row.level_max));
        EXTool.SetTexture(EXTool.GetReferceKey<Image>(card, "gate"), "Castle", FormattableString.Invariant($"gate{row.map}.png"), pathType: 1).Forget();
        var icon = EXTool.GetReferceKey(card, "icon")!;
        EXTool.LoadSkeletonIcon(icon, row.icon);
        icon.Transform.LocalScale = new Vector3(progress.IsOpen ? MasterScale : ScaleBehindBars);

        // An open castle that isn't under way shows either nexttips or bestStageLock: with a
        // best_stage of 40, a currentBestLevel of 39 shows bestStageLock and 40 shows nexttips.
        Show("lock", !progress.IsOpen);
        Show("nexttips", isWaiting && !isStageMissing);
        Show("bestStageLock", isWaiting && isStageMissing);
        Show("nowtips", progress.IsUnderWay);
        EXTool.SetText(EXTool.GetReferceKey(card, "nowtips"), "Text", EXTool.Format("ChaosCastle_Desc17", i + 1, progress.Room));
        EXTool.SetText(card, "bestStageLockTips", EXTool.Format("ChaosCastle_Desc44", row.best_stage));
        OnClick(EXTool.GetReferceKey(card, "enter"), () => OnClickEnter(i + 1));

        void Show(string key, bool isShown) => EXTool.TrySetActive(EXTool.GetReferceKey(card, key), isShown);
    }

    /// <summary>
    /// The first condition that fails picks the tip: the gate, then the stage, then the times,
    /// where missing castleData counts as none. If all hold, the request names the room from the
    /// castle's progress, and the screen changes only with the notification.
    /// </summary>
    private void OnClickEnter(int castle)
    {
        var progress = castleModel.GetProgress(castle);
        int stage = castleModel.chaosCastleConfigList[castle - 1].best_stage;
        // The tip names the castle before this one: a tap on closed castle 3 speaks of castle 2.
        if (!progress.IsOpen)
            EXTool.TextTips(EXTool.Format("Castle_Closed", castle - 1));
        else if (battleModel.currentBestLevel < stage)
            EXTool.TextTips(EXTool.Format("ChaosCastle_Desc44", stage));
        else if (castleModel.castleData is not { times: > 0 })
            EXTool.TextTips("ChaosCastle_Desc25");
        else
            castleModel.SendCastleData(new Msg_CastleDataReq { castleid = (uint)castle, castleapart = (uint)progress.Room });
    }
}
