using System.Collections.Concurrent;
using Engine;

namespace LocalServer.Roles;

/// <summary>
/// A line that broke is replaced without a password: the account's number is the secret. After some wrong ones for a role the next
/// are heard once a second, so that nobody can guess it. And nobody comes back before what the old line still asked for has
/// happened. Safe to use from any thread.
/// </summary>
public sealed class ReconnectGate : IServerPart, IRequestGate
{
    private const int FreeGuesses = 5;
    private const long Pause = 1000;
    private const long LongestWait = 10 * Pause;

    private readonly Lock gate = new();
    private readonly Dictionary<ulong, (int Wrong, long NextAt)> guessed = [];
    private readonly ConcurrentDictionary<ulong, Task> lastRequests = [];

    public MessageID Id => MessageID.MSG_ROLE_RECONNECT_REQ;

    public async Task PassAsync(object request)
    {
        ulong role = ((RoleReconnectReq)request).RoleID;
        long wait = Queue(role, Environment.TickCount64);
        Refusal.Unless(wait <= LongestWait, MessageRetCode.MRC_RECON_NO_ROLE);
        await Task.Delay((int)wait);
        if (lastRequests.TryGetValue(role, out var old))
            await Task.WhenAny(old, Task.Delay((int)LongestWait));
    }

    /// <param name="requests">Ends with the last request of the role's broken line.</param>
    public void WaitFor(Role role, Task requests)
    {
        lastRequests[role.Id] = requests;
        requests.ContinueWith(_ => lastRequests.TryRemove(new(role.Id, requests)), TaskScheduler.Default);
    }

    public void NoteWrong(Role role)
    {
        lock (gate)
        {
            var (wrong, next) = guessed.GetValueOrDefault(role.Id);
            guessed[role.Id] = (wrong + 1, next);
            if (wrong + 1 >= FreeGuesses)
                Log.Warning($"Somebody guesses the account of role {role.Id}: {wrong + 1} wrong numbers.");
        }
    }

    public void NoteRight(Role role)
    {
        lock (gate)
            guessed.Remove(role.Id);
    }

    /// <summary>Milliseconds until the role's next guess may be heard. Who would wait too long takes no place.</summary>
    private long Queue(ulong role, long now)
    {
        lock (gate)
        {
            if (!guessed.TryGetValue(role, out var state) || state.Wrong < FreeGuesses)
                return 0;
            long at = Math.Max(now, state.NextAt);
            if (at - now <= LongestWait)
                guessed[role] = (state.Wrong, at + Pause);
            return at - now;
        }
    }
}
