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
    public static async void Forget(this Task task)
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
