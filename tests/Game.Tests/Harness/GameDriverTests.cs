namespace GameTests.Harness;

public sealed class GameDriverTests
{
    [Fact]
    public async Task A_game_that_an_awaited_helper_would_start_is_refused()
    {
        await Assert.ThrowsAsync<InvalidOperationException>(StartAsync);

        static async Task StartAsync()
        {
            using var game = new GameDriver();
            await Task.Yield();
        }
    }
}
