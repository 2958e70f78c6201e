namespace HotFix.Kestrav.Battle;

/// <summary>The blow that a character gives all the time. Some strike twice, or two at once.</summary>
public sealed class NormalAttack : Skill
{
    private const int Whole = 10000;

    private bool attackTwice;
    private int attackIndex;
    private bool attackDoubleTarget;

    /// <summary>Seconds of battle between two attacks, and since the last.</summary>
    private float attackintervalTime;
    private float time;

    public NormalAttack(SkillConfig config, Character owner) : base(config, null, owner)
    {
        ReCalulateAttackintervalTime();
        time = attackintervalTime;
        showPlug.hitTime = owner.GetAttackMotionTime() * config.beHitTime / 100 / GlobalVariable.timeScale;
        distance = owner.config.attackDis;
    }

    /// <summary>Takes over the owner's attack rate when a buff has changed it.</summary>
    public void ReCalulateAttackintervalTime()
    {
        attackintervalTime = 1 / owner.attackInterval;
        showPlug.triggerDamageTimeScale = owner.attackInterval;
    }

    public override bool IsFillCondition() => time >= attackintervalTime;

    public override void OnUpdate()
    {
        time += GlobalVariable.battleDeltaTime;
        base.OnUpdate();
    }

    public override void Trigger()
    {
        var chances = owner.specialAttribute;
        attackTwice = false;
        attackDoubleTarget = HotFixMode.Battle.Dice.Next(Whole) < chances.attackDoubleTargetProba;
        if (attackIndex != 0)
            attackIndex = 0;
        else if (HotFixMode.Battle.Dice.Next(Whole) < chances.attackDoubleTimesProba)
            (attackTwice, attackIndex) = (true, 1);
        base.Trigger();
        // The first of two blows leaves the attack ready, so that the second follows at once.
        if (!attackTwice)
            time = 0;
    }

    /// <summary>Each blow lands on anyone of those who stand where the chosen one stands.</summary>
    public override List<Character> GetSkillTargetList()
    {
        GetBuffTargetList(targetList, config.targetType, config.targetRule, attackDoubleTarget ? 2 : config.targetNum);
        for (int i = targetList.Count - 1; i >= 0; i--)
        {
            var crowd = HotFixMode.Character.GetSamePosCharacterList(targetList[i]);
            if (crowd.Count == 0)
                targetList.RemoveAt(i);
            else
                targetList[i] = crowd[HotFixMode.Battle.Dice.Next(crowd.Count)];
        }
        return targetList;
    }
}
