/*
 * Speaks the login and game protocol to a running test server through bare connections, without
 * the game itself. The login port checks version and account and hands out a port and a LoginCode;
 * the game port takes these and then lists, creates and logs in roles. Ask waits for the answer to
 * its request, Send doesn't wait, and Told looks for a notice that the server sends by itself,
 * with null for none. Tests that begin later on that road let server.Play or server.ChooseServer
 * go the first part. Time passes by moving server.Clock, so hours away cost no waiting and can be
 * compared to the second.
 */
namespace GameTests.Login;

/// <summary>Plays the way of a player through the protocol, from nothing to the main screen, and again the next day.</summary>
public sealed class FirstSessionTests : IAsyncLifetime
{
    /// <summary>
    /// xUnit makes a new instance for each test and awaits InitializeAsync before the test body, so
    /// this is set by then and no test meets the accounts of another.
    /// </summary>
    private TestServer server = null!;

    public async Task InitializeAsync() => server = await TestServer.StartAsync();

    public async Task DisposeAsync() => await server.DisposeAsync();

    [Fact]
    public void A_new_player_comes_from_the_version_check_to_the_main_screen()
    {
        using var login = new TestClient(server.Ports.Login);
        Assert.Equal(0u, login.Ask<CheckVersionAck>(MessageID.MSG_CHECK_VERSION_REQ, new CheckVersionReq { ClientVerion = "1.0.001", Channel = 1 }).RetCode);
        Assert.Equal(0u, login.Ask<AccountRegAck>(MessageID.MSG_ACCOUNT_REG_REQ, new AccountRegReq { AccountName = "nan", Password = "candle" }).RetCode);
        var account = login.Ask<AccountLoginAck>(MessageID.MSG_ACCOUNT_LOGIN_REQ, new AccountLoginReq { AccountName = "nan", Password = "candle" });
        Assert.Equal(0u, account.RetCode);
        // Even an account that has never played is sent to some server, so zero would leave the
        // client without a proposal.
        Assert.NotEqual(0, account.LastSvrID);

        var list = login.Ask<ClientServerListAck>(MessageID.MSG_SERVER_LIST_REQ, new ClientServerListReq { AccountID = account.AccountID });
        Assert.Equal(3, list.SvrNodes.Count);
        Assert.All(list.SvrNodes, node => Assert.Equal(1, node.SvrFlag));
        // The answer ties the two connections together: its ServerPort is where the game client
        // connects next, and its LoginCode goes into the role list request there.
        var choice = login.Ask<SelectServerAck>(MessageID.MSG_SELECT_SERVER_REQ, new SelectServerReq { AccountID = account.AccountID, ServerID = 2 });
        Assert.Equal(2, choice.ServerID);

        using var game = new TestClient(choice.ServerPort);
        var roles = game.Ask<RoleListAck>(MessageID.MSG_ROLE_LIST_REQ, new RoleListReq { AccountID = account.AccountID, LoginCode = choice.LoginCode, ServerID = 2 });
        Assert.Equal((0u, 0), (roles.RetCode, roles.RoleLists.Count));
        var created = game.Ask<RoleCreateAck>(MessageID.MSG_ROLE_CREATE_REQ, new RoleCreateReq { AccountID = account.AccountID, Name = "Candle Nan", HeadID = 10003 });
        Assert.Equal(0u, created.RetCode);

        var role = game.Ask<RoleLoginAck>(MessageID.MSG_ROLE_LOGIN_REQ, new RoleLoginReq { AccountID = account.AccountID, RoleID = created.RoleID, LangID = 2 });
        // Face 10003 and server 2 must come back as they were chosen above; level 1 and stage 0
        // are where a new role begins.
        Assert.Equal((0u, "Candle Nan", 1, 10003u, 0ul, 2), (role.RetCode, role.Name, role.Level, role.headid, role.curstageid, role.serverid));
        // Single also fails if the coin of kind 4 is missing or listed twice.
        Assert.Equal(50, role.coinlists.Single(coin => coin.kind == 4).count);
        Assert.Equal(20u, role.calltimes);
        Assert.Equal(server.Clock.Now.ToUnixTimeSeconds(), role.current);
        // Number 1 is in the list of a new role; the test about the restart shows that finishing
        // guide 1 takes it out.
        Assert.Contains(1u, role.gids);
        Assert.NotNull(role.TaskData);

        var flags = game.Ask<Msg_ClientDataAck>(MessageID.MSG_CLIENT_DATA_REQ, new Msg_ClientDataReq { ids = [1, 44, 200] });
        // Ids that were never set are answered with 0 instead of being left out, in the order in
        // which they were asked for.
        Assert.Equal([(1u, 0u), (44u, 0u), (200u, 0u)], flags.lists.Select(flag => (flag.id, flag.value)));
    }

    [Fact]
    public async Task A_login_waits_for_the_registration_that_another_line_has_begun()
    {
        // The many password rounds make a registration last long enough for a login to arrive in
        // the middle of it.
        await using var slow = await TestServer.StartAsync(passwordRounds: 500_000);
        using var first = new TestClient(slow.Ports.Login);
        using var second = new TestClient(slow.Ports.Login);
        second.Ask<AccountRegAck>(MessageID.MSG_ACCOUNT_REG_REQ, new AccountRegReq { AccountName = "calm", Password = "candle" });

        // Send returns at once, so this registration is still being worked on while the other line
        // goes on.
        first.Send(MessageID.MSG_ACCOUNT_REG_REQ, new AccountRegReq { AccountName = "hasty", Password = "candle" });
        // Nothing orders messages of two different connections. These ten round trips give the
        // server time to take up the registration before the login arrives.
        for (int i = 0; i < 10; i++)
            second.Ask<CheckVersionAck>(MessageID.MSG_CHECK_VERSION_REQ, new CheckVersionReq());
        // Success means that the login waited: looked up too early, the name would belong to no
        // account yet.
        Assert.Equal(0u, second.Ask<AccountLoginAck>(MessageID.MSG_ACCOUNT_LOGIN_REQ, new AccountLoginReq { AccountName = "hasty", Password = "candle" }).RetCode);
    }

    [Fact]
    public void Registering_again_needs_the_password()
    {
        using var login = new TestClient(server.Ports.Login);
        var first = Register("candle");
        // Repeating a registration with the same password succeeds and gives the same account, so
        // a client that missed the first answer can simply ask again.
        Assert.Equal((0u, first.AccountID), (Register("candle").RetCode, Register("candle").AccountID));
        // The password differs only in its capital letter. That is enough for a refusal, which
        // carries account 0 and not the number of the real one.
        Assert.Equal(((uint)MessageRetCode.MRC_ACCOUNT_NAME_EXIST, 0ul), (Register("Candle").RetCode, Register("Candle").AccountID));

        // Somebody plays there by now: a friend who thought of the same name, and of no password either.
        server.Play("Plum").Client.Dispose();
        // The password is the right one here, since accounts made by Play open with "secret" in
        // the tests of the login screen. What differs from "nan" above is that this account
        // already has a role.
        Assert.Equal((uint)MessageRetCode.MRC_ACCOUNT_NAME_EXIST, login.Ask<AccountRegAck>(MessageID.MSG_ACCOUNT_REG_REQ, new AccountRegReq { AccountName = "Plum", Password = "secret" }).RetCode);

        AccountRegAck Register(string password) =>
            login.Ask<AccountRegAck>(MessageID.MSG_ACCOUNT_REG_REQ, new AccountRegReq { AccountName = "nan", Password = password });
    }

    [Fact]
    public async Task What_a_role_has_and_is_outlives_the_server_and_the_line()
    {
        var (first, role) = server.Play("Toastling");
        using (first)
        {
            first.Send(MessageID.MSG_CLIENT_SET_REQ, new Msg_ClientSetReq { id = 53, value = 2 });
            first.Send(MessageID.MSG_GUIDE_FINISH_REQ, new Msg_GuideFinishReq { id = 1 });
            // The two messages before this get no answer that the test reads. Waiting for this
            // later one on the same line keeps the restart from overtaking them.
            Assert.Equal(0u, first.Ask<RoleChangeNameAck>(MessageID.MSG_ROLE_CHG_NAME_REQ, new RoleChangeNameReq { NewName = "烤糊糊", HeadID = 10002 }).RetCode);
        }
        await server.StartAgainAsync();

        using (var back = new TestClient(server.Ports.Game))
        {
            // A reconnect goes straight to the game port with role and account, without a new
            // login or LoginCode.
            var resumed = back.Ask<RoleLoginAck>(MessageID.MSG_ROLE_RECONNECT_REQ, new RoleReconnectReq { RoleID = role.RoleID, AccountID = role.AccountID });
            // The first return after a restart has a code of its own, MRC_RECON_LOGIN; further
            // down, with the server still running, the same request gives 0. The last 1 counts the
            // one change of name.
            Assert.Equal(((uint)MessageRetCode.MRC_RECON_LOGIN, "烤糊糊", 10002u, 1), (resumed.RetCode, resumed.Name, resumed.headid, resumed.changename));
            Assert.DoesNotContain(1u, resumed.gids);
            Assert.Equal(2u, back.Ask<Msg_ClientDataAck>(MessageID.MSG_CLIENT_DATA_REQ, new Msg_ClientDataReq { ids = [53] }).lists[0].value);
        }
        using var again = new TestClient(server.Ports.Game);
        Assert.Equal(0u, again.Ask<RoleLoginAck>(MessageID.MSG_ROLE_RECONNECT_REQ, new RoleReconnectReq { RoleID = role.RoleID, AccountID = role.AccountID }).RetCode);
        // The role exists, but the neighbouring account number doesn't own it.
        Assert.Equal((uint)MessageRetCode.MRC_RECON_NO_ROLE, again.Ask<RoleLoginAck>(
            MessageID.MSG_ROLE_RECONNECT_REQ, new RoleReconnectReq { RoleID = role.RoleID, AccountID = role.AccountID + 1 }).RetCode);
    }

    [Fact]
    public void Logging_in_elsewhere_takes_the_role_from_the_first_window()
    {
        var (first, _) = server.Play("Inkblot");
        var (second, _) = server.Play("Inkblot");
        using (first)
        using (second)
        {
            Assert.NotNull(first.Told<RoleOtherLoginNty>(MessageID.MSG_ROLE_OTHER_LOGIN_NTY));
            // Asked and not just sent, so that "Blot" is in place before the first window tries
            // its own name.
            second.Ask<RoleChangeNameAck>(MessageID.MSG_ROLE_CHG_NAME_REQ, new RoleChangeNameReq { NewName = "Blot", HeadID = 10002 });
            first.Send(MessageID.MSG_ROLE_CHG_NAME_REQ, new RoleChangeNameReq { NewName = "Thief", HeadID = 10002 });
            Assert.Null(first.Told<RoleOtherLoginNty>(MessageID.MSG_ROLE_OTHER_LOGIN_NTY));
            // The search finds "Blot" by "blot", and the name shows that the rename from the first
            // window had no effect.
            Assert.Equal("Blot", second.Ask<ChatViewRoleAck>(MessageID.MSG_CHAT_VIEW_ROLE_REQ, new ChatViewRoleReq { TargetName = "blot" }).RoleName);
        }
    }

    [Fact]
    public void A_line_that_was_given_up_while_the_server_stood_still_takes_the_role_from_nobody()
    {
        var (client, role) = server.Play("Inkblot");
        using (client)
        {
            // The server stands still while this callback runs, so the request and the end of its
            // line are both there before it can act on either.
            server.Change(role.RoleID, _ =>
            {
                var early = new TestClient(server.Ports.Game);
                early.Send(MessageID.MSG_ROLE_RECONNECT_REQ, new RoleReconnectReq { RoleID = role.RoleID, AccountID = role.AccountID });
                early.Dispose();
                // The server notices that before it goes on.
                Thread.Sleep(200);
            });
            Assert.Null(client.Told<RoleOtherLoginNty>(MessageID.MSG_ROLE_OTHER_LOGIN_NTY));
        }
    }

    [Fact]
    public void Time_away_is_paid_once_and_only_when_it_was_long_enough()
    {
        var (client, _) = server.Play("Snoozewall");
        using (client)
        {
            server.Clock.Now += TimeSpan.FromSeconds(179);
            // Waiting for this answer gives a notice the chance to arrive before the next line
            // finds none.
            client.Ask<Msg_SwichFrontAck>(MessageID.MSG_SWITCH_FRONT_REQ, new Msg_SwichFrontReq());
            Assert.Null(client.Told<Msg_OfflineRewardNtf>(MessageID.MSG_OFFLINE_REWARD_NTF));
        }

        server.Clock.Now += TimeSpan.FromHours(1);
        var (back, role) = server.Play("Snoozewall");
        using (back)
        {
            var notice = back.Told<Msg_OfflineRewardNtf>(MessageID.MSG_OFFLINE_REWARD_NTF);
            // The time is 3600 and not 3779: the 179 seconds from before were too short to count
            // and aren't added later.
            Assert.Equal((3600u, 1u, 1u, 1u), (notice!.time, notice.stagebegin, notice.stageend, notice.type));
            // One gold a second, and the role already holds it at login. A client that added the
            // notice on top would show 7200.
            Assert.Equal((3600, 3600), (notice.gold, role.gold));
            Assert.Equal((ulong)server.Clock.Now.ToUnixTimeSeconds(), back.Told<Msg_ServerTimeNtf>(MessageID.MSG_BROAD_SVRTIME_NTY)!.servertime);
        }
    }

    [Fact]
    public void A_night_that_the_computer_slept_through_is_time_away()
    {
        var (client, _) = server.Play("Lidshut");
        using (client)
        {
            client.Ask<Msg_HeartBeatAck>(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
            server.Clock.Now += TimeSpan.FromHours(8);
            // The line never broke, so no login tells of the gap. An ordinary message after the
            // jump must bring it up: 8 * 3600 = 28800 seconds.
            client.Send(MessageID.MSG_BATTLE_REWARD, new Msg_BattleReward { ItemID = 1, ItemNum = 1 });
            Assert.Equal(8u * 3600, client.Told<Msg_OfflineRewardNtf>(MessageID.MSG_OFFLINE_REWARD_NTF)?.time);
        }
    }

    [Fact]
    public async Task A_power_cut_right_after_the_login_doesnt_pay_the_time_away_again()
    {
        server.Play("Candlesnuff").Client.Dispose();
        server.Clock.Now += TimeSpan.FromHours(1);
        var (client, paid) = server.Play("Candlesnuff");
        // The plug is pulled while the client is still connected, so no logout can save anything
        // first.
        using (client)
            await server.PullThePlugAsync();

        var (back, role) = server.Play("Candlesnuff");
        // The clock hasn't moved since the payment. Gold of 7200 would mean that the payment was
        // kept but not its time, and 0 the reverse.
        using (back)
            Assert.Equal((3600, 3600), (paid.gold, role.gold));
    }

    [Fact]
    public void A_role_that_was_refused_leaves_its_number_to_the_next_player()
    {
        var (clumsy, choice) = server.ChooseServer("clumsy");
        using (clumsy)
        {
            // This request carries the LoginCode; the creation after it names only the account.
            clumsy.Ask<RoleListAck>(MessageID.MSG_ROLE_LIST_REQ, new RoleListReq { AccountID = choice.AccountID, LoginCode = choice.LoginCode, ServerID = (uint)choice.ServerID });
            Assert.Equal((uint)MessageRetCode.MRC_HEADID_UNLOCK, clumsy.Ask<RoleCreateAck>(
                MessageID.MSG_ROLE_CREATE_REQ, new RoleCreateReq { AccountID = choice.AccountID, Name = "Headless", HeadID = 1 }).RetCode);

            var (next, role) = server.Play("Next");
            using (next)
                Assert.Equal((0u, "Next"), (role.RetCode, role.Name));
            // The refused player's line is still open and must have no claim to the role that was
            // made in the meantime.
            Assert.Equal((uint)MessageRetCode.MRC_INVALID_ROLEID, clumsy.Ask<RoleLoginAck>(
                MessageID.MSG_ROLE_LOGIN_REQ, new RoleLoginReq { AccountID = choice.AccountID, RoleID = role.RoleID }).RetCode);
        }
    }

    /// <summary>Name, then the result of taking it for a new role.</summary>
    [Theory]
    [InlineData("Lord_123456789", MessageRetCode.MRC_SUCCESSED)]
    [InlineData("小恶魔来了呀", MessageRetCode.MRC_SUCCESSED)]
    [InlineData("", MessageRetCode.MRC_NAME_ERROR_FMT)]
    [InlineData(" Oops", MessageRetCode.MRC_NAME_ERROR_FMT)]
    [InlineData("Fifteen letters", MessageRetCode.MRC_NAME_ERROR_FMT)]
    [InlineData("小恶魔又来了呀呀", MessageRetCode.MRC_NAME_ERROR_FMT)]
    [InlineData("<size=99>A", MessageRetCode.MRC_NAME_ERROR_FMT)]
    [InlineData("A\u202eB", MessageRetCode.MRC_NAME_ERROR_FMT)]
    [InlineData("A\nB", MessageRetCode.MRC_NAME_ERROR_FMT)]
    [InlineData("A|B", MessageRetCode.MRC_NAME_ERROR_FMT)]
    [InlineData("yawnclaw", MessageRetCode.MRC_ROLE_NAME_EXIST)]
    public void A_new_role_needs_a_name_of_its_own_that_can_be_shown(string name, MessageRetCode result)
    {
        // Takes the name that the last row tries in small letters. The rows also mark the length:
        // 14 Latin letters pass and 15 don't, while of Chinese characters 6 pass and 8 are already
        // too many.
        server.Play("Yawnclaw").Client.Dispose();
        var (client, choice) = server.ChooseServer("somebody");
        using (client)
        {
            client.Ask<RoleListAck>(MessageID.MSG_ROLE_LIST_REQ, new RoleListReq { AccountID = choice.AccountID, LoginCode = choice.LoginCode, ServerID = (uint)choice.ServerID });
            // HeadID stays 0, which the accepted rows show to be allowed, unlike the 1 that is
            // refused in the test above.
            var created = client.Ask<RoleCreateAck>(MessageID.MSG_ROLE_CREATE_REQ, new RoleCreateReq { AccountID = choice.AccountID, Name = name });
            Assert.Equal((uint)result, created.RetCode);
        }
    }

    [Fact]
    public void A_second_new_name_costs_diamonds()
    {
        var (client, _) = server.Play("Brrr");
        using (client)
        {
            Assert.Equal(0u, Rename("Brrrr"));
            Assert.Equal((uint)MessageRetCode.MRC_NOT_ENOUGH_ITEM, Rename("Brrrrr"));
            // The refused name has changed nothing, and keeping the present name costs nothing,
            // even for a role that can't pay.
            Assert.Equal(0u, Rename("Brrrr"));
        }

        uint Rename(string name) => client.Ask<RoleChangeNameAck>(MessageID.MSG_ROLE_CHG_NAME_REQ, new RoleChangeNameReq { NewName = name, HeadID = 10002 }).RetCode;
    }

    [Fact]
    public void Level_rewards_are_paid_level_by_level()
    {
        var (client, _) = server.Play("Crumpet");
        using (client)
        {
            Assert.Equal(0u, client.Ask<Msg_LevelRewardAck>(MessageID.MSG_LEVEL_REWARD_REQ, new Msg_Request()).result);
            Assert.Equal(60, client.Told<CoinChangeNty>(MessageID.MSG_COIN_NTY)!.coinvalue);
            // The role is still on the same level, so there is nothing more to collect.
            Assert.NotEqual(0u, client.Ask<Msg_LevelRewardAck>(MessageID.MSG_LEVEL_REWARD_REQ, new Msg_Request()).result);
        }
    }

    /// <summary>The id of a request whose feature isn't built, and the clock or name that a client would take from its answer.</summary>
    [Fact]
    public void What_is_not_built_yet_gets_an_answer_that_does_no_harm()
    {
        var (client, role) = server.Play("Numbskull");
        using (client)
        {
            ulong now = (ulong)server.Clock.Now.ToUnixTimeSeconds();
            Assert.Equal(now, client.Ask<Msg_PrivilegeListAck>(MessageID.MSG_PRIVILEGE_LIST_REQ, new Msg_Request()).current);
            Assert.Equal(now, client.Ask<Msg_StoreDataAck>(MessageID.MSG_STORE_DATA_REQ, new Msg_Request()).current);
            // The castle counts in milliseconds, the two answers before it in seconds.
            Assert.Equal(now * 1000, client.Ask<Msg_CastleDataAck>(MessageID.MSG_CASTLE_DATA_REQ, new Msg_CastleDataReq()).current);
            Assert.Equal("Numbskull", client.Ask<ChatViewRoleAck>(MessageID.MSG_CHAT_VIEW_ROLE_REQ, new ChatViewRoleReq { TargetID = role.RoleID }).RoleName);
            Assert.Equal(0u, client.Ask<Msg_GuildDataAck>(MessageID.MSG_GUILD_DATA_REQ, new Msg_Request()).guildid);
        }
    }
}
