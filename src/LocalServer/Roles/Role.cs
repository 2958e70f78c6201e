using System.Text.Json;
using System.Text.Json.Serialization;
using HotFix.Kestrav.PBMessage;
using LocalServer.Requests;
using LocalServer.Storage;

namespace LocalServer.Roles;

/// <summary>A role that is or was just played. To be used only while one of the <see cref="Turns"/> is running.</summary>
public sealed class Role(ulong id, ulong accountId, int serverId, DateTimeOffset created, Database database, Turns turns)
{
    private static readonly JsonSerializerOptions Format = new()
    {
        IncludeFields = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    private readonly Dictionary<string, (object State, string Stored)> states = [];
    private readonly HashSet<string> used = [];

    public ulong Id => id;

    public ulong AccountId => accountId;

    public int ServerId => serverId;

    public DateTimeOffset Created => created;

    public string Name => database.Query($"SELECT name FROM role WHERE id = {id}", row => row.GetString(0))[0];

    /// <summary>When the player last did anything; a heartbeat alone doesn't count.</summary>
    public DateTimeOffset LastActive { get; internal set; }

    /// <summary>Where the player sits, or nobody.</summary>
    public Connection? Connection { get; internal set; }

    /// <summary>Logged in and not out again; the line may be broken for the moment.</summary>
    public bool IsInPlay { get; internal set; }

    /// <summary>What a feature remembers of the role. Change it as you like: the turn stores it, or forgets it when it fails.</summary>
    public T Get<T>() where T : class, IRoleState, new()
    {
        turns.Join(this);
        used.Add(T.Name);
        if (states.TryGetValue(T.Name, out var known))
            return (T)known.State;

        string stored = database.Query($"SELECT value FROM role_state WHERE role = {id} AND name = {T.Name}", row => row.GetString(0)).FirstOrDefault("");
        var state = stored.Length == 0 ? new T() : JsonSerializer.Deserialize<T>(stored, Format)!;
        states[T.Name] = (state, stored);
        return state;
    }

    /// <summary>Tells the player something unasked, after the answer to the request in hand.</summary>
    public void Push(MessageID id, object message)
    {
        if (Connection is { } connection)
            turns.Say(connection, id, message);
    }

    internal void Save()
    {
        foreach (string name in used)
        {
            var (state, stored) = states[name];
            string now = JsonSerializer.Serialize(state, state.GetType(), Format);
            if (now == stored)
                continue;
            database.Execute($"INSERT OR REPLACE INTO role_state VALUES ({id}, {name}, {now})");
            states[name] = (state, now);
        }
    }

    /// <summary>The turn is over. What it touched is read anew the next time if it failed.</summary>
    internal void EndTurn(bool failed)
    {
        if (failed)
            foreach (string name in used)
                states.Remove(name);
        used.Clear();
    }
}
