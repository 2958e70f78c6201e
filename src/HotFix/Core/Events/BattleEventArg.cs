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

    /// <summary>Tells every listener; they are called before this returns.</summary>
    public static void Raise(object? sender, BattleNotifyEvent kind, object? param = null) =>
        HotFixMode.Event.Trigger(sender, new BattleEventArg { notifyEvnet = kind, param = param });

    /// <summary>Says that a devil was placed while a stage runs, and how it comes: its shares of health and magic, and the seconds until its skill.</summary>
    /// <param name="replaced">The devil whose place it takes, 0 for none.</param>
    public static void RaiseSetupHero(ulong guid, ulong replaced, float hpFill, float mpFill, float skillWait) =>
        Raise(replaced, BattleNotifyEvent.SetupBattleHero, new object[] { guid, hpFill, mpFill, skillWait });

    /// <summary>Says that a devil has left its place.</summary>
    public static void RaiseRemoveHero(object sender, ulong guid) => Raise(sender, BattleNotifyEvent.RemoveBattleHero, guid);
}
