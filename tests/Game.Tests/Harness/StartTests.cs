/*
 * Runs frames without a server until the game logic's types are there, and checks that the
 * launcher's panel still shows.
 */
using GameFramework.Kestrav;

namespace GameTests;

public sealed class StartTests
{
    [Fact]
    public void The_launcher_finds_the_installed_bundles_and_starts_the_game_logic()
    {
        using var game = new GameDriver();
        game.WaitUntil(static () => GameMode.HotFix?.GetHotFixTypes.Count > 0, "the game logic has started");
        Assert.True(game.Hand.Root.Find("Launcher/Panel")!.ActiveInHierarchy);
    }
}
