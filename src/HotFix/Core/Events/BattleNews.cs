namespace HotFix.Kestrav;

using Battle;
using static BattleEventArg;

/// <summary>What news of the battle carry, unless it is only the one whom they are about.</summary>
public static class BattleNews
{
    /// <summary>A devil was placed while a stage runs, in the place of another (0 for none): how he comes, in shares of health and magic, and the seconds until his skill.</summary>
    public static readonly News<(ulong Devil, ulong Replaced, float Health, float Magic, float SkillWait)> SetupBattleHero = new(BattleNotifyEvent.SetupBattleHero);

    /// <summary>A devil has left its place.</summary>
    public static readonly News<ulong> RemoveBattleHero = new(BattleNotifyEvent.RemoveBattleHero);

    /// <summary>The sender was struck.</summary>
    public static readonly News<(Character Attacker, long Damage)> BeAttack = new(BattleNotifyEvent.BeAttack);

    /// <summary>The sender has hurt somebody.</summary>
    public static readonly News<long> BattleHurtNotify = new(BattleNotifyEvent.BattleHurtNotify);

    /// <summary>The sender was healed.</summary>
    public static readonly News<(Character Healer, long Amount)> BattleHealNotify = new(BattleNotifyEvent.BattleHealNotify);

    public static readonly News<Msg_BattleStartAck> RecvBattleStart = new(BattleNotifyEvent.RecvBattleStart);

    /// <summary>1 for a victory.</summary>
    public static readonly News<uint> ChaosCastleBattleResult = new(BattleNotifyEvent.ChaosCastleBattleResult);

    /// <summary>1 for a victory.</summary>
    public static readonly News<uint> ArenaBattleResult = new(BattleNotifyEvent.ArenaBattleResult);

    /// <summary>The part of everybody's health that was taken away.</summary>
    public static readonly News<float> ArenaHpLess = new(BattleNotifyEvent.ArenaHpLess);
}
