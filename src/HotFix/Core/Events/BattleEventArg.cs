namespace HotFix.Kestrav;

/// <summary>Tells of something that happened in the running battle.</summary>
public sealed class BattleEventArg : GameEventArgs<BattleEventArg>
{
    public BattleNotifyEvent notifyEvnet;

    public object? param;

    public enum BattleNotifyEvent
    {
        None = 0, StartAddCharacter, AddCharacter, RemoveCharacter, RoleDieReady,
        RoleDie = 5, DestroyCharacter, ChaosCastleBattleResult, MagicVallyUpdateLevel, BattleHurtNotify,
        BattleHealNotify = 10, Victory, Lose, BattleLoseNotWait, RestartLevel,
        LevelUpdateReady = 15, LevelLoadCompleted, SetupBattleHero, RemoveBattleHero, SupportReceive,
        HpChangeNotify = 20, MpChangeNotify, BeAttack, OnReborn, UpgradeDevilSkill,
        RecvBattleStart = 25, LocaHeroLoadComplete, PassLevel, LevelEnd, ArenaBattleResult,
        ArenaHpLess = 30,
    }
}
