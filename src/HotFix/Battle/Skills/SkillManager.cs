namespace HotFix.Kestrav.Battle;

using static BattleEventArg;

/// <summary>A character's normal attack and its skill. Whoever lacks one simply never uses it.</summary>
public sealed class SkillManager
{
    private Character owner = null!;
    private SkillModel skillModel = null!;
    private ulong ownerGuid;
    private int skillLv;
    private int skillId;

    public NormalAttack? normalAttack { get; private set; }

    public Skill? normalSkill { get; private set; }

    public void Init(Character character, int attackId, int skill)
    {
        (owner, skillId) = (character, skill);
        skillModel = HotFixMode.GameModel.GetModel<SkillModel>();
        if (character is LocalHero { heroItem: { } item })
            (ownerGuid, skillLv) = (item.guid, item.skilllv);
        HotFixMode.Event.AddListener<BattleEventArg>(BattleEventNotify);
        if (skillModel.skillConfigDic.TryGetValue(attackId, out var attackRow))
            normalAttack = new NormalAttack(attackRow, character);
        if (skillModel.skillConfigDic.TryGetValue(skillId, out var skillRow))
            normalSkill = new Skill(skillRow, skillModel.GetSkillGrowAttributeConfigData(skillId, skillLv), character);
        normalAttack?.Init().Forget();
        normalSkill?.Init().Forget();
    }

    public bool CheckTriggerNormalAttack() => normalAttack?.IsFillCondition() == true;

    public void TriggerNormalAttack() => normalAttack?.Trigger();

    public bool CheckTriggerNormalSkill() => normalSkill?.IsFillCondition() == true;

    /// <summary>Casts the skill, ready or not.</summary>
    public void TriggerSkill() => normalSkill?.Trigger();

    /// <summary>Casts the skill if it is ready, and says whether it did.</summary>
    public bool TryTriggerNormalSkill()
    {
        if (!CheckTriggerNormalSkill())
            return false;
        TriggerSkill();
        return true;
    }

    public bool CheckHealSkill() => normalSkill?.IsHealSkill() == true;

    /// <summary>Lets the skill wait exactly that many seconds more.</summary>
    public void ReCalculateCD(float skillCDLeft) => normalSkill?.ReCalculateCD(skillCDLeft);

    public void OnUpdate()
    {
        normalAttack?.OnUpdate();
        normalSkill?.OnUpdate();
    }

    public void OnDestroy()
    {
        HotFixMode.Event.RemoveListener<BattleEventArg>(BattleEventNotify);
        normalAttack?.OnDestroy();
        normalSkill?.OnDestroy();
    }

    /// <summary>A skill that is trained while its devil fights is stronger at once; its wait and its price stay until the next fight.</summary>
    private void BattleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not BattleEventArg { notifyEvnet: BattleNotifyEvent.UpgradeDevilSkill, param: DevilData devil } || devil.guid != ownerGuid || owner is not LocalHero)
            return;
        skillLv = devil.skillLevel;
        normalSkill?.ResetGrownConfig(skillModel.GetSkillGrowAttributeConfigData(skillId, skillLv));
    }
}
