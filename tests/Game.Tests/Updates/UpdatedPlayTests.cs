using GameFramework.Kestrav;

namespace GameTests.Updates;

/// <summary>The whole road on the game's own server: it offers what lies in its folder, and the updated game plays there.</summary>
public sealed class UpdatedPlayTests : IAsyncLifetime
{
    private TestServer server = null!;

    public async Task InitializeAsync() => server = await TestServer.StartAsync();

    public async Task DisposeAsync() => await server.DisposeAsync();

    [Fact]
    public void An_updated_player_plays()
    {
        File.WriteAllBytes(Path.Combine(server.Folder, "Updates", "1.0.002.zip"), TestPack.Get("1.0.002"));
        server.Play("Nan").Client.Dispose();
        using var game = new GameDriver(server.Ports, static settings => settings.ResUpdateType = ResourceUpdateType.Update);
        var panel = game.Hand.Root.Find("Launcher/Panel")!;
        game.WaitUntil(() => panel.Widget("HotFixWin").ActiveSelf, "the update is offered");
        game.Hand.Seconds(1);
        game.Hand.Click(panel.Widget("Confirm"));

        var login = game.WaitForView("LoginView");
        Assert.Equal("Edition 1.0.002", login.Widget("Version").ReadText());
        HotFixMode.GameModel.GetModel<AccountModel>().LoginAccount("Nan", "secret");
        game.WaitForView("MainView");
    }
}
