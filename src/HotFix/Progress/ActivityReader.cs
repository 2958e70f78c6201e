/*
 * Turns eight kinds of server messages into one form, ActivityRecord, so that pages need not know
 * the messages. Listen registers a handler for each kind through the local function On, which
 * takes the message id from AnswerFor. When a message comes, its reader builds the record and its
 * rows, On adds the kind, and the record goes to the callback.
 */
namespace HotFix.Kestrav;

/// <summary>Listens for the server's records of activities, which come in a message of their own for each kind.</summary>
public static class ActivityReader
{
    /// <summary>
    /// The callback gets a newly built record for each message, with new rows, and not an update of
    /// an earlier one.
    /// </summary>
    public static void Listen(Action<ActivityRecord> take)
    {
        // The day is both key and goal here, so a claim names its row by the day.
        On<Msg_ActLoginSumDataAck>(EActinvtyID.EAI_LOGIN_SUM, static answer => new(answer.subid, answer.login, [.. answer.lists.Select(static row =>
            new ActivityRow(row.day, row.day, Fill(row.description, row.day), row.rewards, row.status, row.@switch))]));
        On<Msg_ActChargeSumDataAck>(EActinvtyID.EAI_CHARGE_SUM, static answer => new(answer.subid, answer.sum, [.. answer.lists.Select(static row =>
            new ActivityRow(row.id, row.diamond, Fill(row.description, row.diamond), row.rewards, row.status, row.@switch))]));
        // The title takes two values, first the day and then the diamonds, but only the day
        // becomes the goal.
        On<Msg_ActChargeContinueDataAck>(EActinvtyID.EAI_CHARGE_CONTINUE, static answer => new(answer.subid, answer.day, [.. answer.lists.Select(static row =>
            new ActivityRow(row.day, row.day, Fill(row.description, row.day, row.diamond), row.rewards, row.status, row.@switch))]));
        // No single count fits all rows, so the progress is 0 and each row carries its item and
        // the amount spent.
        On<Msg_ActExpendSumDataAck>(EActinvtyID.EAI_EXPEND_SUM, static answer => new(answer.subid, 0, [.. answer.lists.Select(static row =>
            new ActivityRow(row.id, row.expend_number, Fill(row.description, row.expend_number), row.rewards, row.status, row.@switch)
            {
                Counted = (int)row.expend_object, Spent = row.cost,
            })]));
        On<Msg_ActSprintPowerDataAck>(EActinvtyID.EAI_SPRINT_POEWER, static answer => new(answer.subid, answer.power, [.. answer.lists.Select(static row =>
            new ActivityRow(row.id, row.power, Fill(row.description, row.power), row.rewards, row.status, row.@switch))]));
        On<Msg_ActSprintStageDataAck>(EActinvtyID.EAI_SPRINT_STAGE, static answer => new(answer.subid, answer.stage, [.. answer.lists.Select(static row =>
            new ActivityRow(row.id, row.stage, Fill(row.description, row.stage), row.rewards, row.status, row.@switch))]));
        On<Msg_ActChargeFundDataAck>(EActinvtyID.EAI_CHARGE_FUND, static answer => new(answer.subid, 0, [.. answer.lists.Select(static row =>
            new ActivityRow(row.id, row.get_value, Fill(row.description, row.get_value), row.rewards, row.status, row.@switch) { Counted = (int)row.get_type })])
        {
            // An empty list leaves Fund null, and only status 1 makes the record active. The other
            // kinds keep the default, true.
            Fund = answer.lists.FirstOrDefault(), IsActive = answer.status == 1,
        });
        // These rows pass 0 as jump target. InviteRewards answers the go button with a tip, so no
        // jump is made from it.
        On<Msg_ActInviteRewardataAck>(EActinvtyID.EAI_INVITE_REWARD, static answer => new(answer.subid, 0, [.. answer.lists.Select(static row =>
            new ActivityRow(row.id, row.neednum, Fill(row.description, row.neednum), row.rewards, row.status, target: 0))]));

        void On<T>(EActinvtyID kind, Func<T, ActivityRecord> read) where T : class, new() => NetworkManager.Notice<T>(AnswerFor(kind), answer =>
        {
            var record = read(answer);
            // The constructor doesn't take the kind, so it must be set before the record is handed
            // over.
            record.Kind = kind;
            take(record);
        });
    }

    /// <summary>The message that brings a record of that kind. The next one answers its claims.</summary>
    public static MessageID AnswerFor(EActinvtyID kind) => kind == EActinvtyID.EAI_INVITE_REWARD
        ? MessageID.MSG_ACT_INVITEREWARD_DATA_ACK
        : MessageID.MSG_ACT_LOGINSUM_DATA_ACK + (2 * (kind - EActinvtyID.EAI_LOGIN_SUM));

    private static string Fill(string description, params object?[] values) => EXTool.Fill(description, values);
}
