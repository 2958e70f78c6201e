/*
 * Looks on the server for steps of running events whose goal is reached and which are not yet
 * claimed, and claims them one by one. The search reads the server's tables and calendar directly
 * instead of the game's models.
 */
using LocalServer;
using LocalServer.Progress;

namespace Bench.Balance.Pastimes;

/// <summary>Claims what the running events owe.</summary>
internal sealed class Events : Pastime
{
    public override int Function => GameFunction.Events;

    public override void Do(Player me)
    {
        var calendar = me.Server.Part<ActivityCalendar>();
        // ToArray finishes the search inside See, so the claims that follow can't change the
        // collections while they are being read.
        var owed = me.See(role => calendar.Running(role)
            .SelectMany(activity => me.Server.Tables.Rows<ActivityGoal>().Where(step => step.activity == activity.ID).Select(step => (Activity: activity, Step: step)))
            .Where(owed => !calendar.Join(role, owed.Activity).Claimed.Contains(owed.Step.ID))
            .Where(owed => calendar.Progress(role, owed.Activity) >= calendar.GoalFor(role, owed.Activity, owed.Step))
            .ToArray());
        foreach (var (activity, step) in owed)
        {
            // Here the day is named, elsewhere the step.
            bool isByDay = activity.kind is EActinvtyID.EAI_LOGIN_SUM or EActinvtyID.EAI_CHARGE_CONTINUE;
            // The activity goes by its kind, subid carries its ID, and the last number is a day or
            // a step's ID, depending on the kind.
            me.Ask("events", role => me.Server.Part<ActivityFeature>()
                .Claim(role, new Msg_ActOptReq { activityid = (uint)activity.kind, subid = (uint)activity.ID, parma = (uint)(isByDay ? step.goal : step.ID) }));
            me.Diary.Write($"event {activity.ID} reaches {step.goal}");
        }
    }
}
