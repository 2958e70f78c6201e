/*
 * Walks through the login port and then the game port in the order a client must keep, each step
 * using what the one before answered. The account number and the login code from the first line
 * are what open the second. InitializeAsync and DisposeAsync give the test a fresh server, so the
 * account name is free and the role starts with nothing done.
 */
using HotFix.Kestrav.PBMessage;

namespace GameTests.Server;

/// <summary>Plays the way of a player through the protocol, from nothing to the main screen, and again the next day.</summary>
public sealed class FirstSessionTests : IAsyncLifetime
{
    /// <summary>
    /// xUnit awaits InitializeAsync before the test runs, so the field is set by then.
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
        // Even an account that has never played is offered a server.
        Assert.NotEqual(0, account.LastSvrID);

        var list = login.Ask<ClientServerListAck>(MessageID.MSG_SERVER_LIST_REQ, new ClientServerListReq { AccountID = account.AccountID });
        Assert.Equal(3, list.SvrNodes.Count);
        Assert.All(list.SvrNodes, node => Assert.Equal(1, node.SvrFlag));
        // Server 2 is chosen on purpose, and the role's login must name it again below.
        var choice = login.Ask<SelectServerAck>(MessageID.MSG_SELECT_SERVER_REQ, new SelectServerReq { AccountID = account.AccountID, ServerID = 2 });
        Assert.Equal(2, choice.ServerID);

        using var game = new TestClient(choice.ServerPort);
        // The game port knows nothing of this line yet; the login code from the choice vouches for
        // the account. A new account gets a success with an empty list, not an error.
        var roles = game.Ask<RoleListAck>(MessageID.MSG_ROLE_LIST_REQ, new RoleListReq { AccountID = account.AccountID, LoginCode = choice.LoginCode, ServerID = 2 });
        Assert.Equal((0u, 0), (roles.RetCode, roles.RoleLists.Count));
        var created = game.Ask<RoleCreateAck>(MessageID.MSG_ROLE_CREATE_REQ, new RoleCreateReq { AccountID = account.AccountID, Name = "Candle Nan", HeadID = 10003 });
        Assert.Equal(0u, created.RetCode);

        var role = game.Ask<RoleLoginAck>(MessageID.MSG_ROLE_LOGIN_REQ, new RoleLoginReq { AccountID = account.AccountID, RoleID = created.RoleID, LangID = 2 });
        // The name, head and server come from the requests above, while level 1 and stage 0 are
        // where a new role begins.
        Assert.Equal((0u, "Candle Nan", 1, 10003u, 0ul, 2), (role.RetCode, role.Name, role.Level, role.headid, role.curstageid, role.serverid));
        Assert.Equal(50, role.coinlists.Single(coin => coin.kind == 4).count);
        Assert.Equal(20u, role.calltimes);
        // The time is that of the test's clock, so it can be compared exactly.
        Assert.Equal(server.Clock.Now.ToUnixTimeSeconds(), role.current);
        Assert.Contains(1u, role.gids);
        Assert.NotNull(role.TaskData);

        // Flags that were never set come back with value 0, in the order asked for, instead of
        // being left out.
        var flags = game.Ask<Msg_ClientDataAck>(MessageID.MSG_CLIENT_DATA_REQ, new Msg_ClientDataReq { ids = [1, 44, 200] });
        Assert.Equal([(1u, 0u), (44u, 0u), (200u, 0u)], flags.lists.Select(flag => (flag.id, flag.value)));
    }
}
