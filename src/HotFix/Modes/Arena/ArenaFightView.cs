/*
 * Runs the screen of an arena fight from its start to the opening of the result. OnEnter forces
 * automatic skills on, listens to battle events and starts the battle; Begin fills both health
 * bars once that start is done. From then on battle events feed the bars and the damage ranking,
 * while OnUpdate moves them frame by frame. The end takes two steps: Report sends the outcome
 * through ArenaModel, and the server's answer comes back as a UI notification that opens the
 * result view. OnExit gives back the global skill switch and the listener taken in OnEnter.
 */
using HotFix.Kestrav.Battle;

namespace HotFix.Kestrav;

using static BattleEventArg;
using static UINotifyEventArg;

/// <summary>The screen over an arena fight. Parameter: the rival's devils. Skills go off by themselves here, whatever the player's switch says elsewhere.</summary>
[UIView("Arena")]
public sealed partial class ArenaFightView : UIView, IUpdate
{
    private const string Music = "zhandou1.mp3";
    private const string Question = "Arena_Desc39";
    private const float SlowSeconds = 2;

    private readonly ArenaModel arenaModel = HotFixMode.GameModel.GetModel<ArenaModel>();
    private readonly Msg_ArenaOpenAck arenaOpenData;
    private readonly SceneObject top;
    private readonly SceneObject middleBottom;
    private readonly ArenaHpItem ownerAhi;
    private readonly ArenaHpItem enemyAhi;
    private readonly DamageRanking ranking;
    /// <summary>
    /// Stays null when the current battle is of another kind; Begin then starts nothing, and the
    /// calls that hand in a loss do nothing.
    /// </summary>
    private ArenaBattle? arenaBattle;
    private bool lastAutoSkillState;
    /// <summary>
    /// Kept by Report for ShowResult, which runs only after the server has answered.
    /// </summary>
    private bool isWin;

    public ArenaFightView(SceneObject sceneObject) : base(sceneObject)
    {
        top = Find("top")!;
        middleBottom = Find("middleBottom")!;
        arenaOpenData = arenaModel.arenaOpenData ?? new Msg_ArenaOpenAck();
        OnClick(EXTool.GetReferceKey(top, "Option"), static () => HotFixMode.UI.Open<MainSetView>());
        ownerAhi = new ArenaHpItem(EXTool.GetReferceKey(top, "owner")!, 0, arenaOpenData);
        enemyAhi = new ArenaHpItem(EXTool.GetReferceKey(top, "enemy")!, 1, arenaOpenData);
        ranking = new DamageRanking(middleBottom);
        HotFixMode.Audio.PlayBackgroundMusic(Music);
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        // Must be read before the next line overwrites the switch, as OnExit restores this value.
        lastAutoSkillState = GlobalVariable.isAutoSkill;
        GlobalVariable.isAutoSkill = true;
        LoadComponents().Forget();
        // Listening begins before Begin runs, so events raised while the battle starts are not
        // missed.
        HotFixMode.Event.AddListener<BattleEventArg>(BattleEventNotify);
        arenaBattle = HotFixMode.Battle.GetCurrentBattle() as ArenaBattle;
        Begin(parameters.ElementAtOrDefault(0) as List<DevilData> ?? []).Forget();
    }

    public override void OnExit()
    {
        base.OnExit();
        // Whoever gets out by another door, such as a new language, has lost. Without a role there is nobody to tell it.
        if (arenaModel.arenaOpenData is not null)
            arenaBattle?.HandleBattleResult(false);
        GlobalVariable.isAutoSkill = lastAutoSkillState;
        // Removed after the loss is handed in, so an event raised by that call still arrives here.
        HotFixMode.Event.RemoveListener<BattleEventArg>(BattleEventNotify);
    }

    public void OnUpdate()
    {
        EXTool.SetText(top, "battleTime", EXTool.FormatTime2((int)arenaModel.arenaBattleTime));
        ownerAhi.OnUpdate();
        enemyAhi.OnUpdate();
        ranking.OnUpdate();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case UINotifyEvent.ArenaEnd when ViewNews.ArenaEnd.TryRead(news, out var answer):
                ShowResult(answer).Forget();
                break;
            case UINotifyEvent.DisconnectionReset:
                CastAgain().Forget();
                break;
        }
    }

    protected override void OnClickClose(SceneObject go) => HotFixMode.UI.Ask(Question, () => arenaBattle?.HandleBattleResult(false));

    private async Task Begin(List<DevilData> rivals)
    {
        if (arenaBattle is null)
            return;
        await arenaBattle.StartBattle(rivals);
        // The screen may have been closed during the wait.
        if (isClose)
            return;
        // The value 1 makes each side sum its characters' maximum health afresh, which is why this
        // waits for StartBattle.
        ownerAhi.CalculationHpParameter(1);
        enemyAhi.CalculationHpParameter(1);
    }

    private async Task LoadComponents()
    {
        (UIComponentEnum Kind, string Parent)[] pieces =
        [
            (UIComponentEnum.BattleControllerCom, "AutoController"), (UIComponentEnum.BattlePosCom, "BattlePos"),
            (UIComponentEnum.SoulFightValue, "Fight"), (UIComponentEnum.GoodsCom, "Goods"),
        ];
        // Pieces load one after another, and a screen closed meanwhile stops the rest.
        foreach (var (kind, parent) in pieces)
        {
            if (await LoadUIComponent(kind, EXTool.GetReferceKey(middleBottom, parent)!) is UIBattlePlace places)
                places.SetBattlePlaceCanvas(this);
            if (isClose)
                return;
        }
    }

    /// <summary>A broken line switches the helpers off for everybody who listens; here they go on.</summary>
    private async Task CastAgain()
    {
        // One frame later the other listeners have handled the same reset, so their switching off
        // cannot undo this switching on.
        await GameEngine.Current.Scheduler.NextFrame();
        if (!isClose)
            ViewNews.ChangeAutoSkill.Raise(this, true);
    }

    private void BattleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not BattleEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case BattleNotifyEvent.BattleHurtNotify when sender is LocalHero { heroItem: { } hero } && BattleNews.BattleHurtNotify.TryRead(news, out long hurt):
                ranking.CalculateDamage(hero.guid, hurt);
                break;
            // The sender does not matter here: the character whose health changed travels in param
            // and picks the bar.
            case BattleNotifyEvent.HpChangeNotify when news.param is LocalHero:
                ownerAhi.HandleHpChange();
                break;
            case BattleNotifyEvent.HpChangeNotify when news.param is Enemy:
                enemyAhi.HandleHpChange();
                break;
            // Both sides shrink by the same part: with 0.25, a maximum of 1000 becomes 750, and
            // the fill is reckoned against that.
            case BattleNotifyEvent.ArenaHpLess when BattleNews.ArenaHpLess.TryRead(news, out float part):
                ownerAhi.CalculationHpParameter(part);
                enemyAhi.CalculationHpParameter(part);
                break;
            case BattleNotifyEvent.ArenaBattleResult when BattleNews.ArenaBattleResult.TryRead(news, out uint flag):
                Report(flag);
                break;
        }
    }

    private void Report(uint flag)
    {
        isWin = flag == 1;
        // The question about leaving may still be open, and a late yes would hand in a loss for a
        // fight already decided.
        HotFixMode.UI.TakeBack(Question);
        arenaModel.SendArenaEnd(new Msg_ArenaEndReq
        {
            bwin = flag, targetid = arenaOpenData.targetid, second = (uint)arenaModel.arenaBattleTime,
            battletime = (uint)(GameEngine.Current.Clock.RealTime - arenaModel.actualBattleTime),
        });
    }

    /// <summary>
    /// The mask covers the slow motion and the push of the result; the finally block lifts it even
    /// after an early return or an exception.
    /// </summary>
    private async Task ShowResult(Msg_ArenaEndAck answer)
    {
        EXTool.OpenMask();
        try
        {
            await EXTool.SlowMotion(SlowSeconds);
            if (isClose)
                return;
            // Ranks are updated before the first entry is taken as the best devil. An empty list
            // gives null, which the result view accepts.
            ranking.UpdateRank();
            await HotFixMode.UI.Push<ArenaResultView>(UILayer.Low, allowMulti: false, isWin, answer, ranking.devilHurtItemList.FirstOrDefault());
        }
        finally
        {
            EXTool.CloseMask();
        }
    }
}
