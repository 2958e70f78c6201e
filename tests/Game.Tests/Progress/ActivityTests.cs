/*
 * Checks the activities and gift codes by messages alone, with no game screen. Ask only sends a
 * request for an activity's data; the answer arrives as a notice, which client.Told picks out by
 * its MessageID. Days and Spending join these two steps, and Claim does the same for taking a
 * reward. Days and weeks pass by moving server.Clock, and server.Change puts a role where a test
 * needs it. The weekday at the start matters, because counts begin anew with the week.
 */
using LocalServer;
using LocalServer.Player;

namespace GameTests.Progress;

/// <summary>Activities from their first day to the last, and gift codes. The tests begin on a Wednesday.</summary>
public sealed class ActivityTests : ProtocolTest
{
    /// <summary>
    /// These are subids, each sent together with its kind from EActinvtyID. One kind can return
    /// under another subid: Mischief and Outing are both stage sprints.
    /// </summary>
    private const uint RollCall = 101;
    private const uint Pockets = 104;
    private const uint Strength = 105;
    private const uint Mischief = 106;
    private const uint Outing = 116;

    [Fact]
    public void Every_day_has_its_activities_one_of_a_kind()
    {
        var created = server.Clock.Now;
        HashSet<uint> seen = [];
        for (int day = 0; day < 35; day++)
        {
            // Counted from the first day each time, so the 35 rounds cover five whole weeks
            // without gaps.
            server.Clock.Now = created.AddDays(day);
            var list = List();
            Assert.Equal(server.Clock.Now.ToUnixTimeSeconds(), list.currtime);
            // The end time itself no longer belongs to the activity, hence the 1 taken off.
            Assert.All(list.lists, activity => Assert.InRange(server.Clock.Now.ToUnixTimeSeconds(), activity.starttime, activity.endtime - 1));
            Assert.All(list.lists, activity => Assert.NotEqual("", activity.name));
            // A client has eight badges and keeps one record of a kind, and its window begins with the first that has a tab.
            Assert.InRange(list.lists.Count, 5, 8);
            Assert.Distinct(list.lists.Select(activity => activity.activityid));
            Assert.Equal((uint)EActinvtyID.EAI_INVITE_REWARD, list.lists.MaxBy(activity => activity.sequence)!.activityid);
            // The two sprints for new roles are on from day 0 to day 13 and must be gone from day
            // 14 on.
            Assert.Equal(day < 14, list.lists.Exists(activity => activity.subid is Strength or Mischief));
            seen.UnionWith(list.lists.Select(activity => activity.subid));
        }
        // Each rule must have been on at least once within the 35 days. A new row whose time comes
        // later needs a longer loop.
        Assert.Equal(server.Tables.Rows<ActivityRule>().Count, seen.Count);
    }

    [Fact]
    public void Every_request_is_answered_also_for_what_is_over_or_was_never_on()
    {
        // The pairs name unknown subids, a subid of another kind, and kinds that don't exist. The
        // last two, 0 and uint.MaxValue, are answered as if the login activity had been asked for.
        foreach (var (kind, id, answer) in new (uint, uint, MessageID)[]
        {
            (2, 999, MessageID.MSG_ACT_CHARGESUM_DATA_ACK), (6, RollCall, MessageID.MSG_ACT_SPRINTSTAGE_DATA_ACK), (7, 0, MessageID.MSG_ACT_CHARGEFUND_DATA_ACK),
            (8, 1, MessageID.MSG_ACT_INVITEREWARD_DATA_ACK), (0, 0, MessageID.MSG_ACT_LOGINSUM_DATA_ACK), (uint.MaxValue, 3, MessageID.MSG_ACT_LOGINSUM_DATA_ACK),
        })
        {
            client.Send(MessageID.MSG_ACT_DATA_REQ, new Msg_ActDataReq { activityid = kind, subid = id });
            // The heartbeat's answer comes after whatever the request before it set off, so the
            // notices are complete when they are compared.
            client.Ask<Msg_HeartBeatAck>(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
            // The data must come first and the activity list second. Server time is left out
            // because it is sent on its own account.
            Assert.Equal([answer, MessageID.MSG_ACT_LIST_ACK], client.Notices.Select(notice => notice.Header.Id).Where(notice => notice != MessageID.MSG_BROAD_SVRTIME_NTY));
            client.Notices.Clear();
            // The answer to a claim has the id right after that of the data.
            Assert.Equal((uint)MessageRetCode.MRC_INVALID_GUID, Claim(kind, id, 1, answer + 1).result);
        }
    }

    [Theory]
    [InlineData(EActinvtyID.EAI_CHARGE_CONTINUE, 103u, 1u, MessageRetCode.MRC_ACT_CONTINUE_CHARGE)]
    [InlineData(EActinvtyID.EAI_CHARGE_FUND, 107u, 10701u, MessageRetCode.MRC_ACT_FUND_NOBUY)]
    [InlineData(EActinvtyID.EAI_INVITE_REWARD, 108u, 50u, MessageRetCode.MRC_NOT_ENOUGH_COND)]
    public void What_needs_money_or_friends_is_shown_and_politely_refused(EActinvtyID kind, uint id, uint parma, MessageRetCode refusal)
    {
        // With 500 stages behind it, the role can't be refused for lack of progress, only for the
        // reason each row names.
        server.Change(RoleId, role => role.Get<Profile>().BestStage = 500);
        // The ids go in pairs of data and claim, in the order of the kinds, starting with kind 1.
        // Kind 7, for example, lies 2 × 6 = 12 after the first. The invitation stands outside this
        // order and is named directly.
        var answer = kind == EActinvtyID.EAI_INVITE_REWARD ? MessageID.MSG_ACT_INVITEREWARD_DATA_ACK : MessageID.MSG_ACT_LOGINSUM_DATA_ACK + (2 * ((int)kind - 1));
        client.Send(MessageID.MSG_ACT_DATA_REQ, new Msg_ActDataReq { activityid = (uint)kind, subid = id });
        // All of them list their rewards in field 1 or 2.
        Assert.True(client.Told<Msg_ActInviteRewardataAck>(answer) is not null);
        // An invitation's claim names the row by its type and says how many friends came; any number is worth nothing.
        Assert.Equal((uint)refusal, Claim((uint)kind, id, parma, answer + 1, type: 10801).result);
    }

    [Fact]
    public void Every_day_played_counts_once_until_the_week_is_over()
    {
        Assert.Equal(1u, Days().login);
        server.Clock.Now += TimeSpan.FromHours(1);
        Assert.Equal(1u, Days().login);
        // From Wednesday to Friday two days pass, but Thursday was not played, so the count goes
        // from 1 to 2 and not to 3.
        server.Clock.Now += TimeSpan.FromDays(2);
        Assert.Equal(2u, Days().login);

        Assert.Equal(4, Claim(2).rewards.Single().ItemID);
        Assert.Equal((uint)MessageRetCode.MRC_ACT_LOGIN_GETED, Claim(2).result);
        Assert.Equal((uint)MessageRetCode.MRC_ACT_LOGIN_DAY, Claim(3).result);
        // Status 1 marks a day whose reward was taken, and the two refused claims must leave no
        // mark.
        Assert.Equal([2u], Days().lists.Where(day => day.status == 1).Select(day => day.day));

        // Friday and three days make Monday, where a new week starts with one day played and
        // nothing taken.
        server.Clock.Now += TimeSpan.FromDays(3);
        var monday = Days();
        Assert.Equal(1u, monday.login);
        Assert.All(monday.lists, day => Assert.Equal(0u, day.status));
    }

    [Fact]
    public void A_clock_that_was_wrong_for_a_moment_neither_takes_nor_pays_twice()
    {
        Days();
        server.Clock.Now += TimeSpan.FromDays(1);
        Assert.Equal(0u, Claim(1).result);
        // Each trip leads into another week, which counts its own single day, and then back to the
        // same Thursday. There the two days and the taken reward must still be known, so a visit
        // to another week may not overwrite this one.
        foreach (int days in (int[])[7, -14])
        {
            server.Clock.Now += TimeSpan.FromDays(days);
            Assert.Equal(1u, Days().login);
            server.Clock.Now -= TimeSpan.FromDays(days);
            Assert.Equal(2u, Days().login);
            Assert.Equal((uint)MessageRetCode.MRC_ACT_LOGIN_GETED, Claim(1).result);
        }
    }

    [Fact]
    public void Diamonds_count_when_they_are_spent()
    {
        Assert.All(Spending().lists, step => Assert.Equal(0u, step.cost));
        server.Change(RoleId, role =>
        {
            Money.Earn(role, EItemType.EIT_MONEY_DIAMOND, 500);
            Money.Spend(role, EItemType.EIT_MONEY_DIAMOND, 200);
            // What is given back lowers the count and what is earned leaves it alone: 200 - 40 =
            // 160.
            Money.Return(role, EItemType.EIT_MONEY_DIAMOND, 40);
        });
        Assert.All(Spending().lists, step => Assert.Equal(160u, step.cost));
    }

    [Fact]
    public void The_best_stage_and_the_greatest_strength_count()
    {
        server.Change(RoleId, role => (role.Get<Profile>().BestStage, role.Get<Profile>().BestFightValue) = (80, 12_345));
        Ask(EActinvtyID.EAI_SPRINT_STAGE, Mischief);
        var stages = client.Told<Msg_ActSprintStageDataAck>(MessageID.MSG_ACT_SPRINTSTAGE_DATA_ACK)!;
        Assert.Equal(80u, stages.stage);
        Ask(EActinvtyID.EAI_SPRINT_POEWER, Strength);
        Assert.Equal(12_345u, client.Told<Msg_ActSprintPowerDataAck>(MessageID.MSG_ACT_SPRINTPOWER_DATA_ACK)!.power);

        // The steps come from the server's own list, so the test follows the table. Those up to
        // stage 80 are paid and those above are refused.
        foreach (var step in stages.lists)
        {
            var answer = Claim((uint)EActinvtyID.EAI_SPRINT_STAGE, Mischief, step.id, MessageID.MSG_ACT_SPRINTSTAGE_OPT_ACK);
            Assert.Equal(step.stage <= 80 ? 0u : (uint)MessageRetCode.MRC_ACT_STAGE_STAGE, answer.result);
        }
    }

    [Fact]
    public void What_was_spent_stays_spent_when_something_older_is_given_back()
    {
        server.Change(RoleId, role =>
        {
            Money.Earn(role, EItemType.EIT_MONEY_DIAMOND, 5000);
            Money.Spend(role, EItemType.EIT_MONEY_DIAMOND, 1000);
        });
        // The 1000 were spent in the week before, so the new week starts at 0 although the
        // diamonds are gone.
        server.Clock.Now += TimeSpan.FromDays(7);
        Assert.All(Spending().lists, step => Assert.Equal(0u, step.cost));
        // These 300 belong to last week's spending. They may not push the new count below 0, or
        // the 200 spent next would not show in full.
        Change(role => Money.Return(role, EItemType.EIT_MONEY_DIAMOND, 300));
        Change(role => Money.Spend(role, EItemType.EIT_MONEY_DIAMOND, 200));
        Assert.All(Spending().lists, step => Assert.Equal(200u, step.cost));
        // 300 + 700 make up exactly the old 1000, so this return too belongs wholly to last week
        // and the 200 stay.
        Change(role => Money.Return(role, EItemType.EIT_MONEY_DIAMOND, 700));
        Assert.All(Spending().lists, step => Assert.Equal(200u, step.cost));

        void Change(Action<LocalServer.Roles.Role> change)
        {
            server.Change(RoleId, change);
            // The server handles a request between one change and the next, so returns and
            // spending are not merely seen as one sum.
            client.Ask<Msg_HeartBeatAck>(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
        }
    }

    [Fact]
    public void Strength_that_nobody_can_have_is_not_believed()
    {
        client.Send(MessageID.MSG_HERO_FIGHTUPDATA_NTF, new Msg_Request { data = uint.MaxValue });
        // The notice itself isn't checked for an answer. The claim shows what became of it: had
        // the huge number been believed, the strength would suffice for this step.
        Assert.Equal((uint)MessageRetCode.MRC_ACT_POWER_POWER, Claim((uint)EActinvtyID.EAI_SPRINT_POEWER, Strength, 10501, MessageID.MSG_ACT_SPRINTPOWER_OPT_ACK).result);
    }

    [Fact]
    public void Later_activities_begin_where_the_role_stands()
    {
        server.Change(RoleId, role => (role.Get<Profile>().BestStage, role.Get<Profile>().BestFightValue) = (200, 1000));
        server.Clock.Now += TimeSpan.FromDays(16);
        Assert.Contains(Outing, List().lists.Select(activity => activity.subid));
        Ask(EActinvtyID.EAI_SPRINT_STAGE, Outing);
        // The first goal is one stage beyond the best one reached, 200 + 1.
        Assert.Equal(201u, client.Told<Msg_ActSprintStageDataAck>(MessageID.MSG_ACT_SPRINTSTAGE_DATA_ACK)!.lists[0].stage);
        Assert.Equal((uint)MessageRetCode.MRC_ACT_STAGE_STAGE, Claim(6, Outing, 11601, MessageID.MSG_ACT_SPRINTSTAGE_OPT_ACK).result);
        // The goal has to stay at 201 once the activity has begun. If it moved along with the best
        // stage, it would now be 204 and the claim would fail again.
        server.Change(RoleId, role => role.Get<Profile>().BestStage = 203);
        Assert.Equal(0u, Claim(6, Outing, 11601, MessageID.MSG_ACT_SPRINTSTAGE_OPT_ACK).result);
    }

    [Fact]
    public void A_gift_code_works_once()
    {
        // The blank in front and the small letters don't matter, and the same code in capitals
        // counts as already used. An empty code gets a proper refusal too.
        var gifts = Redeem(" oopsoops");
        Assert.Equal([4, 13], gifts.items.Select(item => item.ItemID));
        Assert.Equal((uint)MessageRetCode.MRC_GIFTCODE_AREADY_USED, Redeem("OOPSOOPS").RetCode);
        Assert.Equal((uint)MessageRetCode.MRC_GIFTCODE_INVALIDE_CODE, Redeem("").RetCode);
    }

    private Msg_ActList List() => client.Ask<Msg_ActList>(MessageID.MSG_ACT_LIST_REQ, new Msg_Request { data = 1 });

    /// <summary>
    /// Returns nothing: the caller must fetch the notice whose id belongs to this kind.
    /// </summary>
    private void Ask(EActinvtyID kind, uint id) => client.Send(MessageID.MSG_ACT_DATA_REQ, new Msg_ActDataReq { activityid = (uint)kind, subid = id });

    private Msg_ActLoginSumDataAck Days()
    {
        Ask(EActinvtyID.EAI_LOGIN_SUM, RollCall);
        // Told gives null if no such notice came, and the test then fails where the result is
        // first used.
        return client.Told<Msg_ActLoginSumDataAck>(MessageID.MSG_ACT_LOGINSUM_DATA_ACK)!;
    }

    private Msg_ActExpendSumDataAck Spending()
    {
        Ask(EActinvtyID.EAI_EXPEND_SUM, Pockets);
        return client.Told<Msg_ActExpendSumDataAck>(MessageID.MSG_ACT_EXPENDSUM_DATA_ACK)!;
    }

    private Msg_ActOptAck Claim(uint day) => Claim(1, RollCall, day, MessageID.MSG_ACT_LOGINSUM_OPT_ACK);

    /// <summary>
    /// The answer's id has to fit the kind, as each kind has its own. A result of 0 means the
    /// reward was paid, and parma is a day for the login activity and a step's id for the sprints.
    /// </summary>
    private Msg_ActOptAck Claim(uint kind, uint id, uint parma, MessageID answer, uint type = 1)
    {
        client.Send(MessageID.MSG_ACT_OPT_REQ, new Msg_ActOptReq { activityid = kind, subid = id, type = type, parma = parma });
        return client.Told<Msg_ActOptAck>(answer)!;
    }

    private Msg_GiftCodeAck Redeem(string code) => client.Ask<Msg_GiftCodeAck>(MessageID.MSG_RECV_GIFTCODE_REQ, new Msg_GiftCodeReq { GiftCode = code });
}
