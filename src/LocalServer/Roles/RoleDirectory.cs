namespace LocalServer.Roles;

/// <summary>Finds roles and knows who plays which. To be used only while a turn is running, but for <see cref="LeaveAsync"/>.</summary>
public sealed class RoleDirectory(Database database, Turns turns, TimeProvider clock) : IServerPart
{
    /// <summary>How long a role is kept at hand after its line broke.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(10);

    private readonly Dictionary<ulong, Role> known = [];

    /// <summary>Everybody who has a line now.</summary>
    public IEnumerable<Role> Present => known.Values.Where(role => role.Connection is not null);

    /// <summary>The role, wherever it is; nothing when there is none with this number.</summary>
    public Role? Find(ulong id)
    {
        if (known.TryGetValue(id, out var role))
            return role;
        role = database.Query(
            $"SELECT account, server, created, last_active FROM role WHERE id = {id}",
            row => new Role(id, (ulong)row.GetInt64(0), row.GetInt32(1), DateTimeOffset.FromUnixTimeSeconds(row.GetInt64(2)), database, turns)
            {
                LastActive = DateTimeOffset.FromUnixTimeSeconds(row.GetInt64(3)),
            }).FirstOrDefault();
        return role is null ? null : known[id] = role;
    }

    public List<ulong> Of(ulong account, int server) =>
        database.Query($"SELECT id FROM role WHERE account = {account} AND server = {server} ORDER BY id", row => (ulong)row.GetInt64(0));

    public IEnumerable<Role> OfServer(int server) =>
        database.Query($"SELECT id FROM role WHERE server = {server}", row => (ulong)row.GetInt64(0)).Select(id => Find(id)!);

    /// <summary>The role that is called so in that world, in small or capital letters.</summary>
    public Role? FindByName(int server, string name) =>
        database.Query($"SELECT id FROM role WHERE server = {server} AND name = {name}", row => (ulong)row.GetInt64(0)).Select(Find).FirstOrDefault();

    /// <exception cref="Refusal">Another role of that server has the name.</exception>
    public Role Create(ulong account, int server, string name)
    {
        RefuseTakenName(server, name);
        long now = clock.Seconds;
        long id = database.Query(
            $"INSERT INTO role (account, server, name, created, last_active) VALUES ({account}, {server}, {name}, {now}, {now}) RETURNING id",
            row => row.GetInt64(0))[0];
        // The next role gets the same number then.
        turns.IfItFails(() => known.Remove((ulong)id));
        return Find((ulong)id)!;
    }

    /// <exception cref="Refusal">Another role of that server has the name.</exception>
    public void Rename(Role role, string name)
    {
        RefuseTakenName(role.ServerId, name, role);
        database.Execute($"UPDATE role SET name = {name} WHERE id = {role.Id}");
    }

    /// <summary>Puts the role on this line. A line that had it before hears of it and has no role any more.</summary>
    /// <exception cref="Refusal">The player has given this line up, and may have come back on another one already.</exception>
    public void Enter(Role role, Connection connection)
    {
        // After a standstill old and new lines are heard in any order.
        Refusal.Unless(!connection.IsGivenUp, MessageRetCode.MRC_DISCONNECT);
        ForgetTheAbsent();
        if (connection.Role is { } previous && previous != role)
            Leave(previous);
        if (role.Connection is { } other && other != connection)
        {
            role.Push(MessageID.MSG_ROLE_OTHER_LOGIN_NTY, new RoleOtherLoginNty { RetCode = (uint)MessageRetCode.MRC_KICKOUT_BY_OTHER });
            other.Role = null;
        }
        known[role.Id] = role;
        role.Connection = connection;
        role.IsInPlay = true;
        connection.Role = role;
    }

    /// <summary>The player is done with the role.</summary>
    public void Leave(Role role)
    {
        NoteActivity(role);
        role.IsInPlay = false;
        if (role.Connection is { } connection)
            connection.Role = null;
        role.Connection = null;
    }

    /// <summary>Writes down until when the player did something, so that a role whose server is killed isn't paid for playing, or paid twice.</summary>
    public void NoteActivity(Role role) =>
        database.Execute($"UPDATE role SET last_active = {role.LastActive.ToUnixTimeSeconds()} WHERE id = {role.Id}");

    /// <summary>The line broke; the player may come back to the role as it is.</summary>
    internal Task LeaveAsync(Connection connection) => turns.RunAsync(() =>
    {
        if (connection.Role is not { } role)
            return;
        role.Connection = null;
        connection.Role = null;
        NoteActivity(role);
    });

    private void ForgetTheAbsent()
    {
        var longAgo = clock.GetUtcNow() - Patience;
        foreach (var role in known.Values.Where(role => role.Connection is null && role.LastActive < longAgo).ToArray())
            known.Remove(role.Id);
    }

    private void RefuseTakenName(int server, string name, Role? owner = null) =>
        Refusal.Unless(FindByName(server, name) is not { } other || other == owner, MessageRetCode.MRC_ROLE_NAME_EXIST);
}
