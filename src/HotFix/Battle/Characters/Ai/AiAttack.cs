/*
 * Strikes a target in reach and occupies the state machine until the motion ends.
 */
namespace HotFix.Kestrav.Battle;

public sealed class AiAttack(AiStateMachine machine, Character owner, CharacterAIBehaviorConfig config) : AiState(machine, owner, config)
{
    /// <summary>
    /// The null test comes first, since the distance behind the reach test needs a target.
    /// </summary>
    public override bool IsFillCondition() =>
        Target is not null && base.IsFillCondition() && IsInAttackReach() && Owner.CheckTriggerNormalAttack();

    public override void EnterState(object? args) => Owner.TriggerNormalAttack();

    public override void Tick()
    {
        if (Owner.GetCurrentMotionType() is CharacterMotionType.Attack or CharacterMotionType.Skill)
            EndWithMotion();
        else
            ClearCurrentState();
    }
}
