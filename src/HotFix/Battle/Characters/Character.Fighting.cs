/*
 * Carries a character through blows, healing, the fall and the return, with the motions and tints
 * that show them. A blow lowers hp and starts two unawaited shows, each guarded by its own flag.
 * Die has the manager take the character off its side, and the manager's call to OnRemove ends the
 * fighting and starts DieRemoveShow, which waits, fades and destroys. Revive doesn't mend this
 * object but brings in a new one through AddCharacter.
 */
namespace HotFix.Kestrav.Battle;

using static BattleEventArg;
using static CharacterAttributeEnum;

/// <summary>Blows given and taken, the fall, and what is shown of them.</summary>
public abstract partial class Character
{
    /// <summary>
    /// Local to the body, whose root is turned by 180 degrees on side 1, so one negative value
    /// pushes both sides backwards: at Size 1 a hero at x = 3 is drawn at 2.75, an enemy at 3.25.
    /// </summary>
    private const float RecoilWay = -0.25f;
    private const float RecoilSeconds = 0.1f;
    private const float FadeSeconds = 0.25f;
    private const int FallMilliseconds = 700;
    private const int RevivalMilliseconds = 200;

    private static readonly Color HurtColor = new(1, 0.5f, 0.5f);

    private bool isFallen;
    private bool isDestroyed;
    private bool isRecoiling;
    private bool isTinted;

    public virtual void BeAttack(long hurt, Character attacker)
    {
        if (isDie)
            return;
        ChangeDynamicAttribute(Hp, -hurt);
        if (hp > 0)
        {
            BeAttackColorShow().Forget();
            BeAttackPositionShow().Forget();
            // Only a standing or walking figure flinches, so a blow doesn't cut short an attack or
            // a skill.
            if (GetCurrentMotionType() is CharacterMotionType.Idle or CharacterMotionType.Walk)
                ChangeMotion(CharacterMotionType.BeHit, isLoop: false, 1, ignoreTimeScale: false);
        }
        BattleNews.BeAttack.Raise(this, (attacker, hurt));
    }

    public virtual void BeHeal(long heal, Character attacker)
    {
        if (!isDie)
            ChangeDynamicAttribute(Hp, heal);
    }

    /// <summary>Falls, once: leaves its side, and then everybody hears of it.</summary>
    public virtual void Die()
    {
        if (isFallen)
            return;
        // Set before anything is raised, so that a listener who calls Die again returns at once.
        // RoleDieReady comes while the character is still listed on its side, RoleDie after it has
        // left.
        isFallen = true;
        Raise(this, BattleNotifyEvent.RoleDieReady, this);
        ChangeMotion(CharacterMotionType.Die, isLoop: false, 1, ignoreTimeScale: false);
        HotFixMode.Character.RemoveCharacter(this, isDestroy: false);
        Raise(this, BattleNotifyEvent.RoleDie, this);
    }

    public bool CheckTriggerNormalAttack() => skillManager?.CheckTriggerNormalAttack() == true;

    public bool CheckTriggerNormalSkill() => skillManager?.CheckTriggerNormalSkill() == true;

    public bool CheckIsHealSkill() => skillManager?.CheckHealSkill() == true;

    public void TriggerNormalAttack()
    {
        float scale = attackLength < 1 / attackInterval ? 1 : attackInterval / attackLength;
        ChangeMotion(CharacterMotionType.Attack, isLoop: false, scale, ignoreTimeScale: false);
        skillManager?.TriggerNormalAttack();
    }

    /// <summary>Seconds that an attack takes.</summary>
    public float GetAttackMotionTime() => MathF.Min(attackLength, 1 / attackInterval);

    public void TriggerNormalSkill()
    {
        if (skillManager is null)
            return;
        skillManager.TriggerSkill();
        ShowSkill();
    }

    /// <summary>Casts the skill if it is ready.</summary>
    public bool TryTriggerNormalSkill()
    {
        if (skillManager?.TryTriggerNormalSkill() != true)
            return false;
        ShowSkill();
        return true;
    }

    /// <summary>Comes back after the fall, as somebody new who takes over place, magic and the wait for the skill.</summary>
    /// <param name="share">The share of its health that it comes with.</param>
    public void Revive(float share)
    {
        var skill = GetCurrentSkill();
        // The cast keeps the fraction, so mp 30 of 120 gives 0.25, and Math.Max avoids dividing by
        // zero. The skill is gone once fighting has ended; from then on the wait passed on is 0.
        ComeBack(new Condition(share, (float)mp / Math.Max(1, m_MaxMp), skill is null ? 0 : skill.cd - skill.cdTime)).Forget();
    }

    private async Task ComeBack(Condition condition)
    {
        // Read before the wait, because pos answers zero once the root is gone.
        var place = pos;
        await HotFixMode.Character.Wait(RevivalMilliseconds);
        await HotFixMode.Character.AddCharacter(new Arrival(m_id, type, place)
        {
            Strength = additionAttributes, Hero = (this as LocalHero)?.heroItem, Devil = (this as Enemy)?.devilData,
            Effect = CharacterEnterEffectType.MyHero, Condition = condition,
        });
    }

    private void ShowSkill() => ChangeMotion(CharacterMotionType.Skill, isLoop: false, 1, ignoreTimeScale: false);

    private async Task BeAttackColorShow()
    {
        if (isTinted || !animation.Exists())
            return;
        isTinted = true;
        animation.Color = HurtColor;
        await animation.ColorTo(Color.White, FadeSeconds).InRealTime();
        isTinted = false;
    }

    private async Task BeAttackPositionShow()
    {
        if (isRecoiling || !body.Exists())
            return;
        isRecoiling = true;
        var place = body.Transform;
        await body.Sequence().Append(place.MoveLocalX(RecoilWay, RecoilSeconds)).Append(place.MoveLocalX(0, RecoilSeconds));
        isRecoiling = false;
    }

    private async Task DieRemoveShow()
    {
        if (animation.Exists())
            animation.Color = Color.White;
        // It may fall in the middle of a hop.
        if (body.Exists())
            _ = body.Transform.MoveLocalY(0, RecoilSeconds);
        await HotFixMode.Character.Wait(FallMilliseconds);
        // Asked again after the wait, since OnDestroy may have run meanwhile and set animation to
        // null.
        if (animation.Exists())
            await animation.FadeTo(0, FadeSeconds).InRealTime();
        OnDestroy();
    }
}
