/*
 * Notes small deeds and casts of skills on the server first, and then claims, so that a task they
 * finish can pay in the same turn. What was already done is remembered in this object, which
 * Player keeps in a static list, so it outlasts a visit.
 */
using LocalServer;
using LocalServer.Progress;

namespace Bench.Balance.Pastimes;

using static Models;

/// <summary>Claims finished tasks, and does the small deeds that some ask for.</summary>
internal sealed class TaskRewards : Pastime
{
    private static readonly (TaskCondition Deed, int Function)[] SmallDeeds =
        [(TaskCondition.Chat, GameFunction.Chat), (TaskCondition.UseAutomaticMerging, GameFunction.AutomaticMerging)];

    /// <summary>Nobody leaves all skills to the game.</summary>
    private const int SkillsByHand = 10;

    /// <summary>
    /// The server's day on which each deed was last tried.
    /// </summary>
    private readonly Dictionary<TaskCondition, int> lastDays = [];

    /// <summary>
    /// Grows by one a turn up to the limit and is not set back, so the casts spread over ten turns.
    /// </summary>
    private int skillsByHand;

    public override void Do(Player me)
    {
        var tasks = me.Server.Part<Tasks>();
        foreach (var (deed, function) in SmallDeeds)
        {
            if (!IsOpen(function) || lastDays.GetValueOrDefault(deed) == me.Server.Clock.Today)
                continue;
            // Set before asking, so a refused deed isn't tried again on the same day.
            lastDays[deed] = me.Server.Clock.Today;
            me.Ask($"{deed}", role => tasks.Note(role, new Deed(deed)));
        }
        if (skillsByHand < SkillsByHand && Fighters.Any())
        {
            skillsByHand++;
            me.Ask($"{TaskCondition.CastSkill}", role => tasks.Note(role, new Deed(TaskCondition.CastSkill)));
        }
        // The set holds each kind once: five finished daily tasks make one claim.
        var finished = me.See(role => role.Get<TaskBook>().Tasks.Where(static task => task.Status == (int)ETaskStatus.ETS_FINISH).Select(tasks.KindOf).ToHashSet());
        // Finished tasks wait while the function of their kind is closed.
        foreach (var kind in finished)
            if (IsOpen(FunctionOf(kind)))
                me.Ask($"tasks, {kind}", role => me.Server.Part<TaskFeature>().Claim(role, new Msg_TaskCommitReq { TaskType = (uint)kind }));
    }

    /// <summary>
    /// Kinds without a case of their own count as achievements.
    /// </summary>
    private static int FunctionOf(TaskKind kind) => kind switch
    {
        TaskKind.Novice => GameFunction.FirstSteps,
        TaskKind.Daily => GameFunction.DailyTasks,
        TaskKind.Weekly => GameFunction.WeeklyTasks,
        TaskKind.Circle => GameFunction.CircleTasks,
        _ => GameFunction.Achievements,
    };
}
