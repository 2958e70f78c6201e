/*
 * Works out the damage or healing of one hit and applies it to the one who is hit. Skill.OnAttack
 * calls in here for each target of each hit. Both public methods roll for a critical hit, show the
 * number, change the target and only then raise the news, so listeners hear of it afterwards.
 * Damage also goes through GetDamage and UseOnce, which healing does without.
 */
namespace HotFix.Kestrav.Battle;

using static CharacterAttributeEnum;

/// <summary>What one hit takes or gives. Attributes and coefficients are in units of 1/10000 where they aren't plain values.</summary>
public static class HurtCalculation
{
    private const int Whole = 10000;
    private const int Spread = 5;

    private static Random Dice => HotFixMode.Battle.Dice;

    public static void HurtCaculate(Character attacker, Character beHiter, int skillCoefficient)
    {
        // Leaves before UseOnce, so a hit on an unmatched target spends no single-hit bonus.
        if (beHiter.CheckHasState(CharacterStateEnum.Unmatched))
            return;
        // The floor of 1 comes before the critical factor and also catches a zero or negative
        // result.
        double damage = Math.Max(1, UseOnce(attacker, beHiter, GetDamage(attacker, beHiter, skillCoefficient)));
        // Resistance is taken off the chance: 3000 against 1000 leaves 2000 of 10000, or 20%. At
        // zero or below it can't happen.
        bool isCritical = Dice.Next(Whole) < (int)attacker.GetFinialAttribute(Crit) - (int)beHiter.GetFinialAttribute(CritResist);
        if (isCritical)
            damage = Math.Truncate(damage * attacker.GetFinialAttribute(CritHurt) / Whole);
        long hurt = (long)damage;

        var look = attacker.standPoint == 0
            ? isCritical ? DamageShowType.MyCirt : DamageShowType.MyNormal
            : isCritical ? DamageShowType.EnemyCirt : DamageShowType.EnemyNormal;
        HotFixMode.Battle.CreateDamageShow(beHiter, hurt, look);
        beHiter.BeAttack(hurt, attacker);
        BattleNews.BattleHurtNotify.Raise(attacker, hurt);
    }

    public static void HealCaculate(Character attacker, Character beHiter, int skillCoefficient)
    {
        long heal = (long)((float)(attacker.attack * skillCoefficient) / Whole);
        if (Dice.Next(Whole) < (int)attacker.GetAttribute(Crit))
            heal = (long)(attacker.GetAttribute(CritHurt) * heal / Whole);
        HotFixMode.Battle.CreateDamageShow(beHiter, heal, DamageShowType.Heal);
        beHiter.BeHeal(heal, attacker);
        BattleNews.BattleHealNotify.Raise(beHiter, (attacker, heal));
    }

    private static double GetDamage(Character attacker, Character beHiter, int skillCoefficient)
    {
        // The upper bound of Next is exclusive, hence the + 1 for a spread from -5 to 5.
        long attack = attacker.GetFinialAttribute(Attack) + Dice.Next(-Spread, Spread + 1);
        // Both factors shrink the defence in turn: 1000 with 2000 ignored and 5000 destroyed is
        // 1000 * 0.8 * 0.5 = 400.
        float defence = (1 - (attacker.GetFinialAttribute(IgnoreDef) / (float)Whole)) * beHiter.GetFinialAttribute(Defend)
            * (1 - (attacker.GetFinialAttribute(DestroyDef) / (float)Whole));
        double raw = attack - (double)defence;
        if (raw < 0)
            return 0;
        long amplification = beHiter.type switch
        {
            CharacterType.Boss => attacker.GetFinialAttribute(BossDamageAmplify),
            CharacterType.Monster => attacker.GetFinialAttribute(MonsterDamageAmplify),
            _ => 0,
        };
        double luck = 0.9 + (Dice.NextDouble() * 0.2);
        // The bonuses add up before they multiply: 1000 + 2000 - 500 + 10000 = 12500, or 1.25
        // times the raw damage.
        long share = amplification + attacker.GetFinialAttribute(DamageAmplify) - beHiter.GetFinialAttribute(DamageReduction) + Whole;
        return raw * share / Whole * luck * skillCoefficient / Whole;
    }

    /// <summary>What strengthens or weakens a single hit is spent by it.</summary>
    private static double UseOnce(Character attacker, Character beHiter, double damage)
    {
        // Both can apply to one hit: with 2000 more and 3000 less, 100 becomes 120 and then 84.
        if (attacker.specialAttribute.firstAttackImproveDamage is >= 1 and var more)
        {
            damage *= 1 + (more / (float)Whole);
            attacker.specialAttribute.firstAttackImproveDamage = 0;
        }
        if (beHiter.specialAttribute.firstBehitReduceDamage is >= 1 and var less)
        {
            damage *= 1 - (less / (float)Whole);
            beHiter.specialAttribute.firstBehitReduceDamage = 0;
        }
        return damage;
    }
}
