namespace HotFix.Kestrav.Battle;

/// <summary>The battle behind the main screen: it goes from stage to stage for as long as one looks on.</summary>
public sealed class NormalBattle : BattleBase
{
    public LevelManager? levelManager { get; private set; }

    /// <summary>The stage itself; made stages say by their formula how strong they are.</summary>
    public override int? EnemyLevel
    {
        get
        {
            int stage = battleModel.currentLevel;
            return stage > LevelConfig.LastWritten && battleModel.currentLevelConfigMake is { } rule
                ? rule.level + (rule.level_add * (stage - rule.stage_min))
                : stage;
        }
    }

    public override void OnInit()
    {
        base.OnInit();
        levelManager = new LevelManager();
        levelManager.OnInit();
    }

    public override void OnUpdate()
    {
        base.OnUpdate();
        levelManager?.OnUpdate();
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        levelManager?.CurrentLevelEnd();
        levelManager?.OnDestroy();
    }

    /// <summary>The stages' own flow listens.</summary>
    public override void HandleBattleEvnetNotify(object? sender, IEventArgs? arg) { }
}
