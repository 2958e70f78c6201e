namespace LocalServer.Progress;

/// <summary>
/// Rewards players for getting far while something is on. Unlike other requests, those for one activity are answered under an
/// id of its kind.
/// </summary>
public sealed class ActivityFeature(GameTables tables, Rewards rewards, TimeProvider clock) : IFeature, IRoleRoutine
{
    private const int Claimed = 1;

    /// <summary>Notes the days and the start of whatever is on.</summary>
    public void Visit(Role role)
    {
        foreach (var activity in Running(role))
            Join(role, activity);
    }

    [Request(MessageID.MSG_ACT_LIST_REQ)]
    public Msg_ActList List(Role role, Msg_Request request)
    {
        int language = role.Get<Profile>().Language;
        return new Msg_ActList
        {
            currtime = (uint)clock.Seconds,
            lists = [.. Running(role).Select(activity =>
            {
                var (begin, end) = DaysOf(role, activity);
                var text = TextOf(activity, language);
                return new ActivityData
                {
                    activityid = (uint)activity.kind, subid = (uint)activity.ID, sequence = (uint)activity.sequence, icon = $"{activity.icon}",
                    starttime = (uint)clock.StartOf(begin), endtime = (uint)clock.StartOf(end),
                    name = text.name, describe1 = text.describe1, describe2 = text.describe2, rule = text.rule,
                };
            })],
        };
    }

    [Request(MessageID.MSG_ACT_DATA_REQ)]
    public void Show(Role role, Msg_ActDataReq request)
    {
        if (Find(role, request.subid) is { } activity)
            role.Push(AnswerFor(activity.kind), Describe(role, activity));
    }

    [Request(MessageID.MSG_ACT_OPT_REQ)]
    public void Claim(Role role, Msg_ActOptReq request)
    {
        if (Find(role, request.subid) is not { } activity)
            return;
        bool isNamedByDay = activity.kind == EActinvtyID.EAI_LOGIN_SUM;
        var step = StepsOf(activity).FirstOrDefault(step => (isNamedByDay ? step.goal : step.ID) == request.parma);
        var (tooEarly, tooLate) = RefusalsOf(activity.kind);
        var code = step is null || Progress(role, activity) < step.goal ? tooEarly
            : Join(role, activity).Claimed.Add(step.ID) ? MessageRetCode.MRC_SUCCESSED : tooLate;
        List<ItemData> given = code == MessageRetCode.MRC_SUCCESSED ? [rewards.Give(role, step!.item, step.number)] : [];
        role.Push(AnswerFor(activity.kind) + 1, activity.kind switch
        {
            EActinvtyID.EAI_LOGIN_SUM => new Msg_ActLoginSumOptAck { result = (uint)code, rewards = given, subid = request.subid },
            EActinvtyID.EAI_EXPEND_SUM => new Msg_ActExpendSumOptAck { result = (uint)code, rewards = given, subid = request.subid },
            EActinvtyID.EAI_SPRINT_POEWER => new Msg_ActSprintPowerOptAck { result = (uint)code, rewards = given, subid = request.subid },
            _ => new Msg_ActSprintStageOptAck { result = (uint)code, rewards = given, subid = request.subid },
        });
    }

    private static MessageID AnswerFor(EActinvtyID kind) => MessageID.MSG_ACT_LOGINSUM_DATA_ACK + (2 * (kind - EActinvtyID.EAI_LOGIN_SUM));

    private static (MessageRetCode TooEarly, MessageRetCode TooLate) RefusalsOf(EActinvtyID kind) => kind switch
    {
        EActinvtyID.EAI_LOGIN_SUM => (MessageRetCode.MRC_ACT_LOGIN_DAY, MessageRetCode.MRC_ACT_LOGIN_GETED),
        EActinvtyID.EAI_EXPEND_SUM => (MessageRetCode.MRC_ACT_EXPEND_COST, MessageRetCode.MRC_ACT_EXPEND_GETED),
        EActinvtyID.EAI_SPRINT_POEWER => (MessageRetCode.MRC_ACT_POWER_POWER, MessageRetCode.MRC_ACT_POWER_GETED),
        _ => (MessageRetCode.MRC_ACT_STAGE_STAGE, MessageRetCode.MRC_ACT_STAGE_GETED),
    };

    private object Describe(Role role, ActivityRule activity)
    {
        var claimed = Join(role, activity).Claimed;
        string title = TextOf(activity, role.Get<Profile>().Language).goal;
        double progress = Progress(role, activity);
        uint id = (uint)activity.ID, jump = (uint)activity.jump;
        var steps = StepsOf(activity).Select(step => (Id: (uint)step.ID, Goal: (uint)step.goal, Status: claimed.Contains(step.ID) ? Claimed : 0u,
            Gifts: new List<ItemData> { new() { ItemID = step.item, ItemNum = step.number } }));
        return activity.kind switch
        {
            EActinvtyID.EAI_LOGIN_SUM => new Msg_ActLoginSumDataAck
            {
                subid = id, login = (uint)progress,
                lists = [.. steps.Select(step => new LoginSumReward { day = step.Goal, status = step.Status, rewards = step.Gifts, description = title, @switch = jump })],
            },
            EActinvtyID.EAI_EXPEND_SUM => new Msg_ActExpendSumDataAck
            {
                subid = id,
                lists = [.. steps.Select(step => new ExpendSumReward
                {
                    id = step.Id, expend_object = (uint)EItemType.EIT_MONEY_DIAMOND, expend_number = step.Goal, cost = (uint)progress,
                    status = step.Status, rewards = step.Gifts, description = title, @switch = jump,
                })],
            },
            EActinvtyID.EAI_SPRINT_POEWER => new Msg_ActSprintPowerDataAck
            {
                subid = id, power = (ulong)progress,
                lists = [.. steps.Select(step => new SprintPowerReward
                {
                    id = step.Id, power = step.Goal, status = step.Status, rewards = step.Gifts, description = title, @switch = jump,
                })],
            },
            _ => new Msg_ActSprintStageDataAck
            {
                subid = id, stage = (uint)progress,
                lists = [.. steps.Select(step => new SprintStageReward
                {
                    id = step.Id, stage = step.Goal, status = step.Status, rewards = step.Gifts, description = title, @switch = jump,
                })],
            },
        };
    }

    private double Progress(Role role, ActivityRule activity) => activity.kind switch
    {
        EActinvtyID.EAI_LOGIN_SUM => Join(role, activity).DaysPlayed,
        EActinvtyID.EAI_EXPEND_SUM => Math.Max(0, role.Get<Wallet>().SpentOf(EItemType.EIT_MONEY_DIAMOND) - Join(role, activity).SpentBefore),
        EActinvtyID.EAI_SPRINT_POEWER => role.Get<Profile>().BestFightValue,
        _ => role.Get<Profile>().BestStage,
    };

    /// <summary>What the role has done in it so far, the present day included.</summary>
    private Participation Join(Role role, ActivityRule activity)
    {
        var activities = role.Get<ActivityBook>().Activities;
        int begin = DaysOf(role, activity).Begin;
        if (!activities.TryGetValue(activity.ID, out var part) || part.Begin != begin)
            activities[activity.ID] = part = new Participation { Begin = begin, SpentBefore = role.Get<Wallet>().SpentOf(EItemType.EIT_MONEY_DIAMOND) };
        if (part.LastDay != clock.Today)
            (part.DaysPlayed, part.LastDay) = (part.DaysPlayed + 1, clock.Today);
        return part;
    }

    private ActivityRule? Find(Role role, uint id) => Running(role).FirstOrDefault(activity => activity.ID == id);

    private IEnumerable<ActivityRule> Running(Role role) => tables.Rows<ActivityRule>().Where(activity => clock.Today < DaysOf(role, activity).End);

    private (int Begin, int End) DaysOf(Role role, ActivityRule activity)
    {
        int begin = activity.days == 0 ? clock.Monday : clock.DayOf(role.Created);
        return (begin, begin + (activity.days == 0 ? GameTime.DaysOfWeek : activity.days));
    }

    private IEnumerable<ActivityGoal> StepsOf(ActivityRule activity) => tables.Rows<ActivityGoal>().Where(step => step.activity == activity.ID);

    private ActivityText TextOf(ActivityRule activity, int language)
    {
        var texts = tables.Rows<ActivityText>().Where(text => text.activity == activity.ID).ToArray();
        return texts.FirstOrDefault(text => text.language == language) ?? texts[^1];
    }
}
