/*
 * Reacts to the fight in two ways: BattleEventNotify handles single events, and UpdateBattleShows
 * brings the failure panel and the support bar up to date on each call. Both write battleTime,
 * from which BattleVictory works out how long the fight took. Defeats gather in hasLost and
 * failureHints until UpdateVictory, called for a victory and for a rebirth, clears them. The
 * failure panel is built at the first hint that is due, so failureView is null until then.
 */
namespace HotFix.Kestrav;

using static BattleEventArg;

/// <summary>What the screen shows of the fight behind it: the banner of a victory, help for the enemies, a hint after defeats.</summary>
public sealed partial class MainView
{
    private readonly FailureHints failureHints = new();
    private readonly StageEndShow stageEndShow;
    private FailureView? failureView;

    /// <summary>A stage was lost since the last victory.</summary>
    private bool hasLost;

    private DateTimeOffset battleTime = GameEngine.Current.Clock.Now;

    /// <summary>The figure of who stands on the first position.</summary>
    private string FirstDevil => FormattableString.Invariant($"{compoundModel.GetBattleHeros().MinBy(static hero => hero.pos)?.heroid ?? CharacterConfig.AnyRascal}");

    private void BattleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not BattleEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case BattleNotifyEvent.Victory:
                // Stays off after a victory or a defeat until LevelLoadCompleted turns it on
                // again.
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
        // With nobody in battle this is 0, which hides the support display whatever the model
        // says.
        float left = isFought ? battleModel.supportLeftFillAmountTime : 0;
        Show("support", left > 0);
        if (left <= 0)
            return;
        SetText("supprotLeftTime", FormattableString.Invariant($"{battleModel.supprotLeftTime}s"));
        if (Find("supportImage")?.GetComponent<UISlicedFilledImage>() is { } bar)
            bar.fillAmount = left;
    }

    /// <summary>
    /// The time runs from the last battle start, or from the last update with nobody in battle if
    /// that came later. FirstDevil stands in when there is no leader.
    /// </summary>
    private void BattleVictory() => stageEndShow.ShowVictory(
        battleModel.currentLevel, battleModel.skip, GameEngine.Current.Clock.Now - battleTime, HotFixMode.Character.GetLeader(0)?.config.path ?? FirstDevil).Forget();

    private async Task SupprotHint()
    {
        Show("UI_shansuo", true);
        await GameEngine.Current.Scheduler.Delay(1000);
        // The screen may have been destroyed during the second of waiting.
        if (sceneObject.Exists())
            Show("UI_shansuo", false);
    }

    private void UpdateVictory()
    {
        hasLost = false;
        failureHints.Reset();
        failureView?.OnExit();
    }

    private void UpdateFailure()
    {
        // Only the first defeat after a victory or rebirth is shown; those that follow it are just
        // counted.
        if (!hasLost)
            stageEndShow.ShowDefeat(FirstDevil).Forget();
        hasLost = true;
        // IsDue counts the defeat as it answers, so it must stay behind the check: defeats in
        // other lock states don't count. When all count, hints come at the 2nd and the 7th defeat,
        // then none until Reset.
        if (EXTool.FunctionUnlockState(GameFunction.DefeatAdvice) is FunctionUnlockEnum.Unlocked or FunctionUnlockEnum.FirstLock && failureHints.IsDue())
            OpenFailure();
    }

    private void OpenFailure()
    {
        // The constructor refreshes the panel itself, so only an existing one needs OnRefresh.
        if (failureView is null)
            failureView = new FailureView(Find("failure")!);
        else
            failureView.OnRefresh();
    }

    private void LeaveBattleShows() => failureView?.OnExit();
}
