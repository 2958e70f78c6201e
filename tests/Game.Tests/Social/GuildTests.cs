using LocalServer.Social;

namespace GameTests.Social;

/// <summary>Guilds from the first application to the share of the week's chest.</summary>
public sealed class GuildTests : IAsyncLifetime
{
    private TestServer server = null!;
    private TestClient founder = null!;
    private TestClient other = null!;
    private ulong otherId;

    public async Task InitializeAsync()
    {
        server = await TestServer.StartAsync();
        founder = server.Play("Founder").Client;
        (other, var role) = server.Play("Other");
        otherId = role.RoleID;
    }

    public async Task DisposeAsync()
    {
        founder.Dispose();
        other.Dispose();
        await server.DisposeAsync();
    }

    [Fact]
    public async Task A_guild_grows_keeps_its_rules_and_outlives_the_server()
    {
        Assert.Equal(0ul, Data(founder).guildid);
        Assert.Equal((int)MessageRetCode.MRC_GUILD_NAME_FMT, Found("<b>"));
        Assert.Equal((int)MessageRetCode.MRC_GUILD_NAME_EXIST, Found("mop hiders"));
        Assert.Equal(0, Found("Late Risers"));
        ulong id = Data(founder).guildid;

        Assert.Equal(1u, Apply(other, id).joined);
        Assert.Equal((uint)MessageRetCode.MRC_GUILD_NOT_FIND, other.Ask<Msg_GuildSetAck>(MessageID.MSG_GUILD_SET_REQ, new Msg_GuildSetReq()).result);
        Assert.Equal("Other", Data(founder).lists.Single().name);
        Assert.Equal(0ul, founder.Ask<Msg_GuildExamineAck>(MessageID.MSG_GUILD_EXAMINE_REQ, new Msg_GuildExamineReq { roleid = otherId }).result);
        Assert.NotNull(other.Told<Msg_Request>(MessageID.MSG_GUILD_JOIN_NTF));
        Assert.Equal((uint)MessageRetCode.MRC_GUILD_NOT_MANAGER, other.Ask<Msg_GuildSetAck>(MessageID.MSG_GUILD_SET_REQ, new Msg_GuildSetReq()).result);

        Assert.Equal(0u, founder.Ask<Msg_GuildPosAck>(MessageID.MSG_GUILD_POS_REQ, new Msg_GuildPosReq { roleid = otherId, pos = 1 }).result);
        Assert.Equal(("Other", 0, 2u), (Data(founder).leadname, Data(founder).pos, Data(founder).num));
        Assert.Equal((uint)MessageRetCode.MRC_GUILD_NOT_MANAGER, founder.Ask<Msg_GuildKickAck>(MessageID.MSG_GUILD_KICK_REQ, new Msg_GuildKickReq { roleid = otherId }).result);

        founder.Dispose();
        other.Dispose();
        await server.StartAgainAsync();
        founder = server.Play("Founder").Client;
        Assert.Equal("Late Risers", Data(founder).name);
        Assert.Equal(0u, founder.Ask<Msg_GuildQuitAck>(MessageID.MSG_GUILD_QUIT_REQ, new Msg_GuildQuitAck()).result);
        Assert.Equal(0ul, Data(founder).guildid);
    }

    [Fact]
    public void Changing_the_guild_brings_no_second_sign_in()
    {
        var offers = founder.Ask<Msg_GuildListAck>(MessageID.MSG_GUILD_LIST_REQ, new Msg_GuildListAck()).lists;
        Apply(founder, offers[0].guildid);
        Assert.Equal(0u, founder.Ask<Msg_GuildSignAck>(MessageID.MSG_GUILD_SIGN_REQ, new Msg_GuildSignAck()).result);
        founder.Ask<Msg_GuildQuitAck>(MessageID.MSG_GUILD_QUIT_REQ, new Msg_GuildQuitAck());
        Apply(founder, offers[1].guildid);
        Assert.Equal((uint)MessageRetCode.MRC_GUILD_SIGN_LIMIT, founder.Ask<Msg_GuildSignAck>(MessageID.MSG_GUILD_SIGN_REQ, new Msg_GuildSignAck()).result);
    }

    [Fact]
    public void Whoever_joins_finds_company_and_gets_a_share_of_the_chest()
    {
        var offers = founder.Ask<Msg_GuildListAck>(MessageID.MSG_GUILD_LIST_REQ, new Msg_GuildListAck()).lists;
        Assert.Equal(12, offers.Count);
        Assert.Equal(2u, Apply(founder, offers[0].guildid).joined);
        Assert.Equal(0u, founder.Ask<Msg_GuildSignAck>(MessageID.MSG_GUILD_SIGN_REQ, new Msg_GuildSignAck()).result);
        Assert.NotEqual(0u, founder.Ask<Msg_GuildSignAck>(MessageID.MSG_GUILD_SIGN_REQ, new Msg_GuildSignAck()).result);
        var members = founder.Ask<Msg_GuildMemberAck>(MessageID.MSG_GUILD_MEMBER_REQ, new Msg_GuildMemberReq { guildid = offers[0].guildid }).lists;
        Assert.Equal(Data(founder).num, (uint)members.Count);
        Assert.Single(members, member => member.pos == (uint)EGuildPos.EGP_LEADER);
        Assert.Equal((10ul, 0u), (members.Single(member => member.name == "Founder").exp, members.Single(member => member.name == "Founder").offline));

        server.Clock.Now += TimeSpan.FromDays(6);
        founder.Ask<Msg_HeartBeatAck>(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
        var letters = founder.Ask<Msg_MailDataAck>(MessageID.MSG_MAIL_DATA_REQ, new Msg_MailDataReq()).MailLists;
        Assert.Equal([8, 6], letters.Select(letter => letter.MailType));
        Assert.NotEmpty(letters[0].Items);
    }

    [Fact]
    public void A_week_passes_day_by_day()
    {
        GuildLevelConfig[] levels = [new() { Level = 1, num = 7 }, new() { Level = 2, exp = 100, num = 9 }];
        GuildBoxConfig[] chests = [new() { Level = 0 }, new() { Level = 1, exp = 50 }, new() { Level = 2, exp = 5000 }];
        var guild = new Guild { Robots = [1, 2], Day = 700, Members = { [9] = new GuildMember { ChestExperience = 10 } } };
        int next = 10;
        GuildRules.BringTo(guild, 707, levels, chests, () => next++);
        Assert.Equal((707, 0L, 1, 0L), (guild.Day, guild.ChestExperience, guild.Members[9].OwedChest, guild.Members[9].ChestExperience));
        Assert.Equal((6, 2), (guild.Size, GuildRules.LevelOf(guild.Experience, levels)));
    }

    private static Msg_GuildDataAck Data(TestClient client) => client.Ask<Msg_GuildDataAck>(MessageID.MSG_GUILD_DATA_REQ, new Msg_GuildDataAck());

    private static Msg_GuildApplyAck Apply(TestClient client, ulong guild) =>
        client.Ask<Msg_GuildApplyAck>(MessageID.MSG_GUILD_APPLY_REQ, new Msg_GuildApplyReq { guildid = guild });

    private int Found(string name) =>
        founder.Ask<Msg_GuildCreateAck>(MessageID.MSG_GUILD_CREATE_REQ, new Msg_GuildCreateReq { name = name, icon = 140001 }).result;
}
