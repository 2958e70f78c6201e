namespace HotFix.Kestrav.Battle;

/// <summary>How a motion is played.</summary>
/// <param name="TimeScale">How fast, before the battle's own speed.</param>
/// <param name="IgnoreTimeScale">It keeps its natural pace, whatever the battle's speed.</param>
public sealed record MotionRequest(bool IsLoop, float TimeScale, bool IgnoreTimeScale);

/// <summary>The motions of a character, of which one runs. A running skill motion can't be cut short.</summary>
public sealed class MotionMachine(MasterStateMachine masterStateMachine) : StateMachine(masterStateMachine)
{
    private static readonly MotionRequest Resting = new(IsLoop: true, 1, IgnoreTimeScale: true);

    private readonly Dictionary<int, MotionState> collectMotionDic = [];
    private MotionState? defaultMotion;

    /// <summary>Who is told to rest in the middle of a skill, or falls, does so when it is over.</summary>
    private (CharacterMotionType Type, MotionRequest Request)? afterSkill;

    private MotionState? Current => CurrentState as MotionState;

    public void Init(List<CharacterMotionConfig> configs, Character owner)
    {
        foreach (var config in configs)
        {
            var state = new MotionState(this, owner, config);
            if (config.characterMotionType == CharacterMotionType.Idle)
                defaultMotion = state;
            collectMotionDic[(int)config.characterMotionType] = state;
        }
    }

    /// <summary>Begins a motion, also one that runs already. Without a clip for it the character goes idle in the next frame.</summary>
    public void ChangeMotion(CharacterMotionType type, bool isLoop, float timeScale, bool ignoreTimeScale) =>
        ChangeMotion(type, new MotionRequest(isLoop, timeScale, ignoreTimeScale));

    /// <summary>Idle at the figure's own pace.</summary>
    public void Rest() => ChangeMotion(CharacterMotionType.Idle, Resting);

    public override void Tick()
    {
        if (afterSkill is { } next && IsCurrentMotionEnd())
            ChangeMotion(next.Type, next.Request);
        else if (CurrentState is null && defaultMotion is not null)
            Rest();
        base.Tick();
    }

    public CharacterMotionType GetCurrentMotionType() => Current?.GetCurrentType() ?? CharacterMotionType.None;

    public bool IsCurrentMotionEnd() => Current?.IsEnd() == true;

    /// <summary>The state of a motion type, or null when the character has no such motion.</summary>
    public State? GetType(int id) => collectMotionDic.GetValueOrDefault(id);

    private void ChangeMotion(CharacterMotionType type, MotionRequest request)
    {
        if (GetCurrentMotionType() == CharacterMotionType.Skill && !IsCurrentMotionEnd())
        {
            if (type is CharacterMotionType.Idle or CharacterMotionType.Die)
                afterSkill = (type, request);
            return;
        }
        afterSkill = null;
        CurrentState?.ExitState();
        CurrentState = GetType((int)type);
        CurrentState?.EnterState(request);
    }
}

/// <summary>One motion. It never ends by itself, but knows when its time is over.</summary>
public sealed class MotionState(StateMachine machine, Character owner, CharacterMotionConfig config) : State(machine)
{
    private float time;
    private float length;
    private Pace pace;

    /// <param name="args">A <see cref="MotionRequest"/>.</param>
    public override void EnterState(object? args)
    {
        time = 0;
        if (config.motionClipName.Length == 0 || args is not MotionRequest request)
            return;
        owner.PlayAnimation(config.motionClipName, request.IsLoop, request.TimeScale, request.IgnoreTimeScale);
        // A speed-up in the middle of a motion shortens the rest of it, as it does the clip's.
        pace = request.IgnoreTimeScale ? Pace.Game : Pace.Battle;
        length = owner.GetAnimationTime(config.motionClipName) / (request.IgnoreTimeScale ? 1 : request.TimeScale);
    }

    public override void ExitState() { }

    public override void Tick() => time += GameEngine.Current.Clock.GetDeltaTime(pace);

    public bool IsEnd() => time >= length;

    public CharacterMotionType GetCurrentType() => config.characterMotionType;
}
