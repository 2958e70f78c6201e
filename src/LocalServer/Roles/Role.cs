namespace LocalServer.Roles;

/// <summary>A role that is or was just played. To be used only while one of the <see cref="Turns"/> is running.</summary>
public sealed class Role(ulong id, ulong accountId, int serverId, DateTimeOffset created, Database database, Turns turns)
{
    private readonly StateBook states = new($"role {id}", database, turns);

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
    public T Get<T>() where T : class, IRoleState, new() => states.Get<T>();

    /// <summary>Tells the player something unasked, after the answer to the request in hand.</summary>
    public void Push(MessageID id, object message) => Say(id, message, isAhead: false);

    /// <summary>Tells the player what he has to know when the answer to the request in hand arrives.</summary>
    public void PushAhead(MessageID id, object message) => Say(id, message, isAhead: true);

    private void Say(MessageID id, object message, bool isAhead)
    {
        if (Connection is { } connection)
            turns.Say(connection, id, message, isAhead);
    }
}
