namespace HotFix.Kestrav.Battle;

/// <summary>Gives and takes buffs.</summary>
public sealed class BuffManager
{
    private const int MillisecondsOfDelay = 10;

    /// <param name="during">Seconds of battle.</param>
    /// <param name="buffCoefficient">The strength; what it means depends on the buff.</param>
    /// <param name="buffDelay">Hundredths of a second until it comes. Whoever has fallen by then gets nothing.</param>
    public void AddBuff(Character target, int buffId, float during, int buffCoefficient, int buffDelay, Character? sender) =>
        Give(target, buffId, during, buffCoefficient, buffDelay, sender).Forget();

    public void RemoveBuff(Character target, int buffId) => target.buffCollect?.RemoveBuff(buffId);

    private static async Task Give(Character target, int buffId, float during, int buffCoefficient, int buffDelay, Character? sender)
    {
        if (buffDelay > 0)
            await HotFixMode.Character.Wait(buffDelay * MillisecondsOfDelay);
        if (sender is not null && target.body.Exists())
            target.buffCollect?.AddBuff(buffId, during, buffCoefficient, sender);
    }
}
