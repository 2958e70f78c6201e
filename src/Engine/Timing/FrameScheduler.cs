using System.Collections.Concurrent;

namespace Engine;

/// <summary>Runs continuations on the main thread, in the order they became ready.</summary>
public sealed class FrameScheduler(EngineClock clock) : SynchronizationContext
{
    private readonly ConcurrentQueue<(SendOrPostCallback Work, object? State)> ready = new();
    private readonly PriorityQueue<TaskCompletionSource, (double Due, long Order)>[] delays = [new(), new(), new()];
    private readonly Queue<TaskCompletionSource> frameEnds = new();
    private long order;

    /// <summary>Whether somebody could go on, so many seconds after the last frame.</summary>
    public bool HasWork(double seconds) => !ready.IsEmpty || delays[(int)Pace.Real].TryPeek(out _, out var next) && next.Due <= clock.RealTime + seconds;

    public override void Post(SendOrPostCallback work, object? state) => ready.Enqueue((work, state));

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Completes in the first frame in which that much real time has passed; with 0 in the next frame.</summary>
    public Task Delay(int milliseconds, CancellationToken cancellation = default) => Delay(milliseconds, Pace.Real, cancellation);

    /// <summary>The same on another clock: a wait in game time stands still while the game does.</summary>
    public Task Delay(int milliseconds, Pace pace, CancellationToken cancellation = default)
    {
        if (cancellation.IsCancellationRequested)
            return Task.FromCanceled(cancellation);
        var source = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        delays[(int)pace].Enqueue(source, (clock.GetTime(pace) + Math.Max(0, milliseconds) / 1000.0, order++));
        if (cancellation.CanBeCanceled)
        {
            var registration = cancellation.Register(() => source.TrySetCanceled(cancellation));
            source.Task.ContinueWith(_ => registration.Dispose(), TaskScheduler.Default);
        }
        return source.Task;
    }

    /// <summary>Completes in the next frame.</summary>
    public Task NextFrame(CancellationToken cancellation = default) => Delay(0, cancellation);

    /// <summary>Completes at the end of this frame, after it has been drawn.</summary>
    public Task EndOfFrame()
    {
        var source = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        frameEnds.Enqueue(source);
        return source.Task;
    }

    /// <summary>Runs what was ready when the frame began; work that it adds waits for the next frame.</summary>
    public void RunFrame()
    {
        for (int i = 0; i < delays.Length; i++)
            while (delays[i].TryPeek(out _, out var next) && next.Due <= clock.GetTime((Pace)i))
                delays[i].Dequeue().TrySetResult();
        RunReady();
    }

    internal void RunFrameEnd()
    {
        if (frameEnds.Count == 0)
            return;
        while (frameEnds.TryDequeue(out var waiting))
            waiting.TrySetResult();
        RunReady();
    }

    private void RunReady()
    {
        for (int left = ready.Count; left > 0 && ready.TryDequeue(out var next); left--)
            Guard.Run(next, static n => n.Work(n.State));
    }
}
