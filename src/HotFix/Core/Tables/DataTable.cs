using System.Reflection;

namespace HotFix.Kestrav;

/// <summary>
/// The rows of one comma-separated file. Its first line names the columns; cells know no quoting. Blank lines are
/// skipped and keep their number.
/// </summary>
public sealed class DataTable<T> : DataTableBase, IDataTable<T>
    where T : class, IDataTableRow, new()
{
    private readonly OrderedDictionary<int, T> _allDataRows = [];
    private readonly Dictionary<string, int> dataIndexDic = [];

    public int Count => _allDataRows.Count;

    public T? this[int id] => GetDataRow(id);

    /// <summary>Reads a whole file. A cell that does not fit its column ends it with a <see cref="DataTableException"/>.</summary>
    public static DataTable<T> Parse(string text)
    {
        var table = new DataTable<T>();
        string header = "";
        string[] lines = text.TrimStart('\uFEFF').Split('\n');
        for (int i = 0; i < lines.Length; i++)
        {
            string line = lines[i].Replace("\r", "");
            if (line.Length == 0)
                continue;
            if (i == 0)
                table.InitKey(header = line);
            else
                table.AddDataRow(line, header, i);
        }

        return table;
    }

    /// <summary>Takes the columns' positions from the header; of two columns with one name the later counts.</summary>
    public void InitKey(string key)
    {
        string[] names = key.Split(',');
        for (int i = 0; i < names.Length; i++)
            dataIndexDic[names[i]] = i;
    }

    public override void AddDataRow(string dataRowText, string keys, int id)
    {
        var row = new T();
        try
        {
            row.ParseRowData(dataRowText.Split(','), dataIndexDic);
        }
        catch (CellException error)
        {
            string name = typeof(T).GetCustomAttribute<TableAttribute>()?.File ?? typeof(T).Name;
            throw new DataTableException(name, id + 1, error.Column, error.Message, error);
        }

        _allDataRows[id] = row;
    }

    public bool HasDataRow(int id) => _allDataRows.ContainsKey(id);

    public T? GetDataRow(int id) => _allDataRows.GetValueOrDefault(id);

    public IReadOnlyList<T> GetAllDataRows() => _allDataRows.Values;

    /// <summary>The rows that meet <paramref name="condition"/>, in file order.</summary>
    public IReadOnlyList<T> GetAllDataRows(Predicate<T> condition) => [.. _allDataRows.Values.Where(row => condition(row))];

    /// <summary>Every row, sorted; rows that compare equal keep no order.</summary>
    public IReadOnlyList<T> GetAllDataRows(Comparison<T> comparison)
    {
        List<T> rows = [.. _allDataRows.Values];
        rows.Sort(comparison);
        return rows;
    }
}
