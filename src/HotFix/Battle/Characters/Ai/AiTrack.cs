namespace HotFix.Kestrav.Battle;

/// <summary>Walks towards the target. The player's devils march on when nobody is there, the others wait.</summary>
public sealed class AiTrack(AiStateMachine machine, Character owner, CharacterAIBehaviorConfig config) : AiState(machine, owner, config)
{
    public override bool IsFillCondition() =>
        Target is null ? Owner is LocalHero : base.IsFillCondition() && !IsInAttackReach();

    /// <summary>Whoever walks already keeps his step: a healer whom nobody needs thinks anew in each frame.</summary>
    public override void EnterState(object? args)
    {
        if (Owner.GetCurrentMotionType() != CharacterMotionType.Walk)
            Owner.ChangeMotion(CharacterMotionType.Walk, isLoop: true, 1, ignoreTimeScale: true);
    }

    public override void Tick()
    {
        if (IsInterrupted() || IsNearEnough())
            ClearCurrentState();
    }

    private bool IsInterrupted() => Owner.GetCurrentMotionType() switch
    {
        CharacterMotionType.Idle => true,
        CharacterMotionType.BeHit or CharacterMotionType.Skill => Owner.IsCurrentMotionEnd(),
        _ => false,
    };

    private bool IsNearEnough()
    {
        if (Target is not { } target || !target.gameObject.Exists())
            return false;
        return IsInAttackReach() || (CheckAutoSkill() && IsInSkillReach() && Owner.CheckTriggerNormalSkill());
    }
}
