namespace HotFix.Kestrav.Battle;

/// <summary>
/// The course of a skill: the time to wind up, the release, the hits. Each hit calls the skill back. All of it runs on battle time,
/// whether anything is seen of it or not; what is seen and heard is the other part of this class.
/// </summary>
public sealed partial class SkillShowPlug
{
    private const int NoOne = -1;

    private readonly SkillConfig config;
    private readonly Character owner;
    private readonly Skill ownerSkill;
    private Action? beHitDel;
    private float time;
    private float multipleTimes;
    private bool isTrigger;
    private bool showMultiple;
    private bool showShake;
    private bool playSound;
    private bool isDestroy;

    /// <summary>Whom the latest use reaches, as far as the show is concerned.</summary>
    private List<Character> targets = [];

    public SkillShowPlug(SkillConfig config, Character owner, Skill skill)
    {
        (this.config, this.owner, ownerSkill) = (config, owner, skill);
        hitTime = config.beHitTime / 100 / GlobalVariable.timeScale;
    }

    /// <summary>Where the effect of a release appears.</summary>
    public enum ShowEffectType
    {
        Owner = 0,
        Target = 1,
        ClosestTarget = 2,
        FlyToTarget = 3,
        TargetStandPoint = 4,
    }

    /// <summary>How fast the course runs; normal attacks follow their owner's rate.</summary>
    public float triggerDamageTimeScale { get; set; } = 1;

    /// <summary>Seconds from the release to the first hit.</summary>
    public float hitTime { get; set; }

    /// <summary>Hits of the latest use so far.</summary>
    public int currentMultipleAttackTimes { get; private set; }

    private bool IsFlying => config.effectType == (int)ShowEffectType.FlyToTarget;

    /// <param name="del">Called for each hit, from now on, whatever is still loading.</param>
    public Task Init(Action del)
    {
        beHitDel = del;
        return LoadEffects();
    }

    /// <summary>Begins a use. A later one takes over the course of an earlier one.</summary>
    public void Trigger(List<Character> m_targets)
    {
        targets = [.. m_targets];
        Release().Forget();
    }

    public void OnUpdate()
    {
        float step = GlobalVariable.battleDeltaTime * triggerDamageTimeScale;
        if (isTrigger)
            WaitForFirstHit(step);
        if (showMultiple)
            WaitForNextHit(step);
        UpdateFlyers();
    }

    public void ResetTargets(List<Character> newTargets) => targets = newTargets;

    public void OnDestroy()
    {
        isDestroy = true;
        isTrigger = showMultiple = false;
        DestroyFlyers();
    }

    private async Task Release()
    {
        int windup = (int)(config.animation_time * 10 / triggerDamageTimeScale);
        if (windup > 0)
            await HotFixMode.Character.Wait(windup, Pace.Battle);
        if (isDestroy)
            return;
        playSound = showMultiple = false;
        currentMultipleAttackTimes = 0;
        isTrigger = true;
        showShake = config.shake is not ("" or "0");
        time = multipleTimes = 0;
        ShowRelease();
    }

    private void WaitForFirstHit(float step)
    {
        time += step;
        // What flies hits when it arrives. If there is nothing to fly, the blow falls all the same.
        if ((!IsFlying || flyerPlugList.Count == 0) && time >= hitTime)
            Hit();
        if (!playSound && time >= config.release_sound_time / 100)
        {
            playSound = true;
            PlayReleaseSound();
        }
        if (showShake && time >= config.shake_time / 100f)
        {
            showShake = false;
            PlayShake();
        }
    }

    private void WaitForNextHit(float step)
    {
        multipleTimes += step;
        int last = currentMultipleAttackTimes - 1;
        if (IsFlying || last >= config.attack_time.Count)
        {
            showMultiple = false;
            return;
        }
        if (multipleTimes < config.attack_time[last] / 100f)
            return;
        multipleTimes = 0;
        if (!IsAnyoneLeft() && config.judgeType == 1)
            ownerSkill.ResetTargets();
        if (IsAnyoneLeft())
            Hit();
        else
            showMultiple = false;
    }

    private bool IsAnyoneLeft() => targets.FindIndex(static target => !target.isDie) != NoOne;

    private void Hit()
    {
        currentMultipleAttackTimes++;
        showMultiple = currentMultipleAttackTimes < config.judgeNum;
        isTrigger = false;
        ShowHitEffect();
        beHitDel?.Invoke();
    }

    /// <summary>Called when a flying effect has arrived.</summary>
    private void FlyerBeHit(FlyerShowPlug plug)
    {
        Hit();
        flyerPlugList.Remove(plug);
    }
}
