namespace LocalServer.Requests;

/// <summary>
/// Lets requests have the game's state one after the other, so that no feature needs a lock. What a turn changed is stored
/// first, then the players hear of it; when it fails, neither happens.
/// </summary>
public sealed class Turns(Database database) : IServerPart
{
    private readonly SemaphoreSlim free = new(1);
    private readonly HashSet<StateBook> joined = [];
    private readonly List<(Connection Receiver, MessageID Id, object Message)> forerunners = [];
    private readonly List<(Connection Receiver, MessageID Id, object Message)> notices = [];
    private readonly List<Action> undoings = [];

    /// <param name="work">Changes the state and returns what it has to answer.</param>
    /// <param name="answer">Sends that answer; the notices of the turn follow it, but for those that have to be ahead.</param>
    public async Task RunAsync<T>(Func<T> work, Action<T> answer)
    {
        await free.WaitAsync();
        bool stored = false;
        try
        {
            var result = database.Transaction(() =>
            {
                var result = work();
                foreach (var book in joined)
                    book.Save();
                return result;
            });
            stored = true;

            Send(forerunners);
            answer(result);
            Send(notices);
        }
        finally
        {
            foreach (var book in joined)
                book.EndTurn(failed: !stored);
            if (!stored)
                undoings.ForEach(undo => undo());
            joined.Clear();
            forerunners.Clear();
            notices.Clear();
            undoings.Clear();
            free.Release();
        }
    }

    public Task RunAsync(Action work) => RunAsync(() =>
    {
        work();
        return true;
    }, _ => { });

    internal void Join(StateBook book) => joined.Add(book);

    /// <summary>Says how to take back what isn't kept in a state, should this turn fail.</summary>
    internal void IfItFails(Action undo) => undoings.Add(undo);

    /// <param name="isAhead">Before the turn's answer, which speaks of it.</param>
    internal void Say(Connection receiver, MessageID id, object message, bool isAhead) => (isAhead ? forerunners : notices).Add((receiver, id, message));

    private static void Send(List<(Connection Receiver, MessageID Id, object Message)> messages)
    {
        foreach (var (receiver, id, message) in messages)
            receiver.Send(id, message);
    }
}
