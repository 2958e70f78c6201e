namespace HotFix.Kestrav.Battle;

/// <summary>Buffs of one group on one character: they share one effect, that of the buff which came first, and one lifetime.</summary>
public sealed class BuffLogo(Character owner, BuffConfig config)
{
    private BuffBaseEffect? currentBuff;

    /// <summary>Battle seconds since the buff was given last.</summary>
    private float tick;

    public int logoId => config.logo;

    /// <summary>Battle seconds that the group lasts from then on.</summary>
    public float during { get; set; }

    public void AddBuff(int buffCoefficient, Character sender)
    {
        tick = 0;
        if (currentBuff is not null)
        {
            currentBuff.Superposition();
            return;
        }
        currentBuff = config.type switch
        {
            1 => new BuffChangeAttributeEffect(),
            2 => new BuffPeriodEffect(),
            3 => new BuffSpecialEffect(),
            4 => new BuffAntiDamageEffect(),
            5 => new BuffDisapeareEffect(),
            _ => null,
        };
        currentBuff?.OnInit(config, owner, buffCoefficient, sender);
    }

    /// <summary>True when the time is over.</summary>
    public bool OnUpdate()
    {
        tick += GlobalVariable.battleDeltaTime;
        currentBuff?.OnUpdate();
        return tick >= during;
    }

    public void OnDestroy() => currentBuff?.OnDestroy();
}
