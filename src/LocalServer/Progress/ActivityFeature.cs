/*
 * Answers a client that asks which activities are on, how one of them stands, or for the reward of
 * one of its steps. ActivityCalendar decides what is on and how far the role is; steps, texts and
 * items come from the tables. Show and Claim look an activity up by kind and ID among the running
 * ones, and push their answer instead of returning it, since its message id depends on the kind.
 * The steps already taken are kept in the Participation that Join hands out, so they belong to one
 * run of the activity.
 */
namespace LocalServer.Progress;

/// <summary>
/// Rewards players for getting far while something is on. Unlike other requests, those for one activity are answered under an
/// id of its kind.
/// </summary>
public sealed class ActivityFeature(GameTables tables, ActivityCalendar calendar, Rewards rewards, TimeProvider clock) : IFeature
{
    [Request(MessageID.MSG_ACT_LIST_REQ)]
    public Msg_ActList List(Role role, Msg_Request request) => new()
    {
        currtime = (uint)clock.Seconds,
        lists = [.. calendar.Running(role).Select(activity =>
        {
            // End is the day after the last one: 7 days from day 100 on give 107, and Running
            // still lists the activity on day 106.
            var (begin, end) = calendar.DaysOf(role, activity);
            var text = TextOf(role, activity);
            return new ActivityData
            {
                activityid = (uint)activity.kind, subid = (uint)activity.ID, sequence = (uint)activity.sequence, icon = $"{activity.icon}",
                starttime = (uint)clock.StartOf(begin), endtime = (uint)clock.StartOf(end),
                name = text.name, describe1 = text.describe1, describe2 = text.describe2, rule = text.rule,
            };
        })],
    };

    /// <summary>Who asks for something that isn't on learns what is.</summary>
    [Request(MessageID.MSG_ACT_DATA_REQ)]
    public void Show(Role role, Msg_ActDataReq request)
    {
        var kind = KindOf(request.activityid);
        if (Find(role, kind, request.subid) is { } activity)
        {
            role.Push(ActivityReader.AnswerFor(kind), Describe(role, activity));
            return;
        }
        // An empty description under the kind's own id comes before the list, so the question
        // itself is answered too.
        role.Push(ActivityReader.AnswerFor(kind), ActivityAnswers.Describe(kind, request.subid, 0, [], null));
        role.Push(MessageID.MSG_ACT_LIST_ACK, List(role, new Msg_Request()));
    }

    /// <summary>The request also says how far the client believes to be. That isn't read.</summary>
    [Request(MessageID.MSG_ACT_OPT_REQ)]
    public void Claim(Role role, Msg_ActOptReq request)
    {
        var kind = KindOf(request.activityid);
        // A refused claim is still pushed, with the reason in result.
        var answer = new Msg_ActOptAck { subid = request.subid };
        if (Find(role, kind, request.subid) is { } activity)
            TryClaim(role, activity, kind == EActinvtyID.EAI_INVITE_REWARD ? request.type : request.parma, answer);
        else
            answer.result = (uint)MessageRetCode.MRC_INVALID_GUID;
        role.Push(ActivityReader.AnswerFor(kind) + 1, answer);
    }

    /// <summary>Kinds that nobody knows are answered like the first.</summary>
    private static EActinvtyID KindOf(uint number) =>
        number is > (uint)EActinvtyID.EAI_BEGIN and <= (uint)EActinvtyID.EAI_INVITE_REWARD ? (EActinvtyID)number : EActinvtyID.EAI_LOGIN_SUM;

    /// <summary>
    /// TooEarly also answers for a step that doesn't exist, TooLate for one whose reward was taken.
    /// </summary>
    private static (MessageRetCode TooEarly, MessageRetCode TooLate) RefusalsOf(EActinvtyID kind) => kind switch
    {
        EActinvtyID.EAI_LOGIN_SUM => (MessageRetCode.MRC_ACT_LOGIN_DAY, MessageRetCode.MRC_ACT_LOGIN_GETED),
        EActinvtyID.EAI_CHARGE_SUM => (MessageRetCode.MRC_ACT_SUM_CHARGE, MessageRetCode.MRC_ACT_SUM_GETED),
        EActinvtyID.EAI_CHARGE_CONTINUE => (MessageRetCode.MRC_ACT_CONTINUE_CHARGE, MessageRetCode.MRC_ACT_CONTINUE_GETED),
        EActinvtyID.EAI_EXPEND_SUM => (MessageRetCode.MRC_ACT_EXPEND_COST, MessageRetCode.MRC_ACT_EXPEND_GETED),
        EActinvtyID.EAI_SPRINT_POEWER => (MessageRetCode.MRC_ACT_POWER_POWER, MessageRetCode.MRC_ACT_POWER_GETED),
        EActinvtyID.EAI_SPRINT_STAGE => (MessageRetCode.MRC_ACT_STAGE_STAGE, MessageRetCode.MRC_ACT_STAGE_GETED),
        EActinvtyID.EAI_CHARGE_FUND => (MessageRetCode.MRC_ACT_FUND_NOBUY, MessageRetCode.MRC_ACT_FUND_GETED),
        _ => (MessageRetCode.MRC_NOT_ENOUGH_COND, MessageRetCode.MRC_REWARD_GETED),
    };

    /// <param name="key">The step's number; where days are counted, the day.</param>
    private void TryClaim(Role role, ActivityRule activity, uint key, Msg_ActOptAck answer)
    {
        // For these two kinds the client sends the day, which is the step's goal: key 3 finds the
        // step with goal 3, whatever its ID.
        bool isNamedByDay = activity.kind is EActinvtyID.EAI_LOGIN_SUM or EActinvtyID.EAI_CHARGE_CONTINUE;
        var step = StepsOf(activity).FirstOrDefault(step => (isNamedByDay ? step.goal : step.ID) == key);
        var (tooEarly, tooLate) = RefusalsOf(activity.kind);
        // The goal is checked before Add, which tests and marks in one go; the other way round, an
        // early claim would use the step up. With a strength of 250 at the start and a goal of 20,
        // the role needs 250 * 120 / 100 = 300.
        if (step is null || calendar.Progress(role, activity) < calendar.GoalFor(role, activity, step))
            answer.result = (uint)tooEarly;
        else if (!calendar.Join(role, activity).Claimed.Add(step.ID))
            answer.result = (uint)tooLate;
        else
            answer.rewards = [.. step.items.Zip(step.numbers, (item, number) => rewards.Give(role, item, number))];
    }

    private object Describe(Role role, ActivityRule activity)
    {
        // Join also notes the present day, so looking at a login activity is enough to count it.
        var claimed = calendar.Join(role, activity).Claimed;
        string title = TextOf(role, activity).goal;
        // GoalFor gives the same number that TryClaim compares with, so the client sees what is
        // really asked.
        var steps = StepsOf(activity).Select(step => new ActivityStep(
            (uint)step.ID, (ulong)calendar.GoalFor(role, activity, step), claimed.Contains(step.ID) ? 1u : 0u, title, activity,
            [.. step.items.Zip(step.numbers, static (item, number) => new ItemData { ItemID = item, ItemNum = number })]));
        return ActivityAnswers.Describe(activity.kind, (uint)activity.ID, calendar.Progress(role, activity), [.. steps], tables.Find<ActivityFund>(activity.ID));
    }

    /// <summary>
    /// Null when the activity is over, or when the ID belongs to another kind.
    /// </summary>
    private ActivityRule? Find(Role role, EActinvtyID kind, uint id) =>
        calendar.Running(role).FirstOrDefault(activity => activity.kind == kind && activity.ID == id);

    private IEnumerable<ActivityGoal> StepsOf(ActivityRule activity) => tables.Rows<ActivityGoal>().Where(step => step.activity == activity.ID);

    private ActivityText TextOf(Role role, ActivityRule activity)
    {
        int language = role.Get<Profile>().Language;
        // A language without a text gets the last row, so an activity needs at least one.
        var texts = tables.Rows<ActivityText>().Where(text => text.activity == activity.ID).ToArray();
        return texts.FirstOrDefault(text => text.language == language) ?? texts[^1];
    }
}
