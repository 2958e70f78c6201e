namespace GameFramework.Kestrav;

/// <summary>
/// Tries the steps of an update again some seconds after each failure, also when another program held a file. At the fifth
/// failure of a run the player reads why; then the game ends, or he plays without the update.
/// </summary>
public sealed class Attempts(UpdatePanel panel)
{
    private const int RetryMilliseconds = 3000;
    private const int MostFailures = 5;

    private int failures;

    /// <summary>Returns when the step has worked. What a repair must mend is thrown on.</summary>
    /// <param name="canPlay">The player has a whole game: given up, the step throws <see cref="UpdateFault.GivenUp"/>.</param>
    public async Task<T> Insist<T>(Func<Task<T>> step, bool canPlay = false)
    {
        while (true)
        {
            UpdateFault fault;
            try
            {
                return await step();
            }
            catch (Exception error) when (GetFault(error) is { } known)
            {
                fault = known;
                if (fault == UpdateFault.Refused)
                    Log.Error(error.Message);
                else
                    Log.Warning($"The update is held up: {error.Message}");
            }
            await GameEngine.Current.Scheduler.Delay(RetryMilliseconds);
            if (++failures < MostFailures)
                continue;
            await panel.ShowFault(fault, canPlay);
            if (canPlay)
                throw new UpdateException(UpdateFault.GivenUp, "The player goes on without the update");
            await Quit();
        }
    }

    /// <inheritdoc cref="Insist{T}"/>
    public Task Insist(Func<Task> step, bool canPlay = false) => Insist(
        async () =>
        {
            await step();
            return true;
        },
        canPlay);

    /// <inheritdoc cref="Insist{T}"/>
    public Task Insist(Action step) => Insist(() =>
    {
        step();
        return Task.CompletedTask;
    });

    /// <summary>Ends the game; what waits for this goes no further.</summary>
    public static Task Quit()
    {
        GameEngine.Current.Quit();
        return Task.FromException(new OperationCanceledException("The player has ended the game"));
    }

    private static UpdateFault? GetFault(Exception error) => error switch
    {
        UpdateException { Fault: not UpdateFault.Copy } update => update.Fault,
        IOException or UnauthorizedAccessException => UpdateFault.Disk,
        // Several threads read the copy at once.
        AggregateException { InnerException: { } first } => GetFault(first),
        _ => null,
    };
}
