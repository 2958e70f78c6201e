/*
 * Goes through the chests in the task table, skips those that MayOpen rules out, and asks the
 * server to open the rest. Ask books the income under the kind of task.
 */
using LocalServer;
using LocalServer.Progress;

namespace Bench.Balance.Pastimes;

using static Models;

/// <summary>Opens the chests that finished tasks have filled, and chooses somebody new where there is a choice.</summary>
internal sealed class FullChests : Pastime
{
    public override int Function => GameFunction.FirstSteps;

    public override void Do(Player me)
    {
        // Rows with the same type and index are one chest, so only the first of them is tried.
        foreach (var chest in me.Server.Tables.Rows<TaskActiveConfig>().DistinctBy(static chest => (chest.type, chest.active_index)))
        {
            if (!me.See(role => MayOpen(role.Get<TaskBook>(), chest)))
                continue;
            // A box_id of 0 offers no choice. Otherwise the devil of whom the board holds the
            // fewest is taken, the first among equals.
            int choice = chest.box_id == 0 ? 0 : me.Server.Tables.Rows<DropRule>().Where(drop => drop.drop_id == chest.box_id)
                .MinBy(static drop => Board.heroes.Values.Count(hero => hero.heroid == drop.object_id))!.object_id;
            me.Ask($"chests, {(TaskKind)chest.type}", role => me.Server.Part<TaskFeature>()
                .OpenChest(role, new Msg_ActiveBoxReq { Type = chest.type, ActIndex = chest.active_index, ItemID = choice }));
        }
    }

    /// <summary>Whether a novice chest is full the server knows best.</summary>
    private static bool MayOpen(TaskBook book, TaskActiveConfig chest)
    {
        var kind = (TaskKind)chest.type;
        var points = book.PointsOf(kind);
        if (points.IsClaimed(chest.active_index))
            return false;
        // Novice chests are tested only for their stage: with 4 chests to a stage, chest 5 gives
        // (5 - 1) / 4 = 1 and belongs to stage 2. Others need enough points.
        return kind == TaskKind.Novice ? (chest.active_index - 1) / TaskRules.ChestsOfNoviceStage == TaskRules.NoviceStage(points) - 1 : points.Active >= chest.active;
    }
}
