/*
 * Runs the game itself through a GameDriver, which clicks, types and lets game time pass, against
 * a test server. Most tests wait for a view, act on its widgets and then wait for a tip or the
 * main screen; WaitFor calls keep the steps in order, since answers and views come in their own
 * time. Account, Player and HotFixMode show or set the state of the running game directly, where
 * clicks alone can't bring about a situation. Accounts that must exist beforehand are made with
 * server.Play, whose password is "secret".
 */
using System.Net;
using System.Net.Sockets;

namespace GameTests.Login;

using static LoginSteps;

/// <summary>The road from the first click to the main screen, on a server of its own.</summary>
public sealed class LoginRoadTests : IAsyncLifetime
{
    /// <summary>
    /// Stands for the player's computer: two drivers that are given this folder share what the game
    /// has stored. Made for each test, used or not, and removed in DisposeAsync.
    /// </summary>
    private readonly string home = Directory.CreateTempSubdirectory("kestrav-home-").FullName;
    private TestServer server = null!;

    public async Task InitializeAsync() => server = await TestServer.StartAsync();

    public async Task DisposeAsync()
    {
        await server.DisposeAsync();
        // The game leaves files in the folder, and without recursive a folder that isn't empty
        // can't be deleted.
        Directory.Delete(home, recursive: true);
    }

    [Fact]
    public void A_new_player_makes_account_and_role_and_needs_one_click_the_next_day()
    {
        using (var first = new GameDriver(server.Ports, folder: home))
        {
            first.Knock("RegisterBtn", "nan", "candle light");
            // Who looks at another window meanwhile must not break off the login.
            first.Hand.Engine.ChangeFocus(false);
            first.Hand.Engine.ChangeFocus(true);
            var create = first.HearStory();
            // The game proposes a name beginning with "Lord_". It is left as it stands, and the
            // second day finds it again.
            Assert.Equal("Lord_", create.Widget("InputField").ReadText()[..5]);
            first.Hand.Click(create.Widget("ScrollView").Find("10003")!);
            first.Hand.Click(create.Widget("sureBtn"));
            first.WaitForMainScreen();

            Assert.Equal(10003u, Player.serverRoleLoginAck!.headid);
            Assert.Null(first.FindView("LoginView"));
            Assert.Null(first.FindView("CreateRoleView"));
        }
        // Looks only after the first game has closed, so that what it writes on leaving is
        // searched too.
        Assert.DoesNotContain(Directory.GetFiles(home, "*", SearchOption.AllDirectories), file => File.ReadAllText(file).Contains("candle light"));

        using var second = new GameDriver(server.Ports, folder: home);
        var login = second.WaitForView("LoginView");
        second.Hand.Seconds(0.5);
        // Nothing is typed this time: name and password must come from what the first game left in
        // the folder.
        second.Hand.Click(login.Widget("LoginBtn"));
        second.WaitForMainScreen();
        Assert.StartsWith("Lord_", Player.roleName);
    }

    [Fact]
    public void Who_is_refused_reads_why_and_can_try_again()
    {
        // The empty block only closes the connection; account and role "Morgana" stay on the
        // server.
        using (var client = server.Play("Morgana").Client)
        {
        }
        using var game = new GameDriver(server.Ports);

        game.Knock("RegisterBtn", "Morgana", "mine");
        // The tip is named after the server's code: 300 for an account name that is taken, 410 for
        // the wrong password, 303 for a role name that is taken.
        game.WaitForTip("Msg_RecCode_300");
        // An earlier try came as far as the account. It counts no more: a change of language would lead to a door without a server.
        Account.isLoginAccount = true;
        game.Knock("LoginBtn", "Morgana", "wrong");
        game.WaitForTip("Msg_RecCode_410");
        Assert.False(Account.isLoginAccount);
        // A loading screen left behind would stand between the player and the next try.
        Assert.Null(game.FindView("LoadAnime"));
        Assert.False(game.Hand.Engine.IsLoading);

        game.Knock("RegisterBtn", "Fay");
        var create = game.HearStory();
        // Whoever clicks into the proposed name replaces it.
        game.Hand.Click(create.Widget("InputField"));
        game.Hand.Type("Morgana");
        game.Hand.Click(create.Widget("sureBtn"));
        game.WaitForTip("Msg_RecCode_303");
        // The refused name stays in the field, so the player can mend it instead of typing it
        // anew.
        Assert.Equal("Morgana", create.Widget("InputField").ReadText());
        game.Hand.Seconds(1);
        game.Fill(create.Widget("InputField"), "Morgan");
        game.Hand.Click(create.Widget("sureBtn"));
        game.WaitForMainScreen();
        Assert.Equal("Morgan", Player.roleName);
    }

    [Fact]
    public void Without_a_server_the_player_is_told_and_stays_on_the_login_screen()
    {
        using var game = new GameDriver(server.Ports);
        game.WaitForView("LoginView");
        // The server goes only once the login screen stands, so it is the login that fails and not
        // the start of the game.
        game.Meanwhile(server.StopAsync);
        game.Knock("LoginBtn", "nan");
        game.WaitForTip("Account_LoginFailed");
        var login = game.WaitForView("LoginView");
        Assert.Equal("nan", login.Widget("AccountInputField").ReadText());
        Assert.False(game.Hand.Engine.IsLoading);
    }

    [Fact]
    public void A_server_that_never_answers_is_given_up_after_20_seconds()
    {
        // Port 0 lets the system choose a free one, which can be read only after Start. Nobody
        // accepts here, but the system still completes the connection, so the game gets through
        // and then hears nothing.
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        using var game = new GameDriver(change: settings => settings.LoginPort = ((IPEndPoint)silent.LocalEndpoint).Port);
        game.Knock("LoginBtn", "nan");
        game.WaitForView("LoadAnime");
        // At 19 seconds the loading screen must still be there; the tip that follows marks the end
        // of the wait.
        game.Hand.Seconds(19);
        Assert.NotNull(game.FindView("LoadAnime"));
        game.WaitForTip("Login_1");
        Assert.Null(game.FindView("LoadAnime"));

        // The keyboard alone does as well: name, return, password, return.
        game.Hand.Click(game.WaitForView("LoginView").Widget("AccountInputField"));
        game.Hand.PressKey(EditKey.Enter);
        game.Hand.Type("x");
        game.Hand.PressKey(EditKey.Enter);
        game.WaitForView("LoadAnime");
        // Only the last letter is compared, so it doesn't matter whether the field held something
        // before.
        Assert.Equal("x", Account.accountPwd[^1..]);
    }

    [Fact]
    public void Who_waits_in_vain_for_the_main_screen_can_log_in_again()
    {
        server.Play("Morgana").Client.Dispose();
        using var game = new GameDriver(server.Ports);
        game.WaitForView("LoginView");
        // Set by hand, together with the loading screen below, to get a login whose main screen
        // never follows.
        Account.isLogin = true;
        LoadAnime.Show(LoadAnime.Role).Forget();
        game.WaitForTip("Login_1");
        game.WaitForLight();
        game.Knock("LoginBtn", "Morgana", "secret");
        game.WaitForMainScreen();
    }

    /// <summary>The new login screen has the keyboard before it has come out of the dark.</summary>
    [Fact]
    public void Who_presses_Enter_right_after_a_change_of_language_keeps_the_line()
    {
        server.Play("Morgana").Client.Dispose();
        using var game = new GameDriver(server.Ports);
        var old = game.WaitForView("LoginView");
        // Name and password lie in two different stores. The new login screen finds both there, so
        // that Enter alone is enough to log in.
        game.Hand.Engine.Settings.SetString("account", "Morgana");
        game.Hand.Engine.Secrets.Set("password", "secret");
        Account.ChangeLanguageWithoutLoginAccount().Forget();
        // The old screen may still be found for a while, so the wait is for one that is not the
        // same object.
        game.WaitUntil(() => game.FindView("LoginView") is { } view && view != old, "the new login screen stands");
        game.Hand.PressKey(EditKey.Enter);
        game.WaitForMainScreen();
        Assert.True(HotFixMode.Network.IsConnected);
    }

    /// <summary>He had given up a slow login, whose answers come after all while he changes the language, or is asked whether he wants to.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_login_that_comes_through_late_leads_into_the_game(bool changesLanguage)
    {
        server.Play("Morgana").Client.Dispose();
        using var game = new GameDriver(server.Ports);
        game.WaitForView("LoginView");
        // Starts the login without a click and doesn't wait, so its answers arrive during what
        // follows.
        Account.LoginAccount("Morgana", "secret");
        if (changesLanguage)
            Account.ChangeLanguageWithoutLoginAccount().Forget();
        else
            HotFixMode.UI.Ask("Setting_Hint_ChangeLanguage", static () => { });
        game.WaitForMainScreen();
        Assert.True(HotFixMode.Network.IsConnected);
        // Nobody answers the question, so coming into the game must take it away.
        Assert.Null(game.FindView("DialogOKCancelView"));
    }

    [Fact]
    public void Whoever_loses_a_role_that_has_just_come_through_reads_so_though_the_language_changes()
    {
        server.Play("Morgana").Client.Dispose();
        using var game = new GameDriver(server.Ports);
        game.WaitForView("LoginView");
        Account.LoginAccount("Morgana", "secret");
        Account.ChangeLanguageWithoutLoginAccount().Forget();
        // Only a role that is already logged in can be lost, so the second login has to wait for
        // this.
        game.WaitUntil(static () => Account.isLogin, "the role is there");
        server.Play("Morgana").Client.Dispose();
        game.WaitForMainScreen();
        // The news must outlast the change of screens and still be there to confirm over the main
        // screen.
        game.Hand.Click(game.WaitForView("DialogOKView").Widget("confrimbtn"));
        game.WaitForView("LoginView");
    }

    [Fact]
    public void Without_any_server_to_play_on_the_player_is_told_and_can_try_again()
    {
        using var game = new GameDriver(server.Ports);
        var login = game.WaitForView("LoginView");
        // Announces a server list although no login has fetched one, so there is no server to
        // offer.
        HotFixMode.Event.Trigger(this, new UINotifyEventArg { notifyEvnet = UINotifyEventArg.UINotifyEvent.ServerList });
        game.WaitForTip("Login_1");
        Assert.True(login.Widget("FirstEnter").ActiveInHierarchy);
    }

    [Fact]
    public void Who_logs_out_can_come_back_as_somebody_else()
    {
        using var game = new GameDriver(server.Ports);
        game.PlayAsNew("Morgana");
        // Kept as a copy, because Player will describe the next role.
        ulong first = Player.roleId;

        Account.SendRoleLogout();
        game.WaitForView("LoginView");
        game.WaitForLight();
        Assert.Null(game.FindView("MainView"));
        Assert.False(Account.isLogin);

        game.PlayAsNew("Fay");
        Assert.Equal("Fay", Player.roleName);
        Assert.NotEqual(first, Player.roleId);
        // The stored answer of the server must belong to the new role as well, not just the name
        // taken from it.
        Assert.Equal("Fay", Player.serverRoleLoginAck!.Name);
    }

    [Fact]
    public void Moving_to_another_server_leaves_the_old_role_behind_and_back_again()
    {
        using var game = new GameDriver(server.Ports);
        game.PlayAsNew("Morgana");
        // A server number that hides the field of the same name, the folder, within this test.
        int home = Account.serverId;

        MoveTo("Oopsville");
        // The account has no role on this server yet, so the way leads through the creation again.
        var create = game.HearStory();
        Assert.Null(game.FindView("MainView"));
        // Whoever tries on a face in between goes on writing.
        game.Hand.Type("Fa");
        game.Hand.Click(create.Widget("ScrollView").Find("10003")!);
        game.Hand.Type("y");
        game.Hand.Click(create.Widget("sureBtn"));
        game.WaitForMainScreen();
        Assert.Equal((1, "Fay"), (Account.serverId, Player.roleName));

        MoveTo("Mount Mayhem");
        // The main screen of "Fay" may still stand, and waiting for that alone could end too soon.
        // The name changes only with the role.
        game.WaitUntil(() => Player.roleName == "Morgana", "the first role is back");
        game.WaitForMainScreen();
        Assert.Equal(home, Account.serverId);

        void MoveTo(string name)
        {
            HotFixMode.UI.Push<SwitchSelectView>(UILayer.Low, allowMulti: false).Forget();
            var list = game.WaitForView("SwitchSelectView").Widget("Scroll View");
            SceneObject? row = null;
            // The view is there before its rows are, so the search is repeated until it finds one
            // and keeps it for the click.
            game.WaitUntil(() => (row = FindRow(list, name)) is not null, "the servers are listed");
            game.Hand.Seconds(0.5);
            game.Hand.Click(row!);
            var question = game.WaitForView("DialogOKCancelView");
            game.Hand.Seconds(0.5);
            game.Hand.Click(question.Widget("confrimbtn"));
        }
    }

    /// <summary>
    /// The text is a child of the row, and the row is what gets clicked. Hidden texts are passed
    /// over, and null means that the name isn't listed.
    /// </summary>
    private static SceneObject? FindRow(SceneObject list, string name) =>
        list.GetComponentsInChildren<Text>(includeInactive: false).Find(text => text.Value == name)?.Owner.Parent;
}
