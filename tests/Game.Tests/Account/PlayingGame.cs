using GameTests.Server;
using HotFix.Kestrav;

namespace GameTests.Account;

/// <summary>A game in which a role plays on a server of its own: it stands on the main screen.</summary>
internal sealed class PlayingGame : IAsyncDisposable
{
    private readonly TestServer server;

    private PlayingGame(TestServer server)
    {
        this.server = server;
        Game = new GameDriver(server.Ports);
    }

    public GameDriver Game { get; }

    public PlayerModel Player => HotFixMode.GameModel.GetModel<PlayerModel>();

    public static async Task<PlayingGame> StartAsync(string name = "Nan")
    {
        var playing = new PlayingGame(await TestServer.StartAsync());
        playing.LogIn(name);
        return playing;
    }

    /// <summary>Logs the account's role in from the login screen; makes both when they are new.</summary>
    public SceneObject LogIn(string name)
    {
        server.Play(name).Client.Dispose();
        Game.WaitForView("LoginView");
        HotFixMode.GameModel.GetModel<AccountModel>().LoginAccount(name, "secret");
        var main = Game.WaitForView("MainView");
        // The black cut opens.
        Game.Hand.Seconds(3);
        return main;
    }

    public async ValueTask DisposeAsync()
    {
        Game.Dispose();
        await server.DisposeAsync();
    }
}
