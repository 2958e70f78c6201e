/*
 * Takes one player through an update from the game's own server. Publish puts packs into the
 * server's Updates folder, then the game accepts the offer with a click, loads the new content and
 * logs in. InitializeAsync runs before the test body, so the server field is set by then.
 */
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
        string build = PackList.GetBuild(Path.Combine(AppContext.BaseDirectory, "AssetBundles"));
        Publish("1.0.002", build, "next");
        // One that was made from a build that this player never had.
        Publish("1.0.003", "another", "far");
        server.Play("Nan").Client.Dispose();
        using var game = new GameDriver(server.Ports, static settings => settings.ResUpdateType = ResourceUpdateType.Update);
        var panel = game.Hand.Root.Find("Launcher/Panel")!;
        game.WaitUntil(() => panel.Widget("HotFixWin").ActiveSelf, "the update is offered");
        game.Hand.Seconds(1);
        game.Hand.Click(panel.Widget("Confirm"));

        var login = game.WaitForView("LoginView");
        Assert.False(GameFramework.Kestrav.EXTool.GetReferceKey(game.Hand.Root.Find("Battle"), "LoginBackground").Exists(), "the background comes from the update");
        Assert.True(GameMode.Instance.DynamicLoginBG.Exists());
        // Only the first pack starts from the build that this player has, so the update must stop
        // at 1.0.002 and leave 1.0.003 alone.
        Assert.Equal("Edition 1.0.002", login.Widget("Version").ReadText());
        HotFixMode.GameModel.GetModel<AccountModel>().LoginAccount("Nan", "secret");
        game.WaitForView("MainView");
    }

    /// <summary>
    /// build is what a player must have for the pack to fit, which is why the test passes the
    /// installed bundles' own build once and a foreign one once.
    /// </summary>
    private void Publish(string version, string build, string nextBuild)
    {
        string pack = Path.Combine(server.Folder, "Updates", version + ".zip");
        File.WriteAllBytes(pack, TestPack.Get(version));
        PackList.WriteBuilds(pack, build, nextBuild);
    }
}
