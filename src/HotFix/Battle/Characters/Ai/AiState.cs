using System.Globalization;

namespace HotFix.Kestrav.Battle;

/// <summary>Something that a character may do, and when it wants to.</summary>
public abstract class AiState : State
{
    /// <summary>Skills are cast from a little nearer than they reach, so that nobody steps out of them.</summary>
    private const float SkillReachShare = 0.8f;

    private readonly List<AiDistanceCondition> triggerList = [];
    private readonly int standPoint;

    protected AiState(AiStateMachine machine, Character owner, CharacterAIBehaviorConfig config) : base(machine)
    {
        Owner = owner;
        Percent = config.percent;
        standPoint = owner.standPoint;
        foreach (var trigger in config.triggerCondition)
            if (trigger.type == CharacterAITrigger.Distance)
                triggerList.Add(new AiDistanceCondition(owner, trigger));
    }

    /// <summary>The chance that it is done when its conditions hold.</summary>
    public double Percent { get; }

    protected Character Owner { get; }

    protected Character? Target => Owner.target;

    private float Distance => MathF.Abs(Target!.pos.X - Owner.pos.X);

    /// <summary>Whether it fits the moment.</summary>
    public virtual bool IsFillCondition()
    {
        for (int i = 0; i < triggerList.Count; i++)
            if (!triggerList[i].IsFillCondition())
                return false;
        return true;
    }

    /// <summary>The player's devils cast by themselves only when the player wants it; everybody else always does.</summary>
    public bool CheckAutoSkill() => standPoint != 0 || GlobalVariable.isAutoSkill;

    public override void EnterState(object? args) { }

    public override void ExitState() { }

    protected bool IsInAttackReach() => Distance < Owner.config.attackDis / 100;

    protected bool IsInSkillReach() => Distance < Owner.config.skillDis * SkillReachShare / 100;

    protected void ClearCurrentState() => ((AiStateMachine)StateMachine).ClearCurrentState();

    /// <summary>Ends a deed together with its motion.</summary>
    protected void EndWithMotion()
    {
        if (!Owner.IsCurrentMotionEnd())
            return;
        Owner.ChangeMotion(CharacterMotionType.Idle, isLoop: true, 1, ignoreTimeScale: true);
        ClearCurrentState();
    }
}

/// <summary>Holds while the target is neither too near nor too far.</summary>
public sealed class AiDistanceCondition
{
    private readonly Character owner;
    private readonly float minDis;
    private readonly float maxDis;

    public AiDistanceCondition(Character owner, CharacterAITriggerConfig config)
    {
        this.owner = owner;
        minDis = float.Parse(config.param[0], CultureInfo.InvariantCulture) / 100;
        maxDis = float.Parse(config.param[1], CultureInfo.InvariantCulture) / 100;
    }

    public bool IsFillCondition()
    {
        if (owner.target is not { } target)
            return false;
        float distance = MathF.Abs(target.pos.X - owner.pos.X);
        return distance > minDis && distance < maxDis;
    }
}
