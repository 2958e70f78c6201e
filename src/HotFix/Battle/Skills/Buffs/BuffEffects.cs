/*
 * Carries out what a buff does to its owner, one class for each kind. BuffLogo picks the class by
 * the row's type, calls OnInit for the first buff of a group and Superposition for later ones,
 * then OnUpdate until the time is over and OnDestroy at the end. Within a class, extensionType
 * chooses the variant. Effect applies the strength once and, where OnDestroy has to undo it, keeps
 * count; BattleEventNotify lets the last two classes react to blows and deaths.
 */
namespace HotFix.Kestrav.Battle;

using static BattleEventArg;
using static CharacterAttributeEnum;

/// <summary>Raises or lowers an attribute; each time it is given it does so again.</summary>
public sealed class BuffChangeAttributeEffect : BuffBaseEffect
{
    /// <summary>
    /// The sum of what Effect has added, so that OnDestroy can take it back in one step: two runs
    /// with 500 make 1000, and -1000 goes back. It is then zeroed, so a second OnDestroy changes
    /// nothing.
    /// </summary>
    private float totalCoefficient;

    public override void OnDestroy()
    {
        base.OnDestroy();
        owner.ChangeBuffAttribute(buffConfig.extensionType, -totalCoefficient);
        totalCoefficient = 0;
    }

    protected override void Effect()
    {
        owner.ChangeBuffAttribute(buffConfig.extensionType, buffCoefficient);
        totalCoefficient += buffCoefficient;
    }
}

/// <summary>Hurts, heals or refreshes at once and then every second. The fight's speed doesn't hurry it, but it rests while the game does.</summary>
public sealed class BuffPeriodEffect : BuffBaseEffect
{
    private const int Burns = 1;
    private const int RestoresMagic = 3;

    private double lastEffectTime;
    private CharacterAttributeEnum attribute;
    private long effectValue;

    /// <summary>
    /// The strength is reckoned once, from the giver's attributes at this moment, so later changes
    /// to the giver don't alter it. Both fields are set before base.OnInit, so that an Effect run
    /// from there finds them filled.
    /// </summary>
    public override void OnInit(BuffConfig config, Character character, int coefficient, Character giver)
    {
        attribute = config.extensionType == RestoresMagic ? Mp : Hp;
        effectValue = config.extensionType switch
        {
            Burns => -ShareOf(giver.GetFinialAttribute(Attack), coefficient),
            2 => ShareOf(giver.GetFinialAttribute(Attack), coefficient),
            RestoresMagic => ShareOf(giver.GetFinialAttribute(Mp), coefficient),
            4 => ShareOf(giver.GetFinialAttribute(Defend), coefficient),
            _ => 0,
        };
        base.OnInit(config, character, coefficient, giver);
    }

    public override void OnUpdate()
    {
        if (GameEngine.Current.Clock.Time - lastEffectTime >= 1)
            PeriodEffect();
    }

    protected override void Effect() => PeriodEffect();

    private void PeriodEffect()
    {
        // Noted before the check below, so a burn that is held off still uses up its second. It
        // takes the present time, not the due one: a turn at 5.3 makes the next due at 6.3.
        lastEffectTime = GameEngine.Current.Clock.Time;
        if (buffConfig.extensionType == Burns && owner.CheckHasState(CharacterStateEnum.Unmatched))
            return;
        if (buffConfig.extensionType == Burns)
            HotFixMode.Battle.CreateDamageShow(owner, effectValue, owner.standPoint == 0 ? DamageShowType.EnemyNormal : DamageShowType.MyNormal);
        else if (buffConfig.extensionType is 2 or 4)
            HotFixMode.Battle.CreateDamageShow(owner, effectValue, DamageShowType.Heal);
        owner.ChangeDynamicAttribute(attribute, (long)(effectValue * Luck()));
    }
}

/// <summary>Lets nothing hurt its owner.</summary>
public sealed class BuffSpecialEffect : BuffBaseEffect
{
    private const int Shell = 1;

    /// <summary>
    /// How many times the state was added. OnDestroy takes it off as often and ends at zero, so a
    /// second call takes off nothing more.
    /// </summary>
    private int given;

    public override void OnDestroy()
    {
        base.OnDestroy();
        for (; given > 0; given--)
            owner.RemoveCharacterState(CharacterStateEnum.Unmatched);
    }

    protected override void Effect()
    {
        if (buffConfig.extensionType != Shell)
            return;
        owner.AddCharacterState(CharacterStateEnum.Unmatched);
        given++;
    }
}

/// <summary>Answers every blow: it hurts, or strangely heals, whoever struck.</summary>
public sealed class BuffAntiDamageEffect : BuffBaseEffect
{
    private const int ByDamage = 3;

    private int percent;

    protected override void Effect() => percent += buffCoefficient;

    protected override void BattleEventNotify(object? param, IEventArgs? args)
    {
        if (param != owner || !BattleNews.BeAttack.TryRead(args, out var blow))
            return;
        long value = buffConfig.extensionType switch
        {
            1 or 4 => RoughShareOf(owner.GetFinialAttribute(Attack), percent),
            2 or 5 => RoughShareOf(owner.GetFinialAttribute(Defend), percent),
            ByDamage => RoughShareOf(blow.Damage, buffCoefficient),
            _ => 0,
        };
        // Types 1 to 3 hurt and 4 and 5 heal, so an unmatched striker escapes the hurt but still
        // gets the healing.
        bool hurts = buffConfig.extensionType <= ByDamage;
        if (hurts && blow.Attacker.CheckHasState(CharacterStateEnum.Unmatched))
            return;
        HotFixMode.Battle.CreateDamageShow(blow.Attacker, value, owner.standPoint == 0 ? DamageShowType.MyNormal : DamageShowType.EnemyNormal);
        // A type that the switch doesn't know leaves the value at 0, which changes nothing here.
        if (value != 0 && !blow.Attacker.isDie)
            blow.Attacker.ChangeDynamicAttribute(Hp, hurts ? -value : value);
    }
}

/// <summary>Works once and is gone: it saves from death, softens the next blow taken, or hardens the next one dealt.</summary>
public sealed class BuffDisapeareEffect : BuffBaseEffect
{
    private const int Revives = 1;
    private const int Softens = 2;
    private const int Hardens = 3;

    private int relievePercet;

    protected override void Effect()
    {
        if (buffConfig.extensionType == Revives)
            relievePercet += buffCoefficient;
        else if (buffConfig.extensionType == Softens)
            owner.specialAttribute.firstBehitReduceDamage += buffCoefficient;
        else if (buffConfig.extensionType == Hardens)
            owner.specialAttribute.firstAttackImproveDamage += buffCoefficient;
    }

    protected override void BattleEventNotify(object? param, IEventArgs? args)
    {
        if (args is not BattleEventArg news)
            return;
        // HurtCalculation.UseOnce applies and clears the two bonuses for a single hit; the blow
        // reported here ends the buff. Softens looks for the owner as the one struck, Hardens as
        // the one who strikes.
        bool isUsed = buffConfig.extensionType switch
        {
            Revives => news.notifyEvnet == BattleNotifyEvent.RoleDieReady && news.param == owner && owner.hp < 0 && relievePercet >= 1,
            Softens => news.notifyEvnet == BattleNotifyEvent.BeAttack && param == owner,
            Hardens => BattleNews.BeAttack.TryRead(news, out var blow) && blow.Attacker == owner,
            _ => false,
        };
        if (!isUsed)
            return;
        HotFixMode.Battle.buffManager.RemoveBuff(owner, buffConfig.ID);
        OnDestroy();
        // Neither call above clears relievePercet, so it can still be read: 3000 revives with 0.3.
        if (buffConfig.extensionType == Revives)
            owner.Revive((float)relievePercet / Whole);
    }
}
