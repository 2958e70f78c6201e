using IEventArgs = GameFramework.Kestrav.IEventArgs;

namespace Bench.Balance.Pastimes;

using static JumpFunction;

/// <summary>
/// Fights away from the stages, on their own screens and one after the other, as long as the visit has time for it. Meanwhile nobody
/// merges.
/// </summary>
internal abstract class Outing(JumpTarget place) : Pastime
{
    /// <summary>Whoever has less left stays with the stages.</summary>
    private const int SecondsOfFight = 40;

    public override int Every => 120;

    public override void Do(Player me)
    {
        if (!MayFight(me))
            return;
        me.Count($"{place}", () =>
        {
            // A newcomer goes back to his merges after each fight.
            int fights = me.IsNew ? 1 : int.MaxValue;
            for (Go(me, place); fights > 0 && MayFight(me); Go(me, place), fights--)
                FightOnce(me);
            Go(me, JumpTarget.MainView);
        });
        me.ForgetLosses();
    }

    /// <summary>Whether there is a key or a ticket, and somebody to beat.</summary>
    protected abstract bool IsWorthIt(Player me);

    /// <summary>One fight, from the screen of the place until its end is told.</summary>
    protected abstract void FightOnce(Player me);

    /// <summary>Begins a fight and looks on until the server has answered how it ended.</summary>
    protected static T Fight<T>(Player me, Action begin, News<T> end)
    {
        (bool IsOver, T? Answer) told = default;
        HotFixMode.Event.AddListener<UINotifyEventArg>(Hear);
        begin();
        me.WaitUntil(() => told.IsOver, $"{typeof(T).Name} tells the end");
        HotFixMode.Event.RemoveListener<UINotifyEventArg>(Hear);
        return told.Answer!;

        void Hear(object? sender, IEventArgs? news)
        {
            if (end.TryRead(news, out var answer))
                told = (true, answer);
        }
    }

    private bool MayFight(Player me) => Math.Min(me.SecondsForOutings, me.SecondsLeft) >= SecondsOfFight && IsWorthIt(me);

    /// <summary>The screen asks how many keys or tickets there are.</summary>
    private static void Go(Player me, JumpTarget target)
    {
        var way = ToTarget(target, 0);
        me.WaitUntil(() => way.IsCompleted, $"{target} is there");
        me.HearServer();
    }
}
