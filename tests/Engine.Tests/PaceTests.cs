/*
 * Checks that tweens and scheduled waits follow the clock they were given and no other.
 */
using System.Numerics;

namespace EngineTests;

public sealed class PaceTests : IDisposable
{
    private readonly GameEngine engine = new(new EngineClock(start: DateTimeOffset.UnixEpoch));

    public void Dispose() => engine.Dispose();

    /// <summary>
    /// One second of frames counts as 0.5 in game time, 0.5 * 2 = 1 in battle time and 1 in real
    /// time.
    /// </summary>
    [Theory]
    [InlineData(Pace.Game, 0.5f)]
    [InlineData(Pace.Battle, 1f)]
    [InlineData(Pace.Real, 1f)]
    public void A_tween_and_a_wait_follow_their_clock_alone(Pace pace, float seconds)
    {
        (engine.Clock.TimeScale, engine.Clock.BattleSpeed) = (0.5f, 2);
        var thing = new SceneObject("thing");
        thing.Transform.MoveLocal(new Vector3(100, 0, 0), 10).At(pace);
        // The 20 milliseconds less let the wait end in the last of the twenty frames despite
        // rounding: at 480, nineteen frames give only 475.
        var wait = engine.Scheduler.Delay((int)(seconds * 1000) - 20, pace);

        engine.RunFrame(0);
        for (int i = 0; i < 20; i++)
            engine.RunFrame(0.05);

        Assert.Equal(seconds, engine.Clock.GetTime(pace), 0.001);
        Assert.True(wait.IsCompleted);
        Assert.Equal(seconds, PlayedSeconds(thing.Transform.LocalPosition.X), 0.05);
    }

    // The tween eases out: 1 - (1 - t)^2.
    private static double PlayedSeconds(float way) => 10 * (1 - Math.Sqrt(1 - way / 100));
}
