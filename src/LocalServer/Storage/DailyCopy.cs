using Engine;

namespace LocalServer.Storage;

/// <summary>
/// Keeps the players' file of a day's first minute beside it, so that a damaged one costs a day at most. While something in the
/// file can't be read, the last good copy stays.
/// </summary>
public sealed class DailyCopy(Database database, TimeProvider clock) : BackgroundService, IServerPart
{
    private static readonly TimeSpan Pause = TimeSpan.FromMinutes(10);

    private static readonly Dictionary<string, Type> States = typeof(IState).Assembly.GetTypes()
        .Where(static type => type.IsClass && type.IsAssignableTo(typeof(IState)))
        .ToDictionary(static type => (string)type.GetProperty(nameof(IState.Name))!.GetValue(null)!);

    protected override async Task ExecuteAsync(CancellationToken stoppingToken)
    {
        // Nobody waits for it at the start.
        await Task.Yield();
        while (!stoppingToken.IsCancellationRequested)
        {
            Keep();
            await Task.Delay(Pause, stoppingToken).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        }
    }

    internal void Keep()
    {
        var now = clock.GetUtcNow().UtcDateTime;
        if (database.CopiedAt.Date == now.Date)
            return;
        try
        {
            foreach (var (owner, name, value) in database.Query($"SELECT owner, name, value FROM state", row => (row.GetString(0), row.GetString(1), row.GetString(2))))
                if (States.TryGetValue(name, out var type))
                    Check(owner, type, value);
            database.Copy(now);
        }
        catch (Exception error)
        {
            // A disk without room for a second file can still hold the first, and nothing about a copy may end the game.
            Log.Warning($"There is no copy of today's players: {error.Message}");
        }
    }

    private static void Check(string owner, Type type, string value)
    {
        try
        {
            StateBook.Read(type, value);
        }
        catch (DamagedStateException error)
        {
            throw new DamagedStateException($"{owner}: {error.Message}", error);
        }
    }
}
