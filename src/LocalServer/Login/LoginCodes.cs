using System.Security.Cryptography;

namespace LocalServer.Login;

/// <summary>Codes that carry a proven account from one line to the next. Each works once, for a minute. Safe to use from any thread.</summary>
public sealed class LoginCodes(TimeProvider clock) : IServerPart
{
    private static readonly TimeSpan Lifetime = TimeSpan.FromMinutes(1);

    private readonly Lock gate = new();
    private readonly Dictionary<int, (ulong Account, int Server, DateTimeOffset Until)> open = [];

    public int Give(ulong account, int server)
    {
        lock (gate)
        {
            var now = clock.GetUtcNow();
            foreach (int old in open.Where(code => code.Value.Until < now).Select(code => code.Key).ToArray())
                open.Remove(old);

            int code;
            do
                code = RandomNumberGenerator.GetInt32(1, int.MaxValue);
            while (!open.TryAdd(code, (account, server, now + Lifetime)));
            return code;
        }
    }

    public bool Take(int code, ulong account, int server)
    {
        lock (gate)
            return open.Remove(code, out var given) && given.Account == account && given.Server == server && given.Until >= clock.GetUtcNow();
    }
}
