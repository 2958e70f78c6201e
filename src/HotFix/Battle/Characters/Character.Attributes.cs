namespace HotFix.Kestrav.Battle;

using static BattleEventArg;
using static CharacterAttributeEnum;

/// <summary>Health, magic and the other attributes, with what buffs add to them.</summary>
public abstract partial class Character
{
    /// <summary>Attacks a second, however lame somebody is.</summary>
    private const float SlowestAttack = 0.1f;

    private readonly List<CharacterStateEnum> characterStateList = [];
    private readonly BattleEventArg hpNews = new() { notifyEvnet = BattleNotifyEvent.HpChangeNotify };
    private readonly BattleEventArg mpNews = new() { notifyEvnet = BattleNotifyEvent.MpChangeNotify };

    public long m_LastHp;
    public long m_MaxHp = 300;
    public long m_LastMp;
    public long m_MaxMp = 100;

    /// <summary>The attack with which the character came; heals go by it.</summary>
    public long attack = 20;

    /// <summary>Attacks a second.</summary>
    public float attackInterval = 1;

    /// <summary>World units a second.</summary>
    public float moveSpeed;

    /// <summary>The sums of the running buffs; null while there was none.</summary>
    public double[]? buffAttributes;

    public readonly CharacterSpecialAttribute specialAttribute = new();

    protected double[] attributes = [];
    protected double[] additionAttributes = [];

    public long hp { get; protected set; }

    public long mp { get; protected set; }

    /// <summary>Health: capped at the most that the character can have, and below 0 when a blow was harder than needed.</summary>
    public long m_Hp
    {
        get => hp;
        set
        {
            m_LastHp = hp;
            hp = Math.Min(value, m_MaxHp);
            if (hp != m_LastHp)
                Tell(hpNews);
        }
    }

    public long m_Mp
    {
        get => mp;
        set
        {
            m_LastMp = mp;
            mp = Math.Min(value, m_MaxMp);
            if (mp != m_LastMp)
                Tell(mpNews);
        }
    }

    public float hpPercent => (float)hp / m_MaxHp;

    /// <summary>The value of a slot with everything in it.</summary>
    public virtual long GetFinialAttribute(CharacterAttributeEnum slot) =>
        (int)slot < attributes.Length ? (long)(attributes[(int)slot] + additionAttributes[(int)slot]) : 0;

    /// <summary>What the character's row says; 0 for a slot that doesn't exist.</summary>
    public double GetAttribute(CharacterAttributeEnum slot) => HasSlot((int)slot) ? attributes[(int)slot] : 0;

    public double[] GetAttributes() => attributes;

    public void ChangeAttribute(CharacterAttributeEnum slot, double value) => ChangeAttribute((int)slot, value);

    public void ChangeAttribute(int slot, double value)
    {
        if (HasSlot(slot))
            attributes[slot] += value;
    }

    /// <summary>Changes health or magic. Without health the character falls.</summary>
    public void ChangeDynamicAttribute(CharacterAttributeEnum slot, long value)
    {
        if (slot == Mp)
            m_Mp = mp + value;
        if (slot != Hp)
            return;
        m_Hp = hp + value;
        if (hp <= 0)
            Die();
    }

    /// <summary>Adds to what buffs give a slot; the negative takes it away again.</summary>
    public void ChangeBuffAttribute(CharacterAttributeEnum slot, double value) => ChangeBuffAttribute((int)slot, value);

    public void ChangeBuffAttribute(int slot, double value)
    {
        if (isDie)
            return;
        buffAttributes ??= new double[config.attributes.Length];
        if (slot < 0 || slot >= buffAttributes.Length)
            return;
        buffAttributes[slot] += value;
        switch ((CharacterAttributeEnum)slot)
        {
            case AttackInterval or AttackIntervalPer:
                attackInterval = MathF.Max(SlowestAttack, GetFinialAttribute(AttackInterval) / 1000f);
                skillManager?.normalAttack?.ReCalulateAttackintervalTime();
                break;
            case MoveSpeed or MoveSpeedPer:
                moveSpeed = GetFinialAttribute(MoveSpeed) / 100f;
                break;
        }
    }

    /// <summary>Full health and magic again, as the character's row has them.</summary>
    public void RefreshAttribute()
    {
        m_Hp = (long)GetAttribute(Hp);
        m_MaxHp = hp;
        m_Mp = (long)GetAttribute(Mp);
        m_MaxMp = mp;
        motionMachine?.Rest();
    }

    /// <summary>Puts the character into a state; it stays in it until it was taken out as often.</summary>
    public void AddCharacterState(CharacterStateEnum state) => characterStateList.Add(state);

    public void RemoveCharacterState(CharacterStateEnum state) => characterStateList.Remove(state);

    public bool CheckHasState(CharacterStateEnum state) => characterStateList.Contains(state);

    public void SetAutoResumeMp(int value) => autoResumeMp = value;

    /// <summary>Fills health, magic and attack from the attributes, without a word to anybody.</summary>
    protected void FillUp(Condition? condition)
    {
        hp = m_MaxHp = GetFinialAttribute(Hp);
        mp = m_MaxMp = GetFinialAttribute(Mp);
        attack = GetFinialAttribute(Attack);
        if (condition is not null)
            (hp, mp) = ((long)(condition.Health * hp), (long)(condition.Magic * mp));
    }

    /// <summary>An attribute with what buffs add: first the flat value, then the percentage of all. However many weaken it, nothing is left at worst.</summary>
    protected long AddBuffs(int slot, double value)
    {
        if (buffAttributes is not { } buffs)
            return (long)value;
        return (long)((value + buffs[slot]) * (HasPercentage(slot) ? Math.Max(0, 1 + (buffs[slot + 1] / 10000)) : 1));
    }

    /// <summary>Up to slot 10 an even slot is followed by its percentage.</summary>
    protected static bool HasPercentage(int slot) => slot <= (int)MoveSpeed && slot % 2 == 0;

    private bool HasSlot(int slot) => slot >= 0 && slot < attributes.Length;

    private void Tell(BattleEventArg news)
    {
        news.param = this;
        HotFixMode.Event.Trigger(this, news);
    }
}
