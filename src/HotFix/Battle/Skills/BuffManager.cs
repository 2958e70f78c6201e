namespace HotFix.Kestrav.Battle;

/// <summary>Gives and takes buffs.</summary>
public sealed class BuffManager
{
    /// <param name="during">Seconds of battle.</param>
    /// <param name="buffCoefficient">The strength; what it means depends on the buff.</param>
    /// <param name="buffDelay">Hundredths of a second until it comes.</param>
    public void AddBuff(Character target, int buffId, float during, int buffCoefficient, int buffDelay, Character sender) { }

    public void RemoveBuff(Character target, int buffId) => target.buffCollect?.RemoveBuff(buffId);
}

/// <summary>The buffs of one character.</summary>
public sealed class BuffCollect
{
    public void OnInit(Character character) { }

    public void AddBuff(int buffId, float during, int buffCoefficient, Character sender) { }

    public void RemoveBuff(int buffId) { }

    public void OnUpdate() { }

    public void OnDestroy() { }
}
