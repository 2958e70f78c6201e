namespace GameTests;

/// <summary>The base of tests that each play one game against a server of their own. A test makes the game when the server is ready for it.</summary>
public abstract class PlayedTest : IAsyncLifetime
{
    private protected TestServer server = null!;
    private protected PlayingGame playing = null!;

    private protected GameDriver Game => playing.Game;

    public virtual async Task InitializeAsync() => server = await TestServer.StartAsync();

    public virtual async Task DisposeAsync()
    {
        playing?.Dispose();
        await server.DisposeAsync();
    }
}
