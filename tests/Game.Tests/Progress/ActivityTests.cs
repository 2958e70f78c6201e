using LocalServer.Player;

namespace GameTests.Progress;

/// <summary>Activities from their first day to the last, and gift codes. The tests begin on a Wednesday.</summary>
public sealed class ActivityTests : IAsyncLifetime
{
    private const uint RollCall = 101;
    private const uint Pockets = 104;
    private const uint Strength = 105;
    private const uint Mischief = 106;

    private TestServer server = null!;
    private TestClient client = null!;
    private ulong roleId;

    public async Task InitializeAsync()
    {
        server = await TestServer.StartAsync();
        (client, var role) = server.Play("Crumpet");
        roleId = role.RoleID;
    }

    public async Task DisposeAsync()
    {
        client.Dispose();
        await server.DisposeAsync();
    }

    [Fact]
    public void New_roles_have_more_activities_than_old_ones()
    {
        var list = List();
        Assert.Equal(server.Clock.Now.ToUnixTimeSeconds(), list.currtime);
        Assert.Equal([RollCall, Pockets, Strength, Mischief], list.lists.Select(activity => activity.subid).Order());
        Assert.All(list.lists, activity => Assert.InRange(server.Clock.Now.ToUnixTimeSeconds(), activity.starttime, activity.endtime));
        Assert.All(list.lists, activity => Assert.NotEqual("", activity.name));

        server.Clock.Now += TimeSpan.FromDays(14);
        Assert.Equal([RollCall, Pockets], List().lists.Select(activity => activity.subid).Order());
        Ask(EActinvtyID.EAI_SPRINT_STAGE, Mischief);
        Assert.Null(client.Told<Msg_ActSprintStageDataAck>(MessageID.MSG_ACT_SPRINTSTAGE_DATA_ACK));
    }

    [Fact]
    public void Every_day_played_counts_once_until_the_week_is_over()
    {
        Assert.Equal(1u, Days().login);
        server.Clock.Now += TimeSpan.FromHours(1);
        Assert.Equal(1u, Days().login);
        server.Clock.Now += TimeSpan.FromDays(2);
        Assert.Equal(2u, Days().login);

        Assert.Equal(4, Claim(2).rewards.Single().ItemID);
        Assert.Equal((uint)MessageRetCode.MRC_ACT_LOGIN_GETED, Claim(2).result);
        Assert.Equal((uint)MessageRetCode.MRC_ACT_LOGIN_DAY, Claim(3).result);
        Assert.Equal([2u], Days().lists.Where(day => day.status == 1).Select(day => day.day));

        server.Clock.Now += TimeSpan.FromDays(3);
        var monday = Days();
        Assert.Equal(1u, monday.login);
        Assert.All(monday.lists, day => Assert.Equal(0u, day.status));
    }

    [Fact]
    public async Task Diamonds_count_when_they_are_spent()
    {
        Assert.All(Spending().lists, step => Assert.Equal(0u, step.cost));
        await server.ChangeAsync(roleId, role =>
        {
            Money.Earn(role, EItemType.EIT_MONEY_DIAMOND, 500);
            Money.Spend(role, EItemType.EIT_MONEY_DIAMOND, 200);
            Money.Return(role, EItemType.EIT_MONEY_DIAMOND, 40);
        });
        Assert.All(Spending().lists, step => Assert.Equal(160u, step.cost));
    }

    [Fact]
    public async Task The_best_stage_and_the_greatest_strength_count()
    {
        await server.ChangeAsync(roleId, role => (role.Get<Profile>().BestStage, role.Get<Profile>().BestFightValue) = (80, 12_345));
        Ask(EActinvtyID.EAI_SPRINT_STAGE, Mischief);
        var stages = client.Told<Msg_ActSprintStageDataAck>(MessageID.MSG_ACT_SPRINTSTAGE_DATA_ACK)!;
        Assert.Equal(80u, stages.stage);
        Ask(EActinvtyID.EAI_SPRINT_POEWER, Strength);
        Assert.Equal(12_345u, client.Told<Msg_ActSprintPowerDataAck>(MessageID.MSG_ACT_SPRINTPOWER_DATA_ACK)!.power);

        foreach (var step in stages.lists)
        {
            client.Send(MessageID.MSG_ACT_OPT_REQ, new Msg_ActOptReq { activityid = (uint)EActinvtyID.EAI_SPRINT_STAGE, subid = Mischief, type = 1, parma = step.id });
            var answer = client.Told<Msg_ActSprintStageOptAck>(MessageID.MSG_ACT_SPRINTSTAGE_OPT_ACK)!;
            Assert.Equal(step.stage <= 80 ? 0u : (uint)MessageRetCode.MRC_ACT_STAGE_STAGE, answer.result);
        }
    }

    [Fact]
    public void A_gift_code_works_once()
    {
        var gifts = Redeem(" oopsoops");
        Assert.Equal([4, 13], gifts.items.Select(item => item.ItemID));
        Assert.Equal((uint)MessageRetCode.MRC_GIFTCODE_AREADY_USED, Redeem("OOPSOOPS").RetCode);
        Assert.Equal((uint)MessageRetCode.MRC_GIFTCODE_INVALIDE_CODE, Redeem("").RetCode);
    }

    private Msg_ActList List() => client.Ask<Msg_ActList>(MessageID.MSG_ACT_LIST_REQ, new Msg_Request { data = 1 });

    private void Ask(EActinvtyID kind, uint id) => client.Send(MessageID.MSG_ACT_DATA_REQ, new Msg_ActDataReq { activityid = (uint)kind, subid = id });

    private Msg_ActLoginSumDataAck Days()
    {
        Ask(EActinvtyID.EAI_LOGIN_SUM, RollCall);
        return client.Told<Msg_ActLoginSumDataAck>(MessageID.MSG_ACT_LOGINSUM_DATA_ACK)!;
    }

    private Msg_ActExpendSumDataAck Spending()
    {
        Ask(EActinvtyID.EAI_EXPEND_SUM, Pockets);
        return client.Told<Msg_ActExpendSumDataAck>(MessageID.MSG_ACT_EXPENDSUM_DATA_ACK)!;
    }

    private Msg_ActLoginSumOptAck Claim(uint day)
    {
        client.Send(MessageID.MSG_ACT_OPT_REQ, new Msg_ActOptReq { activityid = (uint)EActinvtyID.EAI_LOGIN_SUM, subid = RollCall, type = 1, parma = day });
        return client.Told<Msg_ActLoginSumOptAck>(MessageID.MSG_ACT_LOGINSUM_OPT_ACK)!;
    }

    private Msg_GiftCodeAck Redeem(string code) => client.Ask<Msg_GiftCodeAck>(MessageID.MSG_RECV_GIFTCODE_REQ, new Msg_GiftCodeReq { GiftCode = code });
}
