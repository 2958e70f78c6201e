using EngineTests;
using GameTests.Server;
using HotFix.Kestrav;

namespace GameTests.Account;

/// <summary>The road from the first click to the main screen, with a server that answers.</summary>
public sealed class LoginRoadTests : IAsyncLifetime
{
    private TestServer server = null!;

    public async Task InitializeAsync() => server = await TestServer.StartAsync();

    public async Task DisposeAsync() => await server.DisposeAsync();

    [Fact]
    public void A_new_player_makes_an_account_and_a_role_and_lands_on_the_main_screen()
    {
        using var game = new GameDriver(server.Ports);
        var login = game.WaitForView("LoginView");
        game.Hand.Seconds(0.5);
        game.Hand.Click(login.Widget("AccountLoginImage"));
        game.Hand.Seconds(0.5);
        game.Hand.Click(login.Widget("AccountInputField"));
        game.Hand.Type("nan");
        game.Hand.Click(login.Widget("RegisterBtn"));
        game.Hand.Frames(20);
        var create = game.WaitForView("CreateRoleView");
        game.Hand.Seconds(2.5);
        game.Hand.Click(create.Widget("mask"));
        game.Hand.Seconds(2);
        game.Hand.Click(create.Widget("mask"));
        game.Hand.Seconds(1.5);
        game.Hand.Seconds(5);
        game.Hand.Click(create.Widget("sureBtn"));
        var main = game.WaitForView("MainView");
        game.Hand.Seconds(3);
    }
}
