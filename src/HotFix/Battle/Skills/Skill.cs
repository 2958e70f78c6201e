namespace HotFix.Kestrav.Battle;

using static CharacterManager;

/// <summary>Something that a character does to others: it chooses them, shows itself, and hits when its show says so.</summary>
public class Skill
{
    private const int Whole = 10000;
    private const int Nothing = 0;
    private const int Heals = 4;
    private const int HealSkill = 1;

    private readonly float multipleTotalHurt;

    public readonly SkillConfig config;
    public readonly Character owner;
    public readonly SkillShowPlug showPlug;

    /// <summary>What the skill does at its level; null for one without levels, which simply hurts.</summary>
    public SkillGrowAttributeConfig? growConfig;

    /// <summary>Seconds between two uses.</summary>
    public float cd;

    /// <summary>What a use costs.</summary>
    public int mp;

    /// <summary>Whom the latest use reaches.</summary>
    public List<Character> targetList = [];

    public Skill(SkillConfig config, SkillGrowAttributeConfig? growConfig, Character owner)
    {
        this.config = config;
        this.growConfig = growConfig;
        this.owner = owner;
        multipleTotalHurt = config.attack_damage.Sum();
        cd = (growConfig?.cdTime ?? 0) / 100f;
        mp = growConfig?.mpCost ?? 0;
        cdTime = cd;
        distance = owner.config.skillDis;
        showPlug = new SkillShowPlug(config, owner, this);
    }

    /// <summary>Seconds of battle since the latest use; a new skill is ready at once.</summary>
    public float cdTime { get; set; }

    /// <summary>How far it reaches, in hundredths of a world unit.</summary>
    public float distance { get; set; }

    /// <summary>How much of the wait is over, from 0 to 1.</summary>
    public float cdProgress => cd <= 0 ? 1 : MathF.Min(1, cdTime / cd);

    /// <summary>Loads what is seen of the skill. It hits without that too.</summary>
    public Task Init() => showPlug.Init(OnAttack);

    public virtual bool IsFillCondition() => cdTime >= cd && owner.mp >= mp;

    public bool IsHealSkill() => config.skill_type == HealSkill;

    public virtual List<Character> GetSkillTargetList() =>
        targetList = GetBuffTargetList(null, config.targetType, config.targetRule, config.targetNum);

    /// <param name="targets">A list to fill; a new one when left out.</param>
    /// <param name="targetType">0 the owner, 1 its opponents, 2 its own side.</param>
    public virtual List<Character> GetBuffTargetList(List<Character>? targets, int targetType, int rule, int num)
    {
        targets ??= [];
        targets.Clear();
        if (targetType == 0)
            targets.Add(owner);
        else if (targetType is 1 or 2)
            HotFixMode.Character.FillCharacterList(
                targets, owner, num, targetType == 1 ? owner.enemyStandPoint : owner.standPoint, (GetCharacterType)rule, distance / 100);
        return targets;
    }

    /// <summary>Chooses anew, for the hits that are still to come.</summary>
    public void ResetTargets() => showPlug.ResetTargets(GetSkillTargetList());

    public virtual void Trigger()
    {
        cdTime = 0;
        GetSkillTargetList();
        showPlug.Trigger(targetList);
        JudgeBuff();
        owner.m_Mp = owner.mp - mp;
        HotFixMode.Event.Trigger(this, new UINotifyEventArg { notifyEvnet = UINotifyEventArg.UINotifyEvent.TriggerSkill });
    }

    /// <summary>Called once for each hit.</summary>
    public void OnAttack()
    {
        if (growConfig is { formula: Nothing })
            return;
        int coefficient = ShareOut(growConfig?.coefficient ?? Whole);
        // Whoever falls may change the list.
        for (int i = 0; i < targetList.Count; i++)
        {
            if (growConfig is null)
                HurtCalculation.HurtCaculate(owner, targetList[i], Whole);
            else if (growConfig.formula == Heals)
                HurtCalculation.HealCaculate(owner, targetList[i], coefficient);
            else
                HurtCalculation.HurtCaculate(owner, targetList[i], coefficient);
        }
    }

    public virtual void OnUpdate()
    {
        cdTime += GlobalVariable.battleDeltaTime;
        showPlug.OnUpdate();
    }

    public void ResetGrownConfig(SkillGrowAttributeConfig? row) => growConfig = row;

    public void ReCalculateCD(float skillCDLeft) => cdTime = cd - skillCDLeft;

    public void OnDestroy() => showPlug.OnDestroy();

    /// <summary>Gives the skill's buffs, each with its own chance to each who may get it.</summary>
    private void JudgeBuff()
    {
        if (growConfig is not { } row)
            return;
        for (int i = 0; i < row.buffId.Count; i++)
        {
            if (row.buffId[i] == 0)
                continue;
            var recipients = row.buffJudge[i] == 1 ? targetList : GetBuffTargetList(null, row.buffTarget[i], row.buffRules[i], row.buffNumber[i]);
            foreach (var recipient in recipients)
                if (HotFixMode.Battle.Dice.Next(Whole) < row.buff_odds[i])
                    HotFixMode.Battle.buffManager.AddBuff(recipient, row.buffId[i], row.buffTime[i] / 100f, row.buffCoefficient[i], row.buff_dely[i], owner);
        }
    }

    /// <summary>The part of the strength that the present one of several hits has. Hits without a part of their own have all of it.</summary>
    private int ShareOut(int coefficient)
    {
        int hit = showPlug.currentMultipleAttackTimes - 1;
        if (config.judgeNum < 2 || hit < 0 || hit >= config.attack_damage.Count || multipleTotalHurt <= 0)
            return coefficient;
        return (int)((float)coefficient * config.attack_damage[hit] / multipleTotalHurt);
    }
}
