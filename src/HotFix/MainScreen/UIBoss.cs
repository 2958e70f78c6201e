namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The warning before a stage with a boss.</summary>
public sealed class UIBoss(UIView parentView) : UIComponent(parentView), IUpdate
{
    private const int BossStage = 1;
    private const int LastWrittenStage = 500;
    private const int Delay = 1000;
    private const float animeTime = 2;

    private readonly BattleModel battleModel = HotFixMode.GameModel.GetModel<BattleModel>();
    private readonly ChaosCastleModel castleModel = HotFixMode.GameModel.GetModel<ChaosCastleModel>();
    private float curTime;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        Show("Win", false);
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.UpdateLevel } && IsBossStage(battleModel.currentLevel)
            || arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.ChaosCastleStart1 } && castleModel.curIsBossApartment)
            Warn().Forget();
    }

    public void OnUpdate()
    {
        if (Find("Win") is not { ActiveSelf: true } banner)
            return;
        curTime += GameEngine.Current.Clock.DeltaTime;
        if (curTime < animeTime)
            return;
        curTime = 0;
        banner.SetActive(false);
    }

    private bool IsBossStage(int level) => level > LastWrittenStage
        ? battleModel.GetLevelMakeConfig(level)?.type == BossStage
        : battleModel.levelCombatConfigDic.Values.FirstOrDefault(row => row.level == level)?.type == BossStage;

    private async Task Warn()
    {
        if (!await Wait(Delay))
            return;
        Show("Win", true);
        HotFixMode.Audio.PlayUISound("warning .wav");
    }
}
