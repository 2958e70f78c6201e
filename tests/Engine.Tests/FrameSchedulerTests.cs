/*
 * Checks the tasks of the engine's scheduler on an engine that each test steps by hand. An async
 * local function runs up to its first await and is then resumed within RunFrame or EndFrame, so
 * its effects can be read right after the call.
 */
namespace EngineTests;

public sealed class FrameSchedulerTests : IDisposable
{
    private readonly GameEngine engine = new(new EngineClock(start: DateTimeOffset.UnixEpoch));

    public void Dispose() => engine.Dispose();

    [Fact]
    public void Delays_count_real_time_and_go_on_while_game_time_stands()
    {
        var log = new List<string>();
        engine.Clock.TimeScale = 0;
        Run().Forget();

        engine.RunFrame(0.1);
        // The delay starts in the first frame: 0.15 s is short of its 300 ms, while 0.15 + 0.2 =
        // 0.35 s is past them.
        engine.RunFrame(0.15);
        Assert.Equal(["next frame"], log);
        engine.RunFrame(0.2);

        Assert.Equal(["next frame", "later"], log);
        Assert.Equal(0, engine.Clock.Time);
        engine.RunFrame(0);

        async Task Run()
        {
            await engine.Scheduler.NextFrame();
            log.Add("next frame");
            await engine.Scheduler.Delay(300);
            log.Add("later");
        }
    }

    [Fact]
    public void The_end_of_the_frame_comes_after_drawing()
    {
        bool done = false;
        Run().Forget();
        engine.RunFrame(0.1);
        Assert.False(done);
        engine.EndFrame();
        Assert.True(done);
        engine.RunFrame(0);

        async Task Run()
        {
            await engine.Scheduler.EndOfFrame();
            done = true;
        }
    }

    [Fact]
    public void A_cancelled_delay_ends_at_once()
    {
        using var source = new CancellationTokenSource();
        var delay = engine.Scheduler.Delay(60_000, source.Token);
        source.Cancel();
        // No frame is run here, so only the token can have ended the delay.
        Assert.True(delay.IsCanceled);
    }
}
