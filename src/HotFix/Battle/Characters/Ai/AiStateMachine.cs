namespace HotFix.Kestrav.Battle;

/// <summary>Decides what a character does: whenever it does nothing, the first behaviour that fits the moment.</summary>
public sealed class AiStateMachine(MasterStateMachine masterStateMachine) : StateMachine(masterStateMachine)
{
    private Character owner = null!;

    /// <param name="triggerConfing">The behaviours, the most wanted first.</param>
    public void Init(List<CharacterAIBehaviorConfig> triggerConfing, Character character)
    {
        owner = character;
        foreach (var config in triggerConfing)
            if (CreateState(config) is { } state)
                states.Add(state);
    }

    public override void Tick()
    {
        if (CurrentState is null)
            GotoNextState();
        base.Tick();
    }

    /// <summary>Begins the first behaviour whose conditions hold and whose chance comes up; without one the character rests.</summary>
    public void GotoNextState()
    {
        if (owner.GetCurrentMotionType() == CharacterMotionType.Die)
            return;
        for (int i = 0; i < states.Count; i++)
        {
            var state = (AiState)states[i];
            if (!state.IsFillCondition() || state.Percent <= HotFixMode.Battle.Dice.Next(100))
                continue;
            ChangeState(state.GetType());
            return;
        }
        bool isBusy = owner.GetCurrentMotionType() switch
        {
            CharacterMotionType.Idle or CharacterMotionType.Skill => true,
            CharacterMotionType.BeHit => !owner.IsCurrentMotionEnd(),
            _ => false,
        };
        if (!isBusy)
            owner.ChangeMotion(CharacterMotionType.Idle, isLoop: true, 1, ignoreTimeScale: false);
    }

    public void ClearCurrentState() => CurrentState = null;

    private AiState? CreateState(CharacterAIBehaviorConfig config) => config.type switch
    {
        CharacterAIBehaviorType.AITrack => new AiTrack(this, owner, config),
        CharacterAIBehaviorType.AIAttack => new AiAttack(this, owner, config),
        CharacterAIBehaviorType.AISkill => new AiSkill(this, owner, config),
        _ => null,
    };
}
