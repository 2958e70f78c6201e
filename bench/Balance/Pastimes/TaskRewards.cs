using LocalServer;
using LocalServer.Progress;

namespace Bench.Balance.Pastimes;

using static Models;

/// <summary>Claims finished tasks, and does the small deeds that some ask for.</summary>
internal sealed class TaskRewards : Pastime
{
    private int lastDay;

    public override void Do(Player me)
    {
        var tasks = me.Server.Part<Tasks>();
        if (lastDay != me.Server.Clock.Now.DayOfYear)
        {
            lastDay = me.Server.Clock.Now.DayOfYear;
            if (IsOpen(GameFunction.Chat))
                me.Ask("chat", role => tasks.Note(role, new Deed(TaskCondition.Chat)));
            if (IsOpen(GameFunction.AutomaticMerging))
                me.Ask("automatic merging", role => tasks.Note(role, new Deed(TaskCondition.UseAutomaticMerging)));
        }
        var finished = me.See(role => role.Get<TaskBook>().Tasks.Where(static task => task.Status == (int)ETaskStatus.ETS_FINISH).Select(tasks.KindOf).ToHashSet());
        foreach (var kind in finished)
            if (IsOpen(FunctionOf(kind)))
                me.Ask($"tasks, {kind}", role => me.Server.Part<TaskFeature>().Claim(role, new Msg_TaskCommitReq { TaskType = (uint)kind }));
    }

    private static int FunctionOf(TaskKind kind) => kind switch
    {
        TaskKind.Novice => GameFunction.FirstSteps,
        TaskKind.Daily => GameFunction.DailyTasks,
        TaskKind.Weekly => GameFunction.WeeklyTasks,
        TaskKind.Circle => GameFunction.CircleTasks,
        _ => GameFunction.Achievements,
    };
}
