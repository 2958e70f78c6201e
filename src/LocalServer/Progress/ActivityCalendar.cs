namespace LocalServer.Progress;

/// <summary>Knows which activities are on for a role, and notes how far it is in them.</summary>
public sealed class ActivityCalendar(GameTables tables, TimeProvider clock) : IRoleRoutine
{
    /// <summary>Notes the days and the start of whatever is on.</summary>
    public void Visit(Role role)
    {
        foreach (var activity in Running(role))
            Join(role, activity);
    }

    public IEnumerable<ActivityRule> Running(Role role) => tables.Rows<ActivityRule>().Where(activity =>
        clock.Today < DaysOf(role, activity).End && (activity.after == 0 || clock.Today - clock.DayOf(role.Created) >= activity.after));

    /// <summary>The activity's first day, and the one after its last.</summary>
    public (int Begin, int End) DaysOf(Role role, ActivityRule activity)
    {
        int begin = activity.cycle == 0 ? clock.DayOf(role.Created) : clock.Today - ((clock.Today - activity.start) % activity.cycle);
        return (begin, begin + activity.days);
    }

    /// <summary>What the role has done in it so far, the present day included.</summary>
    public Participation Join(Role role, ActivityRule activity)
    {
        var activities = role.Get<ActivityBook>().Activities;
        int begin = DaysOf(role, activity).Begin;
        if (!activities.TryGetValue(activity.ID, out var part) || part.Begin != begin)
        {
            var next = part?.Before is { } before && before.Begin == begin ? before : new Participation
            {
                Begin = begin, SpentBefore = SpentBy(role, activity),
                StageBefore = role.Get<Profile>().BestStage, StrengthBefore = role.Get<Profile>().GetStrength(),
            };
            part?.Before = null;
            next.Before = part;
            activities[activity.ID] = part = next;
        }
        // However often the machine's clock was changed, nobody has played on more days than there were.
        if (part.LastDay != clock.Today)
            (part.DaysPlayed, part.LastDay) = (Math.Min(part.DaysPlayed, clock.Today - begin) + 1, clock.Today);
        double spent = SpentBy(role, activity);
        part.SpentBefore = Math.Min(part.SpentBefore, spent);
        part.Spent = Math.Max(part.Spent, spent - part.SpentBefore);
        return part;
    }

    /// <summary>How far the role is. Nobody pays for anything here or is sent by a friend, so there it stays at 0.</summary>
    public double Progress(Role role, ActivityRule activity) => activity.kind switch
    {
        EActinvtyID.EAI_LOGIN_SUM => Join(role, activity).DaysPlayed,
        EActinvtyID.EAI_EXPEND_SUM => Join(role, activity).Spent,
        EActinvtyID.EAI_SPRINT_POEWER => role.Get<Profile>().GetStrength(),
        EActinvtyID.EAI_SPRINT_STAGE => role.Get<Profile>().BestStage,
        _ => 0,
    };

    /// <summary>What a step asks of the role.</summary>
    public double GoalFor(Role role, ActivityRule activity, ActivityGoal step) => activity switch
    {
        { after: > 0, kind: EActinvtyID.EAI_SPRINT_STAGE } => Join(role, activity).StageBefore + step.goal,
        { after: > 0, kind: EActinvtyID.EAI_SPRINT_POEWER } => Math.Ceiling(Math.Max(1, Join(role, activity).StrengthBefore) * (100 + step.goal) / 100),
        _ => step.goal,
    };

    private static double SpentBy(Role role, ActivityRule activity) => role.Get<Wallet>().SpentOf((EItemType)activity.spent);
}
