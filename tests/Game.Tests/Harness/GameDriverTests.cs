/*
 * Checks the harness itself: that a game started in an awaited helper is refused, and that the
 * game's clock stands while a busy server works.
 */
namespace GameTests.Harness;

public sealed class GameDriverTests : PlayedTest
{
    [Fact]
    public async Task A_game_that_an_awaited_helper_would_start_is_refused()
    {
        // The constructor throws before the first await, and the async method hands that on in its
        // task.
        await Assert.ThrowsAsync<InvalidOperationException>(StartAsync);

        static async Task StartAsync()
        {
            using var game = new GameDriver();
            await Task.Yield();
        }
    }

    [Fact]
    public void An_answer_is_there_by_the_next_frame_however_long_the_server_takes()
    {
        playing = new PlayingGame(server);
        using var busy = new ManualResetEventSlim();
        var work = Task.Run(() => server.Change(playing.Player.roleId, _ =>
        {
            busy.Set();
            Thread.Sleep(100);
        }));
        // The request must meet a server that is already busy.
        busy.Wait();
        var chat = HotFixMode.GameModel.GetModel<ChatModel>();
        chat.selfRoleData = null;
        chat.AskForOwnProfile();
        Game.Hand.Frames();
        Assert.NotNull(chat.selfRoleData);
        Game.Meanwhile(() => work);
    }
}
