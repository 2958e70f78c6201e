/*
 * Turns the steps of an activity, already worked out for one role, into the message that its kind
 * needs. It decides nothing itself: status, gifts and goal arrive finished in each ActivityStep,
 * and Describe only places them in the right fields. The step's goal is therefore read differently
 * by kind, as a day, an amount of diamonds, a stage or a power. Title and gifts go out for every
 * kind, while the jump target is left out of the invitation message.
 */
namespace LocalServer.Progress;

/// <summary>One step of an activity as it is for a role.</summary>
internal sealed record ActivityStep(uint Id, ulong Goal, uint Status, string Title, ActivityRule Activity, List<ItemData> Gifts);

/// <summary>Writes what the client hears of an activity: a message of its own for each kind.</summary>
internal static class ActivityAnswers
{
    /// <summary>
    /// The fund may be null for other kinds, but EAI_CHARGE_FUND reads it for each step and fails
    /// without it. Progress is dropped for funds and in the last case, which takes every kind not
    /// named above it. Casting cuts off fractions, so 12.9 is sent as 12. Only spending is capped
    /// first: 5,000,000,000 goes out as 4,294,967,295, and it is repeated in each entry because
    /// that message has no total of its own here. Login entries carry no step id, just the day.
    /// </summary>
    public static object Describe(EActinvtyID kind, uint id, double progress, IReadOnlyList<ActivityStep> steps, ActivityFund? fund) => kind switch
    {
        EActinvtyID.EAI_LOGIN_SUM => new Msg_ActLoginSumDataAck
        {
            subid = id, login = (uint)progress,
            lists = [.. steps.Select(static step => new LoginSumReward
            {
                day = (uint)step.Goal, status = step.Status, rewards = step.Gifts, description = step.Title, @switch = (uint)step.Activity.jump,
            })],
        },
        EActinvtyID.EAI_CHARGE_SUM => new Msg_ActChargeSumDataAck
        {
            subid = id, sum = (uint)progress,
            lists = [.. steps.Select(static step => new ChargeSumReward
            {
                id = step.Id, diamond = (uint)step.Goal, status = step.Status, rewards = step.Gifts, description = step.Title, @switch = (uint)step.Activity.jump,
            })],
        },
        EActinvtyID.EAI_CHARGE_CONTINUE => new Msg_ActChargeContinueDataAck
        {
            subid = id, day = (uint)progress,
            lists = [.. steps.Select(static step => new ChargeContinueReward
            {
                id = step.Id, day = (uint)step.Goal, diamond = (uint)step.Activity.daily, status = step.Status, rewards = step.Gifts,
                description = step.Title, @switch = (uint)step.Activity.jump,
            })],
        },
        EActinvtyID.EAI_EXPEND_SUM => new Msg_ActExpendSumDataAck
        {
            subid = id,
            lists = [.. steps.Select(step => new ExpendSumReward
            {
                id = step.Id, expend_object = (uint)step.Activity.spent, expend_number = (uint)step.Goal, cost = (uint)Math.Min(progress, uint.MaxValue),
                status = step.Status, rewards = step.Gifts, description = step.Title, @switch = (uint)step.Activity.jump,
            })],
        },
        EActinvtyID.EAI_SPRINT_POEWER => new Msg_ActSprintPowerDataAck
        {
            subid = id, power = (ulong)progress,
            lists = [.. steps.Select(static step => new SprintPowerReward
            {
                id = step.Id, power = step.Goal, status = step.Status, rewards = step.Gifts, description = step.Title, @switch = (uint)step.Activity.jump,
            })],
        },
        EActinvtyID.EAI_SPRINT_STAGE => new Msg_ActSprintStageDataAck
        {
            subid = id, stage = (uint)progress,
            lists = [.. steps.Select(static step => new SprintStageReward
            {
                id = step.Id, stage = (uint)step.Goal, status = step.Status, rewards = step.Gifts, description = step.Title, @switch = (uint)step.Activity.jump,
            })],
        },
        EActinvtyID.EAI_CHARGE_FUND => new Msg_ActChargeFundDataAck
        {
            subid = id,
            lists = [.. steps.Select(step => new ChargeFundReward
            {
                id = step.Id, open_type = (uint)fund!.open_type, open_value = (uint)fund.open_value, get_type = (uint)fund.get_type, get_value = (uint)step.Goal,
                product_id = (uint)fund.product, status = step.Status, rewards = step.Gifts, description = step.Title, @switch = (uint)step.Activity.jump,
            })],
        },
        _ => new Msg_ActInviteRewardataAck
        {
            subid = id,
            lists = [.. steps.Select(static step => new InviteReward
            {
                id = step.Id, neednum = (uint)step.Goal, status = step.Status, rewards = step.Gifts, description = step.Title,
            })],
        },
    };
}
