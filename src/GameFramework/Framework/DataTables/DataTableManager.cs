namespace GameFramework.Kestrav;

/// <summary>Tables of text lines without a header, one for each class of rows. The game logic has a loader of its own.</summary>
public sealed class DataTableManager : GameFrameworkModule
{
    private readonly ResourceManager resources = GameFrameworkMode.GetModule<ResourceManager>();
    private readonly Dictionary<Type, DataTableBase> tables = [];

    /// <summary>Starts to load a table; it stands there in a later frame, in the place of an earlier one. Lines with "#" in front are comments.</summary>
    public void LoadDataTable<T>(string assetBundleName, string dataTablePath) where T : class, IDataTableRow, new() =>
        Load<T>(assetBundleName, dataTablePath).Forget();

    public IDataTable<T>? GetDataTable<T>() where T : class, IDataTableRow, new() => (IDataTable<T>?)tables.GetValueOrDefault(typeof(T));

    public override void OnClose() => tables.Clear();

    private async Task Load<T>(string bundle, string path) where T : class, IDataTableRow, new()
    {
        var file = await resources.LoadAsset<TextAsset>(bundle, path) ?? throw new VarnokException($"The table {path} is missing in the bundle {bundle}");
        var table = new DataTable<T>();
        foreach (string line in file.Text.Split('\n'))
            if (line.Length > 0 && line[0] != '#')
                table.AddDataRow(line);
        tables[typeof(T)] = table;
    }
}
