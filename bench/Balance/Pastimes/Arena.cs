/*
 * Spends the arena's tickets: IsWorthIt asks the server whether a try is left, and FightOnce
 * fights one rival and logs the change in score.
 */
using LocalServer.Modes;

namespace Bench.Balance.Pastimes;

/// <summary>Uses the tickets to the arena.</summary>
internal sealed class Arena() : Outing(JumpFunction.JumpTarget.ArenaView)
{
    public override int Function => GameFunction.Arena;

    protected override bool IsWorthIt(Player me)
    {
        var run = me.See(role => me.Server.Part<ArenaFeature>().Open(role, new Msg_Request()));
        me.Diary.Note($"division {run.grade}");
        return run.times > 0;
    }

    protected override void FightOnce(Player me)
    {
        var model = HotFixMode.GameModel.GetModel<ArenaModel>();
        // An open view is not enough, since its list of rivals may still be empty when the fight
        // is to start.
        me.WaitUntil(static () => HotFixMode.UI.GetUIView<ArenaView>() is { enemyList.Count: > 0 }, "a rival is there");
        var answer = Fight(me, model.SendArenaStart, ViewNews.ArenaEnd);
        me.Diary.Write($"arena: score {answer.score:+0;-0}");
    }
}
