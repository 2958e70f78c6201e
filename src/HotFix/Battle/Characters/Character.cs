using System.Numerics;

namespace HotFix.Kestrav.Battle;

using static BattleEventArg;
using static CharacterAttributeEnum;

/// <summary>
/// Whoever stands and fights in a battle. Everything happens on one line: the player's side walks towards +x, the other towards -x.
/// The manager makes characters, ticks them and lets them go.
/// </summary>
public abstract partial class Character
{
    private const string AttackClip = "attack";
    private const float SecondsOfMp = 5;

    private CharacterAi? ai;
    private MotionMachine? motionMachine;
    private AiStateMachine? aiStateMachine;
    private MasterStateMachine? masterMachine;
    private float attackLength;
    private int autoResumeMp;
    private float autoResumeMpTick;
    private Vector2 place;

    /// <summary>The root: it stands where the character stands and carries its body, shadow and effects.</summary>
    public SceneObject? gameObject;

    /// <summary>The figure. It is taken away when a fallen character has faded.</summary>
    public SceneObject? body;

    /// <summary>0 for the player's side, 1 for the enemies'.</summary>
    public int standPoint;

    public int m_id;
    public CharacterType type;
    public int m_layer;
    public CharacterConfig config = new();
    public SkeletonAnimation? animation;
    public BuffCollect? buffCollect;
    public SkillManager? skillManager;

    /// <summary>The body's width and height in the world.</summary>
    public Vector2 bound;

    /// <summary>Fallen, or gone altogether. A fallen character takes no more hits and doesn't fall twice.</summary>
    public bool isDie => isFallen || motionMachine?.GetCurrentMotionType() == CharacterMotionType.Die || !gameObject.Exists();

    /// <summary>The place on the battle's ground, by which all rules go. The figure may be drawn beside it.</summary>
    public Vector2 pos
    {
        get => gameObject.Exists() ? place : Vector2.Zero;
        set
        {
            place = value;
            Stand();
        }
    }

    /// <summary>How far from its place the character is drawn.</summary>
    public Vector2 Aside { get; private set; }

    /// <summary>Drawn before all others.</summary>
    public bool IsInFront { get; set; }

    /// <summary>How many times its own size the character is drawn.</summary>
    public float Size { get; private set; } = 1;

    /// <summary>Where it is seen.</summary>
    public Vector3 worldPos => gameObject.Exists() ? gameObject.Transform.Position : Vector3.Zero;

    public Vector3 rot
    {
        get => gameObject.Exists() ? gameObject.Transform.LocalEulerAngles : Vector3.Zero;
        set
        {
            if (gameObject.Exists())
                gameObject.Transform.LocalEulerAngles = value;
        }
    }

    public int enemyStandPoint => standPoint == 0 ? 1 : 0;

    /// <summary>Whom the character goes for.</summary>
    public Character? target => ai?.Target;

    /// <summary>Builds everything that the character fights with; its root and body stand already.</summary>
    public virtual void OnInit(CharacterBattleConfig battleConfig, CharacterConfig row, Arrival arrival)
    {
        config = row;
        animation = body?.GetComponent<SkeletonAnimation>();
        attributes = [.. row.attributes];
        additionAttributes = new double[attributes.Length];
        arrival.Strength?.CopyTo(additionAttributes, 0);
        attackInterval = GetFinialAttribute(AttackInterval) / 1000f;
        moveSpeed = GetFinialAttribute(MoveSpeed) / 100f;
        attackLength = GetAnimationTime(AttackClip);
        bound = GetSkeletonBound();
        autoResumeMp = HotFixMode.GameModel.GetModel<PlayerModel>().defaultParam[GameParameter.MagicRecovery];
        buffCollect = new BuffCollect();
        buffCollect.OnInit(this);
        skillManager = new SkillManager();
        skillManager.Init(this, row.attackID, row.skillID);
        CreateMachines(battleConfig);
    }

    public virtual void OnUpdate()
    {
        float battleTime = GlobalVariable.battleDeltaTime;
        if (moveSpeed != 0 && GetCurrentMotionType() == CharacterMotionType.Walk && gameObject.Exists())
            pos += new Vector2(standPoint == 0 ? moveSpeed * battleTime : -moveSpeed * battleTime, 0);
        ai?.OnUpdate();
        skillManager?.OnUpdate();
        buffCollect?.OnUpdate();
        ResumeMp(battleTime);
    }

    /// <summary>Called when the character leaves the battle without disappearing at once: it stops fighting and fades away.</summary>
    public virtual void OnRemove()
    {
        if (!gameObject.Exists())
            return;
        EndFighting();
        DieRemoveShow().Forget();
    }

    /// <summary>Takes the character out of the world. Leaves the manager's lists alone.</summary>
    public virtual void OnDestroy()
    {
        if (isDestroyed)
            return;
        isDestroyed = true;
        EndFighting();
        if (masterMachine is not null)
            HotFixMode.StateMachine.RemoveMasterStateMachine(masterMachine);
        if (gameObject.Exists())
            gameObject.Destroy();
        animation = null;
        Raise(this, BattleNotifyEvent.DestroyCharacter, this);
    }

    /// <summary>Changes where and how large the character is drawn, and nothing that counts.</summary>
    /// <param name="height">How high above the ground.</param>
    public void StepAside(Vector2 aside, float height, float size)
    {
        Aside = aside;
        if (body.Exists())
            body.Transform.LocalPosition = body.Transform.LocalPosition with { Y = height };
        if (Size != size && gameObject.Exists())
        {
            Size = size;
            gameObject.Transform.LocalScale = new Vector3(size);
            bound = GetSkeletonBound();
        }
        Stand();
    }

    /// <summary>Plays a clip; one that the figure doesn't have changes nothing.</summary>
    /// <param name="ingoreTimeScale">Plays it as it was drawn, whatever the scale and the battle's speed.</param>
    public void PlayAnimation(string clipName, bool isLoop, float timeScale, bool ingoreTimeScale)
    {
        if (!animation.Exists() || animation.Player?.SetAnimation(0, clipName, isLoop) is null)
            return;
        animation.Pace = ingoreTimeScale ? Pace.Game : Pace.Battle;
        animation.Player.Speed = ingoreTimeScale ? 1 : timeScale;
    }

    /// <summary>The length of a clip in seconds, 0 when the figure has none of that name.</summary>
    public float GetAnimationTime(string clipName) => animation?.Data?.LengthOf(clipName) ?? 0;

    public void ChangeMotion(CharacterMotionType motion, bool isLoop, float timeScale, bool ignoreTimeScale) =>
        motionMachine?.ChangeMotion(motion, isLoop, timeScale, ignoreTimeScale);

    public CharacterMotionType GetCurrentMotionType() => motionMachine?.GetCurrentMotionType() ?? CharacterMotionType.None;

    public bool IsCurrentMotionEnd() => motionMachine?.IsCurrentMotionEnd() == true;

    /// <summary>Stands still until <see cref="StartAi"/>; what it was about to do, it does then.</summary>
    public void PauseAi()
    {
        if (aiStateMachine is not null)
            masterMachine?.RemoveStateMachine(aiStateMachine);
        motionMachine?.Rest();
    }

    public void StartAi()
    {
        if (aiStateMachine is null || isFallen || masterMachine is null || masterMachine.Contains(aiStateMachine))
            return;
        masterMachine.AddStateMachine(aiStateMachine);
    }

    /// <summary>Sets the order in which the figure is drawn.</summary>
    public void SetLayer(int layer)
    {
        m_layer = layer;
        if (animation.Exists())
            animation.SortingOrder = layer;
    }

    /// <summary>Leaves out that the body grows for the moment of a skill.</summary>
    public Vector2 GetSkeletonBound() => animation.Exists() ? animation.FigureBounds.Size * config.scale * Size : Vector2.Zero;

    public Skill? GetCurrentSkill() => skillManager?.normalSkill;

    public int GetConfigType() => config.type;

    public int GetConfigQuality() => config.quality;

    private void Stand()
    {
        if (gameObject.Exists())
            gameObject.Transform.LocalPosition = new Vector3(place + Aside, 0);
    }

    private void CreateMachines(CharacterBattleConfig battleConfig)
    {
        masterMachine = new MasterStateMachine();
        motionMachine = new MotionMachine(masterMachine);
        motionMachine.Init(battleConfig.characterMotion, this);
        aiStateMachine = new AiStateMachine(masterMachine);
        aiStateMachine.Init(battleConfig.aiTriggerAiBehaviorConfig, this);
        masterMachine.AddStateMachine(motionMachine);
        masterMachine.AddStateMachine(aiStateMachine);
        HotFixMode.StateMachine.AddMasterStateMachine(masterMachine);
        ai = new CharacterAi(this);
        ai.OnUpdate();
    }

    private void ResumeMp(float battleTime)
    {
        if (autoResumeMp < 1)
            return;
        autoResumeMpTick += battleTime;
        if (autoResumeMpTick < SecondsOfMp)
            return;
        autoResumeMpTick -= SecondsOfMp;
        m_Mp = mp + autoResumeMp;
    }

    /// <summary>Ends skills, buffs and thoughts; the motion plays on.</summary>
    private void EndFighting()
    {
        if (aiStateMachine is not null)
            masterMachine?.RemoveStateMachine(aiStateMachine);
        skillManager?.OnDestroy();
        buffCollect?.OnDestroy();
        skillManager = null;
        buffCollect = null;
    }
}
