/*
 * Sets up the main screen, drives it frame by frame and hands events on to the topics of the
 * class. The constructor makes the parts that last as long as the view, while OnEnter and OnExit
 * start and stop what belongs to one stay, such as the battle listener. OnEnter doesn't wait for
 * the HUD: InitView loads it alongside and fills the board once the pieces are there. After that
 * OnUpdate moves the board, battle shows, panels and timers, and HandleEventNotify offers each UI
 * event to the button, amount and panel handlers before its own cases.
 */
using System.Globalization;
using System.Numerics;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>
/// The main screen: the fight above, the six positions and the board below it, and around them everything that the player has
/// opened so far. Each file of the class holds one topic, as each file of the template holds one zone.
/// </summary>
[UIView("Main")]
public sealed partial class MainView : UIView, IUpdate
{
    // Whatever covers others draws so far above the screen's own layer.
    private const int MenuOrder = 1;
    private const int WallOrder = 2;
    private const int PanelOrder = 5;
    /// <summary>
    /// Higher than the panels, so that the bar's buttons stay on top of an open panel and can
    /// switch or close it.
    /// </summary>
    private const int BottomOrder = 20;

    /// <summary>From pixels of the pointer to the view's units.</summary>
    internal const float screenRatio = 1080 / Screen.Width;

    /// <summary>
    /// Seconds that the copy of the touch effect lives before it is destroyed.
    /// </summary>
    private const float TapTime = 1.5f;

    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly CompoundModel compoundModel = HotFixMode.GameModel.GetModel<CompoundModel>();
    private readonly BattleModel battleModel = HotFixMode.GameModel.GetModel<BattleModel>();
    private readonly InboxModel inboxModel = HotFixMode.GameModel.GetModel<InboxModel>();

    private readonly Every boxSecond = new(1);
    private readonly Every clockSecond = new(1);

    private readonly MergeBoard board;

    /// <summary>The player has just been reborn, and the stages begin anew.</summary>
    private bool isReborn;

    public MainView(SceneObject sceneObject) : base(sceneObject)
    {
        board = new MergeBoard(this);
        stageEndShow = new StageEndShow(Find("Pass")!, Find("PassBoss")!, Find("Rehearsal")!);
        unlockShow = new UnlockShow(Find("UI_gongneng1")!);
        // BindButtons has to follow, since the list is null until this assignment.
        buttons = MakeButtons();
        BindButtons();
        // Shown under the same condition under which OnUpdate fills it, and blank until the first
        // tick of the clock.
        Show("serverTime", !GameMode.Instance.ConnectOtherServer);
        SetText("serverTime", "");
    }

    public override void OnEnter(params object?[] parameters)
    {
        board.OnEnter();
        base.OnEnter();
        RaiseOrder("functionBtn", WallOrder);
        RaiseOrder("SubWin", PanelOrder);
        RaiseOrder("Bottom", BottomOrder);
        FoldMenu();
        HotFixMode.Audio.PlayBackgroundMusic(SharedMusic.MainScreen);
        // Paired with the removal in OnExit; an entry without that exit would leave the listener
        // registered.
        HotFixMode.Event.AddListener<BattleEventArg>(BattleEventNotify);
        InitView().Forget();
        Show("box", compoundModel.boxTime > 0);
        ShowPlayer();
        ShowStage();
        ShowButtons();
        AskServer();
        ShowBadges();
        HotFixMode.Ads.CheckAdsCachePack();
        // Has to come after ShowButtons: a button that appears while this is true is queued as a
        // new unlock. Set earlier, it could announce functions that the player has had for long.
        isEntered = true;
    }

    public override void OnExit()
    {
        // Takes leave in the reverse order of OnEnter, the base before the board.
        base.OnExit();
        board.OnExit();
        isEntered = false;
        HotFixMode.Event.RemoveListener<BattleEventArg>(BattleEventNotify);
        LeaveBattleShows();
        HotFixMode.UI.Sky.Clear();
    }

    public override void OnResume()
    {
        base.OnResume();
        // The world map has music of its own.
        if (!IsPanelOpen(SubUIViewEnum.World))
            HotFixMode.Audio.PlayBackgroundMusic(SharedMusic.MainScreen);
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        // OnExit calls this too, so the board must bear a second call when the view was left
        // before it is destroyed.
        board.OnExit();
        DestroyPanels();
    }

    public void OnUpdate()
    {
        // The timer is asked only while the box shows, because the left side decides first.
        if (Find("box")!.ActiveSelf && boxSecond.HasPassed())
            TimeShow(compoundModel.boxTime, Find<Text>("boxTime"));
        board.OnUpdate();
        UpdateBattleShows();
        UpdatePanels();
        UpdateDrops();
        ShowTap();
        UpdateBubble();
        // New unlocks wait while a unit is being dragged or the fight is out of sight.
        if (board.Hand.dragCompoundHero is null && HotFixMode.UI.IsFightSeen)
            unlockShow.OnUpdate();
        if (!GameMode.Instance.ConnectOtherServer && clockSecond.HasPassed())
            SetText("serverTime", EXTool.GetServerNowTime(playerModel.ServerNowTime).ToString(HotFixMode.Localization.Get("Main_ServerTime"), CultureInfo.InvariantCulture));
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        // None of these three can stop the event, so one piece of news may be answered in several
        // places.
        HandleButtonNotify(news);
        HandleAmountNotify(news);
        HandlePanelNotify(news);
        switch (news.notifyEvnet)
        {
            case UINotifyEvent.UpdateLevel:
                // Stays true from OnReborn until the next level update, and falls before ShowStage
                // so that the stage is drawn with the flag already cleared.
                isReborn = false;
                ShowStage();
                ShowBindingAccount();
                break;
            case UINotifyEvent.OnReborn:
                isReborn = true;
                break;
            case UINotifyEvent.MainViewBoxTimeChange:
                Show("box", compoundModel.boxTime > 0);
                break;
        }
    }

    /// <summary>A placement that wasn't dragged starts from the unit's place on the board.</summary>
    public void SetBeginPos(ulong unit) => board.Hand.SetBeginPos(unit);

    /// <summary>Loads the shared pieces one after the other and fills the board.</summary>
    private async Task InitView()
    {
        await LoadHud();
        // The player may have left during the loading, and then there is no board to fill.
        if (isClose || !sceneObject.Exists())
            return;
        board.Refresh();
        compoundModel.SendHeroMaxSize();
    }

    private async Task LoadHud()
    {
        // Each load is awaited before the next begins, so the pieces arrive in this fixed order.
        await LoadAmounts();
        await LoadUIComponent(UIComponentEnum.BossTips, Find("fight")!);
        await LoadUIComponent(UIComponentEnum.BattleControllerCom, Find("fight")!);
        await LoadUIComponent(UIComponentEnum.FightValue, Find("fightValue")!);
        // The cast gives null when the piece is missing or of another type; the next line then
        // does nothing.
        board.uIBattlePlace = await LoadUIComponent(UIComponentEnum.BattlePosCom, Find("fight")!) as UIBattlePlace;
        board.uIBattlePlace?.SetBattlePlaceCanvas(this);
    }

    private void AskServer()
    {
        playerModel.SendLevelRanking();
        HotFixMode.GameModel.GetModel<SigninModel>().SendSignin();
        HotFixMode.GameModel.GetModel<AdsModel>().SendCompoundAds(AdsModel.MainScreen);
        inboxModel.SendOpenInbox();
    }

    private void RaiseOrder(string key, int above)
    {
        // A nested canvas follows its parent's order unless it overrides the sorting, so both
        // values are needed. At depth 10 the wall buttons get 12, the panels 15 and the bottom bar
        // 30.
        var canvas = Find(key)!.GetOrAddComponent<Canvas>();
        (canvas.OverrideSorting, canvas.SortingOrder) = (true, depth + above);
    }

    /// <summary>Answers every touch of the screen, also one on a button.</summary>
    private void ShowTap()
    {
        var pointer = GameEngine.Current.Pointer;
        if (!pointer.WasPressed || Find("UI_pingmudianji") is not { } template)
            return;
        // The copy stays hidden until it is placed and scaled, so it never flashes up at the
        // template's own position.
        var tap = EXTool.Clone(template, template.Name, show: false);
        // Pointer positions count from a corner, local ones from the centre, so half the screen is
        // taken off first. With a half width of 540 and a ratio of 1, a touch at X 810 lands at
        // 270.
        tap.Transform.LocalPosition = new Vector3(
            (pointer.Position.X - GlobalVariable.screenWidthHalf) * screenRatio, (pointer.Position.Y - GlobalVariable.screenHeightHalf) * screenRatio, 0);
        tap.Transform.LocalScale = new Vector3(0.5f);
        tap.SetActive(true);
        // Each touch makes a copy of its own, and quick touches overlap; without this step the
        // copies would pile up.
        tap.Sequence().Wait(TapTime).Call(tap.Destroy);
    }
}
