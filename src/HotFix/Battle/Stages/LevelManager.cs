namespace HotFix.Kestrav.Battle;

using static BattleEventArg;

/// <summary>
/// Leads from stage to stage. The server names each one; whatever ends it, a cut covers the fight until the next one stands. Each
/// way there is a method of the other part of this class.
/// </summary>
public sealed partial class LevelManager
{
    /// <summary>Seconds of game time after which a question without an answer is asked again.</summary>
    private const float Patience = 4;

    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly BattleModel battleModel = HotFixMode.GameModel.GetModel<BattleModel>();
    private readonly CompoundModel compoundModel = HotFixMode.GameModel.GetModel<CompoundModel>();
    private readonly CancellationTokenSource closed = new();
    private float waited;

    public LevelManager() => HotFixMode.Event.AddListener<BattleEventArg>(BattleEventNotify);

    public enum LevelState
    {
        /// <summary>A stage is fought, or its end is shown.</summary>
        Running = 0,
        Reborning = 1,

        /// <summary>The server was asked for the next stage.</summary>
        RequesetLevel = 2,
    }

    public LevelState levelState { get; private set; }

    /// <summary>The stage that is fought, or the last one until the next begins.</summary>
    public Level? currentLevel { get; private set; }

    public int currentLevelId
    {
        get => playerModel.currentLevel;
        set => playerModel.currentLevel = value;
    }

    public int supportLeftTime => currentLevel?.supportLeftTime ?? 0;

    public float supportLeftFillTime => currentLevel?.supportLeftFillAmount ?? 0;

    public LevelMakeConfig? currentLevelConfigMake => currentLevel?.levelMakeConfig;

    public void OnInit()
    {
        isWaitingForDevil = compoundModel.battleHero.Count == 0;
        BattleBase.ShowBattle();
        UpdateLevel();
    }

    /// <summary>Ends the present stage and asks for the next.</summary>
    public void UpdateLevel()
    {
        currentLevel?.OnDestroy();
        Ask();
    }

    /// <summary>Asks again when the line broke before the answer came.</summary>
    public void ReconnectRequesetLevel()
    {
        if (levelState == LevelState.RequesetLevel)
            Ask();
    }

    public void CurrentLevelEnd() => currentLevel?.OnDestroy();

    public void OnUpdate()
    {
        if (isWaitingForDevil && compoundModel.battleHero.Count > 0)
        {
            isWaitingForDevil = false;
            if (levelState == LevelState.Running)
                currentLevel?.Start().Forget();
        }
        currentLevel?.OnUpdate();
        if (levelState != LevelState.RequesetLevel)
            return;
        waited += GameEngine.Current.Clock.DeltaTime;
        if (waited >= Patience)
            Ask();
    }

    public void OnDestroy()
    {
        HotFixMode.Event.RemoveListener<BattleEventArg>(BattleEventNotify);
        closed.Cancel();
        if (isMasked)
            EXTool.CloseMask();
        fade?.Stop();
        BattleBase.ShowBattle();
    }

    private void Ask()
    {
        levelState = LevelState.RequesetLevel;
        waited = 0;
        battleModel.SendBattleStartReq();
    }

    private void BattleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not BattleEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case BattleNotifyEvent.Victory:
                ShowBattleWinBlackCut().Forget();
                break;
            case BattleNotifyEvent.Lose:
                ShowBattleLoseBlackCut().Forget();
                break;
            case BattleNotifyEvent.RestartLevel:
                ShowRestartBlackCut().Forget();
                break;
            case BattleNotifyEvent.OnReborn:
                ShowRebornBlackCut().Forget();
                break;
            case BattleNotifyEvent.RecvBattleStart when BattleNews.RecvBattleStart.TryRead(news, out var answer):
                StartNewLevel(answer).Forget();
                break;
        }
    }
}
