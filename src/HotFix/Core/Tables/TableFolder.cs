using System.Reflection;

namespace HotFix.Kestrav;

/// <summary>Reads tables straight from a folder of files, for servers and tools, each table once.</summary>
public sealed class TableFolder(string path)
{
    private readonly Dictionary<Type, object> tables = [];

    /// <summary>The rows of <typeparamref name="T"/>'s file, in file order.</summary>
    public IReadOnlyList<T> Rows<T>()
        where T : class, IDataTableRow, new()
    {
        if (tables.TryGetValue(typeof(T), out object? known))
            return (IReadOnlyList<T>)known;

        string file = typeof(T).GetCustomAttribute<TableAttribute>()?.File
            ?? throw new InvalidOperationException($"{typeof(T).Name} has no table file");
        var rows = DataTable<T>.Parse(File.ReadAllText(Path.Combine(path, file))).GetAllDataRows();
        tables[typeof(T)] = rows;
        return rows;
    }
}
