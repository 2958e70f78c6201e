/*
 * Shows a banner when a boss stage or a boss fight of the castle begins. HandleEventNotify finds
 * the fight and its boss and starts Warn, which fills in portrait and name, waits, and then shows
 * the banner; OnUpdate hides it after animeTime. The banner takes its place in the sky while it is
 * shown, and both OnUpdate and OnExit give that place back.
 */
using HotFix.Kestrav.Battle;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The warning before a stage with a boss, with the portrait that he sends ahead.</summary>
public sealed class UIBoss(UIView parentView) : UIComponent(parentView), IUpdate
{
    private const int Delay = 1000;
    private const float animeTime = 2;

    private readonly BattleModel battleModel = HotFixMode.GameModel.GetModel<BattleModel>();
    private readonly ChaosCastleModel castleModel = HotFixMode.GameModel.GetModel<ChaosCastleModel>();
    private float curTime;

    /// <summary>The fight whose boss the siren has sounded for. Who tries again and again needn't hear it each time.</summary>
    private int announced;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        Show("Win", false);
    }

    public override void OnExit()
    {
        base.OnExit();
        HotFixMode.UI.Sky.Leave(SkyBanner.Boss);
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        // A battle that isn't a NormalBattle, or has no level yet, gives boss 0.
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.UpdateLevel } && battleModel.IsBossStage(battleModel.currentLevel))
            Warn(battleModel.currentLevel, (HotFixMode.Battle.GetCurrentBattle() as NormalBattle)?.levelManager?.currentLevel?.BossId ?? 0).Forget();
        else if (arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.ChaosCastleStart1 } && castleModel.curIsBossApartment)
            Warn((int)castleModel.currentCombat, battleModel.levelCombatConfigDic.GetValueOrDefault((int)castleModel.currentCombat)?.bossID ?? 0).Forget();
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
        HotFixMode.UI.Sky.Leave(SkyBanner.Boss);
    }

    private async Task Warn(int fight, int boss)
    {
        // With boss 0 the portrait and name stay as they are, but the banner still comes.
        if (boss != 0)
        {
            EXTool.LoadSkeletonIcon(Find("boss"), FormattableString.Invariant($"{boss}"));
            SetText("name", HotFixMode.Localization.Get(FormattableString.Invariant($"hero_{boss}")));
        }
        // When the wait reports false, neither the sky is taken nor the banner shown.
        if (!await Wait(Delay))
            return;
        HotFixMode.UI.Sky.Take(SkyBanner.Boss);
        Show("Win", true);
        // Only the last fight is remembered: 40, 40, 50, 40 sounds the siren at the first, third
        // and fourth.
        if (announced != fight)
            HotFixMode.Audio.PlayUISound("warning .wav");
        announced = fight;
    }
}
