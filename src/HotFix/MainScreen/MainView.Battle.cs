namespace HotFix.Kestrav;

using static BattleEventArg;

/// <summary>What the screen shows of the fight behind it: the banner of a victory, help for the enemies, a hint after defeats.</summary>
public sealed partial class MainView
{
    private readonly FailureHints failureHints = new();
    private readonly VictoryShow victoryShow;
    private FailureView? failureView;

    private DateTimeOffset battleTime = GameEngine.Current.Clock.Now;

    private void BattleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not BattleEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case BattleNotifyEvent.Victory:
                board.isUpdateBattle = false;
                UpdateVictory();
                break;
            case BattleNotifyEvent.OnReborn:
                UpdateVictory();
                break;
            case BattleNotifyEvent.Lose:
                board.isUpdateBattle = false;
                UpdateFailure();
                break;
            case BattleNotifyEvent.LevelLoadCompleted:
                board.isUpdateBattle = true;
                break;
            case BattleNotifyEvent.SupportReceive:
                SupprotHint().Forget();
                break;
            case BattleNotifyEvent.RecvBattleStart:
                battleTime = GameEngine.Current.Clock.Now;
                break;
            case BattleNotifyEvent.PassLevel:
                BattleVictory();
                break;
        }
    }

    /// <summary>Counts down to the help that the kingdom gets.</summary>
    private void UpdateBattleShows()
    {
        failureView?.OnUpdate();
        bool isFought = compoundModel.battleHero.Count > 0;
        // The very first stage waits for somebody to send into it.
        if (!isFought)
            battleTime = GameEngine.Current.Clock.Now;
        int left = isFought ? battleModel.supprotLeftTime : 0;
        Show("support", left > 0);
        if (left <= 0)
            return;
        SetText("supprotLeftTime", FormattableString.Invariant($"{left}s"));
        if (Find("supportImage")?.GetComponent<UISlicedFilledImage>() is { } bar)
            bar.fillAmount = battleModel.supportLeftFillAmountTime;
    }

    private void BattleVictory()
    {
        string devil = HotFixMode.Character.GetLeader(0)?.config.path ?? compoundModel.GetBattleHeros().Select(static hero => $"{hero.heroid}").FirstOrDefault("100001");
        victoryShow.Play(battleModel.currentLevel, battleModel.skip, GameEngine.Current.Clock.Now - battleTime, devil).Forget();
    }

    private async Task SupprotHint()
    {
        Show("UI_shansuo", true);
        await GameEngine.Current.Scheduler.Delay(1000);
        if (sceneObject.Exists())
            Show("UI_shansuo", false);
    }

    private void UpdateVictory()
    {
        failureHints.Reset();
        failureView?.OnExit();
    }

    private void UpdateFailure()
    {
        if (EXTool.FunctionUnlockState(GameFunction.DefeatAdvice) is FunctionUnlockEnum.Unlocked or FunctionUnlockEnum.FirstLock && failureHints.IsDue())
            OpenFailure();
    }

    private void OpenFailure()
    {
        if (failureView is null)
            failureView = new FailureView(Find("failure")!);
        else
            failureView.OnRefresh();
    }

    private void LeaveBattleShows() => failureView?.OnExit();
}
