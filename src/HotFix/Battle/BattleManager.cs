namespace HotFix.Kestrav.Battle;

public enum BattleType
{
    None = 0,
    Normal = 1,
    Arena = 2,
    MagicVally = 3,
    ChaosCastle = 4,
}

/// <summary>Owns the running battle and changes between its kinds behind a black cut.</summary>
public sealed class BattleManager : GameFrameworkModule, IUpdate
{
    public BattleType currentBattleType { get; private set; }

    /// <summary>Ends the running battle and starts one of another kind under the black cut; calls back when it stands.</summary>
    public void ChangeBattle(BattleType type, NoneParamCallBack? del)
    {
        DestroyCurrentBattle();
        EXTool.OpenScreenCutMask(() =>
        {
            currentBattleType = type;
            del?.Invoke();
        });
    }

    /// <summary>Ends the running battle and starts another; completes when it stands and can be seen.</summary>
    public async Task StartBattle(BattleType type)
    {
        DestroyCurrentBattle();
        currentBattleType = type;
        await GameEngine.Current.Scheduler.NextFrame();
        EXTool.TrySetActive(EXTool.GetBattleCollectorObj("BattleCutMask"), false);
    }

    public void DestroyCurrentBattle() => currentBattleType = BattleType.None;

    public void OnUpdate() { }

    public override void OnClose() => DestroyCurrentBattle();
}
