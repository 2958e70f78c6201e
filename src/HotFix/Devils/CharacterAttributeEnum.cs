namespace HotFix.Kestrav;

/// <summary>
/// The slots of everything that has attributes. Up to slot 11 an odd slot holds the percentage of the flat value before it. Percentages,
/// rates and bonuses are in units of 1/10000.
/// </summary>
public enum CharacterAttributeEnum
{
    Hp = 0, HpPer, Mp, MpPer, Attack,
    AttackPer = 5, Defend, DefendPer, AttackInterval, AttackIntervalPer,
    MoveSpeed = 10, MoveSpeedPer, IgnoreDef, Crit, CritHurt,
    CritResist = 15, DamageReduction, DamageAmplify, BossDamageAmplify, MonsterDamageAmplify,
    AttackAdditionalDamage = 20, SkillAdditionalDamage, DestroyDef, CureEffectAdd,
    GoldAdditionReward = 31, SoulAdditionReward, RebornSoulAdditionReward,
    Count = 34,
}
