using Engine;

namespace LocalServer.Roles;

/// <summary>
/// A line that broke is replaced without a password: the account's number is the secret. After some wrong ones for a role the next
/// are heard once a second, so that nobody can guess it. Safe to use from any thread.
/// </summary>
public sealed class ReconnectGate : IServerPart, IRequestGate
{
    private const int FreeGuesses = 5;
    private const long Pause = 1000;
    private const long LongestWait = 10 * Pause;

    private readonly Lock gate = new();
    private readonly Dictionary<ulong, (int Wrong, long NextAt)> guessed = [];

    public MessageID Id => MessageID.MSG_ROLE_RECONNECT_REQ;

    public async Task PassAsync(object request)
    {
        long wait = Queue(((RoleReconnectReq)request).RoleID, Environment.TickCount64);
        Refusal.Unless(wait <= LongestWait, MessageRetCode.MRC_RECON_NO_ROLE);
        await Task.Delay((int)wait);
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
