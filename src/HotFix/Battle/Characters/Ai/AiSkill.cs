/*
 * Occupies the state machine from the cast until the skill's motion ends or another motion
 * replaces it.
 */
namespace HotFix.Kestrav.Battle;

/// <summary>Casts the skill. A healing one waits until somebody needs it.</summary>
public sealed class AiSkill(AiStateMachine machine, Character owner, CharacterAIBehaviorConfig config) : AiState(machine, owner, config)
{
    private const int Patients = 10;
    private const float CareReach = 100;
    /// <summary>
    /// Share of full health up to which somebody needs healing: 80 of 100 does, 81 doesn't.
    /// </summary>
    private const float Healthy = 0.8f;

    private readonly List<Character> patients = [];

    /// <summary>
    /// The order matters: the reach test needs a target, and the search for patients runs only when
    /// all else holds.
    /// </summary>
    public override bool IsFillCondition() => CheckAutoSkill() && Target is not null && base.IsFillCondition() && IsInSkillReach()
        && Owner.CheckTriggerNormalSkill() && CheckNeedHeal();

    public override void EnterState(object? args) => Owner.TriggerNormalSkill();

    public override void Tick()
    {
        if (Owner.GetCurrentMotionType() == CharacterMotionType.Skill)
            EndWithMotion();
        else
            ClearCurrentState();
    }

    private bool CheckNeedHeal()
    {
        if (!Owner.CheckIsHealSkill())
            return true;
        HotFixMode.Character.FillCharacterList(patients, Owner, Patients, Owner.standPoint, CharacterManager.GetCharacterType.LowBlood, CareReach);
        for (int i = 0; i < patients.Count; i++)
            if (patients[i].hpPercent <= Healthy)
                return true;
        // Nobody was found, or nobody is hurt enough.
        return false;
    }
}
