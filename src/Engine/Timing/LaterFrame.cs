using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Brings the results of work beside the frames back into one.</summary>
public static class LaterFrame
{
    private const ConfigureAwaitOptions Always = ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.ForceYielding;

    private static int outstanding;

    /// <summary>Whether something that frames wait for is still under way. A test doesn't let the game's clock run ahead of it.</summary>
    public static bool IsAwaited => Volatile.Read(ref outstanding) > 0;

    /// <summary>Waits for the work and goes on in a later frame than the call, even when the work is done already.</summary>
    public static ConfiguredTaskAwaitable<T> InLaterFrame<T>(this Task<T> work)
    {
        Interlocked.Increment(ref outstanding);
        var told = new TaskCompletionSource<T>();
        work.ContinueWith(Tell, CancellationToken.None, TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);
        return told.Task.ConfigureAwait(Always);

        void Tell(Task<T> done)
        {
            // In this order: what waits stands in line for the next frame before anybody is told that nothing is awaited.
            told.SetFromTask(done);
            Interlocked.Decrement(ref outstanding);
        }
    }
}
