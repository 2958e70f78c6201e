namespace Engine;

/// <summary>Keeps one failing piece of game code from stopping the frame: the error goes to the log and the rest goes on.</summary>
public static class Guard
{
    public static void Run<T>(T target, Action<T> work)
    {
        try
        {
            work(target);
        }
        catch (Exception error)
        {
            Log.Exception(error, target as EngineObject);
        }
    }

    /// <summary>Lets an asynchronous step run by itself; a failure other than its cancellation is logged.</summary>
    public static void Forget(this Task task) => _ = Watch(task);

    // No "async void": whoever counts those, as test runners do, would wait for steps that end with the game.
    private static async Task Watch(Task task)
    {
        try
        {
            await task;
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }
}
