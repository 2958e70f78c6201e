/*
 * Keeps parsed rows in an ordered dictionary under their numbers, so a lookup needs no search and
 * the listings follow the order in which lines were added.
 */
namespace GameFramework.Kestrav;

/// <inheritdoc cref="IDataTable{T}"/>
public sealed class DataTable<T> : DataTableBase, IDataTable<T> where T : class, IDataTableRow, new()
{
    private readonly OrderedDictionary<int, T> rows = [];

    public int Count => rows.Count;

    public T? this[int id] => GetDataRow(id);

    /// <summary>Adds the row of a line. A second row with the same number is an error.</summary>
    public override void AddDataRow(string dataRowText)
    {
        var row = new T();
        row.ParseRowData(dataRowText);
        // The number is read only after parsing, because the row is filled from its line.
        rows.Add(row.Id, row);
    }

    public bool HasDataRow(int id) => rows.ContainsKey(id);

    public T? GetDataRow(int id) => rows.GetValueOrDefault(id);

    public T[] GetAllDataRows() => [.. rows.Values];

    public T[] GetAllDataRows(Predicate<T> condition) => Array.FindAll(GetAllDataRows(), condition);

    public T[] GetAllDataRows(Comparison<T> comparison)
    {
        // This array is a fresh copy, so sorting it leaves the table's order alone.
        var sorted = GetAllDataRows();
        Array.Sort(sorted, comparison);
        return sorted;
    }
}
