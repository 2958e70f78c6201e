namespace LocalServer.Roles;

/// <summary>Remembers what belongs to a world and not to one role, such as guilds.</summary>
public sealed class Worlds(Database database, Turns turns) : IServerPart
{
    private readonly Dictionary<int, StateBook> books = [];

    public T Get<T>(int server) where T : class, IWorldState, new()
    {
        if (!books.TryGetValue(server, out var book))
            books[server] = book = new StateBook($"world {server}", database, turns);
        return book.Get<T>();
    }
}
