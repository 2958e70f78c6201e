namespace LocalServer.Login;

/// <param name="Corner">1 or 2 marks the server as new.</param>
public sealed record ServerEntry(int Id, string Name, int Corner = 0);

/// <summary>The worlds that a player can choose from. One process runs them all; a role lives in one of them.</summary>
public sealed class ServerList : IServerPart
{
    public IReadOnlyList<ServerEntry> All { get; } =
    [
        new(1, "Oopsville"),
        new(2, "Giggle Hollow"),
        new(3, "Mount Mayhem", Corner: 1),
    ];

    /// <summary>Where a player goes who hasn't chosen.</summary>
    public ServerEntry Default => All[^1];

    public ServerEntry? Find(int id) => All.FirstOrDefault(server => server.Id == id);
}
