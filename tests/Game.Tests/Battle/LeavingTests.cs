/*
 * Checks that gold still in flight and a victory not yet reported reach the server when a player
 * leaves or the connection breaks. Each test drives a real client against its own server, since
 * xUnit creates the class anew for each case. For gold, DropTwice leaves two coins in the air, the
 * test then leaves in some way, and AssertGold asks the server, not the client, what the player
 * owns.
 */
using System.Numerics;
using HotFix.Kestrav.Battle;
using static GameTests.LoginSteps;

namespace GameTests.Battle;

/// <summary>A player leaves in the middle of a fight, or the line does.</summary>
public sealed class LeavingTests : IAsyncLifetime
{
    private const double Dropped = 7;

    private TestServer server = null!;

    public async Task InitializeAsync() => server = await TestServer.StartAsync();

    public async Task DisposeAsync() => await server.DisposeAsync();

    /// <summary>One coin hops in the fight and another flies to the purse already.</summary>
    [Theory]
    [InlineData("logout")]
    [InlineData("language")]
    [InlineData("idle")]
    [InlineData("arena")]
    public void Gold_that_is_still_in_the_air_isnt_lost(string way)
    {
        using var game = new GameDriver(server.Ports);
        double gold = DropTwice(game);
        // Leaving the account, changing the language, the idle screen and another battle each end
        // the fight in their own way, and both coins have to be booked in all four.
        switch (way)
        {
            case "logout":
                Account.SendRoleLogout();
                game.WaitForView("LoginView");
                break;
            case "language":
                Account.ChangeLanguageInMainView().Forget();
                break;
            case "idle":
                HotFixMode.UI.Open<OfflineMaskView>();
                break;
            case "arena":
                HotFixMode.Battle.ChangeBattle(BattleType.Arena, null);
                break;
        }
        game.Hand.Seconds(1.2);
        AssertGold(gold + (2 * Dropped));
    }

    [Fact]
    public void Neither_is_it_when_the_window_closes()
    {
        double gold;
        // The game is disposed before the server is asked, so whatever was in the air must have
        // been sent by then.
        using (var game = new GameDriver(server.Ports))
            gold = DropTwice(game);
        AssertGold(gold + (2 * Dropped));
    }

    [Fact]
    public void A_victory_that_the_server_didnt_hear_of_is_told_again()
    {
        using var game = new GameDriver(server.Ports);
        game.PlayAsNew("Morgana");
        var battles = HotFixMode.GameModel.GetModel<BattleModel>();
        var flow = ((NormalBattle)HotFixMode.Battle.GetCurrentBattle()!).levelManager!;
        game.WaitUntil(() => flow.currentLevel?.id == 1, "the first stage is there");
        game.Meanwhile(server.StopAsync);
        game.WaitForView("ReconnectView");
        // The client has noticed the loss of the line, so this report can't arrive now. The second
        // stage follows only if it gets through after the server is back.
        battles.SendBattleEndReq(20, 1);
        flow.UpdateLevel();
        game.Meanwhile(server.StartAgainAsync);
        game.WaitUntil(() => flow.currentLevel?.id == 2, "the second stage follows");
    }

    /// <summary>
    /// Returns the gold from before the drops. When the manager counts no coin any more, the first
    /// one is on its way to the purse; the second is dropped then, so each is in a different phase.
    /// The comparison makes sure that neither has been booked yet.
    /// </summary>
    private static double DropTwice(GameDriver game)
    {
        game.PlayAsNew("Morgana", "secret");
        double gold = LoginSteps.Player.GetCoinNumber(CoinEnum.Gold);
        Drop();
        game.WaitUntil(static () => HotFixMode.Battle.DropItem.Count == 0, "the first coin flies");
        Drop();
        Assert.Equal(gold, LoginSteps.Player.GetCoinNumber(CoinEnum.Gold));
        return gold;

        static void Drop() => HotFixMode.Battle.DropItem.AddDropAnimation(DropItemAniType.Gold, Vector3.Zero, Dropped, DropOriType.Monster);
    }

    /// <summary>
    /// Signing in again shows what the server has stored.
    /// </summary>
    private void AssertGold(double expected)
    {
        var (client, role) = server.Play("Morgana");
        client.Dispose();
        Assert.Equal(expected, role.gold);
    }
}
