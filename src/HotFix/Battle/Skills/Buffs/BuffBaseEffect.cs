namespace HotFix.Kestrav.Battle;

/// <summary>What a buff does. It hears everything that the battle tells, from its beginning to its end.</summary>
public abstract class BuffBaseEffect
{
    protected const int Whole = 10000;

    private bool isEnded;

    protected BuffConfig buffConfig { get; private set; } = null!;

    /// <summary>Who gave the buff first, and who carries it.</summary>
    protected Character sender { get; private set; } = null!;

    protected Character owner { get; private set; } = null!;

    /// <summary>The strength with which it was given first.</summary>
    protected int buffCoefficient { get; private set; }

    public virtual void OnInit(BuffConfig config, Character character, int coefficient, Character giver)
    {
        (buffConfig, owner, buffCoefficient, sender) = (config, character, coefficient, giver);
        Effect();
        // It may have been the end of its owner.
        if (!isEnded)
            HotFixMode.Event.AddListener<BattleEventArg>(BattleEventNotify);
    }

    /// <summary>The buff was given again.</summary>
    public virtual void Superposition() => Effect();

    public virtual void OnUpdate() { }

    /// <summary>May be called more than once.</summary>
    public virtual void OnDestroy()
    {
        isEnded = true;
        HotFixMode.Event.RemoveListener<BattleEventArg>(BattleEventNotify);
    }

    protected abstract void Effect();

    protected virtual void BattleEventNotify(object? param, IEventArgs? args) { }

    /// <summary>A share, in ten-thousandths, of somebody's value.</summary>
    protected static long ShareOf(long value, int coefficient) => (long)((float)(value * coefficient) / Whole);

    /// <summary>The same, a little more or less.</summary>
    protected static long RoughShareOf(long value, int coefficient) => (long)((float)(value * coefficient) / Whole * Luck());

    protected static float Luck() => 0.9f + (HotFixMode.Battle.Dice.NextSingle() * 0.2f);
}
