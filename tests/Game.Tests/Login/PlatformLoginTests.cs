/*
 * Runs a whole login and logout with the test class itself as the platform's SDK. The game's calls
 * arrive in Dispatch, which notes them in asked, and the SDK's side answers with JSON events
 * through GameMode.SDKEventNotify. A local server is started before the test and disposed after
 * it, and the account has to be registered there before the platform names it.
 */
using GameFramework.Kestrav;

namespace GameTests.Login;

using static LoginSteps;

/// <summary>A platform's SDK signs the player in, and out again.</summary>
public sealed class PlatformLoginTests : IAsyncLifetime, IPlatformSdk
{
    private readonly List<string> asked = [];
    private TestServer server = null!;

    public async Task InitializeAsync() => server = await TestServer.StartAsync();

    public async Task DisposeAsync()
    {
        // CreateSdk is static and outlives the test, so without this a later game would still get
        // this instance.
        Platform.CreateSdk = static () => new NoPlatformSdk();
        await server.DisposeAsync();
    }

    public string? Dispatch(string function, string[] arguments)
    {
        asked.Add(function);
        return function == "UseSDK" ? "true" : null;
    }

    [Fact]
    public void The_player_sees_no_login_screen_and_leaves_when_the_platform_says_so()
    {
        Platform.CreateSdk = () => this;
        using var game = new GameDriver(server.Ports, settings =>
        {
            settings.UseSDK = true;
            using var client = new TestClient(server.Ports.Login);
            // The login event below carries a name and no password, so the account is registered
            // with the default one of these settings.
            client.Ask<AccountRegAck>(MessageID.MSG_ACCOUNT_REG_REQ, new AccountRegReq { AccountName = "p-77", Password = settings.DefaultPassword });
        });

        game.WaitUntil(() => asked.Contains("Login"), "the platform is asked to log in");
        List<string> log = [];
        Log.Written += Note;
        // The age comes before the login, must end up in Account.age, and must leave no trace in
        // the log.
        GameMode.Instance.SDKEventNotify("""{"event":"SDKRealNameData","param0":"31"}""");
        GameMode.Instance.SDKEventNotify("""{"event":"SDKLoginSuccess","param0":"p-77"}""");
        game.Hand.Click(game.HearStory().Find("create/sureBtn")!);
        game.WaitForMainScreen();
        Assert.Equal(31, Account.age);
        Log.Written -= Note;
        Assert.DoesNotContain(log, static line => line.Contains("RealName", StringComparison.OrdinalIgnoreCase));

        GameMode.Instance.SDKEventNotify("""{"event":"SDKLogOut"}""");
        game.WaitForView("LoginView");
        game.WaitForLight();
        Assert.False(Account.isLogin);

        void Note(LogLine line) => log.Add(line.Message);
    }
}
