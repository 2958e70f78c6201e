namespace LocalServer;

/// <summary>The game's own data tables. To be used only while a turn is running.</summary>
public sealed class GameTables : IServerPart
{
    private readonly TableFolder folder;
    private readonly Dictionary<Type, object> byId = [];

    /// <exception cref="ServerException">The tables aren't there or can't be read.</exception>
    public GameTables(ServerSettings settings)
    {
        folder = new TableFolder(settings.TableFolder);
        try
        {
            Parameters = Rows<DefaultConfig>().ToDictionary(row => row.ID, row => row.parameter);
        }
        catch (Exception error) when (error is IOException or DataTableException)
        {
            throw new ServerException($"The game's data tables can't be read: {error.Message}", error);
        }
    }

    /// <summary>The default parameters by their number.</summary>
    public IReadOnlyDictionary<int, int> Parameters { get; }

    /// <summary>The row with this number, or none.</summary>
    public T? Find<T>(int id) where T : class, IDataTableRow, new()
    {
        if (!byId.TryGetValue(typeof(T), out object? rows))
            byId[typeof(T)] = rows = Rows<T>().DistinctBy(row => row.ID).ToDictionary(row => row.ID);
        return ((Dictionary<int, T>)rows).GetValueOrDefault(id);
    }

    public IReadOnlyList<T> Rows<T>() where T : class, IDataTableRow, new() => folder.Rows<T>();
}
