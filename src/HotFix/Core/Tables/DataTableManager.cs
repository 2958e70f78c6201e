using System.Reflection;

namespace HotFix.Kestrav;

/// <summary>Loads data tables from their bundle and keeps one for each row class.</summary>
public sealed class DataTableManager : GameFrameworkModule
{
    /// <summary>The bundle that holds every table.</summary>
    public const string ConfigBundle = "Assets/Game/Bundle/DataTable/Config";

    private readonly Dictionary<Type, DataTableBase> _allDataTabvles = [];
    private readonly ResourceManager _resource = global::GameFramework.Kestrav.GameFrameworkMode.GetModule<ResourceManager>();

    public delegate void DataTableLoadCompletedDelegate();

    /// <summary>
    /// Reads a table and calls <paramref name="del"/> before it returns. The bundle must be loaded. A table that was
    /// loaded before for the same row class is replaced; one that cannot be read leaves everything as it was.
    /// </summary>
    public void LoadDataTable<T>(string assetBundleName, string dataTablePath, DataTableLoadCompletedDelegate del)
        where T : class, IDataTableRow, new()
    {
        var file = _resource.LoadAssetSync<TextAsset>(assetBundleName, dataTablePath)
            ?? throw new FileNotFoundException($"{dataTablePath} is in no loaded bundle; expected it in {assetBundleName}");
        _allDataTabvles[typeof(T)] = DataTable<T>.Parse(file.Text);
        del();
    }

    /// <summary>Reads the table that the row class names and returns its rows in file order. The bundle of tables must be loaded.</summary>
    public IReadOnlyList<T> LoadRows<T>()
        where T : class, IDataTableRow, new()
    {
        string file = typeof(T).GetCustomAttribute<TableAttribute>()?.File
            ?? throw new InvalidOperationException($"{typeof(T).Name} names no table");
        LoadDataTable<T>(ConfigBundle, file, static () => { });
        return GetDataTable<T>()!.GetAllDataRows();
    }

    /// <summary>The same rows by their id; of two with one id the later counts.</summary>
    public Dictionary<int, T> LoadRowsById<T>()
        where T : class, IDataTableRow, new() => LoadRowsBy<T>(static row => row.ID);

    /// <summary>The rows by a number of theirs. Of two with the same one the last counts.</summary>
    public Dictionary<int, T> LoadRowsBy<T>(Func<T, int> key)
        where T : class, IDataTableRow, new()
    {
        var rows = new Dictionary<int, T>();
        foreach (var row in LoadRows<T>())
            rows[key(row)] = row;
        return rows;
    }

    /// <summary>The table loaded for <typeparamref name="T"/>, or none.</summary>
    public IDataTable<T>? GetDataTable<T>()
        where T : class, IDataTableRow, new() =>
        _allDataTabvles.TryGetValue(typeof(T), out var table) ? (IDataTable<T>)table : null;

    public override void OnClose() => _allDataTabvles.Clear();
}
