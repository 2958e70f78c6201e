namespace HotFix.Kestrav;

/// <summary>Tells of something that happened in the running battle.</summary>
public sealed class BattleEventArg : GameEventArgs<BattleEventArg>
{
    public BattleNotifyEvent notifyEvnet;

    /// <summary>Whom it is about, or what <see cref="BattleNews"/> says.</summary>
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

    /// <summary>Says that a devil has left its place.</summary>
    public static void RaiseRemoveHero(object sender, ulong guid) => BattleNews.RemoveBattleHero.Raise(sender, guid);
}
